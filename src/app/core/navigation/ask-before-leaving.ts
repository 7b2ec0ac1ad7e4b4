import { afterNextRender, DestroyRef, ElementRef, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { DialogService } from '../dialogs/dialog-service';
import { LoadingService } from '../dialogs/loading-service';
import { untilNoneLeaves } from '../dialogs/open-dialog';
import { OpenForm, PageNavController, toPage } from './page-nav-controller';

/** A page or a dialog in which something is written. */
export interface FormPage {
  /** Whether closing the form would lose something. */
  hasChanges(): boolean;
  /** Whether the form is being saved. It stays open until that has ended, as the save may fail. */
  isBusy?(): boolean;
}

let question: Promise<boolean> | undefined;

/** Asks before a form is closed in which something has been written: for the constructor of a page or a dialog. */
export function askBeforeLeaving(page: FormPage): void {
  const dialogs = inject(DialogService);
  const loading = inject(LoadingService);
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const isBusy = () => !!page.isBusy?.();
  const mayClose = async () => {
    if (isBusy()) {
      // The user may have closed the overlay that says so.
      void loading.hide();
      void loading.show('COMUN_LOADING_SAVE');
      return false;
    }
    if (!page.hasChanges()) return true;
    // A second press on Back doesn't ask twice.
    question ??= dialogs
      .confirm('COMUN_LEAVE_TITLE', 'COMUN_LEAVE_MSG')
      .finally(untilNoneLeaves)
      .finally(() => (question = undefined));
    return question;
  };

  const { forms } = inject(PageNavController);
  const hasChanges = () => isBusy() || page.hasChanges();
  const form: OpenForm = { url: toPage(inject(Router).url), isBusy, hasChanges, mayClose };
  forms.add(form);
  inject(DestroyRef).onDestroy(() => forms.delete(form));

  // Dialogs have no route of their own.
  if (!inject(ActivatedRoute).snapshot.routeConfig) {
    afterNextRender(() => {
      const modal = host.closest('ion-modal');
      if (!modal) return;
      modal.canDismiss = mayClose;
      // What the page below does next must not wait for the dialog to fade.
      modal.addEventListener('ionModalWillDismiss', () => forms.delete(form));
    });
    return;
  }
  holdStill(host);
}

/** Switches the kit's swipe back off for a page: the swipe would close the page before it can ask. */
export function holdStill(page: HTMLElement): void {
  let canSwipe: boolean | undefined;
  const outlet = () => page.closest('ion-router-outlet')!;
  page.addEventListener('ionViewDidEnter', () => {
    canSwipe = outlet().swipeGesture;
    outlet().swipeGesture = false;
  });
  page.addEventListener('ionViewWillLeave', () => (outlet().swipeGesture = canSwipe));
}

import { afterNextRender, DestroyRef, ElementRef, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { DialogService } from '../dialogs/dialog-service';
import { LoadingService } from '../dialogs/loading-service';
import { waitForClosingDialogs } from '../dialogs/open-dialog';
import { OpenForm, PageNavController, toPage } from './page-nav-controller';

/** A page or a dialog with a form. */
export interface FormPage {
  /** Whether closing the form would lose unsaved input. */
  hasChanges(): boolean;
  /** Whether the page's address can also stand for another record, like that of a new one. */
  readonly hasSharedAddress?: boolean;
}

let question: Promise<boolean> | undefined;

/** Asks before a form with unsaved input is closed. Call it in the constructor of the page or dialog. */
export function askBeforeLeaving(page: FormPage): void {
  const dialogs = inject(DialogService);
  const loading = inject(LoadingService);
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const mayClose = async () => {
    if (!page.hasChanges()) return true;
    // A second press on Back must not open a second question.
    question ??= dialogs
      .confirm('COMUN_LEAVE_TITLE', 'COMUN_LEAVE_MSG')
      .finally(waitForClosingDialogs)
      .finally(() => (question = undefined));
    return question;
  };

  const { forms } = inject(PageNavController);
  const { hasSharedAddress = false } = page;
  const form: OpenForm = {
    url: toPage(inject(Router).url),
    hasSharedAddress,
    hasChanges: () => page.hasChanges(),
    mayClose,
  };
  forms.add(form);
  inject(DestroyRef).onDestroy(() => forms.delete(form));

  // Dialogs have no route; Ionic calls `canDismiss` before it closes one.
  if (!inject(ActivatedRoute).snapshot.routeConfig) {
    afterNextRender(() => {
      const modal = host.closest('ion-modal');
      if (!modal) return;
      // While the loading overlay of a save opens, Back would still close the dialog.
      modal.canDismiss = async () => !loading.isLocked && (await mayClose());
      // The page below may ask for unsaved input while the dialog still fades out.
      modal.addEventListener('ionModalWillDismiss', () => forms.delete(form));
    });
    return;
  }
  disableSwipeBack(host);
}

/** Disables Ionic's swipe back while a page is visible: the swipe would close the page without asking. */
export function disableSwipeBack(page: HTMLElement): void {
  let canSwipe: boolean | undefined;
  const outlet = () => page.closest('ion-router-outlet')!;
  page.addEventListener('ionViewDidEnter', () => {
    canSwipe = outlet().swipeGesture;
    outlet().swipeGesture = false;
  });
  page.addEventListener('ionViewWillLeave', () => (outlet().swipeGesture = canSwipe));
}

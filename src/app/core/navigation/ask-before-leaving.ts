import { afterNextRender, DestroyRef, ElementRef, inject } from '@angular/core';
import { ActivatedRoute, CanDeactivateFn, Router } from '@angular/router';
import { environment } from '../../../environments/environment';
import { DialogService } from '../dialogs/dialog-service';
import { LoadingService } from '../dialogs/loading-service';
import { closeDialogs, untilNoneLeaves } from '../dialogs/open-dialog';
import { PageNavController } from './page-nav-controller';

/** A page or a dialog in which something is written. */
export interface FormPage {
  /** Whether something would be lost. */
  hasChanges(): boolean;
  /** Whether it is being saved: the form stays until that has ended, and what was written in it. */
  isBusy?(): boolean;
}

let question: Promise<boolean> | undefined;

/** Whoever steps back again while the question is open has to answer it once. */
const ask = (dialogs: DialogService) =>
  (question ??= dialogs
    .confirm('COMUN_LEAVE_TITLE', 'COMUN_LEAVE_MSG')
    .finally(untilNoneLeaves)
    .finally(() => (question = undefined)));

/** What is being saved may come back. Whoever has taken the picture away sees again what there is to wait for. */
function stay(loading: LoadingService): false {
  void loading.hide();
  void loading.show('COMUN_LOADING_SAVE');
  return false;
}

/** The open dialogs in which something is written. */
const above = new Set<FormPage>();

/** Steps forward and other tabs keep the page; the login page comes only when nothing can be saved any more. */
const mayLeave: CanDeactivateFn<Partial<FormPage> | null> = async (page, _route, _state, { url }) => {
  const { isLeaving, isByBrowser, givenUp } = inject(PageNavController);
  const { url: here } = inject(Router);
  if (!isLeaving || url.startsWith(environment.loginRoute)) return true;
  // The browser's own buttons take along what lies over the page.
  const dialogs = isByBrowser ? [...above] : [];
  const forms = [page, ...dialogs];
  if (forms.some((form) => form?.isBusy?.())) return stay(inject(LoadingService));
  if (!forms.some((form) => form?.hasChanges?.())) return true;
  const isAgreed = await ask(inject(DialogService));
  if (isAgreed) givenUp.add(here);
  if (isAgreed && dialogs.length) await closeDialogs('handler');
  return isAgreed;
};

/** Asks before a form is left in which something has been written, however that happens: for its constructor. */
export function askBeforeLeaving(page: FormPage): void {
  const { routeConfig } = inject(ActivatedRoute).snapshot;
  const router = inject(Router);
  const dialogs = inject(DialogService);
  const loading = inject(LoadingService);
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  // Only pages have a route of their own.
  if (routeConfig) {
    routeConfig.canDeactivate = [mayLeave];
    holdStill(host);
    const { forms } = inject(PageNavController);
    // What is being saved may come back.
    const hasChanges = () => page.hasChanges() || !!page.isBusy?.();
    const form = { url: router.url, hasChanges, ask: () => ask(dialogs) };
    forms.add(form);
    inject(DestroyRef).onDestroy(() => forms.delete(form));
    return;
  }
  afterNextRender(() => {
    const modal = host.closest('ion-modal');
    if (!modal) return;
    modal.canDismiss = async () => {
      if (page.isBusy?.()) return stay(loading);
      return !page.hasChanges() || ask(dialogs);
    };
    let below = router.routerState.snapshot.root;
    while (below.firstChild) below = below.firstChild;
    below.routeConfig!.canDeactivate = [mayLeave];
    above.add(page);
    void modal.onWillDismiss().then(() => above.delete(page));
  });
}

/** No finger drags this page away: it would be gone before anybody could ask, or lead where nobody should return. */
export function holdStill(page: HTMLElement): void {
  let canSwipe: boolean | undefined;
  const outlet = () => page.closest('ion-router-outlet')!;
  page.addEventListener('ionViewDidEnter', () => {
    canSwipe = outlet().swipeGesture;
    outlet().swipeGesture = false;
  });
  page.addEventListener('ionViewWillLeave', () => (outlet().swipeGesture = canSwipe));
}

/**
 * Moves the focus to the page on show when it was left on one that is gone, or on a dialog or the menu: else a screen
 * reader would begin at the top of the app. It goes to what was pressed last on that page, or to its title.
 *
 * The kit's own `focusManagerPriority` takes what it gives the focus back to out of the reach of the Tab key.
 */
export function followWithFocus(): void {
  const pressed = new WeakMap<Element, HTMLElement | undefined>();
  let page = document.querySelector<HTMLElement>('#main-content ion-router-outlet > .ion-page');

  const follow = () =>
    // A dialog first gives the focus back to what opened it.
    setTimeout(() => {
      if (!page || !isLost(page)) return;
      const last = pressed.get(page);
      const target = last && isShown(last) ? last : (page.querySelector<HTMLElement>(title) ?? page);
      if (target !== last) target.tabIndex = -1;
      target.focus({ preventScroll: true });
    });

  // On an iPhone a button that is pressed doesn't get the focus.
  document.addEventListener(
    'click',
    (event) => {
      const path = event.composedPath().filter((target) => target instanceof HTMLElement);
      const button = path.find((element) => element.matches('a, button'));
      const itsPage = path.find((element) => element.matches('.ion-page'));
      if (itsPage) pressed.set(itsPage, button);
    },
    true,
  );
  document.addEventListener(
    'ionViewDidEnter',
    ({ target }) => {
      const entered = target as HTMLElement;
      // Dialogs enter too, and the frame around the tabs' pages.
      if (!entered.matches('ion-router-outlet > *') || entered.querySelector('ion-router-outlet')) return;
      page = entered;
      follow();
    },
    true,
  );
  document.addEventListener('didDismiss', follow);
  document.addEventListener('ionDidClose', follow);
}

/** A view's name is on its picture until that is folded away. */
const title = 'ion-header :is(ion-title:not([inert]), h1)';

const isShown = (element: Element) => element.getClientRects().length > 0;

function isLost(page: HTMLElement): boolean {
  const active = document.activeElement;
  if (!active || active === document.body || !isShown(active)) return true;
  const from = active.closest('ion-router-outlet .ion-page');
  return !!from && !from.contains(page);
}

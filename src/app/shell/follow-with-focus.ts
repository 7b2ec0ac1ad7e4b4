/**
 * Restores the focus when the focused element is gone with its page, a dialog or the menu. Without this, a screen reader
 * starts again at the top of the app. The focus goes to the element that was last pressed on the page, or to its title.
 *
 * Ionic's `focusManagerPriority` would do the same, but sets `tabindex="-1"` on the elements that it focuses again: the
 * Tab key then skips them.
 */
export function followWithFocus(): void {
  const pressed = new WeakMap<Element, HTMLElement | undefined>();
  let wasPressed = false;
  let page: HTMLElement | undefined;

  const follow = () =>
    // Ionic first tries to focus the element that opened the dialog.
    setTimeout(() => {
      // Before the first tap no focus can be lost, and browsers would draw a ring around a focused button.
      if (!wasPressed || !page || !isLost(page)) return;
      const last = pressed.get(page);
      const target = last && isShown(last) ? last : (page.querySelector<HTMLElement>(title) ?? page);
      // Makes titles focusable, and keeps buttons in the Tab order.
      if (target.tabIndex < 0) target.tabIndex = -1;
      target.focus({ preventScroll: true });
    });

  // Remembers the pressed element itself: Safari doesn't focus pressed buttons, so `document.activeElement` lacks them.
  document.addEventListener(
    'click',
    (event) => {
      wasPressed = true;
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
      // Ionic sends this event for dialogs and for the tabs component too.
      if (!entered.matches('ion-router-outlet > *') || entered.querySelector('ion-router-outlet')) return;
      page = entered;
      follow();
    },
    true,
  );
  document.addEventListener('didDismiss', follow);
  document.addEventListener('ionDidClose', follow);
}

/** Views have an inert `ion-title` while their header is open. It has an `h1`, or a button with the name of a profile. */
const title = 'ion-header :is(ion-title:not([inert]), h1, .head > button)';

const isShown = (element: Element) => element.getClientRects().length > 0;

function isLost(page: HTMLElement): boolean {
  const active = document.activeElement;
  if (!active || active === document.body || !isShown(active)) return true;
  const from = active.closest('ion-router-outlet .ion-page');
  return !!from && !from.contains(page);
}

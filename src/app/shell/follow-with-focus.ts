import { environment } from '../../environments/environment';
import { isDialogComing, overlays } from '../core/dialogs/open-dialog';

/**
 * Restores the focus when the focused element is gone with its page, a dialog or the menu, or is removed or disabled.
 * Without this, a screen reader starts again at the top of the app. The focus goes to the element that was last pressed
 * on the page, to what is left around it, or to the title. It never goes to a field, which would open the keyboard.
 *
 * Ionic's `focusManagerPriority` would do the same, but sets `tabindex="-1"` on the elements that it focuses again: the
 * Tab key then skips them.
 */
export function followWithFocus(): void {
  /** For each page and modal, the element that was pressed or lost last, followed by those around it. */
  const pressed = new WeakMap<Element, HTMLElement[]>();
  let wasPressed = false;
  /** Whether Tab was pressed since the last touch. Only then does the focus need a ring. */
  let usesTab = false;
  let page: HTMLElement | undefined;
  // The name of a record may load only after its page has opened.
  const names = new MutationObserver(() => showName(page!));

  const remember = (path: HTMLElement[], around: HTMLElement[]) => {
    const screen = path.find((element) => element.matches(screens));
    // A hidden page keeps the element that has opened the next one.
    if (screen && isShown(screen)) pressed.set(screen, around);
  };
  const follow = () =>
    // Ionic first tries to focus the element that opened the dialog.
    setTimeout(() => {
      // Before the first tap no focus can be lost, and browsers would draw a ring around a focused button.
      if (!wasPressed || !page || isDialogComing() || !isLost(page)) return;
      const screen = [...document.querySelectorAll<HTMLElement>(openOverlays)].at(-1) ?? page;
      // Other overlays keep the focus themselves, and restore it when they close.
      if (!screen.matches(screens)) return;
      const target = pressed.get(screen)?.find(canTakeFocus) ?? screen.querySelector<HTMLElement>(title) ?? screen;
      // Makes titles focusable, and keeps buttons in the Tab order.
      if (target.tabIndex < 0) target.tabIndex = -1;
      // Browsers would also draw a ring after any typing. TypeScript doesn't know the second option yet.
      target.focus({ preventScroll: true, focusVisible: usesTab } as FocusOptions);
    });

  document.addEventListener('keydown', ({ key }) => (usesTab ||= key === 'Tab'), true);
  document.addEventListener('pointerdown', () => (usesTab = false), true);
  // Remembers the pressed element itself: Safari doesn't focus pressed buttons, so `document.activeElement` lacks them.
  document.addEventListener(
    'click',
    (event) => {
      wasPressed = true;
      const path = getPath(event);
      const button = path.findIndex((element) => element.matches('a, button'));
      remember(path, button < 0 ? [] : path.slice(button).flatMap(withNextRow));
    },
    true,
  );
  document.addEventListener('focusout', (event) => {
    const path = getPath(event);
    const around = path.flatMap(withNextRow);
    // Most elements lose the focus to another one, or to a tap beside them.
    setTimeout(() => {
      if (!path[0] || (isShown(path[0]) && !path[0].matches(':disabled'))) return;
      remember(path, around);
      follow();
    });
  });
  document.addEventListener(
    'ionViewDidEnter',
    ({ target }) => {
      const entered = target as HTMLElement;
      // Ionic sends this event for dialogs and for the tabs component too.
      if (!entered.matches('ion-router-outlet > *') || entered.querySelector('ion-router-outlet')) return;
      page = entered;
      showName(page);
      names.disconnect();
      const header = page.querySelector('ion-header');
      if (header) names.observe(header, { childList: true, characterData: true, subtree: true });
      follow();
    },
    true,
  );
  document.addEventListener('didDismiss', follow);
  document.addEventListener('ionDidClose', follow);
}

const openOverlays = `:is(${overlays}):not(.overlay-hidden), ion-menu.show-menu`;

/** Some pages contain further elements with the class `ion-page`. */
const screens = 'ion-router-outlet > *, ion-modal, ion-popover';

/** Views have an inert `ion-title` while their header is open. It has an `h1`, or a button with the name of a profile. */
const title = ':is(ion-header, .auth-column) :is(ion-title:not([inert]), h1, .head > button)';

const parts = 'ion-header, ion-content, ion-footer, ion-popover';
const fields = 'input, textarea, ion-input, ion-textarea, ion-searchbar';

/** Shows the page's name in the browser's title, and marks it as a heading. */
function showName(page: HTMLElement): void {
  const heading = page.querySelector(title);
  if (heading?.matches('ion-title')) heading.role = 'heading';
  document.title = [heading?.textContent.trim(), environment.editionName].filter(Boolean).join(' – ');
}

const getPath = (event: Event) => event.composedPath().filter((target) => target instanceof HTMLElement);

/** A row that is removed leaves the focus on the one that takes its place. */
function withNextRow(element: HTMLElement): HTMLElement[] {
  const { localName: name, nextElementSibling: next, previousElementSibling: last } = element;
  const rows = [next, last].filter((other) => name.includes('-') && other?.localName === name);
  return [element, ...(rows as HTMLElement[])];
}

const isShown = (element: Element) => element.getClientRects().length > 0;

/** Whether an element is a usable button, or a part of the page without a role of its own. */
function canTakeFocus(element: HTMLElement): boolean {
  if (!isShown(element)) return false;
  if (element.matches('a, button')) return !element.matches(':disabled');
  // The Tab key would skip what is inside an Ionic component with `tabindex="-1"`.
  return !element.shadowRoot && !element.closest(fields) && !!element.parentElement?.closest(parts);
}

function isLost(page: HTMLElement): boolean {
  const active = document.activeElement;
  if (!active || active === document.body || !isShown(active)) return true;
  const from = active.closest('ion-router-outlet > *');
  return !!from && !from.contains(page);
}

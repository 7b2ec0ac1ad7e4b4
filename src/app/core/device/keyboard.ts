import { Keyboard, KeyboardInfo } from '@capacitor/keyboard';
import { isIphone } from './app';

/** Adapts the app to the phone's keyboard, which makes the page lower while it is open. */
export function followKeyboard(): void {
  if (isIphone()) makeRoomForKeyboard();
  document.addEventListener('keydown', handleEnter);
  document.addEventListener('change', reportFilledField);

  const page = document.body;
  let { clientHeight: height, clientWidth: width } = page;
  new ResizeObserver(() => {
    const isKeyboard = page.clientHeight < height && page.clientWidth === width;
    const field = document.activeElement as HTMLElement;
    if (isKeyboard && field.matches('input, textarea') && isOnScreen(field, height)) {
      showField(field);
      // On an iPhone, Ionic may still be scrolling, to a place for the higher page.
      setTimeout(showField, 400, field);
    }
    ({ clientHeight: height, clientWidth: width } = page);
  }).observe(page);
}

/**
 * On Android, the web view becomes lower by itself. On an iPhone, the plugin could do the same, but sometimes leaves it
 * low after the user has left the app while typing.
 */
function makeRoomForKeyboard(): void {
  // The plugin hides the bar above the keyboard. Without it, a number pad closes only by a tap elsewhere.
  Keyboard.setAccessoryBarVisible({ isVisible: true }).catch(console.error);
  addEventListener('keyboardWillShow', (event) => setKeyboardHeight((event as Event & KeyboardInfo).keyboardHeight));
  addEventListener('keyboardWillHide', () => setKeyboardHeight(0));
  // The report may get lost while the app is in the background. Without a focused field, no keyboard is open. Ionic's tab
  // bar listens for the event too.
  document.addEventListener('focusout', () => {
    const isClosed = () => !document.activeElement?.matches('input, textarea') && document.body.style.height;
    setTimeout(() => isClosed() && dispatchEvent(new Event('keyboardWillHide')), 500);
  });
}

function setKeyboardHeight(height: number): void {
  const { style } = document.body;
  style.height = height ? `calc(100% - ${height}px)` : '';
  style.setProperty('--keyboard-height', height ? `${height}px` : '');
  // The keyboard covers the phone's home bar.
  style.setProperty('--ion-safe-area-bottom', height ? '0px' : '');
}

/** The user may have scrolled on since the tap on the field. */
function isOnScreen(field: HTMLElement, height: number): boolean {
  const { top, bottom } = field.getBoundingClientRect();
  return bottom > 0 && top < height;
}

/** In a long text, the browser itself scrolls to the place where the user types. */
function showField(field: HTMLElement): void {
  if (field.offsetHeight < document.body.clientHeight / 2)
    field.scrollIntoView({ block: 'nearest', behavior: 'smooth' });
}

/** On a phone's keyboard, Enter is "Search" or "Send". */
function handleEnter({ key, target }: KeyboardEvent): void {
  const field = target as HTMLElement;
  if (key !== 'Enter' || !field.matches('input, textarea')) return;
  // The keyboard covers the results.
  if (field.matches('ion-searchbar input')) field.blur();
  // After Enter, Ionic draws a line around the next focused button, as for people who move by keyboard. Not after others.
  setTimeout(() => document.dispatchEvent(new KeyboardEvent('keydown')));
}

/** An iPhone fills in a saved login, but sends no `input` event for the field without the focus. Ionic needs that event. */
function reportFilledField({ target }: Event): void {
  const field = target as HTMLInputElement;
  const input = field.closest('ion-input');
  if (input && String(input.value ?? '') !== field.value) field.dispatchEvent(new Event('input', { bubbles: true }));
}

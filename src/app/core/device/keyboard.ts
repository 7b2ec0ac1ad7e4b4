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
    if (isKeyboard) showField(height);
    ({ clientHeight: height, clientWidth: width } = page);
  }).observe(page);
  addEventListener('ionKeyboardDidShow', () => {
    // Until then, Ionic may move the field, to a place for a page without a bar above the keyboard.
    const timer = setTimeout(() => showField(screen.height), 500);
    // The user may scroll on.
    addEventListener('touchmove', () => clearTimeout(timer), { once: true, passive: true });
  });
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

/** Scrolls to the field with the focus, unless the user has scrolled on since the tap: `height` is that of the page then. */
function showField(height: number): void {
  const field = document.activeElement as HTMLElement;
  const { top, bottom } = field.getBoundingClientRect();
  // In a long text, the browser itself scrolls to the place where the user types.
  const isLong = field.offsetHeight >= document.body.clientHeight / 2;
  if (field.matches('input, textarea') && bottom > 0 && top < height && !isLong)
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

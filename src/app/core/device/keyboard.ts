import { Keyboard } from '@capacitor/keyboard';
import { isIphone } from './app';

/** Adapts the app to the phone's keyboard, which makes the page lower while it is open. */
export function followKeyboard(): void {
  // The plugin hides the bar above an iPhone's keyboard. Without it, a number pad closes only by a tap elsewhere.
  if (isIphone()) Keyboard.setAccessoryBarVisible({ isVisible: true }).catch(console.error);
  document.addEventListener('keydown', closeOnEnter);
  addEventListener('keyboardDidHide', showTabs);

  let { innerHeight: height, innerWidth: width } = window;
  addEventListener('resize', () => {
    const isKeyboard = innerHeight < height && innerWidth === width;
    const field = document.activeElement as HTMLElement;
    if (isKeyboard && field.matches('input, textarea') && isOnScreen(field, height)) {
      showField(field);
      // On an iPhone, Ionic may still be scrolling, to a place for the higher page.
      setTimeout(showField, 400, field);
    }
    ({ innerHeight: height, innerWidth: width } = window);
  });
}

/** The user may have scrolled on since the tap on the field. */
function isOnScreen(field: HTMLElement, height: number): boolean {
  const { top, bottom } = field.getBoundingClientRect();
  return bottom > 0 && top < height;
}

/** In a long text, the browser itself scrolls to the place where the user types. */
function showField(field: HTMLElement): void {
  if (field.offsetHeight < innerHeight / 2) field.scrollIntoView({ block: 'nearest', behavior: 'smooth' });
}

/** In a search field, Enter closes the keyboard, which covers the results. */
function closeOnEnter({ key, isComposing, target }: KeyboardEvent): void {
  const field = target as HTMLElement;
  if (key === 'Enter' && !isComposing && field.matches('ion-searchbar input')) field.blur();
}

/**
 * Ionic shows the tabs again when the page is as high as before the first use of the keyboard. If the phone was turned
 * since, it would wait for ever.
 */
function showTabs(): void {
  const tabBar = document.querySelector<HTMLElement & { keyboardVisible?: boolean }>('ion-tab-bar');
  if (tabBar) tabBar.keyboardVisible = false;
}

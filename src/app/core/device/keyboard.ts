import { Keyboard } from '@capacitor/keyboard';
import { isIphone } from './app';

/** Adapts the app to the phone's keyboard, which makes the page lower while it is open. */
export function followKeyboard(): void {
  // The plugin hides the bar above an iPhone's keyboard. Without it, a number pad closes only by a tap elsewhere.
  if (isIphone()) Keyboard.setAccessoryBarVisible({ isVisible: true }).catch(console.error);
  document.addEventListener('keydown', closeOnEnter);
  addEventListener('keyboardDidHide', showTabs);

  let height = innerHeight;
  addEventListener('resize', () => {
    if (innerHeight < height) {
      showField();
      // On an iPhone, Ionic may still be scrolling, to a place for the higher page.
      setTimeout(showField, 400);
    }
    height = innerHeight;
  });
}

/** Scrolls to the field in which the user types, unless it is visible. */
function showField(): void {
  const field = document.activeElement;
  if (field?.matches('input, textarea')) field.scrollIntoView({ block: 'nearest', behavior: 'smooth' });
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

/** Enter in a search field closes the phone's keyboard, which covers the results. */
export function closeKeyboardOnEnter(): void {
  document.addEventListener('keydown', ({ key, isComposing, target }) => {
    const field = target as HTMLElement;
    if (key === 'Enter' && !isComposing && field.matches('ion-searchbar input')) field.blur();
  });
}

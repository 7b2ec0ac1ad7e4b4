/** Selects a 0 when its field gets the focus, so that typing replaces it. With the cursor before the 0, 5 becomes 50. */
export function selectZero({ target }: Event): void {
  const field = target as HTMLInputElement;
  // The browser places the cursor after the focus event.
  requestAnimationFrame(() => {
    if (field.value && Number(field.value) === 0) field.select();
  });
}

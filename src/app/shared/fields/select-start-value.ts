/**
 * Selects the number with which a field starts when the field gets the focus, so that typing replaces it. With the
 * cursor beside a proposed 898.15, a part payment of 300 would become 898.15300.
 */
export function selectStartValue({ target }: Event): void {
  const field = target as HTMLInputElement;
  const { value } = field;
  if (!value) return;
  // The browser places the cursor after the focus event. By then the user may have typed the first digit.
  requestAnimationFrame(() => {
    if (field.value === value) field.select();
  });
}

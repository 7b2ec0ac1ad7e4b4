/**
 * Selects a 0 or 1 when its field gets the focus, so that typing replaces it. Fields start with these values, and with
 * the cursor beside them, 5 becomes 50 or 15.
 */
export function selectStartValue({ target }: Event): void {
  const field = target as HTMLInputElement;
  const { value } = field;
  if (!value || ![0, 1].includes(Number(value))) return;
  // The browser places the cursor after the focus event. By then the user may have typed the first digit.
  requestAnimationFrame(() => {
    if (field.value === value) field.select();
  });
}

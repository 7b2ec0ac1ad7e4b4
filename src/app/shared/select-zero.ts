/** Lets what is typed replace a 0: a tap would place the cursor before it and make 50 of a 5. */
export function selectZero({ target }: Event): void {
  const field = target as HTMLInputElement;
  // The tap places the cursor after the focus event.
  requestAnimationFrame(() => {
    if (field.value && Number(field.value) === 0) field.select();
  });
}

/** Why there is no photo, as a translation key; undefined if the user has cancelled. */
export function explainMissingPhoto(error: unknown): string | undefined {
  // Browsers and old versions of Android send a text without a code.
  const { code = '', message = '' } = Object(error) as { code?: string; message?: string };
  if (/-00(06|13|20)$/.test(code) || /cancel|no files? selected/i.test(message)) return undefined;
  return /-000[35]$/.test(code) || /denied/i.test(message) ? 'PICTURE_REFUSED' : 'PICTURE_FAILED';
}

/** Splits a text of field names at its blanks. */
export const fields = (names: string): string[] => names.trim().split(/\s+/);

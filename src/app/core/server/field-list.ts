/** Field names as a list, from a text that is easier to read. */
export const fields = (names: string): string[] => names.trim().split(/\s+/);

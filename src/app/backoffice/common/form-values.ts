/** A record by the server's field names, with what the fields of a form hold meanwhile. */
export type Values = Record<string, unknown>;

/** Several choices; a pair `[id, name]` is one. */
export const isList = (value: unknown): value is unknown[] => Array.isArray(value) && typeof value[1] !== 'string';

/** What the server takes: ids in the place of pairs and records, and of the command by which it proposes several. */
export function toIds(value: unknown): unknown {
  if (isList(value)) return isList(value[0]) ? value[0][2] : value.map(toIds);
  if (Array.isArray(value)) return value[0];
  return Object(value) === value ? (value as { id: unknown }).id : value;
}

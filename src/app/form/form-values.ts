/** A record by the server's field names, with what the fields of a form hold meanwhile. */
export type Values = Record<string, unknown>;

/** Gives each of these fields the same value. */
export const fillWith = (value: unknown, names: readonly string[]): Values =>
  Object.fromEntries(names.map((name) => [name, value]));

/** Several choices; a pair `[id, name]` is one. */
export const isList = (value: unknown): value is unknown[] => Array.isArray(value) && typeof value[1] !== 'string';

/** The ids that a command of the server's proposal puts into a field. */
const getLinked = ([code, id, ids]: unknown[]) => (code === 6 ? (ids as unknown[]) : code === 4 ? [id] : []);

/** What the server takes: ids in the place of pairs and records, and of the commands by which it proposes several. */
export function toIds(value: unknown): unknown {
  if (isList(value)) return isList(value[0]) ? (value as unknown[][]).flatMap(getLinked) : value.map(toIds);
  if (Array.isArray(value)) return value[0];
  return Object(value) === value ? (value as { id: unknown }).id : value;
}

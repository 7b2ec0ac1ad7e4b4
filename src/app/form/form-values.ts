/** Values by the server's field names. In a form, relations may also be pairs or records instead of ids. */
export type Values = Record<string, unknown>;

/** The same value for each of these fields. */
export const fillWith = (value: unknown, names: readonly string[]): Values =>
  Object.fromEntries(names.map((name) => [name, value]));

/** Whether a value is a list of choices. A pair `[id, name]` is a single one. */
export const isList = (value: unknown): value is unknown[] => Array.isArray(value) && typeof value[1] !== 'string';

/** The ids that an Odoo command links: 6 sets a list of ids, 4 adds one. */
const getLinked = ([code, id, ids]: unknown[]) => (code === 6 ? (ids as unknown[]) : code === 4 ? [id] : []);

/** Converts pairs, records and the link commands in default values to ids. */
export function toIds(value: unknown): unknown {
  if (isList(value)) return isList(value[0]) ? (value as unknown[][]).flatMap(getLinked) : value.map(toIds);
  if (Array.isArray(value)) return value[0];
  return Object(value) === value ? (value as { id: unknown }).id : value;
}

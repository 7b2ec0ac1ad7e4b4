import { Domain } from './records';

/** Joins conditions so that a record needs to meet only one of them. */
export function anyOf(conditions: Domain): Domain {
  return [...conditions.slice(1).fill('|'), ...conditions];
}

/** The domain of records that have each word of the text in at least one of the fields. A blank text finds all records. */
export const containsText = (fields: readonly string[], text: string): Domain =>
  (text.match(/\S+/g) ?? []).flatMap((word) => anyOf(fields.map((field) => [field, 'ilike', word])));

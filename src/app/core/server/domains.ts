import { Domain } from './records';

/** Joins conditions so that a record needs to meet only one of them. */
export function anyOf(conditions: Domain): Domain {
  return [...conditions.slice(1).fill('|'), ...conditions];
}

/** The domain of records with the text in at least one of the fields. */
export const containsText = (fields: readonly string[], text: string): Domain =>
  anyOf(fields.map((field) => [field, 'ilike', text]));

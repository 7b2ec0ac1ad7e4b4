import { Domain } from './records';

/** The domain of records with the text in at least one of the fields. */
export function containsText(fields: readonly string[], text: string): Domain {
  const found = fields.map((field): Domain[number] => [field, 'ilike', text]);
  return [...found.slice(1).map(() => '|'), ...found];
}

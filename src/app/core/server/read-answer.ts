import { FieldList, SearchReadResult } from './records';
import { unreadable } from './server-error';

type Values = Record<string, unknown>;

/** The list of a response; the server sends false for an empty one. Throws for anything else. */
export function toList<T>(answer: unknown): T[] {
  if (answer === false || answer === null) return [];
  if (!Array.isArray(answer)) throw unreadable('list');
  return answer;
}

/** Like `toList` for records with an id. Relations that have their own fields in `fields` are converted too. */
export function toRecords<T>(answer: unknown, fields: FieldList = []): T[] {
  const relations = fields.flatMap((field) => (typeof field === 'string' ? [] : Object.entries(field)));
  return toList<Values>(answer).map((record) => {
    if (!Object(record).id) throw unreadable('record');
    const related = relations.map(([name, its]) => [name, toRecords(record[name] ?? false, its)]);
    return { ...record, ...Object.fromEntries(related) } as T;
  });
}

export function toSearchResult<T>(answer: unknown, fields?: FieldList): SearchReadResult<T> {
  const { length, records } = Object(answer || { records: false });
  return { length: Number(length) || 0, records: toRecords(records, fields) };
}

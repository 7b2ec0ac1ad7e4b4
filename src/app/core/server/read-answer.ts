import { FieldList, SearchReadResult, ServerError } from './records';

type Values = Record<string, unknown>;

const unreadable = (what: string): ServerError => ({ title: `No ${what}`, message: '' });

/** A list as the server answers it: false when it is empty. Anything else that is no list cannot be read. */
export function toList<T>(answer: unknown): T[] {
  if (answer === false || answer === null) return [];
  if (!Array.isArray(answer)) throw unreadable('list');
  return answer;
}

/** The same for records. A relation for which the field list names fields of its own holds records again. */
export function toRecords<T>(answer: unknown, fields: FieldList = []): T[] {
  const relations = fields.flatMap((field) => (typeof field === 'string' ? [] : Object.entries(field)));
  return toList<Values>(answer).map((record) => {
    if (!Object(record).id) throw unreadable('record');
    const related = relations.map(([name, its]) => [name, toRecords(record[name] ?? false, its)]);
    return { ...record, ...Object.fromEntries(related) } as T;
  });
}

/** A page of records with the number of all that match. */
export function toSearchResult<T>(answer: unknown, fields?: FieldList): SearchReadResult<T> {
  const { length, records } = Object(answer || { records: false });
  return { length: Number(length) || 0, records: toRecords(records, fields) };
}

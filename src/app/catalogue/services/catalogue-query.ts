import { toRecords } from '../../core/server/read-answer';
import { Domain, FieldList } from '../../core/server/records';

/** The query of a catalogue list. Each kind of record accepts further keys. */
export interface AppListQuery {
  /** The requested fields, by part of the response. */
  fields?: Record<string, FieldList>;
  search?: Domain;
  step?: number;
  page?: number;
  sorting?: string;
  /** The persons in each room, with the keys `adults_<n>`, `children_<n>` and `babies_<n>` for room n. */
  rooms_data?: Record<string, number>[];
  [kindKey: string]: unknown;
}

export interface AppPagedResult<T> {
  items: T[];
  pager: { total: number; page_count: number };
  search_count: number;
}

/** Converts the response to a query. */
export function toPagedResult<T>(answer: unknown, { fields }: AppListQuery): AppPagedResult<T> {
  const { items, pager, search_count } = Object(answer || { items: false });
  return { items: toRecords(items, fields?.['items']), pager: { total: 0, page_count: 0, ...pager }, search_count };
}

/** The form fields of a query: texts unchanged, other values as JSON, without empty values. */
export function encodeQuery({ rooms_data = [], ...query }: AppListQuery): Record<string, string> {
  const form: Record<string, string> = {};
  for (const [key, value] of Object.entries(query)) {
    if (value) form[key] = typeof value === 'string' ? value : JSON.stringify(value);
  }
  // The persons of each room are separate fields, and counts of 0 are sent too.
  for (const [key, count] of rooms_data.flatMap(Object.entries)) form[key] = String(count);
  return form;
}

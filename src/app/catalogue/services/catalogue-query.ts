import { toRecords } from '../../core/server/read-answer';
import { Domain, FieldList } from '../../core/server/records';

/** What a list of the catalogue is asked for. Each kind of record takes keys of its own besides. */
export interface AppListQuery {
  /** The parts of the reply, each with the fields that it is to hold. */
  fields?: Record<string, FieldList>;
  search?: Domain;
  step?: number;
  page?: number;
  sorting?: string;
  /** Who stays in each room: of the room n the keys `adults_<n>`, `children_<n>` and `babies_<n>`. */
  rooms_data?: Record<string, number>[];
  [kindKey: string]: unknown;
}

export interface AppPagedResult<T> {
  items: T[];
  pager: { total: number; page_count: number };
  search_count: number;
}

/** The answer to a query that asked for these fields. */
export function toPagedResult<T>(answer: unknown, { fields }: AppListQuery): AppPagedResult<T> {
  const { items, pager, search_count } = Object(answer || { items: false });
  return { items: toRecords(items, fields?.['items']), pager: { total: 0, page_count: 0, ...pager }, search_count };
}

/** The form fields of a query: texts as they are, all else as JSON; nothing for what is empty. */
export function encodeQuery({ rooms_data = [], ...query }: AppListQuery): Record<string, string> {
  const form: Record<string, string> = {};
  for (const [key, value] of Object.entries(query)) {
    if (value) form[key] = typeof value === 'string' ? value : JSON.stringify(value);
  }
  // Rooms are sent one by one, with their empty counts too.
  for (const [key, count] of rooms_data.flatMap(Object.entries)) form[key] = String(count);
  return form;
}

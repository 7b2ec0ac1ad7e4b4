import { Domain, FieldList, Values } from '../orm/types';
import { RouteCall } from '../server/types';
import { marksOf } from './votes';

/** The parameters of a request for a page of records. */
export interface ListQuery extends Values {
  fields?: { items?: FieldList };
  search?: Domain;
  sorting?: string;
  step?: number;
  page?: number;
}

/** Counts the travellers, who are given as totals or for each room: `adults`, or `adults_1` and `adults_2`. */
export const countPersons = (query: Values): number =>
  Object.keys(query).reduce((sum, key) => sum + (/^(adults|children|babies)/.test(key) ? Number(query[key]) : 0), 0);

export function readPage({ db, session }: RouteCall, model: string, domain: Domain, query: ListQuery) {
  const { fields, sorting, step = 10, page = 1 } = query;
  const total = db.model(model).count(domain);
  const items = db.model(model).searchRead(domain, fields?.items, {
    order: sorting,
    offset: (page - 1) * step,
    limit: step,
  });
  return {
    items: marksOf(items, session),
    pager: { total, page_count: Math.ceil(total / step) },
    search_count: total,
  };
}

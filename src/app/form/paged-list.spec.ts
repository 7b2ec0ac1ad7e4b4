/*
 * Tests PagedList against a mocked search over 60 customers. The mock applies the domain, offset
 * and limit that it receives, so an error in one of them shows up in the ids of the list. Each
 * test opens the list with the value of a field and then requests pages or searches, passing the
 * value that the field has at that moment.
 */
import { TestBed } from '@angular/core/testing';
import { OdooService } from '../core/server/odoo-service';
import { PagedList } from './paged-list';

describe('PagedList', () => {
  // Ids run from 1 to 60 without gaps, so `customer` can find a record by its position. Id 99 in
  // the tests below has no record.
  const customers = Array.from({ length: 60 }, (_, index) => ({ id: index + 1, name: `Customer ${index + 1}` }));
  const customer = (id: number) => customers[id - 1];
  const tests: Record<string, (id: number, value: never) => boolean> = {
    in: (id, ids: number[]) => ids.includes(id),
    'not in': (id, ids: number[]) => !ids.includes(id),
    // Only the name is converted to lower case, because PagedList has already converted the text.
    ilike: (id, text: string) => customer(id).name.toLowerCase().includes(text),
  };
  const searchRead4List = vi.fn(async (_model, domain, _fields, _context, _sort, offset: number, limit: number) => {
    // The terms are joined by "and", so an empty domain matches all customers. The field name in
    // each term is ignored.
    const matches = customers.filter(({ id }) =>
      domain.every(([, operator, value]: [string, string, never]) => tests[operator](id, value)),
    );
    return { length: matches.length, records: matches.slice(offset, offset + limit) };
  });
  let list: PagedList;
  const ids = () => list.entries()!.map(({ id }) => id);
  const next = (value: unknown) => list.getSelectList({ text: '', next: true }, value);
  const open = async (value: unknown) => {
    await list.open(value);
    // PagedList doesn't wait for the response when it opens. An empty list doesn't count as loaded
    // here, so at least one record must match.
    await expect.poll(() => list.entries()?.length).toBeTruthy();
  };

  beforeEach(() => {
    searchRead4List.mockClear();
    TestBed.configureTestingModule({ providers: [{ provide: OdooService, useValue: { searchRead4List } }] });
    // PagedList calls `inject` in a field initializer, which works only in an injection context.
    list = TestBed.runInInjectionContext(() => new PagedList('res.partner', []));
  });

  it('loads each record exactly once, even if the choice changes between two pages', async () => {
    await open(40);
    expect(ids()).toEqual([40]);
    await next(40);
    // The chosen record 40 plus the first page, 1 to 25.
    expect(ids()).toHaveLength(26);
    // Record 3 is now excluded by the domain, so the offset must be 24, not 25. This page then
    // holds 26 to 50, and the next one 51 to 60, which is short and ends the list. An offset of 25
    // would skip 26.
    await next(customer(3));
    await next(customer(3));
    expect(list.hasMore()).toBe(false);
    expect(ids().sort((a, b) => a - b)).toEqual(customers.map(({ id }) => id));
  });

  it('ends when the server repeats a page', async () => {
    const page = { length: 60, records: customers.slice(0, 25) };
    searchRead4List.mockResolvedValueOnce(page).mockResolvedValueOnce(page);
    await open(undefined);
    expect(list.hasMore()).toBe(true);
    // The page is full, but adds no new id, and this ends the list.
    await next(undefined);
    expect([list.hasMore(), ids().length]).toEqual([false, 25]);
  });

  it('shows the chosen records first in each search, and ignores the response to an earlier search', async () => {
    await open([7, 99]);
    const value = [7, 99];
    expect(list.shown(value)).toEqual([customer(7), 99]);
    // Not awaited, so that the next search starts while this one is still running. Its matches,
    // such as 2 and 20, must not appear.
    const early = list.getSelectList({ text: 'customer 2', next: false }, value);
    await list.getSelectList({ text: ' 60 Customer ', next: false }, value);
    await early;
    expect(ids()).toEqual([7, 60]);
  });

  it.each([
    [undefined, [60]],
    [[40], [40, 60]],
  ])('keeps what the user has found before the form gets its value %j', async (value, found) => {
    await list.getSelectList({ text: 'customer 60', next: false }, undefined);
    await open(value);
    // The search has already filled the list, so `open` above returns without waiting for record
    // 40.
    await expect.poll(ids).toEqual(found);
    expect(list.hasMore()).toBe(false);
  });

  it.each([
    [true, { id: 99, name: 'Gone', display_name: 'Gone' }],
    [false, undefined],
  ])('keeps a chosen record that is no longer available: %s', async (keepsChosen, shown) => {
    list = TestBed.runInInjectionContext(() => new PagedList('res.partner', [], [], keepsChosen));
    searchRead4List.mockRejectedValueOnce('offline');
    await list.open([99, 'Gone']);
    await expect.poll(() => list.failed()).toBe(true);
    expect(list.shown(99)).toMatchObject({ id: 99, name: 'Gone' });
    // This search also repeats the failed check, which finds no record 99. The name known from the
    // pair then stays or, if `keepsChosen` is false, is dropped.
    await list.getSelectList({ text: '', next: false }, 99);
    expect(list.shown(99)).toEqual(shown);
  });

  it('shows the chosen record if the request fails, and repeats the request when the list opens', async () => {
    searchRead4List.mockRejectedValueOnce('offline');
    await list.open([7, 'Ana']);
    await expect.poll(() => list.failed()).toBe(true);
    expect(list.shown(7)).toMatchObject({ id: 7, name: 'Ana' });
    await list.getSelectList({ text: '', next: false }, 7);
    expect(list.failed()).toBe(false);
    // The name changes from "Ana" to "Customer 7", which shows that the repeated request has
    // replaced the name from the pair.
    expect(list.shown(7)).toEqual(customer(7));
    expect(ids()).toHaveLength(26);
  });

  it('gets the current domain from the form at each search', async () => {
    let chosen = 3;
    const fields = ['id', 'name', 'display_name'];
    list = TestBed.runInInjectionContext(() => new PagedList('event.ticket', () => [['id', 'in', [chosen]]], fields));
    await open(undefined);
    chosen = 5;
    await list.getSelectList({ text: '', next: false }, undefined);
    expect(ids()).toEqual([5]);
    expect(searchRead4List.mock.lastCall?.[2]).toEqual(fields);
  });
});

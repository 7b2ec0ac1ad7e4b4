import { sumUp } from './list-sums';
import { ListedRecord, RecordList } from './record-list';

const ids = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, index) => first + index);

it.each([
  { change: 'nothing', before: ids(1, 20), after: ids(1, 20), requests: 1 },
  { change: 'a record after those shown', before: ids(1, 20), after: ids(1, 19), requests: 3 },
  { change: 'shown records are gone', before: ids(1, 20), after: ids(4, 20), requests: 3 },
  { change: 'a new record comes first', before: ids(1, 40), after: ids(0, 40), requests: 5 },
  { change: 'one is gone, another is new', before: ids(1, 20), after: ids(2, 21), requests: 3 },
  { change: 'no next page is left', before: ids(1, 16), after: ids(4, 16), requests: 2 },
])('shows each record once when others change the list between two pages: $change', async (list) => {
  let server = list.before;
  const find = (offset: number, limit: number) =>
    server.slice(offset, offset + limit).map((id) => ({ id, amount: 10 }));
  const read = vi.fn(async (_fields: unknown, offset: number, limit: number) => {
    const records = find(offset, limit);
    // Like the server, which reports a length of 0 after the last record.
    return { records, length: records.length && server.length };
  });
  const matches = vi.fn(async (length: number) => find(0, length).map(({ id }) => ({ id })));
  const totals = vi.fn(async () => [{ amount: server.length * 10 }]);
  const records = new RecordList<ListedRecord>(read as never, ['amount'], { matches, totals });
  await records.readNext();
  server = list.after;
  const countRequests = () => [read, matches, totals].reduce((count, { mock }) => count + mock.calls.length, 0);
  const before = countRequests();
  await records.readNext();
  expect(records.datas().map(({ id }) => id)).toEqual(list.after.slice(0, 30));
  expect(records.matches().map(({ id }) => id)).toEqual(list.after);
  await expect.poll(() => sumUp({ field: 'amount', label: '' }, records.summed() ?? [])).toBe(list.after.length * 10);
  expect(countRequests() - before).toBe(list.requests);
});

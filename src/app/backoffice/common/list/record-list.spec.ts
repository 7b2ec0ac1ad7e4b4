/*
 * Checks how `RecordList` copes with a server whose records change between two pages. A fake
 * server slices an array of ids that a test can swap, and mocks count the requests. The ids and
 * sums load in the background after `readNext` resolves, so the tests poll for them.
 */
import { sumUp } from './list-sums';
import { ListedRecord, RecordList } from './record-list';

const range = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, index) => first + index);

/** A list of the records with these ids, which `server.ids` can replace. */
function openList(ids: number[]) {
  const server = { ids };
  const find = (offset: number, limit: number) =>
    server.ids.slice(offset, offset + limit).map((id) => ({ id, amount: 10 }));
  const read = vi.fn(async (_fields: unknown, offset: number, limit: number) => {
    const records = find(offset, limit);
    // Like the server, which reports a length of 0 after the last record.
    return { records, length: records.length && server.ids.length };
  });
  const readIds = vi.fn(async (length: number) => server.ids.slice(0, length));
  const totals = vi.fn(async () => [{ amount: server.ids.length * 10 }]);
  const list = new RecordList<ListedRecord>(read as never, ['amount'], { ids: readIds, totals });
  const countRequests = () => [read, readIds, totals].reduce((count, { mock }) => count + mock.calls.length, 0);
  return { server, list, readIds, countRequests, shown: () => list.datas().map(({ id }) => id) };
}

// With 15 records a page, an accepted last page costs one request, since its ids and sums come
// from the loaded records. A mismatch adds a second read from the start. With 41 records that read
// returns only 30, so ids and totals are requested too: 4.
it.each([
  { change: 'nothing', before: range(1, 20), after: range(1, 20), requests: 1 },
  { change: 'a record after those shown', before: range(1, 20), after: range(1, 19), requests: 2 },
  { change: 'shown records are gone', before: range(1, 20), after: range(4, 20), requests: 2 },
  { change: 'a new record comes first', before: range(1, 40), after: range(0, 40), requests: 4 },
  { change: 'one is gone, another is new', before: range(1, 20), after: range(2, 21), requests: 2 },
  { change: 'no next page is left', before: range(1, 16), after: range(4, 16), requests: 2 },
])('shows each record once when others change the list between two pages: $change', async (play) => {
  const { server, list, countRequests, shown } = openList(play.before);
  await list.readNext();
  // The next page is compared with these ids. Without them only a different count would reveal a
  // change, and the case that swaps one record for another keeps the count at 20.
  await expect.poll(list.ids).toEqual(play.before);
  server.ids = play.after;
  const before = countRequests();
  await list.readNext();
  expect(shown()).toEqual(play.after.slice(0, 30));
  await expect.poll(list.ids).toEqual(play.after);
  // `summed` holds either the records themselves or a single row of totals, and `sumUp` gives the
  // same figure for both.
  await expect.poll(() => sumUp({ field: 'amount', label: '' }, list.summed() ?? [])).toBe(play.after.length * 10);
  expect(countRequests() - before).toBe(play.requests);
});

it('shows further pages while the ids of all records load, and notices changes meanwhile', async () => {
  const { server, list, readIds, shown } = openList(range(1, 60));
  let arrive!: (ids: number[]) => void;
  // Keeps the first request for ids open until `arrive` is called, so the second page is accepted
  // on its count of 60 alone.
  readIds.mockReturnValueOnce(new Promise((resolve) => (arrive = resolve)));
  await list.readNext();
  await list.readNext();
  expect([shown(), list.total(), list.ids()]).toEqual([range(1, 30), 60, undefined]);

  server.ids = range(0, 60);
  readIds.mockRejectedValueOnce('offline');
  await list.readNext();
  // The late answer describes the old list of 60, so it must not replace the undefined ids of the
  // list that now has 61.
  arrive(range(1, 60));
  await list.readNext();
  expect([shown(), list.total(), list.ids()]).toEqual([range(0, 59), 61, undefined]);
  // With all records there, their ids are known.
  await list.readNext();
  await expect.poll(list.ids).toEqual(range(0, 60));
});

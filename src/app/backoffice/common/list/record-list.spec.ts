import { ListedRecord, RecordList } from './record-list';

const ids = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, index) => first + index);

it.each([
  { change: 'nothing', before: ids(1, 20), after: ids(1, 20), requests: 1 },
  { change: 'a record after those shown', before: ids(1, 20), after: ids(1, 19), requests: 2 },
  { change: 'shown records are gone', before: ids(1, 20), after: ids(4, 20), requests: 4 },
  { change: 'a new record comes first', before: ids(1, 20), after: ids(0, 20), requests: 4 },
  { change: 'one is gone, another is new', before: ids(1, 20), after: ids(2, 21), requests: 4 },
  { change: 'no next page is left', before: ids(1, 16), after: ids(4, 16), requests: 3 },
])('shows each record once when others change the list between two pages: $change', async (list) => {
  let server = list.before;
  const read = vi.fn(async (_fields: unknown, offset: number, limit: number) => {
    const records = server.slice(offset, offset + limit).map((id) => ({ id }));
    // Like the server, which reports a length of 0 after the last record.
    return { records, length: records.length && server.length };
  });
  const records = new RecordList<ListedRecord>(read as never, ['name'], ['id']);
  await records.readNext();
  server = list.after;
  read.mockClear();
  await records.readNext();
  expect(records.datas().map(({ id }) => id)).toEqual(list.after);
  expect(records.matches()).toEqual(records.datas());
  expect(read).toHaveBeenCalledTimes(list.requests);
});

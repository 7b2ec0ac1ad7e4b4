/*
 * Checks the in-memory database through its public calls: searching, sorting, reading, grouping,
 * writing and switching the language. The tests share one set of definitions, with four trips that
 * refer to zones, persons and lines, and a new database is built from it before each test. The
 * expected ids and sums follow from these few records, so a change to one of them can affect
 * several tests.
 */
import { beforeEach, expect, test } from 'vitest';
import { createDatabase } from './database';
import { Database, Domain, ModelDefinition } from './types';

/**
 * Trip 4 is inactive, so searches leave it out unless their domain names `active`. `flag` isn't
 * among the fields of the trip; domains may name it because trip 2 writes it while loading. Trip 3
 * has no zone, owner or lines and so covers the unset cases.
 */
const definitions: ModelDefinition[] = [
  {
    name: 'zone',
    translated: ['name'],
    records: [
      { id: 1, name: 'Sur' },
      { id: 2, name: 'Álamos' },
    ],
  },
  {
    name: 'person',
    fields: { parent_id: { type: 'many2one', model: 'person' } },
    records: [
      { id: 1, name: 'Casa matriz' },
      { id: 2, name: 'Sucursal', parent_id: 1 },
      { id: 3, name: 'Ana', parent_id: 2 },
    ],
  },
  {
    name: 'line',
    fields: { trip_id: { type: 'many2one', model: 'trip' }, amount: { type: 'number' } },
    records: [
      { id: 1, name: 'Guía', amount: 10, trip_id: 1 },
      { id: 2, name: 'Cena', amount: 20, trip_id: 1 },
      { id: 3, name: 'Bote', amount: 5, trip_id: 2 },
    ],
  },
  {
    name: 'trip',
    fields: {
      zone_id: { type: 'many2one', model: 'zone' },
      owner_id: { type: 'many2one', model: 'person' },
      guide_ids: { type: 'many2many', model: 'person' },
      line_ids: { type: 'one2many', model: 'line', inverse: 'trip_id' },
      start: { type: 'datetime' },
      day: { type: 'date' },
      price: { type: 'number' },
      rating: { type: 'number', mean: true },
      state: { type: 'value', default: 'draft' },
      total: {
        type: 'number',
        // Computed at each read from the lines that point to the trip: 10 + 20 = 30 for trip 1 at
        // the start.
        compute: ({ id }, db) =>
          db
            .model('line')
            .searchRead([['trip_id', '=', id]], ['amount'])
            .reduce((sum, { amount }) => sum + Number(amount), 0),
      },
    },
    records: [
      { id: 1, name: 'Lagos', zone_id: 1, owner_id: 3, guide_ids: [1, 3], start: '2026-05-31 21:00:00', price: 30 },
      { id: 2, name: 'arena', zone_id: 2, owner_id: 1, start: '2026-06-01 02:00:00', price: 10, flag: true },
      { id: 3, name: 'Bosque', start: '2026-05-02 6:00:00', price: 20, rating: 2, day: '2026-05-02 23:00:00' },
      { id: 4, name: 'Antiguo', active: false, zone_id: 1 },
    ],
  },
];

let db: Database;
const english: Record<string, string> = { Sur: 'South', Álamos: 'Poplars' };
// Tests write records and count on the next free id, for example 5 for a new trip, so they can't
// share a database.
beforeEach(() => (db = createDatabase(definitions, (text) => english[text] ?? text)));

// In the long domain, "|" takes the price above 25 and the whole "&" pair, and the name is a
// further condition. Trip 1 passes by its price of 30 and the "L" in "Lagos". Trip 2 passes the
// "&" pair, but "arena" has no "l". An unset zone passes `zone_id != 1`, but not `zone_id.name not
// ilike sur`, because a path needs a related record to test.
test.each<[Domain, number[]]>([
  [[], [1, 2, 3]],
  [[['active', '=', false]], [4]],
  // Prefix operators apply to the next terms; the remaining terms are joined by "and".
  [['|', ['price', '>', 25], '&', ['price', '<', 15], ['flag', '=', true], ['name', 'ilike', 'L']], [1]],
  [['!', ['price', '>=', 20]], [2]],
  [[['zone_id', '=', false]], [3]],
  [[['zone_id', '!=', 1]], [2, 3]],
  [[['zone_id', 'in', 1]], [1]],
  [[['id', '=', [1, 3]]], [1, 3]],
  [[['zone_id', 'ilike', 'SU']], [1]],
  [[['zone_id', '=', '0']], []],
  [[['zone_id.name', 'not ilike', 'sur']], [2]],
  [[['line_ids.amount', '>', 15]], [1]],
  [[['guide_ids', 'in', [3]]], [1]],
  [[['guide_ids', 'not in', [3]]], [2, 3]],
  [[['owner_id', 'child_of', 2]], [1]],
  [[['flag', '=', 'True']], [2]],
  [[['flag', '=', 1]], [2]],
  [[['flag', '=', 0]], [1, 3]],
  [[['name', '=ilike', 'b%e']], [3]],
  // A plain day covers the whole day.
  [
    [
      ['start', '>=', '2026-05-31'],
      ['start', '<=', '2026-05-31'],
    ],
    [1],
  ],
  [[['day', '=', '2026-05-02 10:00:00']], [3]],
])('finds the records that match %j', (domain, ids) => {
  expect(db.model('trip').search(domain)).toEqual(ids);
});

// Relations are sorted by the names of their records, not by id: zone 2, "Álamos", comes before
// zone 1, "Sur".
test.each([
  ['name', [2, 3, 1]],
  ['zone_id , name DESC', [2, 1, 3]],
  // Like PostgreSQL, unset values are the highest, also numbers, which are read as 0.
  ['zone_id desc', [3, 1, 2]],
  ['rating', [3, 1, 2]],
  ['rating DESC', [1, 2, 3]],
  ['flag DESC,price', [2, 3, 1]],
])('sorts by "%s"', (order, ids) => {
  expect(db.model('trip').search([], { order })).toEqual(ids);
  // Offset and limit apply after sorting, so the second id of the full result must come back
  // alone.
  expect(db.model('trip').search([], { order, offset: 1, limit: 1 })).toEqual([ids[1]]);
});

test('reads relations as pairs, ids or records', () => {
  const fields = ['zone_id', 'line_ids', 'start', 'unknown', { owner_id: [{ parent_id: ['name'] }] }];
  // The result keeps the order of the requested ids and skips 99, which has no record. The hour
  // "6" comes back as "06", and an unknown field as false. Nested fields give a list even for a
  // many-to-one: empty for trip 3, one record for trip 1.
  expect(db.model('trip').read([3, 1, 99], fields)).toEqual([
    { id: 3, zone_id: false, line_ids: [], start: '2026-05-02 06:00:00', unknown: false, owner_id: [] },
    {
      id: 1,
      zone_id: [1, 'Sur'],
      line_ids: [1, 2],
      start: '2026-05-31 21:00:00',
      unknown: false,
      owner_id: [{ id: 3, parent_id: [{ id: 2, name: 'Sucursal' }] }],
    },
  ]);
});

test('groups by month, with sums, means and the domain of each group', () => {
  const trips = db.model('trip');
  // Trips 1 and 3 start in May: their prices add up to 30 + 20 = 50. The rating is a mean in which
  // the unset one of trip 1 counts as 0, so it is (0 + 2) / 2 = 1.
  const groups = trips.readGroup([['price', '>', 0]], ['start', 'price', 'rating'], 'start:month', { order: 'name' });
  expect(groups).toMatchObject([
    { 'start:month': 'mayo 2026', start_count: 2, price: 50, rating: 1 },
    { 'start:month': 'junio 2026', start_count: 1, price: 10 },
  ]);
  // The domain of a group must find the same records again, including the condition on the price.
  expect(groups.map(({ __domain }) => trips.search(__domain))).toEqual([[1, 3], [2]]);

  // The sums are 30 for zone 1, 20 for no zone and 10 for zone 2, which gives the order below.
  const byZone = trips.readGroup([], ['price'], 'zone_id', { order: 'price desc' });
  expect(byZone.map(({ zone_id, zone_id_count }) => [zone_id, zone_id_count])).toEqual([
    [[1, 'Sur'], 1],
    [false, 1],
    [[2, 'Álamos'], 1],
  ]);
  expect(trips.search(byZone[1].__domain)).toEqual([3]);
});

test('changes lists by commands, and ignores the id and computed fields', () => {
  const trips = db.model('trip');
  const lines = [2, [0, false, { name: 'Taxi', amount: 7 }], [1, 1, { amount: 11, id: 50 }], [2, 2, false]];
  trips.write([1], { id: 9, total: 1, line_ids: lines, guide_ids: [] });
  expect(trips.read([1], ['total', 'line_ids', 'guide_ids'])).toEqual([
    { id: 1, total: 18, line_ids: [1, 4], guide_ids: [1, 3] },
  ]);

  const id = trips.create({ name: 'Nuevo', guide_ids: [[6, false, [2]]], line_ids: [[4, 3, null]], zone_id: null });
  expect(trips.read([id, 2], ['state', 'guide_ids', 'line_ids', 'zone_id'])).toEqual([
    { id: 5, state: 'draft', guide_ids: [2], line_ids: [3], zone_id: false },
    { id: 2, state: 'draft', guide_ids: [], line_ids: [], zone_id: [2, 'Álamos'] },
  ]);
  trips.write([id], { guide_ids: [[5], [4, 1]], line_ids: [[6, 0, []]] });
  expect(trips.read([id], ['guide_ids', 'line_ids'])).toEqual([{ id, guide_ids: [1], line_ids: [] }]);
});

test('reads, finds, sorts and groups by texts in the language of the request, and writes only that one', () => {
  const [zones, trips] = [db.model('zone'), db.model('trip')];
  const read = () => [
    zones.nameSearch('s', [], 1),
    trips.searchRead([['zone_id', '!=', false]], ['zone_id'], { order: 'zone_id' }).map(({ zone_id }) => zone_id),
    trips.readGroup([['zone_id', '!=', false]], [], 'zone_id').map(({ zone_id }) => zone_id),
  ];
  // Taken before the switch to English, to compare with at the end.
  const spanish = read();
  const poplars = [2, 'Poplars'];
  expect(spanish[1]).toEqual([
    [2, 'Álamos'],
    [1, 'Sur'],
  ]);
  db.inLanguage('en_US', () => {
    expect(read()).toEqual([[[1, 'South']], [poplars, [1, 'South']], [poplars, [1, 'South']]]);
    zones.write([1], { name: 'Deep south' });
    expect(zones.read([1], ['name', 'display_name'])).toEqual([
      { id: 1, name: 'Deep south', display_name: 'Deep south' },
    ]);
  });
  // Holds only if the language was reset after the callback and the English name didn't replace
  // the stored "Sur".
  expect(read()).toEqual(spanish);
});

test('two databases share no records', () => {
  // Command 5 empties the guides here. The second database still reads [1, 3] from the shared
  // definitions, so loading and writing must not alter them.
  db.model('trip').write([1], { name: 'Otro', guide_ids: [[5]] });
  expect(createDatabase(definitions).model('trip').read([1], ['name', 'guide_ids'])).toEqual([
    { id: 1, name: 'Lagos', guide_ids: [1, 3] },
  ]);
});

/*
 * Tests the catalogue over HTTP: lists, filters, flights, related offers, pictures and votes. One
 * demo server serves all the tests, so what one of them changes stays for the next. Small helpers
 * hide the two kinds of request, forms and JSON calls, and the list helper returns just the rows.
 * Many expectations rest on ids and counts of the demo data, so changes to that data can break
 * them.
 */
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import * as codes from '../../src/app/catalogue/filter/option-codes';
import { Row, Values } from '../orm/types';
import { startDemo } from '../start-demo';

let demo: Awaited<ReturnType<typeof startDemo>>;

beforeAll(async () => {
  demo = await startDemo({ port: 0 });
});
afterAll(() => demo.close());

/**
 * Without a session, the header is sent empty, and the request counts as that of a visitor.
 */
async function post(path: string, type: string, body: string, session = '') {
  const headers = { 'content-type': type, 'x-openerp-session-id': session };
  const response = await fetch(demo.address + path, { method: 'POST', headers, body });
  return response.json();
}

const form = (path: string, fields: Values, session?: string) => {
  // Text is sent as it is, and everything else as JSON. Otherwise a plain word would arrive in
  // quotes, and a nested field list as [object Object].
  const texts = Object.entries(fields).map(([name, value]) => [
    name,
    typeof value === 'string' ? value : JSON.stringify(value),
  ]);
  return post(path, 'application/x-www-form-urlencoded', new URLSearchParams(texts).toString(), session);
};

/**
 * Returns only the result. If the server answers with a fault, the result is undefined.
 */
const rpc = async (path: string, params: Values, session?: string) =>
  (await post(path, 'application/json', JSON.stringify({ params }), session)).result;

/**
 * Extra query values sit beside the fields, so a test can add paging, sorting or a filter.
 */
const list = async (path: string, items: unknown[], query: Values = {}): Promise<Row[]> =>
  (await form(path, { fields: { items, pager: [] }, ...query })).items;

const names = (rows: Row[]) => rows.map((row) => row['name']);

describe('lists', () => {
  it('continues a group on the next page without repeating a record', async () => {
    const pages: Row[][] = [];
    // Four pages of 10 have room for 40 rows, enough for the 36 lodgings, with 6 left for the last
    // page.
    for (const page of [1, 2, 3, 4]) {
      pages.push(await list('/app/lodging', ['name', 'zone_id'], { sorting: 'zone_id,name DESC', step: 10, page }));
    }
    const rows = pages.flat();
    // A zone is an id and name pair, or false if the lodging has none.
    const zones = rows.map(({ zone_id }) => zone_id && (zone_id as [number, string])[1]);

    // If a page repeated a record, the set of ids would be smaller than the number of rows.
    expect(new Set(rows.map(({ id }) => id)).size).toBe(36);
    // Rows 7 to 11 share one zone but lie on two pages, because the second page begins at row 10.
    // This is where an unstable order would show.
    expect(zones.slice(7, 12)).toEqual(Array(5).fill('Costa, norte'));
    // Lodgings without a zone come last.
    expect(zones.at(-1)).toBe(false);
    // Within the zone, names must descend across the page break too. The sort works on a new
    // array, so the rows keep their order.
    expect(names(rows.slice(7, 12))).toEqual(names(rows.slice(7, 12)).sort().reverse());
  });

  it('returns the brand agencies in the order in which the app stores their ids', async () => {
    // The leading operator joins the two conditions after it with or. Without it, both names would
    // have to match.
    const search = ['|', ['name', 'ilike', 'Vostrel'], ['name', 'ilike', 'Tirelda']];
    const agencies = await list('/app/agencies', ['id', 'name'], { search, step: 3, page: 1 });
    expect(agencies.map(({ id }) => id)).toEqual([8, 3]);
  });

  const suite = 'txn_room_type_suite';
  // Each case gives a path, a filter, the fields to read and a function that decides the same
  // match on the client. Its parameter is never, so that functions for different row types fit the
  // same table.
  it.each<[path: string, criteria: Values, fields: unknown[], fits: (row: never) => boolean]>([
    [
      '/app/lodging',
      { txn_room_type: suite, origin_lodging: 'travel.zone:1' },
      ['zone_id', { product_variant_ids: ['txn_room_type'] }],
      (row: { zone_id: unknown[]; product_variant_ids: Row[] }) =>
        row.zone_id[0] === 1 && row.product_variant_ids.some((room) => room['txn_room_type'] === suite),
    ],
    [
      '/app/tour',
      { motivation_tour: 'txn_motivation_culture' },
      ['txn_motivation_culture'],
      (row: Row) => row['txn_motivation_culture'] === true,
    ],
    [
      '/app/transfers',
      { transfer_type: 'private', transfer_origin: 'out.place:4' },
      ['product_type', 'pickup_place_id'],
      (row: { product_type: string; pickup_place_id: unknown[] }) =>
        row.product_type === 'transport_exclusive_transfer' && row.pickup_place_id[0] === 4,
    ],
    [
      '/app/rental_car',
      { gearbox: 'manual', with_conditioned_air: 'on' },
      ['gearbox', 'conditioned_air'],
      (row: Row) => row['gearbox'] === 'manual' && row['conditioned_air'] === true,
    ],
  ])('%s returns exactly the records that match %o', async (path, criteria, fields, fits) => {
    // Reads everything in one page and filters it here, then compares ids and order with the
    // server's own filter. The step has to stay larger than the number of records, or the two
    // lists could differ just because of paging.
    const all = await list(path, fields, { step: 100 });
    const found = await list(path, fields, { step: 100, ...criteria });
    // Without this, two empty lists would pass as equal.
    expect(found.length).toBeGreaterThan(0);
    expect(found.map(({ id }) => id)).toEqual((all as never[]).filter(fits).map(({ id }) => id));
  });

  // The choices come from the app's own source, so an option added there is tested here too.
  const { styles, motivations, roomTypes, serviceCategories, mealRegimes } = codes;
  it.each<[path: string, choices: Record<string, string[]>]>([
    ['/app/package', { travel_style_package: styles, motivation_package: motivations }],
    ['/app/tour', { travel_style_tour: styles, motivation_tour: motivations }],
    ['/app/activities', { travel_style_experience: styles, motivation_experience: motivations }],
    ['/app/lodging', { txn_room_type: roomTypes, service_category: serviceCategories, service_regime: mealRegimes }],
  ])('%s finds something for each choice of its filter', async (path, choices) => {
    // Makes one query for each single choice. Two keys with three and two values give five
    // queries.
    const queries = Object.entries(choices).flatMap(([key, values]) => values.map((value) => ({ [key]: value })));
    // Only offers of these two agencies count, the same ids that the test of the brand agencies
    // expects.
    const search = [['agency_id', 'in', [8, 3]]];
    const found = await Promise.all(queries.map((query) => list(path, ['id'], { search, ...query })));
    // Compares the queries that found nothing with an empty list, so a failure names the choices
    // without offers.
    expect(queries.filter((_, index) => !found[index].length)).toEqual([]);
  });

  it('swaps the airports of return flights', async () => {
    const fields = { items: [{ product_tmpl_id: ['airport_origin_id'] }], pager: [] };
    const { go_items, return_items } = await form('/app/flights', {
      fields,
      origin_airport: 13,
      destination_airport: 1,
    });
    // Collects the distinct origins of a list. One wrong flight would add a second airport, and an
    // empty list would give an empty set, so both mistakes fail.
    const origins = ({ items }: { items: { product_tmpl_id: Row[] }[] }) =>
      new Set(items.map(({ product_tmpl_id: [route] }) => (route['airport_origin_id'] as unknown[])[0]));
    expect([origins(go_items), origins(return_items)]).toEqual([new Set([13]), new Set([1])]);
  });
});

it('leaves flights out of the transports of a destination', async () => {
  // A step of 100 puts all the transports on one page, so that their number can be compared with
  // the count of the destination.
  const related = { model: 'travel.destiny', object: 1, tab: 'transport', step: 100, page: 1 };
  const { items } = await rpc('/tabs/products', { ...related, fields: { items: ['product_type'], pager: [] } });
  const [{ transport_count }] = (await form('/app/destiny/1', { fields: { item: ['transport_count'] } })).item;
  // The list and the count are worked out by different routes and must agree on leaving flights
  // out.
  expect(items).toHaveLength(transport_count);
  expect(items.map((offer: Row) => offer['product_type'])).not.toContain('flight');
});

it('shows the same picture for an offer and its product, except for the rooms of a hotel', async () => {
  const draw = async (record: string) => (await fetch(`${demo.address}/web/image/${record}/image`)).text();
  const car = await draw('product.template/179');
  expect(car).toContain('<svg');
  // This product belongs to the offer above, so both addresses must give the very same drawing.
  expect(await draw('product.product/2790')).toBe(car);
  // A room has its own picture, different from that of its hotel.
  expect(await draw('product.product/1010')).not.toBe(await draw('product.template/1'));
});

it('counts one vote for each user and marks it only for that user', async () => {
  const { session_id } = await rpc('/web/session/app/authenticate', { login: 'cliente', password: 'cliente' });
  const vote = (type: string) =>
    rpc('/votes/set_vote/', { object_id: 42, object_model: 'product.template', type }, session_id);
  const read = async (session?: string) => {
    const fields = { item: ['likes', 'dislikes', 'iam_like', 'iam_dislike'] };
    return (await form('/app/product/42', { fields }, session)).item[0];
  };
  // The demo data may already hold votes, so the test compares with these numbers instead of fixed
  // ones. If they are 5 and 2, the votes below give 5 and 3, then 6 and 2, and at last 5 and 2
  // again.
  const { likes, dislikes } = await read(session_id);

  expect(await vote('dislike')).toEqual({ likes, dislikes: dislikes + 1 });
  // The new vote replaces the old one, so the dislike is taken back.
  expect(await vote('like')).toEqual({ likes: likes + 1, dislikes });
  expect(await read(session_id)).toMatchObject({ likes: likes + 1, dislikes, iam_like: true, iam_dislike: false });
  // A visitor sees the new total, but no mark of their own.
  expect(await read()).toMatchObject({ likes: likes + 1, iam_like: false });
  // Voting the same way twice withdraws the vote, which also restores the numbers from the start.
  expect(await vote('like')).toEqual({ likes, dislikes });
});

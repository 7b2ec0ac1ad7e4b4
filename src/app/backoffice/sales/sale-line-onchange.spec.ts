/*
 * Checks the arguments that a sale line turns into for the server's `onchange` method. The first
 * test pins the names and sizes of the field lists, so that a field lost from one of them is
 * noticed. The table then sends one held value at a time and compares its converted form, and the
 * last tests look at ids and at the values of the order. No server is involved, as the arguments
 * are computed from plain objects.
 */
import { Values } from '../../form/form-values';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import {
  getOnchangeArguments,
  SALE_LINE_ONCHANGE_MERGE_FIELDS,
  SALE_LINE_ONCHANGE_SPEC,
  SALE_LINE_PRICED_FIELDS,
} from './sale-line-onchange';

describe('the onchange request for a sale line', () => {
  // The changed field is `product_id` in each test, since it has no influence on the values. The
  // cast names just the first two of the five arguments.
  const ask = (line: Values, order: Values = {}) =>
    getOnchangeArguments(line, order, 'product_id') as [number[], Values & { order_id: Values }];

  it('contains every field that a price depends on', () => {
    const spec = Object.entries(SALE_LINE_ONCHANGE_SPEC);
    const fields = spec.filter(([name]) => !name.includes('.')).map(([name]) => name);
    expect(fields).toHaveLength(80);
    // The numbers alone would not show a misspelt name.
    expect(fields).toEqual(
      expect.arrayContaining([
        ...['product_id', 'product_uom_qty', 'req_date', 'end_date', 'nights', 'discount', 'tax_id'],
        ...['adult_count', 'child_count', 'baby_count', 'passengers_qty', 'abailable_capacities'],
        ...['single_count', 'double_count', 'triple_count', 'service_regime_fee', 'reservation_accommodation_ids'],
      ]),
    );
    expect(spec).toHaveLength(178);
    expect(spec.filter(([, mark]) => mark === '1')).toHaveLength(64);
    // The size equals that of the fields by coincidence: `product_id` is left out and `order_id`
    // is added, so 80 - 1 + 1.
    expect(SALE_LINE_ONCHANGE_MERGE_FIELDS).toHaveLength(80);
    const listed = OdooFieldLists.SALE_ORDER_LINE_FIELDS;
    // Of the 80 fields, 13 are lists, which leaves 67 to read. 14 of them are also in the common
    // list, and 53 are not.
    expect(SALE_LINE_PRICED_FIELDS.filter((name) => !listed.includes(name))).toHaveLength(53);

    const [, values] = ask({ id: -15 });
    // The temporary id -15 must not appear here, so `order_id` is the one key besides the fields.
    expect(Object.keys(values).sort()).toEqual([...fields, 'order_id'].sort());
    // 17 values are false, 12 are 0, 11 are copied and 15 are set one by one. The other five come
    // from `environment.newSale`.
    expect(Object.keys(values.order_id)).toHaveLength(60);
  });

  // In the lists of commands, 0 creates a record, 1 updates it, 4 keeps it, 5 removes all and 6
  // replaces all by the given ids.
  it.each<[sent: string, name: string, held: unknown, value: unknown]>([
    ['the id of a chosen record', 'product_id', { id: 9, name: 'Hotel' }, 9],
    ['the id of a pair', 'event_id', [5, 'Festival'], 5],
    ['the code of a chosen regime', 'service_regime_fee', ['service_regime_cp', 'Breakfast'], 'service_regime_cp'],
    ['nothing for a code without its name', 'service_regime_fee', 'service_regime_cp', undefined],
    ['at least one night', 'nights', 0, 1],
    ['0 for a negative number of persons', 'adult_count', -2, 0],
    ['an empty list for a line without taxes', 'tax_id', [], []],
    ['taxes as a command that replaces them', 'tax_id', [[1, 'VAT'], 2], [[6, false, [1, 2]]]],
    ['a time from the server unchanged', 'req_date', '2024-05-14 03:00:00', '2024-05-14 03:00:00'],
    ['false for the text "false"', 'event_ok', 'false', false],
    [
      'new rooms in place of all others',
      'reservation_accommodation_ids',
      [
        [5, 0, 0],
        [0, 0, { accommodation_id: [2, 'Double'], adults: 3 }],
      ],
      [
        [5, 0, 0],
        [0, 0, { accommodation_id: 2, adults: 3 }],
      ],
    ],
    [
      'the ids of existing rooms that stay, and their values',
      'reservation_accommodation_ids',
      [[5], [1, 7, { accommodation_id: [1, 'Single'] }], [4, 8], [0, 0, { adults: 3 }]],
      [
        [6, false, [7, 8]],
        [1, 7, { accommodation_id: 1 }],
        [4, 8],
        [0, 0, { adults: 3 }],
      ],
    ],
    [
      'other existing records without values',
      'purchase_ids',
      [[5], [1, 7, { name: 'PO7' }]],
      [
        [6, false, [7]],
        [4, 7],
      ],
    ],
  ])('sends %s', (_, name, held, value) => {
    expect(ask({ [name]: held })[1][name]).toEqual(value);
  });

  it('sends the id of a stored line, but not the temporary id of a new one', () => {
    const [products, values] = ask({ id: 12, product_id: 9 });
    expect([products, values['id']]).toEqual([[9], 12]);
    expect(ask({ id: -15 })[0]).toEqual([]);
  });

  it('sends the client of the order, and lets its offer expire after a month', () => {
    const order = { partner_id: { id: 7, name: 'Ana' }, date_order: '2023-01-31 15:00:00' };
    // The month is added to 31 January, and as February 2023 has no such day, the result is its
    // last one.
    expect(ask({}, order)[1].order_id).toMatchObject({
      partner_id: 7,
      partner_invoice_id: 7,
      partner_shipping_id: 7,
      date_order: '2023-01-31 15:00:00',
      validity_date: '2023-02-28',
      apply_handling_fee: true,
    });
  });
});

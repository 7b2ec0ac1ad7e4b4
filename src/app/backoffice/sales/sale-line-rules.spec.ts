/*
 * Checks which fields the form shows for each kind of product, and which days a line gets when the
 * user changes one of them. The first table runs all rules on a line and compares the names of
 * those that hold. The other tests call `getDays` with lines that differ in whether they are new
 * and whether their form shows an end.
 */
import { Values } from '../../form/form-values';
import { getDays, showField } from './sale-line-rules';

type Field = keyof typeof showField;

describe('the form of a sale line', () => {
  // Sorted, as the expected names are, so the order of the rules doesn't matter.
  const fieldsOf = (line: Values) => (Object.keys(showField) as Field[]).filter((name) => showField[name](line)).sort();
  // `need_airline` hides the origin of a route, and so does a rental, although both cases below
  // contain one.
  const route = { service_type: 'transport', travel_origin_id: [1, 'Airport'] };

  // A service type of false means that the product has none, and persons are counted. A missing
  // one means that it isn't known yet, so neither counters nor the heading appear. The event uses
  // 1 instead of true, because the rules accept both.
  it.each<[kind: string, line: Values, fields: Field[]]>([
    [
      'a hotel',
      { service_type: 'lodging', age_range: 'Children: 2 to 11' },
      [
        ...(['req_date', 'end_date', 'nights', 'service_regime_fee', 'age_range'] as const),
        ...(['composition', 'rooms_counters', 'passengers_list'] as const),
      ],
    ],
    [
      'a hotel with all meals',
      { service_type: 'lodging', txn_service_regime: 'txn_service_regime_ai' },
      ['req_date', 'end_date', 'nights', 'composition', 'rooms_counters', 'passengers_list'],
    ],
    ['a package', { service_type: 'package' }, ['req_date', 'composition', 'rooms_counters', 'passengers_list']],
    [
      'a tour',
      { service_type: 'tour' },
      ['req_date', 'out_place_id', 'composition', 'person_counters', 'passengers_list'],
    ],
    [
      'a product without a service type',
      { service_type: false },
      ['req_date', 'composition', 'person_counters', 'passengers_list'],
    ],
    ['a line whose service type is unknown', {}, ['req_date', 'passengers_list']],
    [
      'a house',
      { service_type: 'rent_house' },
      ['req_date', 'end_date', 'composition', 'renthouse_rooms_counters', 'passengers_list'],
    ],
    [
      'a transfer',
      { ...route, service_transport_type: 'transfer' },
      ['req_date', 'travel_origin_id', 'passengers_qty'],
    ],
    ['a flight', { ...route, service_transport_type: 'regular', need_airline: true }, ['passengers_list']],
    ['a rented car', { ...route, service_transport_type: 'rental' }, ['req_date', 'end_date', 'passengers_list']],
    [
      'an event with places of its own',
      { service_type: false, event_ok: true, is_event: 1, use_reservation_capacities: 1 },
      ['event_id', 'composition', 'person_counters', 'passengers_list'],
    ],
  ])('shows the fields of %s', (_, line, fields) => {
    // The rule 'always' holds for any line, so it is added here and not in each case.
    expect(fieldsOf(line)).toEqual([...fields, 'always'].sort());
  });

  it('keeps no hidden end of a hotel before the new start of an excursion', () => {
    // The end was never chosen by the user, as `chosenEnd` is missing. For a new line only a
    // chosen end counts, so the comparison starts from empty text and gives false.
    const line = { add: true, service_type: 'tour', req_date: '2027-03-05', end_date: '2027-03-08' };
    expect(getDays('req_date', '2027-03-09', line)).toMatchObject({ end_date: false });
  });

  it.each<[what: string, type: string, changed: string, day: string, days: Values]>([
    ['its own hour after a new start', 'lodging', 'req_date', '2027-03-06', { req_date: '2027-03-06 17:00:00' }],
    ['the hour of the start after a new end', 'lodging', 'end_date', '2027-03-09', { end_date: '2027-03-09 17:00:00' }],
    ['no end before a new start', 'lodging', 'req_date', '2027-03-09', { end_date: false }],
    ['its own hour in spite of a hidden end', 'tour', 'req_date', '2027-03-06', { req_date: '2027-03-06 17:00:00' }],
  ])('gives a line %s', (_, service_type, changed, day, days) => {
    // Without `add` this is a stored line, whose `end_date` stands in for the missing `chosenEnd`.
    // The hours differ on purpose: a new end must get 17:00 from the start, not keep its own
    // 05:00. With a start on 9 March, the end on 8 March is no longer later and becomes false.
    const line = { service_type, req_date: '2027-03-05 17:00:00', end_date: '2027-03-08 05:00:00' };
    // Compares only the listed days; the result may also contain `chosenEnd` or the other day.
    expect(getDays(changed, day, line)).toMatchObject(days);
  });
});

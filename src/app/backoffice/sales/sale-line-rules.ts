import { Values } from '../../form/form-values';

type Rule = (line: Values) => boolean;

const isOn = (flag: unknown) => flag === true || flag === 1;
/** Never true while the type of the line is undefined. */
const isFor =
  (...types: unknown[]): Rule =>
  ({ service_type }) =>
    types.includes(service_type);

const isTransport: Rule = ({ service_type }) => service_type === 'transport';
/** Reserved places at an event use the dates of the event. */
const hasOwnDates: Rule = ({ is_event, use_reservation_capacities }) =>
  !(isOn(is_event) && isOn(use_reservation_capacities));
export const isFlight: Rule = ({ service_transport_type: kind, need_airline }) =>
  kind === 'regular' && isOn(need_airline);
const countsPassengers: Rule = (line) =>
  ['transfer', 'regular'].includes(line['service_transport_type'] as string) && !isFlight(line);
const hasRooms = isFor('lodging', 'package');
const persons = [false, 0, '', 'activity', 'assistance', 'complementary', 'generics', 'tour'];
const allInclusive: unknown[] = ['txn_service_regime_ai', 'txn_service_regime_uai'];

/** The rules that show the fields of a line. They depend on the kind of product. */
export const showField = {
  always: () => true,
  req_date: (line) => hasOwnDates(line) && !(isTransport(line) && isOn(line['need_airline'])),
  end_date: (line) =>
    hasOwnDates(line) &&
    (isFor('lodging', 'rent_house')(line) || (isTransport(line) && line['service_transport_type'] === 'rental')),
  service_regime_fee: (line) => isFor('lodging')(line) && !allInclusive.includes(line['txn_service_regime']),
  nights: isFor('lodging'),
  out_place_id: isFor('tour'),
  age_range: (line) =>
    !!line['age_range'] &&
    (hasRooms(line) ||
      (isTransport(line) && !['transfer', 'regular', 'rental'].includes(line['service_transport_type'] as string))),
  event_id: ({ event_ok }) => isOn(event_ok),
  composition: isFor(...persons, 'lodging', 'package', 'rent_house'),
  person_counters: isFor(...persons),
  rooms_counters: hasRooms,
  renthouse_rooms_counters: isFor('rent_house'),
  passengers_qty: countsPassengers,
  passengers_list: (line) => !countsPassengers(line),
  travel_origin_id: (line) =>
    !!line['travel_origin_id'] &&
    isTransport(line) &&
    !isOn(line['need_airline']) &&
    line['service_transport_type'] !== 'rental',
} satisfies Record<string, Rule>;

/** The rules that make fields read-only. */
export const readonlyField = {
  always: () => true,
  children: ({ adults_only }) => isOn(adults_only),
  req_date: ({ event_ok }) => isOn(event_ok),
  rooms_count: ({ req_date }) => !req_date,
} satisfies Record<string, Rule>;

/**
 * The days of a line after a change of one of them. The end that the user has chosen applies again after a wrong start.
 * Without a later one, the server proposes the next day.
 */
export function getDays(changed: string, day: string, line: Values): Values {
  // The server may count the hours between both days of a stay. If the end had an earlier hour, a night would be missing.
  const picked = day + (String(line['req_date'] || '').slice(10) || ' 12:00:00');
  if (changed === 'end_date') return { end_date: picked, chosenEnd: picked };
  // The hidden end of a new line may be that of a hotel, which may come back.
  if (!showField.end_date(line) && !line['add']) return { req_date: picked };
  // Of a stored line, nobody knows whether its end was chosen.
  const end = String((line['add'] ? line['chosenEnd'] : (line['chosenEnd'] ?? line['end_date'])) || '');
  return { req_date: picked, end_date: end.slice(0, 10) > day && end, chosenEnd: end };
}

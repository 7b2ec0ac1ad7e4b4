import { airlines } from '../data/flights';
import { addDays, daysFromNow } from '../data/values';
import { Domain, FieldList } from '../orm/types';
import { RouteCall, Routes } from '../server/types';
import { ListQuery, readPage } from './lists';

interface FlightQuery extends ListQuery {
  journeyselector?: string;
  origin_airport?: number;
  destination_airport?: number;
  checkin?: string;
  checkout?: string;
  airlines_names?: number;
  flight_class?: number;
}

/** Flights of the week that begins on a day; the way back is looked for over two weeks. */
function search(call: RouteCall, from: number | undefined, to: number | undefined, day: string, days: number) {
  const { search = [], airlines_names, flight_class, sorting, ...query } = call.params as FlightQuery;
  const wanted = [
    ['product_tmpl_id.airport_origin_id', from],
    ['product_tmpl_id.airport_destination_id', to],
    ['airline_id', airlines_names],
    ['line_ids.transport_class_id', flight_class],
  ].filter(([, id]) => id);
  const domain: Domain = [
    ...search,
    ['date_planned', '>=', day],
    ['date_planned', '<', addDays(day, days)],
    ...wanted.map(([field, id]) => [field, '=', id]),
  ];
  // The app writes this one order with an underscore.
  return readPage(call, 'travel.booking', domain, { ...query, sorting: sorting?.replace('_desc', ' DESC') });
}

export function flightRoutes(routes: Routes): void {
  routes.form('/app/flights', (call) => {
    const { origin_airport, destination_airport, journeyselector, ...query } = call.params as FlightQuery;
    const checkin = query.checkin ?? daysFromNow(0);
    const checkout = query.checkout ?? addDays(checkin, 7);
    return {
      go_items: search(call, origin_airport, destination_airport, checkin, 7),
      ...(journeyselector === 'one_way'
        ? {}
        : { return_items: search(call, destination_airport, origin_airport, checkout, 14) }),
    };
  });

  const flight = ({ db, params }: RouteCall, id: string, part: string) => {
    const { fields } = params as { fields: Record<string, FieldList> };
    return { [part]: db.model('travel.booking').read([Number(id)], fields[part]) };
  };
  routes.form('/app/flight/:go', (call) => flight(call, call.path['go'], 'flight'));
  routes.form('/app/flight/:go/:return', (call) => ({
    ...flight(call, call.path['go'], 'flight_go'),
    ...flight(call, call.path['return'], 'flight_return'),
  }));

  routes.form('/app/airlines', ({ db }) => ({
    items: {
      items: db.model('res.partner').read(
        airlines.map(({ id }) => id),
        ['display_name'],
      ),
    },
  }));
  routes.form('/app/type_class', ({ db }) => ({
    items: { items: db.model('travel.transport.class').searchRead([], ['display_name']) },
  }));
}

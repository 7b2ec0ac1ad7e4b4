/*
 * Searches flights, prices them and puts chosen seats into the cart. The search builds a domain
 * from the route, the dates and the travellers and leaves the paging to readPage. The price
 * request and the reservation share fareOf, so that the customer pays what was shown for the same
 * seats. A reservation reads the flight and finds its free seats before it fills the cart, so a
 * sold seat stops it early.
 */
import { airlines } from '../data/flights';
import { addDays, daysFromNow } from '../data/values';
import { Database, Domain, FieldList, Row } from '../orm/types';
import { OdooFault, RouteCall, Routes } from '../server/types';
import { fillCart, SEAT_SOLD } from './booking';
import { countPersons, ListQuery, readPage } from './lists';

interface FlightQuery extends ListQuery {
  journeyselector?: string;
  origin_airport?: number;
  destination_airport?: number;
  checkin?: string;
  checkout?: string;
  airlines_names?: number;
  flight_class?: number;
}

/** Returns the flights from `day` on, for the given number of days. */
function search(call: RouteCall, from: number | undefined, to: number | undefined, day: string, days: number) {
  const { search = [], airlines_names, flight_class, sorting, ...query } = call.params as FlightQuery;
  // Conditions whose id is absent or 0 are dropped, so a blank airport or airline matches all.
  const wanted = [
    ['product_tmpl_id.airport_origin_id', from],
    ['product_tmpl_id.airport_destination_id', to],
    ['airline_id', airlines_names],
    ['line_ids.transport_class_id', flight_class],
  ].filter(([, id]) => id);
  // The last day is excluded: 7 days from 2026-05-14 end before 2026-05-21. Without travellers the
  // count is 0.
  const domain: Domain = [
    ...search,
    ['date_planned', '>=', day],
    ['date_planned', '<', addDays(day, days)],
    ['available_qty', '>=', countPersons(query)],
    ...wanted.map(([field, id]) => [field, '=', id]),
  ];
  // The app sends one of the sort orders with an underscore.
  return readPage(call, 'travel.booking', domain, { ...query, sorting: sorting?.replace('_desc', ' DESC') });
}

/**
 * The seats are compared by their id in findSeats, while fareOf needs only the passenger and the
 * class.
 */
interface Seat {
  /** A blank until a seat is chosen. */
  seat: number | ' ';
  passenger: 'adult' | 'child' | 'baby';
  class_type: number | ' ';
}

interface Trip {
  trip_type: 'one_way' | 'roundtrip';
  go_seats?: Seat[];
  return_seats?: Seat[];
}

/**
 * The parts of the adult fare that a child and a baby pay.
 */
const shares = { adult: 1, child: 0.75, baby: 0.1 };
const business = 2;

function readFlight(db: Database, id: number): Row {
  // The nested field list makes product_tmpl_id a list of rows, which fareOf and reserve unpack.
  const [flight] = db
    .model('travel.booking')
    .read([id], ['name', 'date_planned', { product_tmpl_id: ['website_price'] }]);
  if (!flight) throw new OdooFault('Este vuelo ya no existe.', 'missing_error');
  return flight;
}

/** The price of all seats, or of one adult while no seats are given. */
function fareOf({ product_tmpl_id }: Row, { trip_type, go_seats, return_seats = [] }: Trip): number {
  const [{ website_price }] = product_tmpl_id as Row[];
  const seats = [...(go_seats ?? []), ...return_seats];
  // At a price of 100, an adult in business class and a child in another class make 1.6 + 0.75 =
  // 2.35 units, so 235. Without seats, a round trip counts as 2 units.
  const units = go_seats
    ? seats.reduce((sum, { passenger, class_type }) => sum + shares[passenger] * (class_type === business ? 1.6 : 1), 0)
    : { one_way: 1, roundtrip: 2 }[trip_type];
  // Rounds to two decimals: 33.33 * 0.75 = 24.9975 becomes 25.
  return Math.round(Number(website_price) * units * 100) / 100;
}

/** The ids of the chosen seats. */
function findSeats(db: Database, flight: number, seats: Seat[] = []): number[] {
  // A seat chosen twice is found only once, so the comparison of lengths below refuses it like a
  // sold one.
  const ids = seats.map(({ seat }) => seat);
  const free = [
    ['flight_id', '=', flight],
    ['seat_id', 'in', ids],
    ['sold', '=', false],
  ];
  // These are ids of booking lines, not of seats, as the cart expects them in booking_ids.
  const found = db.model('travel.booking.line').search(free);
  if (found.length < ids.length) throw new OdooFault(SEAT_SOLD);
  return found;
}

function reserve(call: RouteCall): boolean {
  const { db, params } = call;
  const { flight, flight_return, adult_count, child_count, baby_count, ...trip } = params as unknown as Trip &
    Record<'flight' | 'flight_return' | 'adult_count' | 'child_count' | 'baby_count', number>;
  const go = readFlight(db, flight);
  const seats = findSeats(db, flight, trip.go_seats);
  // The seats of both flights go into one list, because the cart gets a single entry for the whole
  // trip.
  if (flight_return) seats.push(...findSeats(db, flight_return, trip.return_seats));
  const [route] = go['product_tmpl_id'] as Row[];
  // The name, the product and the base price come from the outward flight. The return flight adds
  // its seats and the end date.
  fillCart(call, {
    name: go['name'],
    product_id: db.model('product.product').search([['product_tmpl_id', '=', route.id]])[0],
    price_unit: fareOf(go, trip),
    req_date: go['date_planned'],
    end_date: flight_return && readFlight(db, flight_return)['date_planned'],
    adult_count,
    child_count,
    baby_count,
    booking_ids: seats,
  });
  return true;
}

export function flightRoutes(routes: Routes): void {
  routes.form('/app/flights', (call) => {
    const { origin_airport, destination_airport, journeyselector, ...query } = call.params as FlightQuery;
    const checkin = query.checkin ?? daysFromNow(0);
    // The default return is a week after the departure, also when the departure itself is a
    // default.
    const checkout = query.checkout ?? addDays(checkin, 7);
    // Any selector other than "one_way" adds the return flights, with the airports swapped and 14
    // days to choose from.
    return {
      go_items: search(call, origin_airport, destination_airport, checkin, 7),
      ...(journeyselector === 'one_way'
        ? {}
        : { return_items: search(call, destination_airport, origin_airport, checkout, 14) }),
    };
  });

  // The part names both the field list in the request and the key in the reply, so the two flights
  // of a trip can ask for different fields.
  const flight = ({ db, params }: RouteCall, id: string, part: string) => {
    const { fields } = params as { fields: Record<string, FieldList> };
    return { [part]: db.model('travel.booking').read([Number(id)], fields[part]) };
  };
  routes.form('/app/flight/:go', (call) => flight(call, call.path['go'], 'flight'));
  routes.form('/app/flight/:go/:return', (call) => ({
    ...flight(call, call.path['go'], 'flight_go'),
    ...flight(call, call.path['return'], 'flight_return'),
  }));

  routes.rpc(
    '/view/price/flight',
    ({ db, params }) => {
      const { flight_id, ...trip } = params as unknown as Trip & { flight_id: number };
      return { price: fareOf(readFlight(db, flight_id), trip), msg: '' };
    },
    { guests: true },
  );
  routes.rpc('/shop/flight/checkout', reserve);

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

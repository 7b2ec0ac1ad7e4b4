/*
 * Builds the demo's flights and the models that serve them. A short list of routes is spread over
 * 336 days into departures, each departure becomes a flight, and each flight gets one booking line
 * per seat that says whether the seat is sold. Nothing is random: ids, airlines, times and sold
 * seats follow from positions in these lists, so reordering a list changes the data.
 */
import { ModelDefinition, Row, Values } from '../orm/types';
import { destinies } from './geography';
import { many, named, one } from './models';
import { includedServices, Offer, offer } from './offers';
import { daysFromNow } from './values';

/** The last airport is the home airport, where most trips begin. */
const airports = [...destinies.map(({ name }) => name), 'Ciudad de México'];
/**
 * The home airport's number, counted from 1: 13 with twelve destinations.
 */
const home = airports.length;

/** Airlines are partners, whose pictures are the logos. */
export const airlines = ['Alas del Istmo', 'Cóndor Azul', 'Aerolínea Brisa'].map((name, index) => ({
  id: 901 + index,
  name,
}));

/**
 * `from` and `to` count from 1, hence the - 1. As home has the highest number, the smaller one is
 * the destination away from home: 1 for both 101 and 201.
 */
const route = (id: number, from: number, to: number): Offer =>
  offer(
    id,
    'transport',
    `${airports[from - 1]} – ${airports[to - 1]}`,
    Math.min(from, to),
    236,
    'Vuelo directo o con una escala corta. El asiento se elige al reservar.',
    {
      product_type: 'flight',
      airport_origin_id: from,
      airport_destination_id: to,
    },
  );

/**
 * The order matters, because departures picks routes by index. In the first 60 days the first pair
 * flies on even days and the second on odd days; later, and for the last pair from the start, a
 * route flies when day % 7 equals its index.
 */
export const routes: Offer[] = [
  ...[route(101, home, 1), route(201, 1, home), route(102, home, 2), route(202, 2, home)],
  ...[route(103, 1, 2), route(203, 2, 1)],
];

/** A direct flight in the afternoon and an early one with a stop, in turn. */
const timetable = [
  { departure: '13:15:00', arrival: '16:05:00', travel_duration: 2.8, travel_scale_ids: [] },
  { departure: '07:40:00', arrival: '12:20:00', travel_duration: 4.7, travel_scale_ids: [7] },
];

/** One row of four seats and three rows of six. */
const seats = ['1A', '1C', '1D', '1F', ...['10', '11', '12'].flatMap((row) => [...'ABCDEF'].map((seat) => row + seat))];
/** Every fifth flight is nearly full. */
const isSold = (flight: number, seat: number): boolean => (flight + seat * 2) % 5 < (flight % 5 ? 2 : 4);

/** Each route has a flight a week, for eleven months. Those to and from home first have one every other day. */
const departures = Array.from({ length: 336 }, (_, day) =>
  routes
    .filter((_, index) => (day < 60 && index < 4 ? day % 2 === Math.floor(index / 2) : day % 7 === index))
    .map((route) => ({ day, route })),
).flat();

const flights: Values[] = departures.map(({ day, route }, index) => {
  const id = 11 + index;
  const date = daysFromNow(day);
  // Halving the day first lets each home route alternate: route 101 leaves in the afternoon on day
  // 0 and early on day 2. With day % 2 it would keep one timetable for the first 60 days.
  const { departure, arrival, ...flight } = timetable[Math.floor(day / 2) % 2];
  return {
    id,
    name: route['name'],
    product_tmpl_id: route.id,
    agency_id: route['agency_id'],
    airline_id: airlines[id % airlines.length].id,
    date_planned: `${date} ${departure}`,
    arrival_date: `${date} ${arrival}`,
    ...flight,
    travel_included_ids: includedServices(id)['tour_included'],
    travel_excluded_ids: includedServices(id)['tour_excluded'],
    description: 'Equipaje de mano y una maleta incluidos. La facturación abre tres horas antes.',
    online_sale_ok: true,
    need_airline: true,
  };
});

/** Only direct flights have a business class. */
export const bookingLines: Values[] = flights.flatMap(({ id, travel_duration }) =>
  seats.map((_, seat) => ({
    id: Number(id) * 100 + seat,
    flight_id: id,
    seat_id: seat + 1,
    transport_class_id: seat < 4 && Number(travel_duration) < 3 ? 2 : 1,
    sold: isSold(Number(id), seat),
  })),
);

export const flightModels: ModelDefinition[] = [
  named('travel.airport', airports),
  named('travel.seat', seats),
  named('travel.transport.class', ['Turista', 'Ejecutiva']),
  {
    name: 'travel.booking',
    translated: ['description'],
    access: 'public',
    fields: {
      product_tmpl_id: one('product.template'),
      agency_id: one('travel.agency'),
      airline_id: one('res.partner'),
      date_planned: { type: 'datetime' },
      arrival_date: { type: 'datetime' },
      travel_scale_ids: many('travel.airport'),
      travel_included_ids: many('travel.service'),
      travel_excluded_ids: many('travel.service'),
      line_ids: { type: 'one2many', model: 'travel.booking.line', inverse: 'flight_id' },
      available_qty: {
        type: 'number',
        // Counts the unsold lines instead of storing a number. Flight 11 has 9 of its 22 seats
        // sold, which leaves 13.
        compute: ({ id }, db) => {
          const [{ line_ids }] = db.model('travel.booking').read([id], [{ line_ids: ['sold'] }]);
          return (line_ids as Row[]).filter(({ sold }) => !sold).length;
        },
      },
    },
    records: flights,
  },
  {
    name: 'travel.booking.line',
    access: 'public',
    fields: {
      flight_id: one('travel.booking'),
      seat_id: one('travel.seat'),
      transport_class_id: one('travel.transport.class'),
    },
    records: bookingLines,
  },
];

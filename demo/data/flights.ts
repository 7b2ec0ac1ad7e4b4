import { ModelDefinition, Values } from '../orm/types';
import { destinies } from './geography';
import { many, named, one } from './models';
import { includedServices, Offer, offer } from './offers';
import { daysFromNow } from './values';

/** The last one is where most trips begin. */
const airports = [...destinies.map(({ name }) => name), 'Ciudad de México'];
const home = airports.length;

/** They are partners, whose pictures serve as logos. */
export const airlines = ['Alas del Istmo', 'Cóndor Azul', 'Aerolínea Brisa'].map((name, index) => ({
  id: 901 + index,
  name,
}));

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

export const routes: Offer[] = [route(101, home, 1), route(102, home, 2), route(201, 1, home), route(202, 2, home)];

/** Two ways out this week, three ways back from the next one on. */
const rows: [id: number, route: number, day: number, departure: string, arrival: string, hours: number][] = [
  [11, 101, 4, '13:15:00', '16:05:00', 2.8],
  [12, 102, 3, '07:40:00', '12:20:00', 4.7],
  [21, 201, 10, '18:30:00', '21:25:00', 2.9],
  [22, 101, 9, '13:15:00', '16:05:00', 2.8],
  [23, 101, 8, '06:10:00', '09:00:00', 2.8],
];

const seats = ['1A', '1B', '12A', '12B', '12C', '14D', '14E', '14F'];
const flights: Values[] = [];
const lines: Values[] = [];

// The same timetable comes again every three weeks.
for (let turn = 0; turn < 4; turn++) {
  for (const [id, routeId, day, departure, arrival, travel_duration] of rows) {
    const flight = id + turn * 100;
    const { name, agency_id } = routes.find((one) => one.id === routeId)!;
    flights.push({
      id: flight,
      name,
      product_tmpl_id: routeId,
      agency_id,
      airline_id: airlines[id % airlines.length].id,
      date_planned: `${daysFromNow(day + turn * 21)} ${departure}`,
      arrival_date: `${daysFromNow(day + turn * 21)} ${arrival}`,
      travel_duration,
      travel_scale_ids: travel_duration > 4 ? [1] : [],
      available_qty: seats.length - 1,
      travel_included_ids: includedServices(id)['tour_included'],
      travel_excluded_ids: includedServices(id)['tour_excluded'],
      description: 'Equipaje de mano y una maleta incluidos. La facturación abre tres horas antes.',
      online_sale_ok: true,
      need_airline: true,
    });
    seats.forEach((_, index) =>
      lines.push({
        id: flight * 10 + index,
        flight_id: flight,
        seat_id: index + 1,
        transport_class_id: index < 2 ? 2 : 1,
        sold: index === 3,
      }),
    );
  }
}

export const flightModels: ModelDefinition[] = [
  named('travel.airport', airports),
  named('travel.seat', seats),
  named('travel.transport.class', ['Turista', 'Ejecutiva']),
  {
    name: 'travel.booking',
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
    records: lines,
  },
];

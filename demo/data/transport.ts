/*
 * Builds the transport offers in four groups: shared transfers, private transfers, regular bus
 * lines and rental cars. All go through transport, which adds the product type to the common
 * offer, and way fills in the route. The stops are derived from the finished lines, so they need
 * the ids and durations computed there. Each group has its own id range.
 */
import { ModelDefinition, Values } from '../orm/types';
import { airportOf, centreOf, cities, cityOf, destinies } from './geography';
import { named } from './models';
import { Offer, offer } from './offers';
import { take } from './values';

/**
 * The own values are spread last and could replace product_type.
 */
const transport = (
  id: number,
  product_type: string,
  name: string,
  destiny: number,
  price: number,
  text: string,
  own: Values,
) => offer(id, 'transport', name, destiny, price, text, { product_type, ...own });

/**
 * Stores each end of the route under two names, which must stay equal.
 */
const way = (from: number, to: number): Values => ({
  pickup_place_id: from,
  deliver_place_id: to,
  travel_origin_id: from,
  travel_destination_id: to,
});
const fromAirport = (destiny: number) => way(airportOf(destiny), centreOf(destiny));

/** A bus to each destination, and a van back from all but the last. */
const shared = destinies.flatMap(({ id, name }) => [
  transport(
    121 + id,
    'transport_shared_transfer',
    `Bus a ${name}`,
    id,
    9 + id,
    'Sale del aeropuerto cada hora y para en los hoteles del centro. Una maleta y un bolso por persona están incluidos.',
    { max_pax: 40, ...fromAirport(id) },
  ),
  ...(id < destinies.length
    ? [
        transport(
          133 + id,
          'transport_shared_transfer',
          `Van desde ${name}`,
          id,
          12 + id,
          'Lleva al aeropuerto. Recoge en la puerta del alojamiento tres horas antes del vuelo. Viajan ocho personas como mucho.',
          { max_pax: 8, ...way(centreOf(id), airportOf(id)), ...(id === 11 ? { zone_id: false } : {}) },
        ),
      ]
    : []),
]);

/**
 * Ids 146 to 149, just below the lines, which start at 151.
 */
const exclusive = destinies
  .slice(0, 4)
  .map(({ id, name }) =>
    transport(
      145 + id,
      'transport_exclusive_transfer',
      `Privado a ${name}`,
      id,
      38 + id * 3,
      'Un conductor espera en el aeropuerto con su nombre. El coche es solo para usted y el precio no cambia de noche.',
      { max_pax: 4, ...fromAirport(id) },
    ),
  );

/**
 * Needs cities in the same order as the destinations, since it is read by id.
 */
const lines = destinies.map(({ id, name }) => {
  const [city, travel_distance] = cities[id - 1];
  // The duration is rounded to halves: a distance of 300 gives 8.57, then 9, then 4.5. The price
  // for it would be 38.
  return transport(
    150 + id,
    'transport_regular',
    `${city} – ${name}`,
    id,
    Math.round(travel_distance / 8),
    'Autobús con asientos reclinables, aire acondicionado y enchufes. Sale todos los días por la mañana y por la noche.',
    {
      max_pax: 44,
      ...way(cityOf(id), centreOf(id)),
      travel_duration: Math.round(travel_distance / 35) / 2,
      travel_distance,
    },
  );
});

/**
 * Four names, so no line has more than four stops.
 */
const stopNames = ['Parador del Camino', 'Plaza del Mercado', 'Mirador del Valle', 'Puente Viejo'];

/** The stops of each line; longer lines have more. */
const stops = lines.flatMap(({ id, travel_duration }) => {
  // A duration of 4.5 gives four stops and one of 3 gives two. Up to 1 there are none.
  const names = take(stopNames, id, Math.ceil(Number(travel_duration)) - 1);
  return names.map((name, index) => ({
    id: id * 10 + index,
    line_id: id,
    name,
    stretch_duration: Number((Number(travel_duration) / (names.length + 1)).toFixed(1)),
    stop_duration: index < names.length - 1 ? 0.5 : 0,
  }));
});

/**
 * The position also sets the destination: the first car belongs to destination 1.
 */
const carRows: [name: string, seats: number, trunk: number, price: number, type: number][] = [
  ['Compacto Lince', 4, 1, 29, 1],
  ['Compacto Grillo', 4, 1, 26, 1],
  ['Sedán Albatros', 5, 3, 41, 2],
  ['Sedán Marea', 5, 2, 39, 2],
  ['Familiar Pelícano', 7, 4, 62, 3],
  ['Todoterreno Puma', 5, 4, 78, 4],
  ['Todoterreno Quebrada', 5, 3, 74, 4],
  ['Descapotable Brisa', 4, 1, 95, 2],
  ['Furgoneta Tortuga', 9, 6, 88, 3],
  ['Eléctrico Colibrí', 4, 2, 45, 1],
  ['Camper Caracol', 4, 3, 110, 3],
  ['Sedán Compás', 5, 2, 37, 2],
];

/**
 * Cars at index 0, 5 and 10 have no route. Odd indexes get an insurance from 1 to 3, the others
 * false.
 */
const cars = carRows.map(([name, vehicle_max_seats, car_trunk, price, vehicle_type_id], index) =>
  transport(
    171 + index,
    'transport_rental',
    name,
    index + 1,
    price,
    'Kilómetros sin límite y un segundo conductor sin coste. Se entrega limpio y revisado.',
    {
      vehicle_max_seats,
      car_trunk,
      vehicle_type_id,
      gearbox: index % 3 ? 'automatic' : 'manual',
      conditioned_air: index % 4 !== 1,
      fuel_policy: ['full_full', 'full_empty', 'same_same'][index % 3],
      ensurer_type_id: index % 2 ? (index % 3) + 1 : false,
      ...(index % 5 ? fromAirport(index + 1) : {}),
    },
  ),
);

/**
 * Regular lines keep their own ids here, which the stops use as line_id.
 */
export const transports: Offer[] = [...shared, ...exclusive, ...lines, ...cars];

export const transportModels: ModelDefinition[] = [
  named('travel.vehicle.type', ['Compacto', 'Turismo', 'Familiar', 'Todoterreno']),
  named('travel.insurance', ['Básico', 'Completo', 'Completo sin franquicia']),
  { name: 'travel.stop', access: 'public', records: stops },
];

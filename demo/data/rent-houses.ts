/*
 * Describes twelve houses for rent, their rooms and the lists of options that rooms refer to. One
 * table feeds both the offers and the rooms, which are joined by the id of the house, computed
 * from its row in both places. The demo reservations later copy these rooms by that same id.
 * Options are referred to by number, so the order of their lists matters as much as their content.
 */
import { ModelDefinition, Values } from '../orm/types';
import { many, named, one } from './models';
import { Offer, offer } from './offers';
import { flags, take } from './values';

/**
 * The houses take the ids 211 to 222. Offers and rooms both add the row to this number, so a room
 * finds its house only while both start from it.
 */
const firstId = 211;

/**
 * The number of rooms decides the guests, two for each room, and how many room records are made.
 * It can't exceed five, the length of `roomNames`, or the offer would announce more rooms than
 * exist.
 */
const rows: [name: string, price: number, rooms: number, about: string][] = [
  ['Casa de la Duna', 120, 3, 'Porche ancho, cocina abierta y sendero propio a la playa'],
  ['Casa del Aljibe', 145, 2, 'Patio fresco en plena ciudad vieja'],
  ['Casa Escalera Azul', 88, 2, 'Tres alturas y un balcón con vista al puerto'],
  ['Casa Palapa', 105, 3, 'Techo de palma, ducha exterior y mucho silencio'],
  ['Casa de los Remos', 92, 1, 'Estudio de un pescador convertido en refugio'],
  ['Villa Tres Palmeras', 230, 5, 'Piscina, jardín cerrado y sitio para dos familias'],
  ['Casa del Malecón', 84, 2, 'Se oye el mar desde cada ventana'],
  ['Casa Ceiba', 168, 3, 'Entre la selva y la playa, con bicicletas'],
  ['Casa de los Portales', 76, 2, 'Suelos de pasta, hamacas y un horno de leña'],
  ['Casa de Adobe', 98, 3, 'Muros gruesos, chimenea y cielo lleno de estrellas'],
  ['Casa Cafetal', 69, 2, 'Café de la finca y mecedoras en la terraza'],
  ['Casa del Muelle', 134, 3, 'Bote de remos en la puerta y leña en el cobertizo'],
];

const beds = ['Doble', 'Individual', 'Literas', 'Sofá cama'];
const baths = ['Ducha', 'Bañera', 'Baño compartido'];
/**
 * Rooms pick from the numbers 1 to 12, one for each entry here. A new service also needs its
 * number in `room_service_ids` to appear in a room.
 */
const houseServices = [
  'Wifi',
  'Aire acondicionado',
  'Cocina equipada',
  'Lavadora',
  'Parrilla',
  'Piscina',
  'Aparcamiento',
  'Limpieza diaria',
  'Cuna',
  'Televisión',
  'Mascotas permitidas',
  'Bicicletas',
];
/**
 * One of these three is given to all rooms of a house, in turn by house: the fourth house has the
 * same one as the first.
 */
const details = ['Terraza', 'Vista al mar', 'Acceso sin escalones'];
const people = ['1 persona', '2 personas', '3 personas', '4 personas'];

/**
 * Houses go to the destinations 1 to 12 in the order of the rows. A house with more than two rooms
 * has the pool flag, a smaller one the beach flag.
 */
export const rentHouses: Offer[] = rows.map(([name, price, rooms, about], index) =>
  offer(
    firstId + index,
    'rent_house',
    name,
    index + 1,
    price,
    `${about}. La casa se alquila entera. Los dueños viven cerca y explican todo a la llegada.`,
    {
      max_pax: rooms * 2,
      room_count: rooms,
      ...flags('txn_lodging_facility', 'parking', rooms > 2 ? 'pool' : 'beach'),
      ...flags('txn_lodging_amenities', 'internet', 'pets'),
      ...flags('txn_motivation', 'relax', 'nature'),
      ...flags('txn_style', 'family', 'friends'),
      ...flags('txn_assistance_language', 'spanish'),
    },
  ),
);

/**
 * A house takes its names from the start of this list. The first house has three rooms, with the
 * ids 10, 11 and 12, and its price of 120 is split into 40 for each of the first two.
 */
const roomNames = ['Dormitorio principal', 'Dormitorio del patio', 'Cuarto de niños', 'Altillo', 'Casita del jardín'];

/** The third room of a house has no price and the second no beds, as when owners have not filled them in yet. */
export const rooms: Values[] = rows.flatMap(([, price, count], house) =>
  roomNames.slice(0, count).map((name, index) => ({
    id: (house + 1) * 10 + index,
    house_id: firstId + house,
    name,
    price: index === 2 ? 0 : Math.round(price / count),
    room_pax_id: (index % 2) + 2,
    room_bed_type_ids: index === 1 ? [] : take([1, 2, 3, 4], index, 2),
    room_bath_ids: [(index % 3) + 1],
    room_service_ids: take([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12], house + index, 3),
    room_other_details_ids: [(house % 3) + 1],
    room_view_ids: [],
  })),
);

/**
 * Views and other details are both chosen from `rent.house.detail`. The model names in `one` and
 * `many` must match those given to `named`, since the text is the only link between them.
 */
export const rentHouseModels: ModelDefinition[] = [
  named('rent.house.bed', beds),
  named('rent.house.bath', baths),
  named('rent.house.service', houseServices),
  named('rent.house.detail', details),
  named('rent.house.pax', people),
  {
    name: 'rent.house.room',
    translated: ['name'],
    access: 'public',
    fields: {
      house_id: one('product.template'),
      room_pax_id: one('rent.house.pax'),
      room_view_ids: many('rent.house.detail'),
      room_bed_type_ids: many('rent.house.bed'),
      room_bath_ids: many('rent.house.bath'),
      room_service_ids: many('rent.house.service'),
      room_other_details_ids: many('rent.house.detail'),
    },
    records: rooms,
  },
];

/*
 * Turns a table of hotels into lodging offers and then derives room variants from them. A
 * lodging's id is its position in the table plus one, and that id decides which rooms it gets.
 * General room types are kept while their index is at most the id modulo 3, so lodging 3 has one
 * of them, lodging 1 two and lodging 2 three. Types with a hotel id are added only to that
 * lodging, which gives lodging 6 three kinds in total. The price of a room is the lodging's price
 * times the factor of the type, rounded to a whole number.
 */
import { everyDestiny } from './geography';
import { Offer, offer, variant } from './offers';
import { flags, take } from './values';

/** Enough for three pages of a list, on which the second zone begins on one page and ends on the next. */
const rows: [name: string, destiny: number, zone: number | false, price: number, stars: number, about: string][] = [
  ['Hotel Brisa Clara', 1, 1, 96, 4, 'Jardines hasta la arena y un bar que abre con el amanecer'],
  ['Hotel Las Caracolas', 1, 1, 124, 5, 'Todas las habitaciones miran al mar'],
  ['Posada del Ancla', 3, 1, 58, 3, 'Casa de navegantes con escaleras de madera y miradores'],
  ['Hotel Marea Baja', 4, 1, 72, 3, 'A dos calles de la bahía, con guardatablas y duchas exteriores'],
  ['Cabañas Punta Serena', 5, 1, 64, 3, 'Doce cabañas de caña con hamaca propia'],
  ['Hotel Coral Rosa', 6, 1, 158, 5, 'Tres piscinas, club infantil y arrecife enfrente'],
  ['Hotel Mirador del Malecón', 7, 1, 69, 3, 'Terraza con vista a los barcos y desayuno hasta mediodía'],
  ['Casa de los Balcones', 2, 2, 112, 4, 'Mansión restaurada con patio, fuente y biblioteca'],
  ['Hotel Baluarte Azul', 2, 2, 135, 5, 'Piscina en la azotea, a la altura de las murallas'],
  ['Hostal La Palenquera', 2, 2, 41, 1, 'Sencillo, fresco y con el mejor jugo del barrio'],
  ['Hotel Cenote y Mar', 8, 2, 149, 6, 'Selva por un lado y playa por el otro'],
  ['Hotel Raíz de Ceiba', 8, 2, 118, 4, 'Habitaciones elevadas entre los árboles'],
  ['Hotel Siete Campanas', 9, 7, 66, 3, 'Antiguo convento con huerto y celdas luminosas'],
  ['Hacienda El Henequén', 9, 7, 143, 5, 'Casa principal de dos siglos y piscina en el antiguo aljibe'],
  ['Hostal Calle de Colores', 9, 7, 32, 2, 'Literas amplias, cocina común y bicicletas'],
  ['Hotel Patio de Soneros', 11, 4, 61, 3, 'Música en vivo hasta las once y silencio después'],
  ['Hotel Balcón de la Sierra', 11, 4, 78, 4, 'A veinte minutos del centro y cinco grados menos'],
  ['Hotel Valle Rojo', 10, 4, 88, 4, 'Adobe, chimeneas y una bodega propia'],
  ['Finca Los Algarrobos', 10, 4, 104, 4, 'Seis habitaciones entre viñedos de altura'],
  ['Hotel Cerro Pintado', 3, 3, 83, 4, 'Cada planta está pintada por un artista del cerro'],
  ['Hotel Ola Larga', 5, 3, 74, 3, 'Escuela de surf en la puerta y cena al aire libre'],
  ['Refugio Lago Espejo', 12, false, 97, 3, 'Estufa de leña, mantas de lana y botes a remo'],
  ['Hotel Volcán Nevado', 12, false, 131, 5, 'Baños termales con vista a la cumbre'],
  ['Cabañas del Arrayán', 12, false, 79, 3, 'Bosque alrededor y pan recién hecho cada mañana'],
  ['Hotel Malecón de Piedra', 13, 3, 92, 4, 'Balcones sobre la bahía y una azotea para ver las ballenas'],
  ['Casa de las Canteras', 14, 3, 77, 4, 'Patio con fuente, a dos calles del mercado'],
  ['Posada Siete Colores', 15, 5, 68, 3, 'Cada cuarto tiene el color del mar a una hora distinta'],
  ['Hotel Último Barco', 16, 5, 109, 4, 'Hamacas en la arena y carrito de golf incluido'],
  ['Palafito del Canal', 17, 5, 59, 3, 'Casa sobre el agua, con estufa y botas de goma para todos'],
  ['Hotel Patio de Bailarines', 18, 6, 71, 4, 'Clases de baile en el vestíbulo y silencio en las habitaciones'],
  ['Cabañas del Embalse', 19, 6, 54, 3, 'Muelle propio y desayuno con vista a la piedra'],
  ['Estancia La Quena', 20, 6, 98, 4, 'Viñas hasta la puerta y cielo sin luces'],
  ['Hotel Arrecife Manso', 21, 5, 126, 5, 'Escuela de buceo y camas frente al agua'],
  ['Hotel Río Ancho', 22, 3, 63, 3, 'Junto al muelle del que salen los barcos'],
  ['Casa del Azahar', 23, 7, 84, 3, 'Suelos de azulejo y bicicletas para ir a la playa'],
  ['Hotel Librería Central', 24, false, 118, 4, 'Mil libros, camas anchas y desayuno hasta las dos'],
];

/**
 * Looked up with the stars minus one, so 1 star gives "basic" and 6 stars give "5_stars_plus". The
 * stars in the table must stay between 1 and 6, because any other number would put the text
 * "undefined" into the category.
 */
const categories = ['basic', '2_stars', '3_stars', '4_stars', '5_stars', '5_stars_plus'];
/**
 * Assigned in turn by the index of the lodging, not by its quality: the eighth row has index 7,
 * and 7 % 6 picks "map". Reordering this list changes the regime of most lodgings.
 */
const regimes = ['cp', 'map', 'ai', 'ep', 'ap', 'uai'];
/**
 * These are the endings of field values, which go to the flags helper together with the prefix
 * "txn_lodging_facility". An entry must be spelled as the field expects it, since nothing here
 * checks it.
 */
const facilities = ['pool', 'parking', 'gym', 'spa', 'kids_club', 'elevator', 'conference_room', 'boutique'];
/**
 * Chosen with the same index and number of stars as the facilities. Both lists have eight entries,
 * so keep their lengths equal if the two choices should go on moving in step.
 */
const amenities = ['internet', 'accept_card', 'room_service', 'car_rental', 'massages', 'pets', 'taxis', 'baby_sitter'];

/**
 * The order of the rows is part of the data. A row inserted near the top shifts the ids after it,
 * and the room types meant for lodgings 6, 9, 12, 21 and 24 would land on other hotels. The
 * destiny is read by position, so destiny 1 must be the first of its list, and a number beyond the
 * end throws on load. The capacity runs through 16, 12, 8 and 4. For the zone style, a missing
 * zone has to be tested first, because false < 3 is true in JavaScript and would make a lake
 * refuge a beach hotel.
 */
export const lodgings: Offer[] = rows.map(([name, destiny, zone_id, price, stars, about], index) =>
  offer(
    index + 1,
    'lodging',
    name,
    destiny,
    price,
    `${about}. El personal conoce ${everyDestiny[destiny - 1].name} y ayuda a organizar cada día. La recepción atiende las 24 horas.`,
    {
      zone_id,
      max_pax: 16 - (index % 4) * 4,
      // The first hotel also has a programme with stages.
      stage_ids: index ? [] : [1, 2, 3],
      txn_service_category: `txn_service_category_${categories[stars - 1]}`,
      txn_service_regime: `txn_service_regime_${regimes[index % regimes.length]}`,
      txn_architectural_style: `txn_architectural_style_${['modern', 'colonial', '50y'][index % 3]}`,
      txn_lodging_zone: `txn_lodging_zone_${!zone_id ? 'nature' : zone_id < 3 ? 'beach' : 'city'}`,
      ...flags('txn_lodging_facility', ...take(facilities, index, stars)),
      ...flags('txn_lodging_amenities', ...take(amenities, index, stars)),
      ...flags('txn_motivation', 'relax', index % 2 ? 'sun_beach' : 'culture'),
      ...flags('txn_style', 'couple', 'family'),
      ...flags('txn_assistance_language', 'spanish', 'english'),
    },
  ),
);

/** A type with the id of a hotel exists only there. */
const roomTypes: [name: string, code: string, factor: number, beds: string[], extras: string[], hotel?: number][] = [
  ['Habitación estándar', 'standard', 1, ['double'], ['wifi', 'tv', 'hot_water', 'shower']],
  ['Habitación superior', 'superior', 1.3, ['twin'], ['wifi', 'tv', 'minibar', 'hot_water', 'shower', 'balcony']],
  ['Suite', 'suite', 1.8, ['king'], ['wifi', 'tv', 'minibar', 'safe_box', 'hot_water', 'jacuzzi', 'terrace']],
  ['Junior suite', 'junior_suite', 1.4, ['king'], ['wifi', 'tv', 'minibar', 'hot_water', 'jacuzzi'], 6],
  ['Suite royal', 'suite_royal', 2.4, ['king'], ['wifi', 'tv', 'minibar', 'hot_water', 'jacuzzi'], 6],
  ['Junior suite royal', 'junior_suite_royal', 1.6, ['king'], ['wifi', 'tv', 'minibar', 'hot_water', 'jacuzzi'], 9],
  ['Suite presidencial', 'presidential_suite', 3, ['king'], ['wifi', 'tv', 'minibar', 'hot_water', 'jacuzzi'], 9],
  ['Bungalow', 'bungalow', 1.3, ['double'], ['wifi', 'hot_water', 'shower', 'terrace'], 12],
  ['Apartamento', 'apartment', 1.5, ['double'], ['wifi', 'tv', 'hot_water', 'shower', 'balcony'], 21],
  ['Habitación familiar', 'familiar', 1.6, ['double', 'twin'], ['wifi', 'hot_water', 'shower'], 24],
  ['Casa', 'house', 2.2, ['double', 'twin'], ['wifi', 'hot_water', 'shower', 'terrace'], 24],
];

/** One to three kinds of rooms for each lodging. */
export const rooms = lodgings.flatMap((lodging) =>
  roomTypes
    .filter(([, , , , , hotel], index) => (hotel ? hotel === lodging.id : index <= lodging.id % 3))
    .map(([variant_name, code, factor, beds, extras], index) =>
      variant(lodging, index, {
        variant_name,
        variant_description: `${variant_name} con ventilación natural y ropa de cama de algodón. La limpieza es diaria.`,
        website_price: Math.round(Number(lodging['website_price']) * factor),
        txn_room_type: `txn_room_type_${code}`,
        ...flags('txn_bed_type', ...beds),
        ...flags('txn_room_amenity', 'air_conditioned', ...extras),
      }),
    ),
);

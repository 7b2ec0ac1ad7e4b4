/*
 * Turns a compact table of agencies into full records and defines the model that serves them to
 * the public. The place of a row in the table, not its id, decides its location, rank, street,
 * specializations and which social links it has. Where an agency works isn't written down: the
 * model derives it from the offers that the agency sells. The lists of brand and local agencies
 * are exported as ids, so other data can refer to agencies without knowing the table.
 */
import { Field, ModelDefinition, Values } from '../orm/types';
import { Destiny, everyDestiny } from './geography';
import { many, named, offerCounts, one, setAppViewed, websiteUrl } from './models';
import { popularity, slug } from './values';

/**
 * The records refer to these by position, counted from 1, so a new one belongs at the end.
 */
const specializations = ['Playa', 'Naturaleza', 'Cultura', 'Bodas', 'Viajes de empresa', 'Buceo', 'Gastronomía'];

/** The first two belong to the brand editions, which look them up at the start and store their ids in this order. */
const rows: [id: number, name: string, type: string, size: string, phone: string, about: string][] = [
  [8, 'Vostrel Viajes', 'agency', '21_plus', '+34 600 111-222, 600 333-444', 'Playas, ciudades y todo lo que las une'],
  [3, 'Tirelda Rutas', 'agency', '6_20', '600 111 222', 'Rutas tranquilas para grupos pequeños'],
  [5, 'Andanza Norte', 'agency', '2_5', '+54 387 555 0142', 'Valles, viñedos y caminos de altura'],
  [1, 'Mar de Fondo', 'agency', '6_20', '+57 605 555 0118', 'Buceo, vela y descanso junto al mar'],
  [2, 'Camila Ferrer', 'agent', '1', '+52 999 555 0173', 'Bodas y lunas de miel organizadas de principio a fin'],
  [4, 'Brújula y Café', 'agency', '2_5', '+56 32 555 0164', 'Paseos a pie con parada en la mesa'],
  [6, 'Tomás Iriarte', 'agent', '1', '+51 73 555 0109', 'Salidas con tabla, caña o prismáticos'],
  [7, 'La Vuelta Larga', 'agency', '2_5', '+593 4 555 0136', 'Viajes por carretera sin prisa'],
  [9, 'Palmera Azul', 'agency', '6_20', '+1 809 555 0125', 'Vacaciones en familia con todo resuelto'],
  [10, 'Lucía Beltrán', 'agent', '1', '+53 22 555 0187', 'Música, barrios y cocina de casa'],
  [11, 'Siete Lagos Viajes', 'agency', '6_20', '+56 65 555 0191', 'Bosques, volcanes y pueblos de madera'],
  [12, 'Horizonte Sereno', 'agency', '21_plus', '+34 910 555 011', 'Congresos, incentivos y viajes de empresa'],
  [13, 'Jacaranda Viajes', 'agency', '2_5', '+52 33 5555 0126', 'Pueblos, mercados y cocina de leña'],
  [14, 'Renata Quiñones', 'agent', '1', '+57 604 555 0177', 'Flores, café y fines de semana en la montaña'],
  [15, 'El Último Tren', 'agency', '6_20', '+34 960 555 019', 'Rutas por las que ya no pasa nadie'],
  [16, 'Isla a Isla', 'agency', '2_5', '+57 608 555 0133', 'Barcos pequeños y maletas ligeras'],
  [17, 'Bernardo Aguirre', 'agent', '1', '+54 3868 555 014', 'Vinos, caballos y noches al raso'],
  [18, 'Niebla y Madera', 'agency', '2_5', '+56 65 555 0148', 'Palafitos, curantos y caminos mojados'],
  [19, 'Mapa en Blanco', 'agency', '6_20', '+34 910 555 066', 'Usted pone los días y nosotros el destino'],
  [20, 'Ofelia Manrique', 'agent', '1', '+593 4 555 0181', 'Museos sin colas y paseos con conversación'],
  [21, 'Agencia de Viajes y Excursiones Hermanos Villavicencio de la Peña', 'agency', '21_plus', '', 'Desde 1948'],
];

/** The agencies of the app's brand. */
export const brandAgencies = [8, 3];
/** The agencies that sell offers near them. */
export const localAgencies = rows.map(([id]) => id).filter((id) => ![...brandAgencies, 5].includes(id));

/** The countries, zones or destinations where an agency sells something. */
const worksIn = (model: string, field: keyof Destiny): Field => ({
  ...many(model),
  // Looks up the agency's offers, collects the ids of their destinations, and maps those
  // destinations to the wanted field. The result follows the order of everyDestiny, and the outer
  // Set keeps one entry when several destinations share a country or zone. An agency without
  // offers gets an empty list.
  compute: ({ id }, db) => {
    const sold = db.model('product.template').searchRead([['agency_id', '=', id]], ['destiny_id']);
    // A destination is read as a pair that starts with its id. An offer without one adds a falsy
    // value, which matches no destination below.
    const ids = new Set(sold.map(({ destiny_id }) => destiny_id && Number((destiny_id as unknown[])[0])));
    // The empty array makes flatMap drop a destination that isn't sold there or lacks the field,
    // while a single value is kept as one item.
    return [...new Set(everyDestiny.flatMap((destiny) => (ids.has(destiny.id) && destiny[field]) || []))];
  },
});

/**
 * Moving a row changes nearly everything derived from it except its id. The specializations are
 * two steps apart in a cycle of seven, so they always differ: index 0 gets 1 and 3, index 5 gets 6
 * and 1. The remainders also vary the links: index 0 has all five, index 1 only Facebook. A
 * missing link is false, as for other empty fields.
 */
const records: Values[] = rows.map(([id, name, agency_type, size, phone, about], index) => {
  // Pairs rows with destinations by position, so everyDestiny needs at least as many items as
  // there are rows, or this throws.
  const { state_id, country_id } = everyDestiny[index];
  const domain = slug(name, '');
  return {
    id,
    name,
    agency_type,
    size,
    phone,
    sequence: index + 1,
    description: `${about}. Trabajamos con guías y alojamientos que conocemos en persona, y respondemos el mismo día.`,
    email: `hola@${domain}.example`,
    website: `https://${domain}.example`,
    facebook: `https://social.example/${domain}`,
    linked_in: index % 3 ? false : `https://empresas.example/${domain}`,
    twitter: index % 4 ? false : `https://avisos.example/${domain}`,
    instagram: index % 2 ? false : `https://fotos.example/${domain}`,
    youtube: index % 5 ? false : `https://videos.example/${domain}`,
    street: `Calle del Puerto ${12 + index * 7}`,
    state_id,
    country_id,
    specialization_ids: [(index % specializations.length) + 1, ((index + 2) % specializations.length) + 1],
    ...popularity(id),
  };
});

/**
 * Lists follow the sequence, which is the order of the table, so agency 8 comes first and 3 second
 * whatever their ids.
 */
export const agencyModels: ModelDefinition[] = [
  named('tourism.specialization', specializations),
  {
    name: 'travel.agency',
    translated: ['description'],
    access: 'public',
    order: 'sequence',
    fields: {
      sequence: { type: 'number' },
      state_id: one('res.country.state'),
      country_id: one('res.country'),
      country_ids: worksIn('res.country', 'country_id'),
      zone_ids: worksIn('travel.zone', 'zone_id'),
      destiny_ids: worksIn('travel.destiny', 'id'),
      specialization_ids: many('tourism.specialization'),
      agency_user_ids: { type: 'one2many', model: 'res.users', inverse: 'agency_id' },
      // Questions go to the agency's first user.
      admin_user_agency_id: {
        ...many('res.users'),
        // Returns all users of the agency, lowest id first. The explicit order matters because the
        // first one receives the questions; without users the list is empty.
        compute: ({ id }, db) => db.model('res.users').search([['agency_id', '=', id]], { order: 'id' }),
      },
      website_url: websiteUrl('/agency'),
      ...offerCounts('agency_id'),
    },
    methods: { set_app_viewed: setAppViewed('travel.agency') },
    records,
  },
];

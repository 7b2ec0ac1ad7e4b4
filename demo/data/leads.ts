/*
 * Builds the records of leads and opportunities, mostly by cycling through short lists with the
 * remainder of an index. The values are therefore the same on every load, apart from dates, which
 * are counted from now. Opportunities come from a written table and take ids from 21, while leads
 * are generated and take ids from 101. Both share a set of common values and end up in one list,
 * so their id ranges must not meet.
 */
import { Values } from '../orm/types';
import { clients, contacts } from './clients';
import { destinies } from './geography';
import { daysFromNow, hoursFromNow, slug, take } from './values';

/**
 * Leads and opportunities refer to tags by the numbers 1 to 8, as many as there are names here.
 */
export const tags = ['Playa', 'Montaña', 'Grupo grande', 'Empresa', 'Repite', 'Con niños', 'Sin prisa', 'Presupuesto'];

/**
 * The entry false stands for a record without a description. It falls on every index that leaves 2
 * when divided by 4.
 */
const notes = [
  '<p>Prefiere que la llamen <b>por la tarde</b>.</p>',
  '<p>Pide tres opciones:</p><ul><li>Hotel junto al mar</li><li>Casa con cocina</li><li>Algo intermedio</li></ul>',
  false,
  '<p>Viajó con nosotros el año pasado y <i>quiere volver al mismo sitio</i>.</p>',
];

/** Values that leads and opportunities have in common. */
const origin = (index: number): Values => ({
  priority: String(index % 4),
  campaign_id: [1, false, 2][index % 3],
  source_id: [1, 2, 3, false, 2][index % 5],
  medium_id: [false, 1, 2, 3][index % 4],
  description: notes[index % notes.length],
});

const occasions = [
  'Luna de miel',
  'Viaje en familia',
  'Grupo de amigos',
  'Viaje de fin de curso',
  'Aniversario de bodas',
  'Escapada de fin de semana',
  'Convención de delegados con acompañantes y excursiones opcionales',
];
/**
 * Nine first names and seven surnames share no divisor, so a full name repeats only after 63
 * leads, more than the 50 that are generated. Adding or removing a name can bring duplicates.
 */
const firstNames = ['Amalia', 'Benito', 'Camila', 'Darío', 'Estela', 'Froilán', 'Gloria', 'Horacio', 'Ivonne'];
const surnames = ['Alcázar', 'Bustamante', 'Cisneros', 'Domínguez', 'Espinosa', 'Figueroa', 'Galindo'];

/** Valeria's leads: 23 of the first sales team, 15 of the second and 4 without a team. */
const OWN = 42;
/**
 * These follow Valeria's leads at indexes 42 to 44 and are the only inactive ones. The foreign
 * leads at 45 to 49 are active, but belong to another agency and user.
 */
const ARCHIVED = 3;
const FOREIGN = 5;

const leads = Array.from({ length: OWN + ARCHIVED + FOREIGN }, (_, index): Values => {
  const isForeign = index >= OWN + ARCHIVED;
  // The shift by 5 keeps the city of a lead apart from the destination in its name: lead 0 is
  // named after destiny 0 but lives in destiny 5.
  const { name: city, state_id, country_id } = destinies[(index + 5) % destinies.length];
  const name = `${firstNames[index % firstNames.length]} ${surnames[index % surnames.length]}`;
  // Used when the index is not divisible by 3. Index 7 gets a company name instead of a contact,
  // while index 15 would too but is a client.
  const stranger = {
    ...(index % 8 === 7 ? { partner_name: `Estudio ${surnames[index % surnames.length]}` } : { contact_name: name }),
    email_from: `${slug(name, '.')}@correo.example`,
    phone: `+52 951 555 ${4100 + index}`,
    city,
    state_id,
    country_id,
  };
  const contact = contacts[index % contacts.length];
  const client = {
    partner_id: contact.id,
    contact_name: contact.name,
    email_from: contact['email'],
    phone: contact['phone'],
    mobile: contact['mobile'],
    function: contact['function'],
  };
  // The power spreads the creation dates ever wider into the past: index 0 is 12 minutes old,
  // index 1 about a day and index 10 about 40 days. Higher ids are therefore older.
  return {
    ...origin(index),
    ...(index % 3 ? stranger : client),
    id: 101 + index,
    create_date: hoursFromNow(-0.2 - 24 * index ** 1.6),
    name: `${occasions[index % occasions.length]}, ${destinies[index % destinies.length].name}`,
    type: index % 10 === 4 ? false : 'lead',
    active: index < OWN || isForeign,
    agency_id: isForeign ? 5 : 8,
    user_id: isForeign ? 8 : [7, 12, 7, false][index % 4],
    team_id: index % 12 === 5 ? false : index % 2 || index % 8 === 0 ? 2 : 3,
    opt_out: index % 11 === 7,
    tag_ids: take([1, 2, 3, 4, 5, 6, 7, 8], index, index % 4),
  };
});

export const WON = 5;

/**
 * The closing is in days from today, so -3 is already past. Positions matter: the index sets the
 * id and picks the lost and foreign rows, and meetings refer to ids 21, 24, 28 and 31. Add new
 * rows with care for both.
 */
const rows: [name: string, client: number, stage: number, probability: number, revenue: number, closing: number][] = [
  ['Viaje de estudios a Valladolid', 951, 2, 20, 1500, 25],
  ['Encuentro de antiguos alumnos', 951, 1, 0, 0, 60],
  ['Visita previa a Tulum', 952, 4, 60, 250.5, 12],
  ['Incentivo para el equipo de ventas', 956, 4, 70, 8400, 18],
  ['Cata en los valles de Salta', 957, 2, 30, 2150, -3],
  ['Gira de otoño por tres ciudades', 961, 3, 50, 15200, 75],
  ['Concierto en Valparaíso', 962, 1, 10, 3900, 40],
  ['Congreso internacional con excursiones para acompañantes y cena de clausura', 976, 3, 50, 48750, 110],
  ['Travesía de los lagos', 971, 4, 80, 5640, 9],
  ['Fin de semana de senderismo', 972, 1, 10, 890, -10],
  ['Aniversario de la bodega en Cartagena', 956, 2, 30, 6300, 30],
  ['Recorrido por casas de patio', 966, 2, 40, 1980, 45],
  ['Vacaciones de Eva en Máncora', 967, 4, 75, 2240, 7],
  ['Reunión anual de socios', 966, 1, 10, 0, 90],
  ['Traslados del congreso', 981, 3, 50, 7300, 100],
  ['Semana de descanso en Salinas', 983, WON, 100, 1320, -6],
  ['Ruta de volcanes', 971, WON, 100, 4480, -20],
  ['Curso de verano en Santiago', 977, WON, 100, 9050, -45],
  ['Crucero de fin de año', 958, 2, 0, 11800, -15],
  ['Campamento en la sierra', 951, 1, 0, 2600, -30],
  ['Vendimia con amigos', 957, 2, 30, 1750, 20],
  ['Boda en el viñedo', 967, 4, 70, 9900, 50],
];

export const opportunities = rows.map(
  ([name, partner_id, stage_id, probability, planned_revenue, closing], index): Values => {
    const client = clients.find(({ id }) => id === partner_id);
    // A probability of 0 does not mean lost, as the second row shows, so the lost rows are picked
    // by position.
    const isLost = index === 18 || index === 19;
    const isForeign = index >= 20;
    // Every fourth opportunity has a next activity, due today, in two days or four days ago: index
    // 0 gives 0, index 4 gives 2 and index 8 gives -4.
    return {
      ...origin(index),
      id: 21 + index,
      create_date: hoursFromNow(-0.2 - 24 * index ** 2.1),
      type: 'opportunity',
      name,
      partner_id,
      email_from: client?.['email'],
      phone: client?.['phone'],
      country_id: client?.['country_id'],
      stage_id,
      probability,
      planned_revenue,
      date_deadline: daysFromNow(closing),
      active: !isLost,
      // A lost opportunity that is open again keeps its reason.
      lost_reason: { 9: 3, 18: 1, 19: 2 }[index] ?? false,
      agency_id: isForeign ? 5 : 8,
      user_id: isForeign ? 8 : [7, 7, 12, 7, false][index % 5],
      // Only the third team uses the third stage.
      team_id: stage_id === 3 ? 3 : 2,
      supervisory: index % 5 === 3 && 10,
      tag_ids: take([1, 2, 3, 4, 5, 6, 7, 8], index, 1 + (index % 3)),
      ...(index % 4 === 0 && {
        next_activity_id: 1 + (index % 3),
        date_action: daysFromNow([0, 2, -4][index % 3]),
        title_action: 'Confirmar fechas y número de viajeros',
      }),
    };
  },
);

export const leadRecords = [...opportunities, ...leads];

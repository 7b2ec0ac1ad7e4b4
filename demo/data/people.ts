/*
 * Builds the demo's people and companies and defines the models that serve them as partners, users
 * and companies. A person's position in one list gives the user id and, through a fixed offset,
 * the partner id, so both kinds of record come from the same list and stay matched. A user stores
 * little about the person: name, picture and status are computed from the linked partner. The two
 * write methods first look up the session's user and raise an access error before anything is
 * stored.
 */
import { Field, ModelDefinition, Row, Values } from '../orm/types';
import { OdooFault } from '../server/types';
import { avatar } from './avatar';
import { agents, clientFields, clientMethods, clientModels, clients } from './clients';
import { memberFields, memberValues } from './community';
import { withMessages } from './discussions';
import { airlines } from './flights';
import { isCustomer, many, one, setAppViewed } from './models';
import { hoursFromNow, popularity, slug } from './values';

/** The demo accounts. */
export const accounts = [
  { login: 'cliente', password: 'cliente', about: 'Ana Robles, clienta' },
  { login: 'gerente', password: 'gerente', about: 'Valeria Montes, gerente de Vostrel Viajes' },
  {
    login: 'agencia',
    password: 'agencia',
    about: 'Tomás Quiroga, administrador de Andanza Norte, sin Gestión en esta edición',
  },
];

/**
 * Held by users 1, 7 and 8. has_group and has_groups compare whole strings, so the spelling here
 * must equal the key that a caller asks for.
 */
const management = ['sales_team.group_sale_manager', 'account.group_account_user'];

/** Staff by user id. All other users are customers. */
const staff: Record<number, Values> = {
  1: { login: 'admin', groups: management, company_ids: [1, 2] },
  7: { login: 'gerente', agency_id: 8, sale_team_id: 2, groups: management, company_ids: [1, 2] },
  8: { login: 'agencia', agency_id: 5, sale_team_id: 3, groups: management },
  11: { agency_id: 3, sale_team_id: 3, groups: ['sales_team.group_sale_manager'] },
  12: { agency_id: 8, sale_team_id: 2, groups: [] },
  15: { agency_id: 1, sale_team_id: 1, groups: [] },
};

/**
 * The order matters: index + 1 is the user id and index + 4 the partner id. Ana Robles at index 5
 * is therefore user 6 and partner 9. Add names at the end, because an insertion would shift the
 * later people away from their keys in `staff` and from the demo accounts.
 */
const names = [
  'Irene Salvatierra',
  'Julián Arce',
  'Noelia Prado',
  'Marcos Villalba',
  'Elena Duarte',
  'Ana Robles',
  'Valeria Montes',
  'Tomás Quiroga',
  'Luis Carrasco',
  'Lucía Ferrer',
  'Diego Almada',
  'Carmen Ibarra',
  'Andrés Solano',
  'Paula Rivero',
  'Óscar Medina',
  'Beatriz Luna',
  'Hugo Zamora',
  'Clara Vidal',
  'Mateo Fuentes',
  'Sofía Arriaga',
  'Rubén Casares',
  'Daniela Ochoa',
  'Iván Peralta',
  'Rocío Beltrán',
  'Gabriel Lozano',
  'Marina Escudero',
  'Pablo Navarrete',
  'Adriana Cruz',
  'Sergio Maldonado',
  'Inés Aguirre',
  'Emilio Barrios',
  'Natalia Corral',
  'Joaquín Rosales',
  'Abril Santana',
  'Álvaro Pineda',
  'Manuela Ríos',
  'Felipe Cárdenas',
  'Isabel Quintana',
  'Nicolás Herrera',
  'Victoria Pizarro',
];

/**
 * Rows are picked by position. People cycle through them, while the companies take rows 0 and 2,
 * whose prefixes match the phone numbers written out there. The two numbers are record ids of the
 * state and the country.
 */
const homes: [city: string, state: number, country: number, prefix: string][] = [
  ['Oaxaca de Juárez', 501, 156, '+52 951'],
  ['Cartagena de Indias', 521, 49, '+57 605'],
  ['Guayaquil', 562, 63, '+593 4'],
  ['Valencia', 582, 68, '+34 600'],
  ['Mérida', 503, 156, '+52 999'],
  ['Valparaíso', 531, 46, '+56 32'],
  ['Salta', 571, 10, '+54 387'],
];

/**
 * The lengths of streets, mottos and homes, 5, 4 and 7, share no factor, so a combination of the
 * three would come back only after 140 people.
 */
const streets = ['Calle de la Luna', 'Avenida del Mar', 'Calle del Naranjo', 'Paseo de los Olmos', 'Calle Mayor'];
const mottos = [
  'Viajo despacio y vuelvo con recetas.',
  'Siempre con la cámara a mano.',
  'Prefiero los trenes, las plazas y los mercados.',
  'Mar en verano, montaña el resto del año.',
];

/** User ids and partner ids differ, because the first partners are companies. */
const partnerIdOf = (user: number): number => user + 3;

/**
 * Ids 1 and 2 serve both as company id and as id of the company's partner, and the partner records
 * copy name, email and phone from here. This must stand below `homes` and `streets`, because the
 * mapping runs while the module loads.
 */
const companies: Values[] = [
  {
    id: 1,
    name: 'Vostrel Viajes México',
    partner_id: 1,
    email: 'mexico@vostrelviajes.example',
    phone: '+52 951 555 0100',
  },
  {
    id: 2,
    name: 'Vostrel Viajes Ecuador',
    partner_id: 2,
    email: 'ecuador@vostrelviajes.example',
    phone: '+593 4 555 0100',
  },
].map((company, index) => {
  const [city, state_id, country_id] = homes[index * 2];
  return {
    ...company,
    street: `${streets[index]} ${20 + index}`,
    city,
    state_id,
    country_id,
    website: 'https://vostrelviajes.example',
  };
});

/**
 * Keeps the order of `names`, since `users` looks up a person's status by the same index. Someone
 * without an entry in `staff` becomes a customer here and a shared user there.
 */
export const people = names.map((name, index): Values => {
  const [city, state_id, country_id, prefix] = homes[(index + 2) % homes.length];
  const id = partnerIdOf(index + 1);
  // Partner 9 adds 9 * 37 = 333, which gives 1333 for the phone, 4333 for the mobile and 7333 for
  // the fax. With ids from 4 to 43 the number keeps four digits and the three ranges don't
  // overlap.
  const line = (first: number) => `${prefix} 555 ${first + id * 37}`;
  return {
    id,
    name,
    city,
    state_id,
    country_id,
    email: `${slug(name, '.')}@correo.example`,
    phone: line(1000),
    mobile: index % 3 > 0 && line(4000),
    fax: index % 4 === 1 && line(7000),
    street: `${streets[index % streets.length]} ${3 + index * 2}`,
    im_status: [6, 7, 8].includes(index + 1) ? 'online' : ['online', 'away', 'offline'][index % 3],
    comment: mottos[index % mottos.length],
    customer: !staff[index + 1],
    ...memberValues(id, name),
    ...popularity(id),
  };
});

/**
 * The staff values are spread last so that they replace the general ones: user 7 logs in as
 * "gerente", while user 12 has no login there and keeps the email address. Offline users were last
 * seen id * id hours ago, 81 for user 9, the others id / 10 hours ago, one for user 10.
 */
const users = names.map((name, index): Values => {
  const id = index + 1;
  // User 6 is a customer, so `staff` can't supply the short login of the demo account.
  const login = id === 6 ? 'cliente' : `${slug(name, '.')}@correo.example`;
  return {
    id,
    login,
    partner_id: partnerIdOf(id),
    share: !staff[id],
    login_date: hoursFromNow(people[index]['im_status'] === 'offline' ? -id * id : -id / 10),
    ...staff[id],
  };
});

const imStatus: Field = {
  type: 'value',
  // A computed field gets partner_id as a plain id, whereas `read` returns it as a pair of id and
  // name. Without a matching partner the status is undefined.
  compute: ({ partner_id }, db) =>
    db.model('res.partner').read([partner_id as number], ['im_status'])[0]?.['im_status'],
};

const userPicture: Field = {
  type: 'value',
  // The fallback is drawn from the user's id, not the partner's.
  compute: ({ id, partner_id }, db) =>
    db.model('res.partner').read([partner_id as number], ['image'])[0]?.['image'] || avatar(id),
};

/**
 * A missing user or one without groups gives an empty list, so that the group checks answer false
 * instead of throwing.
 */
const groupsOf = (user: Row | undefined): string[] => (user?.['groups'] || []) as string[];

/**
 * Entries below a spread replace those of the same name in the client and member definitions, so
 * the order counts. The records join companies, people, airlines and clients in one table, where
 * their ids must not collide.
 */
const partner: ModelDefinition = {
  name: 'res.partner',
  access: 'user',
  order: 'name',
  /** Customers find only the staff, for example as recipients of a message. */
  visible: (_partner, isCustomer) => (isCustomer ? agents : []),
  fields: {
    ...clientFields,
    ...memberFields,
    parent_id: one('res.partner'),
    child_ids: { type: 'one2many', model: 'res.partner', inverse: 'parent_id' },
    state_id: one('res.country.state'),
    country_id: one('res.country'),
    property_payment_term_id: one('account.payment.term'),
    property_supplier_payment_term_id: one('account.payment.term'),
    /** The purpose of a client's further address, such as "invoice". */
    type: { type: 'value', default: 'contact' },
    property_account_position_id: one('account.fiscal.position'),
    // Computed, so that writing a partner can't assign another user.
    user_ids: {
      ...many('res.users'),
      // im_search relies on this list to leave out partners without a user, such as companies.
      compute: ({ id }, db) => db.model('res.users').search([['partner_id', '=', id]]),
    },
  },
  methods: {
    ...clientMethods,
    set_app_viewed: setAppViewed('res.partner'),
    /** Customers may change only their own profile. */
    write: ({ db, session, args }) => {
      const [ids, values] = args as [number[], Values];
      const [{ partner_id }] = db.model('res.users').read([session.uid], ['partner_id']);
      // A single other id refuses the whole call before the first write: user 6 may write [9], but
      // not [9, 10]. Staff skip the comparison.
      if (isCustomer(db, session) && ids.some((id) => id !== (partner_id as [number, string])[0])) {
        throw new OdooFault('Solo puede cambiar su propio perfil.', 'access_error');
      }
      db.model('res.partner').write(ids, values);
      return true;
    },
    /** Finds people to write to. */
    im_search: ({ db, args: [name, limit] }) =>
      db.model('res.partner').searchRead(
        [
          ['name', 'ilike', name],
          ['user_ids', '!=', false],
        ],
        ['name'],
        { limit: limit as number },
      ),
  },
  records: [
    ...companies.map(({ id, name, email, phone }) => ({ id, name, email, phone, is_company: true })),
    { id: 3, name: 'Vostrel Viajes', is_company: true, supplier: true },
    ...people,
    ...airlines.map((airline) => ({ ...airline, is_company: true, supplier: true, is_airline: true })),
    ...clients,
  ],
};

export const peopleModels: ModelDefinition[] = [
  ...clientModels,
  withMessages(partner, 'id'),
  {
    name: 'res.users',
    access: 'user',
    order: 'name',
    fields: {
      partner_id: one('res.partner'),
      name: {
        type: 'value',
        compute: ({ partner_id }, db) => db.model('res.partner').nameGet([partner_id as number])[0]?.[1],
      },
      image_medium: userPicture,
      image_small: userPicture,
      im_status: imStatus,
      im_user_status: imStatus,
      company_id: { ...one('res.company'), default: 1 },
      company_ids: { ...many('res.company'), default: [1] },
      agency_id: one('travel.agency'),
      sale_team_id: one('crm.team'),
      lang: { type: 'value', default: 'es_ES' },
      tz: { type: 'value', default: 'America/Guayaquil' },
      share: { type: 'value', default: true },
    },
    methods: {
      has_group: ({ db, session, args: [key] }) =>
        groupsOf(db.model('res.users').read([session.uid], ['groups'])[0]).includes(key as string),
      // Reads the groups once and answers for each key. User 11 gets true for
      // "sales_team.group_sale_manager" and false for "account.group_account_user".
      has_groups: ({ db, session, args: [keys] }) => {
        const held = groupsOf(db.model('res.users').read([session.uid], ['groups'])[0]);
        return Object.fromEntries((keys as string[]).map((key) => [key, held.includes(key)]));
      },
      /** Users may change only their own preferences. */
      write: ({ db, session, args }) => {
        // Picks the first id and these three values. Anything else that is sent along, such as
        // groups, doesn't reach the record.
        const [[id], { lang, tz, company_id }] = args as [number[], Values];
        const [user] = db.model('res.users').read([session.uid], ['company_ids']);
        // A call without company_id passes this test. User 7 may choose company 2, but user 12,
        // who has the default list [1], may not.
        const isForeign = company_id && !(user['company_ids'] as number[]).includes(company_id as number);
        if (id !== session.uid || isForeign) {
          throw new OdooFault('Solo puede cambiar sus propias preferencias.', 'access_error');
        }
        // Drops what the caller didn't send, so that changing the language alone doesn't overwrite
        // the time zone with undefined.
        const changes = Object.entries({ lang, tz, company_id }).filter(([, value]) => value !== undefined);
        db.model('res.users').write([id], Object.fromEntries(changes));
        return true;
      },
    },
    records: users,
  },
  {
    name: 'res.company',
    access: 'public',
    fields: { partner_id: one('res.partner'), state_id: one('res.country.state'), country_id: one('res.country') },
    methods: {
      /** For the user's preferences, returns only the companies that they may switch to. */
      name_search: ({ db, session, kwargs: { name, args, limit, context } }) => {
        const [user] = db.model('res.users').read([session.uid], ['company_ids']);
        // The model is public, so there may be no user. The empty list then matches no company.
        // Outside the preferences, no condition is added to those of the caller.
        const own = context['user_preference'] ? [['id', 'in', user?.['company_ids'] ?? []]] : [];
        return db
          .model('res.company')
          .nameSearch((name ?? '') as string, [...own, ...((args ?? []) as unknown[])], limit as number | undefined);
      },
    },
    records: companies,
  },
];

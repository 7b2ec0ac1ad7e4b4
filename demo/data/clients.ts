/*
 * Expands a short table of companies and contacts into partner records, and adds the fields and
 * methods that the back office needs on partners. A company and its contacts share their location,
 * role and salesperson, and are exported in three selections: everyone, contacts of active
 * customers, and active suppliers. Some figures on a partner depend on who asks, so they can't be
 * plain computed fields: the read method here fills them in for the session's user. The same
 * domain builders serve those figures and the invoice history, which limits both to the user's
 * agency.
 */
import { Database, Domain, Field, FieldList, MethodCall, ModelDefinition, Values } from '../orm/types';
import { destinies } from './geography';
import { countOf, forBilling, many, named, one } from './models';
import { slug, take } from './values';

/**
 * The clients refer to these by id, which is the position plus one, so reordering them would
 * relabel the clients.
 */
const categories = ['Colegios', 'Empresas', 'Cliente frecuente', 'Proveedor de confianza', 'Paga por adelantado'];

/**
 * A former partner counts as both customer and supplier below, but is inactive, which keeps it out
 * of the selections of contacts and suppliers.
 */
type Kind = 'customer' | 'supplier' | 'both' | 'former';

/** Companies with their contacts. */
const rows: [name: string, kind: Kind, contacts: [name: string, job: string][]][] = [
  ['Colegio Los Almendros', 'customer', [['Aurora Melgar', 'Coordinadora de viajes']]],
  [
    'Bodegas Tres Ríos',
    'customer',
    [
      ['Bruno Sandoval', 'Director comercial'],
      ['Celia Montero', 'Asistente de dirección'],
    ],
  ],
  ['Orquesta Juvenil del Istmo', 'customer', [['Damián Ortega', 'Productor de giras']]],
  ['Arquitectura Patio Azul', 'customer', [['Eva Castellanos', 'Socia']]],
  ['Club de Senderismo La Huella', 'customer', [['Fabián Rojo', 'Presidente']]],
  [
    'Asociación Iberoamericana de Profesores de Música Antigua y Danza Tradicional',
    'customer',
    [['María de los Ángeles Fernández de la Reguera', 'Secretaria de congresos y publicaciones']],
  ],
  [
    'Transportes Sendero',
    'both',
    [
      ['Gael Mendoza', 'Jefe de tráfico'],
      ['Helena Soto', 'Contabilidad'],
    ],
  ],
  ['Central Hotelera del Muelle', 'supplier', [['Ismael Cordero', 'Reservas de hoteles']]],
  ['Guías de la Sierra', 'supplier', [['Jimena Palacios', 'Reservas']]],
  ['Librería Hoja Suelta', 'former', [['Kevin Duarte', 'Encargado']]],
];

export type Client = Values & { id: number; name: string };

const groups = rows.map(([name, kind, people], index) => {
  // Leaves four ids for contacts before the next company: index 1 gets 956, and its two contacts
  // 957 and 958. A fifth contact would collide.
  const id = 951 + index * 5;
  const { name: city, state_id, country_id } = destinies[index];
  // The values that contacts copy from their company. The salesperson rotates through two users
  // and none.
  const common = {
    city,
    state_id,
    country_id,
    zip: String(68000 + index * 130),
    customer: kind !== 'supplier',
    supplier: kind !== 'customer',
    active: kind !== 'former',
    opt_out: index % 4 === 2,
    user_id: [7, 12, false][index % 3],
    company_id: 1,
    lang: index % 4 === 3 ? 'en_US' : 'es_ES',
  };
  // The greedy pattern removes everything up to the last space, so only "Ríos" of "Bodegas Tres
  // Ríos" goes into the domain.
  const domain = `${slug(name.replace(/.* /, ''))}.example`;
  const phone = (line: number) => `+52 951 555 ${2100 + index * 10 + line}`;
  const company: Client = {
    ...common,
    id,
    name,
    is_company: true,
    email: `hola@${domain}`,
    ref: `C-${id}`,
    phone: phone(0),
    website: `https://${domain}`,
    street: `Avenida de los Fresnos ${14 + index * 9}`,
    category_id: take([1, 2, 3, 4, 5], index, (index + 1) % 4),
    comment: '<p>Viajamos <b>cada otoño</b> con todo el equipo.</p>',
  };
  // The title depends on whether the first name ends in "a": Aurora gets 1 and Bruno 2, which
  // relies on the order of the titles in clientModels. The month of birth has a fixed leading
  // zero, so it is valid only up to the seventh contact.
  const contacts = people.map(([contact, job], line): Client => ({
    ...common,
    id: id + line + 1,
    name: contact,
    parent_id: id,
    title: /^\S+a /.test(contact) ? 1 : 2,
    function: job,
    email: `${slug(contact, '.')}@${domain}`,
    phone: phone(line + 1),
    mobile: `+52 951 555 ${3100 + index * 10 + line}`,
    pax: true,
    dob: `19${70 + index * 2}-0${line + 3}-17`,
  }));
  return { company, contacts };
});

/** All companies, each followed by its contacts. */
export const clients: Client[] = groups.flatMap(({ company, contacts }) => [company, ...contacts]);

/** The contacts of active customers. */
export const contacts: Client[] = groups
  .flatMap((group) => group.contacts)
  .filter(({ customer, active }) => customer && active);

/** The active vendors and their contacts. */
export const suppliers = clients.filter(({ supplier, active }) => supplier && active);

/** Records of a partner and its contacts that belong to the user's agency. */
const recordsOf = (partner: unknown, uid: number): Domain => [
  ['partner_id', 'child_of', partner],
  ['agency_id.agency_user_ids', 'in', uid],
];

/**
 * Customer invoices and their refunds, without vendor bills. All conditions must hold together.
 */
const invoicesOf = (partner: unknown, uid: number): Domain => [
  ['type', 'in', ['out_invoice', 'out_refund']],
  ...recordsOf(partner, uid),
];

/** Counts and sums that depend on the user, like the lists that they lead to. */
const figures: Record<string, (db: Database, partner: number, uid: number) => number> = {
  // Drafts and cancelled invoices don't count. The sum starts at 0, so a partner without invoices
  // gets 0 and not an error.
  total_invoiced: (db, partner, uid) =>
    db
      .model('account.invoice')
      .searchRead([...invoicesOf(partner, uid), ['state', 'not in', ['draft', 'cancel']]], ['amount_total_signed'])
      .reduce((total, { amount_total_signed }) => total + Number(amount_total_signed), 0),
  sale_order_count: (db, partner, uid) => db.model('sale.order').count(recordsOf(partner, uid)),
  opportunity_count: (db, partner, uid) =>
    db.model('crm.lead').count([['type', '=', 'opportunity'], ...recordsOf(partner, uid)]),
};

/** Fields of a partner that only the back office reads. */
export const clientFields: Record<string, Field> = {
  display_name: {
    type: 'value',
    // Puts the company before the contact, as in "Bodegas Tres Ríos, Bruno Sandoval". When nameGet
    // finds no parent, the name stands alone.
    compute: ({ name, parent_id }, db) => {
      const [company] = db.model('res.partner').nameGet([parent_id as number]);
      return company ? `${company[1]}, ${name}` : name;
    },
  },
  company_type: { type: 'value', compute: ({ is_company }) => (is_company ? 'company' : 'person') },
  title: one('res.partner.title'),
  category_id: many('res.partner.category'),
  user_id: one('res.users'),
  company_id: one('res.company'),
  dob: { type: 'date' },
  opt_out: { type: 'value' },
  total_invoiced: forBilling({ type: 'number' }),
  purchase_order_count: forBilling(countOf('purchase.order', (id) => [['partner_id', 'child_of', id]])),
  supplier_invoice_count: forBilling(
    countOf('account.invoice', (id) => [
      ['type', '=', 'in_invoice'],
      ['partner_id', 'child_of', id],
    ]),
  ),
  meeting_count: countOf('calendar.event', (id) => [['partner_ids', '=', id]]),
};

/** Partners with their e-mail addresses, as in "Ana Robles <ana.robles@correo.example>". */
export const addressees = (db: Database, ids: number[]): [number, string][] =>
  db
    .model('res.partner')
    .read(ids, ['display_name', 'email'])
    .map(({ id, display_name, email }) => [id, email ? `${display_name} <${email}>` : String(display_name)]);

/** Finds the partners who work at an agency. */
export const agents: Domain = [['user_ids.agency_id', '!=', false]];

/** The staff of an agency. */
export const agentsOf = (db: Database, agency: unknown): number[] =>
  db.model('res.partner').search([['user_ids.agency_id', '=', agency || -1]]);

/**
 * These replace or extend the partner model's standard methods. They get the whole call, so they
 * can use the session and context, which a field's compute function doesn't receive.
 */
export const clientMethods = {
  name_search: ({ db, kwargs: { name, args, limit, context } }: MethodCall) => {
    const partners = db.model('res.partner');
    const found = partners.nameSearch((name ?? '') as string, (args ?? []) as Domain, limit as number | undefined);
    const ids = found.map(([id]) => id);
    // Both results are lists of pairs of id and text, so the caller can treat them alike; only the
    // text gains the address.
    return context['show_email'] ? addressees(db, ids) : found;
  },
  /** Finds the client's address for each purpose, such as "invoice": a contact of that type, or the client. */
  address_get: ({ db, args: [ids, types] }: MethodCall) => {
    // Only the first id counts, even if the call passes several.
    const [client] = ids as number[];
    // The first contact of the wanted type wins. Without one, the client's own id is returned, so
    // no purpose is left without an address.
    const find = (type: string) =>
      db.model('res.partner').search([
        ['parent_id', '=', client],
        ['type', '=', type],
      ])[0] ?? client;
    return Object.fromEntries((types as string[]).map((type) => [type, find(type)]));
  },
  /** Creates a partner from a text such as "Ana <ana@correo.example>", and returns its id and name. */
  name_create: ({ db, args: [text] }: MethodCall) => {
    const [, name, email] = /^(.*?)\s*<(.*)>$/.exec(text as string) ?? [text, text, text];
    return [db.model('res.partner').create({ name, email }), name];
  },
  /** Returns the partner with an e-mail address, and creates one if there is none. */
  find_or_create: ({ db, args: [email] }: MethodCall) => {
    const partners = db.model('res.partner');
    // The comparison ignores case, so another spelling of a known address doesn't create a second
    // partner. A new partner is named after its address until someone renames it.
    return partners.search([['email', '=ilike', email]])[0] ?? partners.create({ name: email, email });
  },
  // Returns only a domain, built for the calling user, so the list covers the invoices of that
  // user's agency.
  open_partner_history: ({ session, args: [ids] }: MethodCall) => ({ domain: invoicesOf(ids, session.uid) }),
  read: ({ db, session, args }: MethodCall) => {
    // The ids may be a single number or a list; flat makes both a list.
    const [ids, fields] = args as [number | number[], FieldList?];
    return db
      .model('res.partner')
      .read([ids].flat(), fields)
      .map((partner) => {
        // Only figures already present in the record are computed. This saves queries for fields
        // nobody asked for, and doesn't bring back a field that the model's own read has left out.
        const asked = Object.entries(figures).filter(([name]) => name in partner);
        const own = asked.map(([name, figure]) => [name, figure(db, partner.id, session.uid)]);
        // The figures come last so that they override the values of the model's read. Code that
        // reads partners straight from db.model doesn't pass through here and gets no figures for
        // the user.
        return { ...partner, ...Object.fromEntries(own) };
      });
  },
};

/**
 * The titles' order matters, since the clients above store 1 or 2 according to it.
 */
export const clientModels: ModelDefinition[] = [
  named('res.partner.title', ['Señora', 'Señor'], 'staff'),
  {
    name: 'res.partner.category',
    translated: ['name'],
    records: categories.map((name, index) => ({ id: index + 1, name, color: index + 1 })),
  },
];

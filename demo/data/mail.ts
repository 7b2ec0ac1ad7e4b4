/*
 * Defines the models for messages, their subtypes, stored mails and external ids, and fills the
 * messages with notifications. While the module loads, the news entries are turned into one copy
 * per reader and collected in a shared array, which must be complete before the model definition
 * spreads it into its records. At run time, the methods find the partner of the session's user and
 * use it to limit what is returned or changed. Unread state is a list of partners on the message,
 * from which needaction is computed.
 */
import { Database, Domain, ModelDefinition, Values } from '../orm/types';
import { chatMessages } from './chats';
import { COMMENT, follow, followers, NOTE, recordMessages } from './discussions';
import { destinies, places } from './geography';
import { lodgings } from './lodgings';
import { isCustomer, many, one } from './models';
import { rentHouses } from './rent-houses';
import { tours } from './tours';
import { transports } from './transport';
import { trips } from './trips';
import { daysFromNow, hoursFromNow, slug } from './values';

/** The subtype of notifications. */
const NEWS = 21;

/** Ana, Valeria and Tomás, who have unread notifications from the start. */
const readers = [9, 10, 11];

/**
 * The author is a partner id, or false for a notification without one. The age in days becomes a
 * date when the entry is turned into a message.
 */
type News = [title: string, body: string, author: number | false, daysAgo: number, url: string];

const news: News[] = [
  [
    'Nuevas rutas a los lagos',
    '<p>Tres salidas más en otoño, con guía y traslados.</p>',
    14,
    6,
    '/destiny/ruta-de-los-lagos-12',
  ],
  [
    'Su reseña ayudó',
    '<p>Doce viajeros encontraron útil su opinión sobre <a href="/destiny/cartagena-de-indias-2">Cartagena</a>.</p>',
    15,
    3,
    '/destiny/cartagena-de-indias-2',
  ],
  [
    'Fin de semana en Tulum',
    '<p>Los hoteles junto al cenote bajan de precio hasta el domingo.</p>',
    14,
    1,
    '/destiny/tulum-8',
  ],
];

/**
 * At least one trip must have the state "sent". Otherwise this is undefined, and reading its name
 * below throws while the module loads.
 */
const quotation = trips.find(({ state }) => state === 'sent')!;

/** Notifications that Ana has read, some without a page or with one that the app does not have. */
const oldNews: News[] = [
  [
    'Cambios en su viaje',
    `<p>Hola, Ana:</p><p>La salida a las islas se adelanta media hora por la marea. Esto es lo que cambia:</p>
    <ul><li>Encuentro a las 7:30 en el Muelle de los Pescadores</li><li>Desayuno a bordo, con fruta y café</li>
    <li>Regreso a las 16:00, antes del viento de la tarde</li></ul>
    <p>Si la nueva hora no le viene bien, responda a este mensaje y buscamos otra fecha sin coste.</p>`,
    16,
    2,
    '#',
  ],
  [
    'Presupuesto listo',
    `<p>Su presupuesto <b>${quotation['name']}</b> espera respuesta.</p>`,
    10,
    4,
    `web#model=sale.order&id=${quotation['id']}`,
  ],
  ['Factura disponible', '<p>Ya puede descargar la factura de su último viaje.</p>', false, 8, '/my/invoices/17'],
  ...[
    about('/destiny', destinies, 'tiene una guía nueva, escrita por viajeros.'),
    about('/place', places, 'abre también por la tarde.'),
    about('/shop/product', lodgings, 'guarda una noche de regalo para quien reserva tres.'),
    about('/activity', ofKind('activity'), 'tiene plazas libres este mes.'),
    about('/assist', ofKind('assistance'), 'ahora se reserva en un minuto.'),
    about('/renthouse', rentHouses, 'baja de precio entre semana.'),
    about('/rentcar', ofKind('transport_rental'), 'se entrega también en el aeropuerto.'),
  ].flat(),
];

/**
 * An offer may hold its kind in either of two fields, so both are compared. As a function
 * declaration it is hoisted, which lets the list above call it before this point.
 */
function ofKind(kind: string): Values[] {
  return [...tours, ...transports].filter((offer) => [offer['service_type'], offer['product_type']].includes(kind));
}

/** A notification about each of the first eight records, one a week. */
function about(path: string, records: { id?: unknown; name?: unknown }[], text: string): News[] {
  // The length of the path shifts the dates, so that several lists do not all fall on the same
  // days. For "/destiny" with 8 characters, 8 % 7 adds 1, and its entries are 10, 17, 24 and up to
  // 59 days old. Authors fall between 14 and 19, depending on the length of the name.
  return records
    .slice(0, 8)
    .map(({ id, name }, week) => [
      String(name),
      `<p><b>${name}</b> ${text}</p>`,
      14 + (String(name).length % 6),
      9 + 7 * week + (path.length % 7),
      `${path}/${slug(String(name))}-${id}`,
    ]);
}

/**
 * Filled by notify during loading and copied into the records of the model further down. Anything
 * pushed after that copy would not reach them.
 */
const messages: Values[] = [];

/** A reader's own copy of a notification. */
export const notification = (reader: number, unread: boolean, values: Values): Values => ({
  ...values,
  message_type: 'notification',
  subtype_id: NEWS,
  partner_ids: [reader],
  unread_partner_ids: unread ? [reader] : [],
});

function notify(reader: number, [subject, body, author_id, daysAgo, url]: News, unread: boolean): void {
  // Also sent as the creation date, which would otherwise default to the current time.
  const date = `${daysFromNow(-daysAgo)} 15:10:00`;
  messages.push(notification(reader, unread, { subject, body, author_id, date, create_date: date, url }));
}

oldNews.forEach((entry) => notify(readers[0], entry, false));
// Each reader gets a separate record, so three entries for three readers make nine messages, and
// reading one leaves the others unread.
for (const reader of readers) news.forEach((entry) => notify(reader, entry, true));

/** The id of a user's partner. */
export const partnerOf = (db: Database, uid: number): number =>
  (db.model('res.users').read([uid], ['partner_id'])[0]['partner_id'] as [number, string])[0];

/**
 * The leading "|" joins just the two terms after it. Further terms can therefore be appended and
 * narrow the result, as message_fetch does.
 */
const forReader = (partner: number): Domain => [
  '|',
  ['partner_ids', '=', partner],
  ['channel_ids.channel_partner_ids', '=', partner],
];

export const mailModels: ModelDefinition[] = [
  followers,
  {
    name: 'mail.message',
    access: 'user',
    order: 'date desc, id desc',
    fields: {
      author_id: one('res.partner'),
      author_avatar: {
        type: 'value',
        // Finds the picture through the user whose partner is the author. An author without a user
        // has none, and the value is then false.
        compute: ({ author_id }, db) =>
          db.model('res.users').searchRead([['partner_id', '=', author_id]], ['image_small'])[0]?.['image_small'] ??
          false,
      },
      date: { type: 'datetime', default: () => hoursFromNow(0) },
      create_date: { type: 'datetime', default: () => hoursFromNow(0) },
      subtype_id: one('mail.message.subtype'),
      tracking_value_ids: { type: 'value', default: [] },
      attachment_ids: { type: 'value', default: [] },
      channel_ids: many('mail.channel'),
      partner_ids: many('res.partner'),
      unread_partner_ids: many('res.partner'),
      needaction: { type: 'value', compute: ({ unread_partner_ids }) => !!(unread_partner_ids as number[])?.length },
    },
    visible: forReader,
    /** The author and the recipients of a message about a record follow it from then on. */
    onWrite: ({ model, res_id, partner_ids }, { author_id }, db) => {
      // Flattens the single author and the list of recipients into one list: 5 and [7, 9] become
      // [5, 7, 9]. The author is taken from the written values, so a write that only changes
      // unread marks adds no followers.
      const partners = [author_id, partner_ids ?? []].flat() as number[];
      if (model && author_id) follow(db, model as string, res_id as number, partners);
      return {};
    },
    methods: {
      /** Returns the messages of a conversation, newest first. */
      message_fetch: ({ db, session, args: [domain, limit], kwargs }) =>
        db
          .model('mail.message')
          .searchRead(
            [...forReader(partnerOf(db, session.uid)), ...(domain as Domain)],
            ['body', 'author_id', 'date', 'attachment_ids'],
            { order: 'id desc', limit: (limit ?? kwargs['limit'] ?? 20) as number },
          ),
      /** Removes only the current user's unread marks. */
      mark_all_as_read: ({ db, session, args: [, domain] }) => {
        const reader = partnerOf(db, session.uid);
        const messages = db.model('mail.message');
        // The ids are collected before the write, because afterwards these messages no longer
        // match the search and could not be returned.
        const ids = messages.search([['unread_partner_ids', '=', reader], ...(domain as Domain)]);
        // Command 3 removes the link to this partner and keeps the partner itself. The marks of
        // other readers on the same message stay.
        messages.write(ids, { unread_partner_ids: [[3, reader]] });
        return ids;
      },
      /** Returns messages about records. Customers read only what they have written or got. */
      message_format: ({ db, session, args: [ids] }) => {
        const model = db.model('mail.message');
        const own = partnerOf(db, session.uid);
        // A received message can be a copy that points to its original by copy_of. Collecting
        // these lets a customer read the original, whose id differs from that of the copy.
        const got = model.searchRead([['partner_ids', '=', own]], ['copy_of']).map(({ copy_of }) => copy_of);
        const mine = ['|', ['author_id', '=', own], ['id', 'in', got]];
        // Everyone is limited to messages with a res_id. For customers the terms for their own and
        // received messages are added, while others get no further limit.
        const seen = model.search([['res_id', '!=', false], ...(isCustomer(db, session) ? mine : [])]);
        const parts = ['body', 'attachment_ids', 'tracking_value_ids', 'customer_email_data'];
        // Ids that the user may not see are dropped without an error, so the answer can be shorter
        // than the request.
        return model.read(
          (ids as number[]).filter((id) => seen.includes(id)),
          ['author_id', 'author_avatar', 'date', 'subtype_id', 'res_id', ...parts],
        );
      },
    },
    records: [...messages, ...chatMessages, ...recordMessages],
  },
  {
    name: 'mail.message.subtype',
    translated: ['name'],
    access: 'user',
    fields: { internal: { type: 'value' } },
    records: [
      { id: COMMENT, name: 'Conversación' },
      { id: NOTE, name: 'Nota', internal: true },
      { id: NEWS, name: 'Novedad' },
    ],
  },
  {
    // Mails are stored instead of sent. Only tests can read them, through the database.
    name: 'mail.mail',
    access: 'nobody',
  },
  {
    name: 'ir.model.data',
    access: 'user',
    methods: {
      // An unknown name gives undefined instead of an error.
      xmlid_to_res_id: ({ db, args: [name] }) =>
        db.model('ir.model.data').searchRead([['name', '=', name]], ['res_id'])[0]?.['res_id'],
    },
    records: [
      { name: 'mail.mt_comment', res_id: COMMENT },
      { name: 'website_social_notification.mt_social_notify', res_id: NEWS },
    ],
  },
];

import { randomUUID } from 'node:crypto';
import { Database, ModelDefinition, Values } from '../orm/types';
import { OdooFault } from '../server/types';
import { many, one } from './models';
import { daysFromNow } from './values';

/** What marks a message as news for its reader. */
const NEWS = 21;

/** Ana and Valeria, whose badges show from the start. */
const readers = [9, 10];

const news: [title: string, text: string, author: number, daysAgo: number][] = [
  ['Nuevas rutas a los lagos', 'Tres salidas más en otoño, con guía y traslados.', 14, 6],
  ['Su reseña ayudó', 'Doce viajeros encontraron útil su opinión sobre Cartagena.', 15, 3],
  ['Fin de semana en Tulum', 'Los hoteles junto al cenote bajan de precio hasta el domingo.', 14, 1],
];

/** Chats with Luis and Lucía: the last messages of each are still unread. */
const chats: [partner: number, texts: string[], unread: number][] = [
  [12, ['¿Al final van a Salta en julio?', 'Si van, les paso el contacto del guía.'], 1],
  [13, ['¡Qué fotos tan buenas!', '¿Con qué agencia reservaron?', 'Nosotros buscamos algo parecido.'], 2],
];

const channels: Values[] = [];
const messages: Values[] = [];

for (const reader of readers) {
  for (const [subject, text, author_id, daysAgo] of news) {
    const date = `${daysFromNow(-daysAgo)} 15:10:00`;
    messages.push({
      subject,
      body: `<p>${text}</p>`,
      author_id,
      date,
      create_date: date,
      url: '/app/home',
      message_type: 'notification',
      subtype_id: NEWS,
      partner_ids: [reader],
      unread_partner_ids: [reader],
    });
  }
  for (const [partner, texts, unread] of chats) {
    const id = channels.length + 1;
    channels.push({ id, channel_type: 'chat', channel_partner_ids: [reader, partner] });
    texts.forEach((text, index) =>
      messages.push({
        body: `<p>${text}</p>`,
        author_id: partner,
        date: `${daysFromNow(-1)} 1${index}:20:00`,
        message_type: 'comment',
        channel_ids: [id],
        unread_partner_ids: index < texts.length - unread ? [] : [reader],
      }),
    );
  }
}

/** The partner that a user is among the others. */
export const partnerOf = (db: Database, uid: number): number =>
  (db.model('res.users').read([uid], ['partner_id'])[0]['partner_id'] as [number, string])[0];

/** A conversation as one of its members sees it. */
export function channelInfo(db: Database, id: number, partner: number) {
  const fields = ['uuid', 'channel_type', 'channel_partner_ids', 'name'];
  const [{ uuid, channel_type, channel_partner_ids, name }] = db.model('mail.channel').read([id], fields);
  const others = (channel_partner_ids as number[]).filter((member) => member !== partner);
  const direct_partner = db.model('res.partner').read(channel_type === 'chat' ? others : [], ['name', 'im_status']);
  return {
    id,
    uuid,
    channel_type,
    name: name || direct_partner[0]?.['name'],
    direct_partner,
    message_unread_counter: db.model('mail.message').count([
      ['channel_ids', '=', id],
      ['unread_partner_ids', '=', partner],
    ]),
  };
}

/** The two partners' conversation, begun when there is none yet. */
function openChat(db: Database, members: number[]): number {
  const chats = db.model('mail.channel');
  const [known] = chats.search([
    ['channel_type', '=', 'chat'],
    ...members.map((member) => ['channel_partner_ids', '=', member]),
  ]);
  return known ?? chats.create({ channel_type: 'chat', channel_partner_ids: members });
}

export const mailModels: ModelDefinition[] = [
  {
    name: 'mail.channel',
    access: 'user',
    fields: {
      uuid: { type: 'value', default: () => randomUUID() },
      channel_type: { type: 'value', default: 'channel' },
      channel_partner_ids: many('res.partner'),
    },
    visible: (partner) => [['channel_partner_ids', '=', partner]],
    methods: {
      channel_get_and_minimize: ({ db, session, args }) => {
        const [[partner]] = args as [[number]];
        const own = partnerOf(db, session.uid);
        if (!db.model('res.partner').count([['id', '=', partner]])) {
          throw new OdooFault('Esta persona ya no tiene cuenta.', 'missing_error');
        }
        return channelInfo(db, openChat(db, [own, partner]), own);
      },
    },
    records: channels,
  },
  {
    name: 'mail.message',
    access: 'user',
    order: 'date desc',
    fields: {
      author_id: one('res.partner'),
      date: { type: 'datetime' },
      create_date: { type: 'datetime' },
      channel_ids: many('mail.channel'),
      partner_ids: many('res.partner'),
      unread_partner_ids: many('res.partner'),
      needaction: { type: 'value', compute: ({ unread_partner_ids }) => !!(unread_partner_ids as number[])?.length },
    },
    visible: (partner) => ['|', ['partner_ids', '=', partner], ['channel_ids.channel_partner_ids', '=', partner]],
    records: messages,
  },
  {
    // What a mail server would deliver; tests read it in their own process.
    name: 'mail.mail',
    access: 'nobody',
  },
  {
    name: 'ir.model.data',
    access: 'user',
    methods: {
      xmlid_to_res_id: ({ db, args: [name] }) =>
        db.model('ir.model.data').searchRead([['name', '=', name]], ['res_id'])[0]?.['res_id'],
    },
    records: [{ name: 'website_social_notification.mt_social_notify', res_id: NEWS }],
  },
];

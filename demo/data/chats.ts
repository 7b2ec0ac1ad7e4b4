/*
 * Holds the demo's conversations in one list and splits it into channels and their messages. Both
 * exports number a conversation by its position plus one, which is the only link between them, so
 * they must be built from the same unfiltered list. The private chats are generated once for each
 * of two readers and take ids 1 to 4; the named channels follow.
 */
import { Values } from '../orm/types';
import { COMMENT } from './discussions';
import { hoursFromNow } from './values';

const [ana, valeria, luis, lucia, diego, carmen, andres] = [9, 10, 12, 13, 14, 15, 16];

type Entry = [author: number, hoursAgo: number, text: string];

interface Conversation extends Values {
  channel_partner_ids: number[];
  /** How many of the last messages are unread. */
  unread?: number;
  /**
   * Oldest first, because the unread messages are counted from the end.
   */
  entries: Entry[];
}

/** The conversations of Ana or Valeria with Luis and Lucía. */
const chatsOf = (reader: number): Conversation[] => [
  {
    channel_type: 'chat',
    channel_partner_ids: [reader, luis],
    unread: 1,
    entries: [
      [luis, 76, '¡Hola! Vi sus fotos de Cartagena. ¿Qué tal la comida?'],
      [reader, 75, 'Riquísima 😋 El mercado, mejor de día y con guía.'],
      [luis, 75, 'Apuntado. ¡Gracias!'],
      [luis, 27, '¿Al final van a Salta en julio?'],
      [luis, 26, 'Si van, les paso el contacto del guía.'],
    ],
  },
  {
    channel_type: 'chat',
    channel_partner_ids: [reader, lucia],
    unread: 2,
    entries: [
      [lucia, 52, '¡Qué fotos tan buenas!'],
      [reader, 51, 'Las hizo mi hermano, con paciencia y mucho sol.'],
      [lucia, 25, '¿Con qué agencia reservaron?'],
      [lucia, 24, 'Nosotros buscamos algo parecido, para dos adultos y una niña, cerca del mar y sin madrugar.'],
    ],
  },
];

const conversations: Conversation[] = [
  ...[ana, valeria].flatMap(chatsOf),
  {
    name: 'Viajeros por el sur',
    channel_partner_ids: [ana, valeria, luis, diego, carmen],
    entries: [
      [diego, 30, '¿Alguien ha cruzado los lagos en abril?'],
      [carmen, 29, 'Yo. Lleven abrigo y vayan temprano: a mediodía sopla el viento.'],
    ],
  },
  {
    name: 'Salta en julio',
    public: 'private',
    channel_partner_ids: [ana, luis, lucia],
    entries: [[lucia, 90, 'Creo el grupo para ponernos de acuerdo con las fechas.']],
  },
  { name: 'Recetas de viaje', channel_partner_ids: [andres, lucia], entries: [[andres, 40, 'Hoy: ceviche.']] },
  { name: 'Trenes y estaciones', channel_partner_ids: [diego], entries: [] },
];

/**
 * The defaults turn an entry without a type into a public channel. A chat has no name and gets
 * false, which onWrite of mail.channel replaces by its members' names.
 */
export const channels = conversations.map(
  ({ channel_type = 'channel', name = false, public: privacy = 'public', channel_partner_ids }, index): Values => ({
    id: index + 1,
    channel_type,
    name,
    public: privacy,
    channel_partner_ids,
  }),
);

export const chatMessages = conversations.flatMap(({ channel_partner_ids, unread = 0, entries }, index) =>
  entries.map(([author_id, hoursAgo, text], position): Values => {
    // The chat with Lucía has four entries and two unread, so positions 2 and 3 are unread for the
    // reader. Authors are left out, since nobody has to read their own message.
    return {
      body: `<p>${text}</p>`,
      author_id,
      date: hoursFromNow(-hoursAgo),
      message_type: 'comment',
      subtype_id: COMMENT,
      channel_ids: [index + 1],
      unread_partner_ids:
        position < entries.length - unread ? [] : channel_partner_ids.filter((member) => member !== author_id),
    };
  }),
);

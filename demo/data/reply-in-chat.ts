import { Database, Events } from '../orm/types';
import { postMessage } from './post-message';

/** Imitates the time that people take to read and type. */
const PAUSE = 2500;

const answers = [
  '¡Hola! Sí, cuente conmigo.',
  'Déjeme mirarlo y le digo algo hoy mismo 🙂',
  '¡Qué buena idea! ¿Para qué fechas sería?',
  'Nosotros fuimos en primavera y nos encantó.',
  'Claro. Le mando los detalles en un momento.',
];
const aboutOffer = 'Hola, gracias por escribir. ¿Para qué fechas y cuántas personas lo está pensando?';

/** Timers of replies that are not sent yet, by conversation. */
const typing = new WeakMap<Database, Map<number, NodeJS.Timeout>>();

/** Sends a reply from a member who is offline, so that one person can try the chat alone. */
export function replyInChat(db: Database, events: Events, channel: number, author: number, question: string): void {
  const [{ channel_partner_ids }] = db.model('mail.channel').read([channel], ['channel_partner_ids']);
  const others = (channel_partner_ids as number[]).filter((member) => member !== author);
  const users = db.model('res.users').searchRead([['partner_id', 'in', others]], ['partner_id']);
  const isChat = others.length === 1;
  const free = users.filter(({ id }) => !events.isOnline(id));
  if (!free.length || (isChat && free.length < users.length)) return;

  const timers = typing.get(db) ?? new Map<number, NodeJS.Timeout>();
  typing.set(db, timers);
  clearTimeout(timers.get(channel));
  const answer = () => {
    const count = db.model('mail.message').count([['channel_ids', '=', channel]]);
    const [partner] = free[count % free.length]['partner_id'] as [number, string];
    const text = question.includes('weblink') ? aboutOffer : answers[count % answers.length];
    postMessage(db, events, channel, partner, `<p>${text}</p>`);
  };
  timers.set(channel, setTimeout(answer, PAUSE).unref());
}

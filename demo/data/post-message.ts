import { Database, Events, Values } from '../orm/types';
import { agentsOf } from './clients';
import { COMMENT, followersOf } from './discussions';
import { notification } from './mail';
import { escape, hoursFromNow } from './values';

/** Adds a message to a conversation. Members who had hidden the conversation see it again. */
export function postMessage(db: Database, events: Events, channel: number, author_id: number, body: string): number {
  const [{ channel_partner_ids }] = db.model('mail.channel').read([channel], ['channel_partner_ids']);
  const id = db.model('mail.message').create({
    body,
    author_id,
    date: hoursFromNow(0),
    message_type: 'comment',
    subtype_id: COMMENT,
    channel_ids: [channel],
    unread_partner_ids: (channel_partner_ids as number[]).filter((member) => member !== author_id),
  });
  db.model('mail.channel').write([channel], { away_partner_ids: [[5]] });
  events.notify('mail.channel', channel);
  return id;
}

/** Adds a message to a record. As no mail is sent, the recipients and followers get a copy as notification instead. */
export function postAbout(db: Database, message: Values): void {
  const messages = db.model('mail.message');
  const copy_of = messages.create({ ...message, message_type: 'comment', subtype_id: COMMENT });
  const { model, res_id, subject, author_id } = message;
  const body = `<p><b>${escape(subject)}</b></p>${message['body']}`;
  const url = `web#model=${model}&id=${res_id}`;
  const readers = followersOf(db, String(model), Number(res_id)).filter((partner) => partner !== author_id);
  readers.forEach((reader) => messages.create(notification(reader, true, { copy_of, subject, body, author_id, url })));
}

/** Tells the agency of an order what its customer has done or written. */
export function tellAgency(db: Database, res_id: number, text: string): void {
  const [order] = db.model('sale.order').read([res_id], ['name', 'partner_id', 'agency_id']);
  const [[author_id], [agency]] = [order['partner_id'], order['agency_id']] as [number][];
  const partner_ids = agentsOf(db, agency);
  const body = `<p>${escape(text).replaceAll('\n', '<br>')}</p>`;
  postAbout(db, { model: 'sale.order', res_id, subject: order['name'], body, author_id, partner_ids });
}

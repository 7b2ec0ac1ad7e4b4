import { Database, Events } from '../orm/types';
import { COMMENT } from './discussions';
import { hoursFromNow } from './values';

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

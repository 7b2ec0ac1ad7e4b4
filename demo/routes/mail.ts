/*
 * Serves the start of the messaging client, its count of unread notifications and the long poll
 * for news. All three work for the partner of the session's user, not for the user itself. The
 * poll hands its filter to the long poll, which decides by it what the session may hear of.
 */
import { channelInfo } from '../data/channels';
import { partnerOf } from '../data/mail';
import { Database } from '../orm/types';
import { LongPoll } from '../server/long-poll';
import { Handler, Routes } from '../server/types';

const countNews = (db: Database, partner: number): number =>
  db.model('mail.message').count([
    ['message_type', '=', 'notification'],
    ['unread_partner_ids', '=', partner],
  ]);

export function mailRoutes(routes: Routes, longPoll: LongPoll): void {
  routes.rpc('/mail/client_action', ({ db, session }) => {
    const own = partnerOf(db, session.uid);
    // Leaves out channels that the partner belongs to but is away from. The extra leaves sort the
    // rest into the three slots.
    const channels = (domain: unknown[]) =>
      db
        .model('mail.channel')
        .search([['channel_partner_ids', '=', own], ['away_partner_ids', '!=', own], ...domain])
        .map((id) => channelInfo(db, id, own));
    return {
      needaction_inbox_counter: countNews(db, own),
      channel_slots: {
        channel_direct_message: channels([['channel_type', '=', 'chat']]),
        channel_channel: channels([
          ['channel_type', '=', 'channel'],
          ['public', '!=', 'private'],
        ]),
        channel_private_group: channels([
          ['channel_type', '=', 'channel'],
          ['public', '=', 'private'],
        ]),
      },
    };
  });
  routes.rpc('/website_social_notification/inbox/news_count', ({ db, session }) =>
    countNews(db, partnerOf(db, session.uid)),
  );
  // Guests get no error, only no notifications, and so do users whose session has ended.
  const poll: Handler = ({ db, session, params }) => {
    const last = Number(params['last']);
    // Guests wait like the others, but their filter refuses every event.
    if (!session.uid) return longPoll.wait(session, last, () => false);
    const own = partnerOf(db, session.uid);
    const isMember = (id: number) =>
      db.model('mail.channel').count([
        ['id', '=', id],
        ['channel_partner_ids', '=', own],
      ]) > 0;
    // An event on a partner must concern the user's own. The id of any other model is taken as a
    // channel, whose membership is looked up at the time of the event.
    return longPoll.wait(session, last, (model, id) => (model === 'res.partner' ? id === own : isMember(id)));
  };
  routes.rpc('/longpolling/poll', poll, { guests: true });
}

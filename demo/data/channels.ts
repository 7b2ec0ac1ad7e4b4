import { randomUUID } from 'node:crypto';
import { Database, Domain, MethodCall, ModelDefinition, ReadOptions, Values } from '../orm/types';
import { OdooFault } from '../server/types';
import { channels } from './chats';
import { partnerOf } from './mail';
import { many, one } from './models';
import { postMessage } from './post-message';
import { replyInChat } from './reply-in-chat';

const infoFields = ['uuid', 'channel_type', 'public', 'channel_partner_ids', 'name'];

const countUnread = (db: Database, channel: number, partner: number): number =>
  db.model('mail.message').count([
    ['channel_ids', '=', channel],
    ['unread_partner_ids', '=', partner],
  ]);

/** Describes a conversation for one of its members. */
export function channelInfo(db: Database, id: number, partner: number) {
  const [{ uuid, channel_type, public: privacy, channel_partner_ids, name }] = db
    .model('mail.channel')
    .read([id], infoFields);
  const others = (channel_partner_ids as number[]).filter((member) => member !== partner);
  const direct_partner = db.model('res.partner').read(channel_type === 'chat' ? others : [], ['name', 'im_status']);
  return {
    id,
    uuid,
    channel_type,
    public: channel_type === 'chat' ? 'private' : privacy,
    name,
    direct_partner,
    message_unread_counter: countUnread(db, id, partner),
  };
}

/** Returns the conversation of two partners, and creates it when there is none. */
function openChat(db: Database, own: number, partner: number): number {
  const chats = db.model('mail.channel');
  const members = [...new Set([own, partner])];
  const [known] = chats.search([
    ['channel_type', '=', 'chat'],
    ...members.map((member) => ['channel_partner_ids', '=', member]),
  ]);
  // Like Odoo, creates a new one for each message to oneself.
  if (known && partner !== own) return known;
  // Hidden from both lists until the first message.
  return chats.create({ channel_type: 'chat', channel_partner_ids: members, away_partner_ids: members });
}

/** Wraps a method that only members of a conversation may call. The conversation's id may be in a list. */
const asMember =
  (act: (call: MethodCall, channel: number, partner: number) => unknown) =>
  (call: MethodCall): unknown => {
    const partner = partnerOf(call.db, call.session.uid);
    const [channel] = call.db.model('mail.channel').search([
      ['id', '=', [call.args[0]].flat()[0]],
      ['channel_partner_ids', '=', partner],
    ]);
    if (!channel) throw new OdooFault('No participa en esta conversación.', 'access_error');
    return act(call, channel, partner);
  };

const change = ({ db, events, session }: MethodCall, channel: number, values: Values): true => {
  const conversations = db.model('mail.channel');
  const getMembers = () => conversations.read([channel], ['channel_partner_ids'])[0]['channel_partner_ids'] as number[];
  const before = getMembers();
  conversations.write([channel], values);
  const concerned = new Set([partnerOf(db, session.uid), ...before, ...getMembers()]);
  concerned.forEach((partner) => events.notify('res.partner', partner));
  return true;
};

/** Calls a method for each conversation. Like Odoo, refuses all if the user may not read one of them. */
const forEach =
  <T>(act: (db: Database, channel: number, partner: number) => T) =>
  (call: MethodCall): T[] =>
    [call.args[0]]
      .flat()
      .map((id) => asMember(({ db }, channel, partner) => act(db, channel, partner))({ ...call, args: [id] }) as T);

const fetchPreviews = forEach((db, id) => {
  const fields = ['date', 'body', 'author_id', 'attachment_ids'];
  const [last_message] = db
    .model('mail.message')
    .searchRead([['channel_ids', '=', id]], fields, { order: 'id desc', limit: 1 });
  return { id, last_message };
});

/** Makes all messages unread for everybody but their authors. */
function forgetReading(db: Database, channel: number): void {
  const [{ channel_partner_ids }] = db.model('mail.channel').read([channel], ['channel_partner_ids']);
  const messages = db.model('mail.message');
  for (const member of channel_partner_ids as number[]) {
    const received = messages.search([
      ['channel_ids', '=', channel],
      ['author_id', '!=', member],
    ]);
    messages.write(received, { unread_partner_ids: [member] });
  }
}

const channelModel: ModelDefinition = {
  name: 'mail.channel',
  access: 'user',
  fields: {
    uuid: { type: 'value', default: () => randomUUID() },
    channel_type: { type: 'value', default: 'channel' },
    public: { type: 'value', default: 'public' },
    channel_partner_ids: many('res.partner'),
    // Members whose lists hide the conversation until the next message.
    away_partner_ids: many('res.partner'),
  },
  visible: (partner) => [['channel_partner_ids', '=', partner]],
  /** Keeps the records of the members up to date. */
  onWrite: ({ id, name, channel_partner_ids = [], away_partner_ids = [] }, _, db) => {
    const members = db.model('mail.channel.partner');
    members.unlink(members.search([['channel_id', '=', id]]));
    for (const partner_id of channel_partner_ids as number[]) {
      members.create({ channel_id: id, partner_id, is_pinned: !(away_partner_ids as number[]).includes(partner_id) });
    }
    // A chat keeps the names of its members, even after one of them is deleted.
    const people = db.model('res.partner').nameGet(channel_partner_ids as number[]);
    return { name: name || people.map(([, person]) => person).join(', ') };
  },
  methods: {
    channel_get_and_minimize: ({ db, session, args, kwargs }) => {
      const [[partner]] = args as [[number]];
      const own = partnerOf(db, session.uid);
      if (!db.model('res.partner').count([['id', '=', partner]])) {
        throw new OdooFault('Esta persona ya no tiene cuenta.', 'missing_error');
      }
      const chat = openChat(db, own, partner);
      // The app calls this as administrator only to check whether the two may write to each other.
      if (!kwargs.context['asAdmin']) db.model('mail.channel').write([chat], { away_partner_ids: [[3, own]] });
      return channelInfo(db, chat, own);
    },
    channel_create: ({ db, session, events, args: [name, privacy] }) => {
      const own = partnerOf(db, session.uid);
      const id = db.model('mail.channel').create({ name, public: privacy, channel_partner_ids: [own] });
      events.notify('res.partner', own);
      return channelInfo(db, id, own);
    },
    channel_search_to_join: ({ db, session, args: [name = ''] }) =>
      db.model('mail.channel').searchRead(
        [
          ['name', 'ilike', name],
          ['channel_type', '=', 'channel'],
          ['public', '!=', 'private'],
          ['channel_partner_ids', '!=', partnerOf(db, session.uid)],
        ],
        ['name', 'uuid', 'channel_type'],
        { order: 'name' },
      ),
    channel_join_and_get_info: (call) => {
      const { db, session, args } = call;
      const [[id]] = args as [[number]];
      const own = partnerOf(db, session.uid);
      const isOpen = ['|', ['public', '!=', 'private'], ['channel_partner_ids', '=', own]];
      if (!db.model('mail.channel').count([['id', '=', id], ...isOpen])) {
        throw new OdooFault('Este canal es privado.', 'access_error');
      }
      change(call, id, { channel_partner_ids: [[4, own]] });
      return channelInfo(db, id, own);
    },
    channel_info: forEach(channelInfo),
    channel_fetch_preview: (call) => {
      // Odoo's SQL is invalid without an id.
      if (![call.args[0]].flat().length) throw new OdooFault('syntax error at or near ")"', 'internal_error');
      const previews = fetchPreviews(call).filter(({ last_message }) => last_message);
      // Of the channels that share their last message, Odoo returns only one.
      return [...new Map(previews.map((preview) => [preview.last_message.id, preview])).values()];
    },
    /** The number of unread messages depends on who asks. */
    search_read: ({ db, session, args, kwargs }) => {
      const own = partnerOf(db, session.uid);
      const domain = [['channel_partner_ids', '=', own], ...((args[0] ?? kwargs['domain'] ?? []) as Domain)];
      return db
        .model('mail.channel')
        .searchRead(domain, (args[1] ?? kwargs['fields']) as string[], kwargs as ReadOptions)
        .map((row) => ({ ...row, message_unread_counter: countUnread(db, row.id, own) }));
    },
    channel_pin: (call) => {
      const [[uuid]] = call.args as [[string]];
      const [channel] = call.db.model('mail.channel').search([['uuid', '=', uuid]]);
      return change(call, channel, { away_partner_ids: [[4, partnerOf(call.db, call.session.uid)]] });
    },
    action_unfollow: asMember((call, channel, own) => change(call, channel, { channel_partner_ids: [[3, own]] })),
    channel_seen: asMember(({ db, events }, channel, own) => {
      const messages = db.model('mail.message');
      const unread = messages.search([
        ['channel_ids', '=', channel],
        ['unread_partner_ids', '=', own],
      ]);
      messages.write(unread, { unread_partner_ids: [[3, own]] });
      events.notify('res.partner', own, { info: 'channel_seen', id: channel });
      return true;
    }),
    message_post: asMember(({ db, events, kwargs: { body } }, channel, own) => {
      const id = postMessage(db, events, channel, own, `<p>${body}</p>`);
      replyInChat(db, events, channel, own, String(body));
      return id;
    }),
    channel_invite: asMember((call, channel) =>
      change(call, channel, { channel_partner_ids: call.kwargs['partner_ids'] }),
    ),
    /** Members may change only the list of members. */
    write: asMember((call, channel) => {
      const { channel_partner_ids } = call.args[1] as { channel_partner_ids: [code: number][] };
      change(call, channel, { channel_partner_ids });
      // Odoo replaces the members by new ones, who have read nothing.
      if (channel_partner_ids.some(([code]) => code === 6)) forgetReading(call.db, channel);
      return true;
    }),
  },
  records: channels,
};

/** The members of the conversations. Those who have removed a conversation from their list have not pinned it. */
const memberModel: ModelDefinition = {
  name: 'mail.channel.partner',
  access: 'user',
  fields: { channel_id: one('mail.channel'), partner_id: one('res.partner'), is_pinned: { type: 'value' } },
};

export const channelModels = [channelModel, memberModel];

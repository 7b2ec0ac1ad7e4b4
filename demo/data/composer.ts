/*
 * Keeps messages that are still being written and hands them to postAbout when their author sends
 * them. Each call works on behalf of the session's partner, who is stored as the author and later
 * selects which messages may go out. For customers, checkCustomer guards both the opening of the
 * form and the sending.
 */
import { Domain, MethodCall, ModelDefinition, Values } from '../orm/types';
import { OdooFault } from '../server/types';
import { addressees, agents } from './clients';
import { partnerOf } from './mail';
import { done, isCustomer, many, one } from './models';
import { postAbout } from './post-message';

/** Customers write only about their own reservations, and only to the staff. */
function checkCustomer({ db, session }: Pick<MethodCall, 'db' | 'session'>, { model, res_id, partner_ids }: Values) {
  if (!isCustomer(db, session)) return;
  const own: Domain = [
    ['id', '=', res_id],
    ['customer_id', '=', partnerOf(db, session.uid)],
  ];
  // Without recipients both numbers are 0 and the message passes. With two agents and one other
  // partner, the count is 2 against a length of 3, so it is refused.
  const recipients = (partner_ids ?? []) as number[];
  const isAllowed =
    model === 'travel.tour.reservation' &&
    db.model(model).count(own) &&
    db.model('res.partner').count([...agents, ['id', 'in', recipients]]) === recipients.length;
  if (!isAllowed) throw new OdooFault('No tiene permiso para enviar este mensaje.', 'access_error');
}

/** The wizard that writes a message about a record. */
export const composer: ModelDefinition = {
  name: 'mail.compose.message',
  access: 'user',
  fields: { author_id: one('res.partner'), partner_ids: many('res.partner'), res_id: { type: 'number' } },
  /** Only its author sees a message before it is sent. */
  visible: (partner) => [['author_id', '=', partner]],
  defaults: ({ db, session, context: { default_model: model, default_res_id: res_id } }) => {
    if (!model) return {};
    checkCustomer({ db, session }, { model, res_id });
    const [record] = db.model(model as string).nameGet([res_id as number]);
    return record && { subject: `Re: ${record[1]}` };
  },
  methods: {
    // The author comes after the spread, so an author_id from the caller is overridden.
    create: ({ db, session, args: [values] }) =>
      db.model('mail.compose.message').create({ ...(values as Values), author_id: partnerOf(db, session.uid) }),
    send_mail_action: ({ db, session, args: [ids] }) => {
      const author_id = partnerOf(db, session.uid);
      // Ids of messages by other authors drop out here without an error.
      const own = [
        ['id', 'in', ids],
        ['author_id', '=', author_id],
      ];
      const fields = ['model', 'res_id', 'subject', 'body', 'partner_ids', 'reply_to'];
      for (const message of db.model('mail.compose.message').searchRead(own, fields)) {
        // The stored values are checked again, because create accepts any model, record and
        // recipients.
        checkCustomer({ db, session }, message);
        const reply_to = message['reply_to'] || addressees(db, [author_id])[0][1];
        postAbout(db, { ...message, body: `<p>${message['body']}</p>`, reply_to, author_id });
      }
      return done;
    },
  },
};

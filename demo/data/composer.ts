import { ModelDefinition } from '../orm/types';
import { addressees } from './clients';
import { partnerOf } from './mail';
import { done, many } from './models';
import { postAbout } from './post-message';

/** The wizard that writes a message about a record. */
export const composer: ModelDefinition = {
  name: 'mail.compose.message',
  fields: { partner_ids: many('res.partner'), res_id: { type: 'number' } },
  defaults: ({ db, session, context: { default_model: model, default_res_id: id } }) => {
    const [record] = model ? db.model(model as string).nameGet([id as number]) : [];
    const [[, email_from]] = addressees(db, [partnerOf(db, session.uid)]);
    return { email_from, ...(record && { subject: `Re: ${record[1]}` }) };
  },
  methods: {
    send_mail_action: ({ db, session, args: [ids] }) => {
      const fields = ['model', 'res_id', 'subject', 'body', 'partner_ids', 'email_from', 'reply_to'];
      const [message] = db.model('mail.compose.message').read(ids as number[], fields);
      postAbout(db, {
        ...message,
        body: `<p>${message['body']}</p>`,
        reply_to: message['reply_to'] || message['email_from'],
        author_id: partnerOf(db, session.uid),
      });
      return done;
    },
  },
};

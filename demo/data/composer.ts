import { ModelDefinition } from '../orm/types';
import { COMMENT } from './discussions';
import { partnerOf } from './mail';
import { done, many } from './models';
import { hoursFromNow } from './values';

/** The wizard that writes a message about a record. */
export const composer: ModelDefinition = {
  name: 'mail.compose.message',
  fields: { partner_ids: many('res.partner') },
  defaults: ({ db, context: { default_model: model, default_res_id: id } }) => {
    const [record] = model ? db.model(model as string).nameGet([id as number]) : [];
    return record ? { subject: `Re: ${record[1]}` } : {};
  },
  methods: {
    send_mail_action: ({ db, session, args: [ids] }) => {
      const fields = ['model', 'res_id', 'subject', 'body', 'partner_ids'];
      const [message] = db.model('mail.compose.message').read(ids as number[], fields);
      const date = hoursFromNow(0);
      db.model('mail.message').create({
        ...message,
        body: `<p>${message['body']}</p>`,
        author_id: partnerOf(db, session.uid),
        date,
        create_date: date,
        message_type: 'comment',
        subtype_id: COMMENT,
      });
      return done;
    },
  },
};

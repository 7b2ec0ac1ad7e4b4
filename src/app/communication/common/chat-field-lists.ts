import { fields } from '../../core/server/field-list';
import { FieldList } from '../../core/server/records';

// What the server is asked for of people and of what it has to tell them. Each answer has the `id` besides.

/** The users who are there right now. */
export const OnlineUserFields: FieldList = fields('name image partner_id im_status im_user_status');

/** Users to begin a conversation with. */
export const ChatUserFields: FieldList = fields(`
  name image display_name login_date partner_id im_status im_user_status
`);

/** Messages that are notifications. */
export const NotificationMessageFields: FieldList = fields(`
  needaction create_date author_id body date subject url
`);

import { fields } from '../../core/server/field-list';
import { FieldList } from '../../core/server/records';

// Fields to read from the server. Every record also has its `id`.

/** Users who are online or away. */
export const OnlineUserFields: FieldList = fields('name partner_id im_status im_user_status');

/** Users to start a conversation with. */
export const ChatUserFields: FieldList = fields(`
  name image_small display_name login_date partner_id im_status im_user_status
`);

/** Messages that are notifications. */
export const NotificationMessageFields: FieldList = fields(`
  needaction create_date author_id body date subject url
`);

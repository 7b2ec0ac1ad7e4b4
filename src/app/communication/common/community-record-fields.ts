/*
 * Builds the lists of field names that name what is requested for community members and partners.
 * The multi-line strings go through `fields`, so a name is added by writing it between the others.
 */
import { fields } from '../../core/server/field-list';
import { FieldList } from '../../core/server/records';

/** The fields of a community member's profile. */
export const CommunityRecordFields: FieldList = [
  ...fields(`
    id partner_id display_name follow_me follow_me_count views likes dislikes iam_like iam_dislike cover_image slogan
    comment street street2 city state_id zip country_id agency_id website phone mobile fax email facebook twitter
    instagram related_user_id admin_user_agency_id website_url
  `),
  { user_ids: ['agency_id'] },
];

/** The profile fields of a partner. */
export const CommunityPartnerFields: FieldList = fields(`
  visible_address visible_website visible_phone visible_email display_name name age height weight country_id
  cover_properties mobile sex email website street street2 city state_id zip about_me phone comment dob facebook linkedin
  twitter instagram
`);

/**
 * Unlike the list above it has `birth_date`, but no names, `email`, `phone` or `visible_` flags,
 * so code that needs those must use the other list.
 */
export const PartnerInfoFields: FieldList = fields(`
  age birth_date height weight country_id cover_properties mobile sex website street street2 city state_id zip about_me dob
`);

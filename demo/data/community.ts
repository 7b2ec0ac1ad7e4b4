import { Field, Values } from '../orm/types';
import { many, one } from './models';
import { daysFromNow, slug } from './values';

/** Fields of a partner who is a member of the community. */
export const memberFields: Record<string, Field> = {
  date_published: { type: 'datetime' },
  likes: { type: 'number' },
  dislikes: { type: 'number' },
  views: { type: 'number' },
  follow_me_count: { type: 'number' },
  // The users who follow the member.
  follow_me: many('res.users'),
  // A member is a partner, but the app reads this field too.
  partner_id: { ...one('res.partner'), compute: ({ id }) => id },
  related_user_id: {
    ...one('res.users'),
    compute: ({ id }, db) => db.model('res.users').search([['partner_id', '=', id]])[0],
  },
  website_url: { type: 'value', compute: ({ id, name }) => `/partners/${slug(String(name))}-${id}` },
};

/** The values of a member's profile. */
export function memberValues(id: number, name: string): Values {
  const account = slug(name, '');
  return {
    date_published: `${daysFromNow(-id * 9)} 10:00:00`,
    follow_me_count: (id * 29) % 83,
    // User 6, Ana, follows some members.
    follow_me: id % 6 === 0 ? [6] : [],
    cover_image: id % 5 > 0,
    website: id % 3 === 1 && `https://${account}.example`,
    facebook: id % 3 ? `https://social.example/${account}` : false,
    twitter: id % 4 ? false : `https://avisos.example/${account}`,
    instagram: id % 2 ? `https://fotos.example/${account}` : false,
  };
}

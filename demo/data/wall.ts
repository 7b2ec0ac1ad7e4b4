/*
 * Builds the initial rows of a wall with news, comments and pictures, and defines the models that
 * hold them. The source entries nest comments and pictures inside each news. Mapping over them
 * while the module loads fills two flat lists on the side, whose lengths supply the ids, and the
 * model definitions then take these lists as their records.
 */
import { ModelDefinition, Values } from '../orm/types';
import { many, named, one } from './models';
import { hoursFromNow, popularity } from './values';
import { Comment, news } from './wall-news';

const pictures: Values[] = [];
const comments: Values[] = [];

/**
 * `push` returns the new length, which equals the id just given, so mapping names over this yields
 * the `image_ids`.
 */
const addPicture = (name: string): number =>
  pictures.push({ id: pictures.length + 1, name, mimetype: 'image/svg+xml', type: 'binary' });

/**
 * The id is the length plus one, so the comment must be pushed before its answers. Otherwise its
 * first answer would take the same id.
 */
function addComment(news_id: number, [author_id, hoursAgo, text, answers = []]: Comment, parent_id?: number): void {
  const id = comments.length + 1;
  comments.push({ id, news_id, parent_id, author_id, body: `<p>${text}</p>`, date: hoursFromNow(-hoursAgo) });
  for (const answer of answers) addComment(news_id, answer, id);
}

const records = news.map(({ author, hoursAgo, about, content, pictures = [], comments = [] }, index): Values => {
  // Ids count down: of 5 news, the first gets 5 and the last gets 1.
  const id = news.length - index;
  for (const comment of comments) addComment(id, comment);
  const { likes, dislikes } = popularity(id * 3);
  return {
    id,
    author_id: author,
    about,
    content,
    date: hoursFromNow(-hoursAgo),
    image_ids: pictures.map(addPicture),
    likes: Number(likes) % 40,
    dislikes: Number(dislikes) % 4,
  };
});

/**
 * The default is a function, so a record gets the time of its own creation.
 */
const now = { type: 'datetime', default: () => hoursFromNow(0) } as const;

export const wallModels: ModelDefinition[] = [
  {
    name: 'wall.news',
    access: 'nobody',
    order: 'date desc, id desc',
    fields: {
      author_id: one('res.partner'),
      date: now,
      likes: { type: 'number' },
      dislikes: { type: 'number' },
      image_ids: many('ir.attachment'),
      website_published: { type: 'value', default: true },
      // Users who have hidden the news, and users who have turned off its notifications.
      hidden_user_ids: many('res.users'),
      silent_user_ids: many('res.users'),
    },
    records,
  },
  {
    name: 'wall.comment',
    access: 'nobody',
    order: 'id',
    fields: {
      news_id: one('wall.news'),
      parent_id: one('wall.comment'),
      author_id: one('res.partner'),
      date: now,
    },
    records: comments,
  },
  { name: 'ir.attachment', access: 'user', records: pictures },
  named(
    'denounce.reason',
    ['Ofende a alguien', 'Es publicidad', 'Es falso', 'Muestra datos personales', 'No trata de viajes'],
    'user',
  ),
  { name: 'wall.denounce', access: 'nobody' },
  named('tesmari.specialization', ['Playa', 'Montaña', 'Ciudades', 'Familias']),
];

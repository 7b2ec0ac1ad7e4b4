/*
 * Serves the wall: a paged list of news with nested comments, and the routes that post, share,
 * hide, publish, remove and report items. Handlers that change an existing news item load it
 * through `find`, which stops on a missing item and, where asked, on another author. Text from
 * users is escaped when it is stored, so reading passes `content` on as it is. Authors are
 * partners, while hiding and silencing store user ids; `partnerOf` leads from the user to the
 * partner.
 */
import { partnerOf } from '../data/mail';
import { escape } from '../data/values';
import { Domain, Row, Values } from '../orm/types';
import { OdooFault, RouteCall, Routes } from '../server/types';
import { checkRights } from './dataset';
import { holds } from './votes';

const PAGE = 10;

const authorOf = ({ author_id }: Row) => author_id as [id: number, name: string];

function readComments({ db }: RouteCall, news: number) {
  const comments = db.model('wall.comment').searchRead([['news_id', '=', news]]);
  // Builds the tree from the one list loaded above. Comments without a parent match `false`;
  // comment 5 with parent 3 is found when `below(3)` runs for comment 3. A comment appears only if
  // its chain of parents reaches the top level.
  const below = (parent: number | false): unknown[] =>
    comments
      .filter(({ parent_id }) => (parent_id ? (parent_id as [number, string])[0] : false) === parent)
      .map((comment) => {
        const [id, name] = authorOf(comment);
        const { body, date } = comment;
        return { id: comment.id, author: { id, name }, body, date, children: below(comment.id) };
      });
  return below(false);
}

function readNews(call: RouteCall) {
  const { db, session, params } = call;
  const { page = 1, extra_domain = [] } = params as { page?: number; extra_domain?: Domain };
  const own = partnerOf(db, session.uid);
  // In Odoo's prefix notation `|` joins the two terms that follow it, and the other terms must all
  // hold. A row must therefore meet the extra domain, not be hidden by the user, and be either
  // published or the user's own. The last two terms must stay right after the `|`.
  const seen: Domain = [
    ...extra_domain,
    ['hidden_user_ids', '!=', session.uid],
    '|',
    ['website_published', '=', true],
    ['author_id', '=', own],
  ];
  const model = db.model('wall.news');
  // Pages count from 1, so page 3 skips 20 rows. The pager below counts with the same domain: 21
  // visible items give 3 pages.
  const rows = model.searchRead(seen, undefined, { offset: (page - 1) * PAGE, limit: PAGE });
  return {
    pager: { page_count: Math.ceil(model.count(seen) / PAGE) },
    news: rows.map((row) => {
      const [author_id, name] = authorOf(row);
      return {
        id: row.id,
        author_id,
        title: `${escape(name)}${row['about'] ? ` · ${row['about']}` : ''}`,
        content: row['content'],
        date: row['date'],
        images_urls: (row['image_ids'] as number[]).map((id) => `/web/image/ir.attachment/${id}/datas`),
        likes: row['likes'],
        dislikes: row['dislikes'],
        im_like: holds(row['iam_like'], session),
        im_dislike: holds(row['iam_dislike'], session),
        messages: readComments(call, row.id),
      };
    }),
  };
}

function writeComment({ db, session, params }: RouteCall) {
  const { parent_id, res_id, message } = params as { parent_id?: number; res_id: number; message: string };
  if (!db.model('wall.news').count([['id', '=', res_id]])) {
    throw new OdooFault('Esta publicación ya no existe.', 'missing_error');
  }
  const comments = db.model('wall.comment');
  const body = `<p>${escape(message)}</p>`;
  const author_id = partnerOf(db, session.uid);
  // Read back after creation, because the date and the author's name come from the stored record.
  const [comment] = comments.read([comments.create({ news_id: res_id, parent_id, author_id, body })]);
  return {
    id: comment.id,
    author_id,
    author: authorOf(comment)[1],
    body,
    date: comment['date'],
    image_url: `/web/image/res.partner/${author_id}/image/48x48`,
  };
}

/** Returns the news item of a request. Throws with `isAuthorOnly` when another user wrote it. */
function find({ db, session, params: { id } }: RouteCall, isAuthorOnly = false): Row {
  const [news] = db.model('wall.news').read([id as number]);
  if (!news) throw new OdooFault('Esta publicación ya no existe.', 'missing_error');
  // The author is a partner, so the user's id must be turned into a partner id before the two are
  // compared.
  if (isAuthorOnly && authorOf(news)[0] !== partnerOf(db, session.uid)) {
    throw new OdooFault('Solo su autor puede hacer esto.', 'access_error');
  }
  return news;
}

/** Turns the notifications of a news item off for the current user, or on again. */
function toggleFollow(call: RouteCall): true {
  const { db, session } = call;
  const { id, silent_user_ids } = find(call);
  const isThere = (silent_user_ids as number[]).includes(session.uid);
  // Odoo's link commands: 4 adds the user to the list and 3 takes the user out, leaving the other
  // entries alone.
  db.model('wall.news').write([id], { silent_user_ids: [[isThere ? 3 : 4, session.uid]] });
  return true;
}

/** Publishes a comment about a record, with a link to the record's web page. */
function share(call: RouteCall): true {
  const { db, session, params } = call;
  const { res_model, res_id, comment } = params as { res_model: string; res_id: number; comment: string };
  // Flights are named by the id of their route.
  const model = db.model(res_model === 'travel.booking' ? 'product.template' : res_model);
  // The model's name comes from the request, so the rights must be checked before the record is
  // read.
  checkRights(call, model, 'read');
  const [record] = model.read([res_id], ['display_name', 'website_url']);
  // Without a record or a web page `about` stays empty, and `readNews` then uses the author's name
  // alone as the title.
  db.model('wall.news').create({
    author_id: partnerOf(db, session.uid),
    about: record?.['website_url'] && `<a href="${record['website_url']}">${escape(record['display_name'])}</a>`,
    content: escape(comment),
    likes: 0,
    dislikes: 0,
  });
  return true;
}

/**
 * No route here passes `guests`, so each handler can rely on a signed-in user.
 */
export function wallRoutes(routes: Routes): void {
  routes.rpc('/app/wall', readNews);
  routes.rpc('/website_mail/post/json', writeComment);
  routes.rpc('/website_wall/wall/app/attachment/add', ({ db, params: { upload, filename } }) =>
    db.model('ir.attachment').create({ name: filename, datas: upload, mimetype: 'image/jpeg', type: 'binary' }),
  );
  routes.rpc('/website_wall/wall/post', ({ db, session, params }) => {
    const { content, attachments } = params as { content: string; attachments: Row[] };
    return db.model('wall.news').create({
      author_id: partnerOf(db, session.uid),
      content: escape(content),
      image_ids: attachments.map(({ id }) => id),
      likes: 0,
      dislikes: 0,
    });
  });
  routes.rpc('/website_wall/share/wall', share);
  routes.rpc('/website/publish', (call) => {
    const { id, website_published } = find(call, true);
    call.db.model('wall.news').write([id], { website_published: !website_published });
    return !website_published;
  });
  routes.rpc('/website_wall/wall/remove', (call) => {
    call.db.model('wall.news').unlink([find(call, true).id]);
    return true;
  });
  routes.rpc('/website_wall/wall/hide', (call) =>
    call.db.model('wall.news').write([find(call).id], { hidden_user_ids: [[4, call.session.uid]] }),
  );
  routes.rpc('/website_wall/wall/news/toggle_follow', toggleFollow);
  // `user_id` comes after the spread so that a value in the request cannot replace the current
  // user.
  routes.rpc('/website_wall/wall/denounce', ({ db, session, params }) =>
    db.model('wall.denounce').create({ ...(params as Values), user_id: session.uid }),
  );
  routes.rpc('/website_wall/wall/toggle_follow', ({ db, session, params: { id } }) => {
    const partners = db.model('res.partner');
    const [row] = partners.read([id as number], ['follow_me', 'follow_me_count']);
    if (!row) throw new OdooFault('Esta persona ya no tiene cuenta.', 'missing_error');
    const isThere = holds(row['follow_me'], session);
    // The list and its count are written together so that they agree: with 7 followers, a user who
    // is among them leaves 6.
    partners.write([row.id], {
      follow_me: [[isThere ? 3 : 4, session.uid]],
      follow_me_count: Number(row['follow_me_count']) + (isThere ? -1 : 1),
    });
    return true;
  });
}

import { LocalUser } from '../../core/database/local-user';
import { VotableRecord } from '../../shared/changes/vote-buttons';

/** A comment on a piece of news, or a reply to a comment. */
export interface WallComment {
  id: number;
  /** The partner who wrote it. */
  author: { id?: number; name?: string };
  /** In HTML. */
  body: string | false;
  date: string | false;
  children: WallComment[];
}

/** A piece of news. Pages pass on the same object, so that a change to it is visible on all of them. */
export interface WallNewsItem extends VotableRecord {
  /** The partner who wrote it. */
  author_id: number | false;
  /** In HTML, like `content`. */
  title: string | false;
  content: string | false;
  date: string | false;
  /** Paths on the server. */
  images_urls: string[];
  /** Undefined if comments are not allowed. */
  messages?: WallComment[];
}

/** The navigation state of the comment page. */
export interface CommentState {
  data: WallNewsItem;
  user: LocalUser;
}

/** The navigation state of the publish page. */
export interface PublishState {
  user: LocalUser;
}

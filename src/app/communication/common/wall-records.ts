import { LocalUser } from '../../core/database/local-user';
import { VotableRecord } from '../../shared/vote-buttons';

/** A comment on a piece of news, or an answer to one. */
export interface WallComment {
  id: number;
  /** The partner who wrote it. */
  author: { id?: number; name?: string };
  /** With markup. */
  body: string | false;
  date: string | false;
  children: WallComment[];
}

/** A piece of news. Pages hand on the very object that they show, so that all of them see what changes in it. */
export interface WallNewsItem extends VotableRecord {
  /** The partner who wrote it. */
  author_id: number | false;
  /** With markup, as is the content. */
  title: string | false;
  content: string | false;
  date: string | false;
  /** Paths on the server. */
  images_urls: string[];
  /** Absent where nobody may comment. */
  messages?: WallComment[];
}

/** What the page of a news' comments is opened with. */
export interface CommentState {
  data: WallNewsItem;
  user: LocalUser;
}

/** What the page to write news on is opened with. */
export interface PublishState {
  user: LocalUser;
}

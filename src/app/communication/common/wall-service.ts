import { inject, Injectable, signal, WritableSignal } from '@angular/core';
import { WallDataService } from '../../catalogue/services/wall-data-service';
import { DialogService } from '../../core/dialogs/dialog-service';
import { StoreAttempts } from '../../core/dialogs/store-attempts';
import { toList, toRecords } from '../../core/server/read-answer';
import { Domain } from '../../core/server/records';
import { isRolledBack } from '../../core/server/server-error';
import { announceChange } from '../../shared/changes/read-anew';
import { WallComment, WallNewsItem } from './wall-records';

/** An uploaded picture, as referenced by news. */
export interface WallAttachment {
  id: number;
  name: string;
  mimetype: string;
  checksum: string;
  url: string | false;
  type: string;
}

/** An unsent comment. */
export interface Draft {
  readonly text: WritableSignal<string>;
  readonly attempts: StoreAttempts;
}

/** A piece of news with the field names of the server. */
interface NewsAnswer extends Omit<WallNewsItem, 'images_urls' | 'messages' | 'iam_like' | 'iam_dislike'> {
  im_like: boolean;
  im_dislike: boolean;
  images_urls: unknown;
  messages?: unknown;
}

interface CommentAnswer {
  id: number;
  author_id?: number | false;
  author: string;
  body: string;
  date: string;
  image_url?: string | false;
}

/** Loads and publishes the news of the wall and their comments. */
@Injectable({ providedIn: 'root' })
export class WallService extends WallDataService {
  private readonly dialogs = inject(DialogService);

  /** Counts the user's attempts to publish or delete news. Lists of news reload when it changes. */
  readonly changes = signal(0);

  private readonly drafts = new Map<string, Draft>();
  /** Ids of the news that the user has made private. The server doesn't tell which news are. */
  private readonly privateNews = new Set<number>();
  /** Ids of the news that a failed attempt may have made private or public, because its response was lost. */
  private readonly unclearNews = new Set<number>();

  /** The unsent comment on a piece of news or on a comment. It is kept when the page closes. */
  getDraft(about: string): Draft {
    const key = `${this.odoo.getContext().uid} ${about}`;
    const draft = this.drafts.get(key) ?? { text: signal(''), attempts: new StoreAttempts(this.dialogs) };
    this.drafts.set(key, draft);
    return draft;
  }

  /** Loads a page of news, counted from 1, and the number of pages. */
  async getNews(page: number, extra_domain?: Domain): Promise<{ news: WallNewsItem[]; page_count: number }> {
    const query = { page, news: 'news', wall_id: false, extra_domain };
    const { news, pager } = await this.odoo.sendRequest<{ news: unknown; pager?: { page_count: number } }>(
      '/app/wall',
      query,
    );
    return { news: toRecords<NewsAnswer>(news).map(toNews), page_count: Number(pager?.page_count) || 0 };
  }

  async sentComment(res_id: number, message: string): Promise<WallComment> {
    return this.send({ csrf_token: '', res_id, res_model: 'wall.news', message });
  }

  /** Replies to a comment. */
  async sentSubComment(parent_id: number, res_id: number, message: string): Promise<WallComment> {
    return this.send({ parent_id, res_id, res_model: 'wall.news', message });
  }

  /** Uploads a picture in base64 and resolves with its id. */
  sentImage(upload: string, filename: string): Promise<number> {
    return this.odoo.sendRequest('/website_wall/wall/app/attachment/add', { upload, filename });
  }

  getImagendata(ids: readonly number[]): Promise<WallAttachment[]> {
    return this.odoo.read('ir.attachment', ids, ['name', 'mimetype', 'checksum', 'url', 'type']);
  }

  async publish(content: string, attachments: WallAttachment[]): Promise<void> {
    await this.change('/website_wall/wall/post', { content, attachments });
  }

  /** Makes news private. Publishes them again if this has made them private before. */
  async setPrivate(id: number): Promise<void> {
    const toggle = () => this.odoo.sendRequest<boolean>('/website/publish', { id, object: 'wall.news' });
    const mustBePublic = this.privateNews.has(id);
    try {
      let isPublic = await toggle();
      // News that were private already must not become public. News that were public again become private: the user has
      // published them on another phone, unless a failed attempt on this one did.
      const isWrong = mustBePublic ? !isPublic && this.unclearNews.has(id) : isPublic;
      if (isWrong) isPublic = await toggle();
      this.unclearNews.delete(id);
      if (isPublic) this.privateNews.delete(id);
      else this.privateNews.add(id);
    } catch (error) {
      if (!isRolledBack(error)) this.unclearNews.add(id);
      throw error;
    }
  }

  setDelete(id: number): Promise<unknown> {
    return this.change('/website_wall/wall/remove', { id });
  }

  setHide(id: number): Promise<unknown> {
    return this.odoo.sendRequest('/website_wall/wall/hide', { id });
  }

  setToggleFollow(id: number): Promise<unknown> {
    return this.odoo.sendRequest('/website_wall/wall/news/toggle_follow', { id });
  }

  /** Reports a piece of news to the operator. */
  setComments(news_id: number, reason_ids: readonly number[], comment: string): Promise<unknown> {
    return this.odoo.sendRequest('/website_wall/wall/denounce', { news_id, comment, reason_ids });
  }

  /** Also counts a failure: if only the response was lost, the lists then show what has become of the news. */
  private change(path: string, params: object): Promise<unknown> {
    return this.odoo.sendRequest(path, params).finally(() => this.changes.update((count) => count + 1));
  }

  private async send(message: object): Promise<WallComment> {
    const answer = await announceChange(this.odoo.sendRequest('/website_mail/post/json', message));
    const [{ id, author_id, author, body, date, image_url }] = toRecords<CommentAnswer>([answer]);
    // Some servers send the author's id only in the URL of the picture.
    const partner = author_id || Number(/res\.partner\/(\d+)/.exec(image_url || '')?.[1]) || undefined;
    return { id, author: { id: partner, name: author }, body, date, children: [] };
  }
}

function toNews({ im_like, im_dislike, images_urls, messages, ...news }: NewsAnswer): WallNewsItem {
  return {
    ...news,
    iam_like: im_like,
    iam_dislike: im_dislike,
    images_urls: toList(images_urls ?? false),
    messages: messages === undefined ? undefined : toComments(messages),
  };
}

const toComments = (answer: unknown): WallComment[] =>
  toRecords<WallComment>(answer ?? false).map((comment) => ({
    ...comment,
    author: Object(comment.author),
    children: toComments(comment.children),
  }));

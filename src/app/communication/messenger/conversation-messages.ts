import { computed, signal } from '@angular/core';
import { Many2onePair } from '../../core/server/records';
import { UnsentMessage } from '../../core/session/unsent-messages';
import { removeHTMLInfo } from './message-text';

export interface ChatMessage {
  /** Undefined until the server has confirmed the message. */
  id?: number;
  body: string | false;
  /** Undefined if the message was written on this phone. */
  attachment_ids?: readonly { name: string }[] | false;
  author_id: Many2onePair | false;
  /** In UTC, in the server's format. */
  date: string | false;
  /** Only for messages that were written on this phone. */
  status?: 'pending' | 'refused' | 'ok';
}

/** What is known about the messages before the first one that has loaded. */
export type OlderMessages = 'none' | 'available' | 'loading' | 'failed';

export interface WrittenMessage extends ChatMessage, UnsentMessage {
  key: string;
  body: string;
  /** How many requests with this message the server has answered with an error. */
  errors: number;
}

/** The text of a message and the names of its files. Empty for a logged change. */
export function getText({ body, attachment_ids }: ChatMessage): string {
  const files = (attachment_ids || []).map(({ name }) => name);
  return [removeHTMLInfo(body), ...files].filter(Boolean).join('\n');
}

type Body = Pick<ChatMessage, 'body'>;

/** For comparisons. The server stores some encoded characters decoded. */
const decode = ({ body }: Body) => String(body || '').replace(/%(20|24|5B|5D|7B|7C|7D)/g, decodeURIComponent);

const textOf = (message: Body) => removeHTMLInfo(decode(message)).replace(/\s+/g, ' ');

/** Whether two messages have the same text and link to the same address. */
export const areSame = (one: Body, other: Body): boolean =>
  textOf(one) === textOf(other) && linkOf(one) === linkOf(other);

const linkOf = (message: Body) => /href="([^"]*)/.exec(decode(message))?.[1];

const byId = (a: ChatMessage, b: ChatMessage) => a.id! - b.id!;

let count = 0;

/** The messages of a conversation without duplicates or empty ones: those of the server by id, then the unsent ones. */
export class ConversationMessages {
  private readonly fetched = signal<readonly ChatMessage[]>([]);
  private readonly written = signal<readonly WrittenMessage[]>([]);

  readonly all = computed((): readonly ChatMessage[] => {
    const written = this.written();
    const sent = written.filter(({ id }) => id);
    const fetched = this.getOthers().filter(
      (message) => getText(message) && !written.some((own) => this.mayBeSame(own, message)),
    );
    return [...(sent.length ? [...fetched, ...sent].sort(byId) : fetched), ...written.filter(({ id }) => !id)];
  });

  constructor(
    /** The partner id of the user who writes here; undefined while it is unknown. */
    private readonly own: () => number | undefined,
    /** Stores the unsent messages after each change. */
    private readonly keep: (unsent: readonly UnsentMessage[]) => void,
  ) {}

  /** The highest id of the fetched messages; 0 if there are none. */
  get newest(): number {
    return this.fetched().at(-1)?.id ?? 0;
  }

  /** The lowest id of the fetched messages. */
  get oldest(): number | undefined {
    return this.fetched().at(0)?.id;
  }

  /**
   * Replaces the newest of the fetched messages. Keeps even newer ones that have arrived meanwhile, and the older ones
   * unless some may be missing in between.
   */
  replace(messages: readonly ChatMessage[]): void {
    const ids = messages.map(({ id }) => id!);
    const [first, last] = [Math.min(...ids), Math.max(0, ...ids)];
    const isGap = first > this.newest;
    this.fetched.update((fetched) =>
      [...messages, ...fetched.filter(({ id }) => id! > last || (id! < first && !isGap))].sort(byId),
    );
    this.written.update((written) => written.filter(({ id }) => !id || id > this.newest));
  }

  /** Returns the messages that were not there yet. */
  add(messages: readonly ChatMessage[]): readonly ChatMessage[] {
    const known = new Set(this.fetched().map(({ id }) => id));
    const news = messages.filter(({ id }) => !known.has(id));
    if (news.length) this.fetched.update((fetched) => [...fetched, ...news].sort(byId));
    return news;
  }

  /** Shows a message at the end. Returns its key, by which the other methods know it. */
  write(unsent: UnsentMessage): string {
    const key = `written ${++count}`;
    this.setWritten([...this.written(), { ...unsent, key, author_id: false, status: 'pending', errors: 0 }]);
    return key;
  }

  get(key: string): WrittenMessage {
    return this.written().find((message) => message.key === key)!;
  }

  change(key: string, values: Partial<WrittenMessage>): void {
    this.setWritten(this.written().map((message) => (message.key === key ? { ...message, ...values } : message)));
  }

  /** Call this before sending a message: from now on it may be among the fetched ones. */
  start(key: string): void {
    // Confirmed messages that are not fetched yet count too: one of them may have the same text.
    const { after = Math.max(this.newest, ...this.written().map(({ id = 0 }) => id)) } = this.get(key);
    this.change(key, { after, sentAt: Date.now(), resendAt: undefined });
  }

  /** The id of a message that has reached the server although its response was lost. */
  findArrived(key: string): number | undefined {
    const message = this.get(key);
    const text = textOf(message);
    return this.getOthers().find((other) => this.mayBeSame(message, other) && textOf(other) === text)?.id;
  }

  confirm(key: string, id: number): void {
    this.change(key, { id, status: 'ok', after: undefined });
  }

  /** Marks a message as refused. It stays visible. */
  giveUp(key: string): void {
    this.change(key, { status: 'refused', after: undefined });
  }

  private setWritten(written: readonly WrittenMessage[]): void {
    this.written.set(written);
    this.keep(written.filter(({ status }) => status === 'pending'));
  }

  /** The fetched messages without the confirmed ones in `written`. */
  private getOthers(): readonly ChatMessage[] {
    const sent = new Set(this.written().map(({ id }) => id));
    return sent.size ? this.fetched().filter(({ id }) => !sent.has(id)) : this.fetched();
  }

  /** Until the response arrives, any newer message of the same author may be the one that was sent. */
  private mayBeSame({ after }: WrittenMessage, { id, author_id }: ChatMessage): boolean {
    return after !== undefined && id! > after && !!author_id && author_id[0] === this.own();
  }
}

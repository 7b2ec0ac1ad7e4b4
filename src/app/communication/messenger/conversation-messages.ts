import { computed, signal } from '@angular/core';
import { Many2onePair } from '../../core/server/records';
import { UnsentMessage } from '../../core/session/unsent-messages';
import { removeHTMLInfo } from './message-text';

export interface ChatMessage {
  /** Missing until the server has taken it. */
  id?: number;
  body: string | false;
  author_id: Many2onePair | false;
  /** As the server writes it, in UTC. */
  date: string | false;
  /** Only of what was written here. */
  status?: 'pending' | 'refused' | 'ok';
}

export interface WrittenMessage extends ChatMessage {
  key: string;
  /** The HTML that is sent. */
  body: string;
  /** The newest message that was known when it was sent; only while the server may still take it. */
  after?: number;
}

const textOf = ({ body }: ChatMessage) => removeHTMLInfo(body).replace(/\s+/g, ' ').trim();
const byId = (a: ChatMessage, b: ChatMessage) => a.id! - b.id!;

let count = 0;

/** The messages of a conversation, each once: in the order of the server, then those on their way there. */
export class ConversationMessages {
  private readonly fetched = signal<readonly ChatMessage[]>([]);
  private readonly written = signal<readonly WrittenMessage[]>([]);

  readonly all = computed((): readonly ChatMessage[] => {
    const written = this.written();
    const sent = written.filter(({ id }) => id);
    const fetched = this.getOthers().filter((message) => !written.some((own) => this.mayBe(own, message)));
    return [...(sent.length ? [...fetched, ...sent].sort(byId) : fetched), ...written.filter(({ id }) => !id)];
  });

  /** The highest id that the server has told of. */
  get newest(): number {
    return this.fetched().at(-1)?.id ?? 0;
  }

  /** Takes the newest messages in place of those before; even newer ones may have come meanwhile. */
  replace(messages: readonly ChatMessage[]): void {
    const newest = Math.max(0, ...messages.map(({ id }) => id!));
    this.fetched.update((fetched) => [...messages, ...fetched.filter(({ id }) => id! > newest)].sort(byId));
    this.written.update((written) => written.filter(({ id }) => !id || id > this.newest));
  }

  add(messages: readonly ChatMessage[]): void {
    const known = new Set(this.fetched().map(({ id }) => id));
    const news = messages.filter(({ id }) => !known.has(id));
    if (news.length) this.fetched.update((fetched) => [...fetched, ...news].sort(byId));
  }

  /** Messages that the server has neither accepted nor refused. */
  get unsent(): readonly WrittenMessage[] {
    return this.written().filter(({ status }) => status === 'pending');
  }

  write(unsent: UnsentMessage): WrittenMessage {
    const message: WrittenMessage = { ...unsent, key: `written ${++count}`, author_id: false, status: 'pending' };
    this.written.update((written) => [...written, message]);
    return message;
  }

  /** From now on it may be among those that are fetched. */
  start(message: WrittenMessage, author_id: Many2onePair): WrittenMessage {
    return this.change(message, { author_id, after: message.after ?? this.newest });
  }

  /** The id of a message that has arrived, although its answer has not. */
  findArrived(message: WrittenMessage): number | undefined {
    const text = textOf(message);
    return this.getOthers().find((other) => this.mayBe(message, other) && textOf(other) === text)?.id;
  }

  confirm(message: WrittenMessage, id: number): void {
    this.change(message, { id, status: 'ok', after: undefined });
  }

  /** It stays as it is, for the user to see. */
  giveUp(message: WrittenMessage): void {
    this.change(message, { status: 'refused', after: undefined });
  }

  private change(message: WrittenMessage, values: Partial<WrittenMessage>): WrittenMessage {
    const changed = { ...message, ...values };
    this.written.update((written) => written.map((own) => (own.key === message.key ? changed : own)));
    return changed;
  }

  /** What was fetched without those known as written here. */
  private getOthers(): readonly ChatMessage[] {
    const sent = new Set(this.written().map(({ id }) => id));
    return sent.size ? this.fetched().filter(({ id }) => !sent.has(id)) : this.fetched();
  }

  /** While the server has not answered, any newer message of the same author may be this one. */
  private mayBe({ after, author_id }: WrittenMessage, other: ChatMessage): boolean {
    if (after === undefined || !author_id || !other.author_id) return false;
    return other.id! > after && other.author_id[0] === author_id[0];
  }
}

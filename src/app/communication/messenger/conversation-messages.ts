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

export interface WrittenMessage extends ChatMessage, UnsentMessage {
  key: string;
  body: string;
}

/** The text of a message and the names of its files. Empty for a logged change. */
export function getText({ body, attachment_ids }: ChatMessage): string {
  const files = (attachment_ids || []).map(({ name }) => name);
  return [removeHTMLInfo(body), ...files].filter(Boolean).join('\n');
}

const textOf = ({ body }: ChatMessage) => removeHTMLInfo(body).replace(/\s+/g, ' ');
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

  /** The highest id of the fetched messages; 0 if there are none. */
  get newest(): number {
    return this.fetched().at(-1)?.id ?? 0;
  }

  /** Replaces the fetched messages with the newest ones. Keeps even newer ones that have arrived meanwhile. */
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

  /** Call this before sending a message: from now on it may be among the fetched ones. */
  start(message: WrittenMessage, author_id: Many2onePair): WrittenMessage {
    return this.change(message, { author_id, after: message.after ?? this.newest });
  }

  /** The id of a message that has reached the server although its response was lost. */
  findArrived(message: WrittenMessage): number | undefined {
    const text = textOf(message);
    return this.getOthers().find((other) => this.mayBeSame(message, other) && textOf(other) === text)?.id;
  }

  confirm(message: WrittenMessage, id: number): void {
    this.change(message, { id, status: 'ok', after: undefined });
  }

  /** Marks a message as refused. It stays visible. */
  giveUp(message: WrittenMessage): void {
    this.change(message, { status: 'refused', after: undefined });
  }

  change(message: WrittenMessage, values: Partial<WrittenMessage>): WrittenMessage {
    const changed = { ...message, ...values };
    this.written.update((written) => written.map((own) => (own.key === message.key ? changed : own)));
    return changed;
  }

  /** The fetched messages without the confirmed ones in `written`. */
  private getOthers(): readonly ChatMessage[] {
    const sent = new Set(this.written().map(({ id }) => id));
    return sent.size ? this.fetched().filter(({ id }) => !sent.has(id)) : this.fetched();
  }

  /** Until the response arrives, any newer message of the same author may be the one that was sent. */
  private mayBeSame({ after, author_id }: WrittenMessage, other: ChatMessage): boolean {
    if (after === undefined || !author_id || !other.author_id) return false;
    return other.id! > after && other.author_id[0] === author_id[0];
  }
}

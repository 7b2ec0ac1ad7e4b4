import { signal } from '@angular/core';
import { ArrayUtils } from '../../core/lists/array-utils';
import { Values } from '../../form/form-values';

/**
 * Asks the server what a changed field of a line means for the others. Each change asks at once; of the answers the
 * newest wins, field by field, and none touches what the user has changed since. As the server tells only what differs
 * from the line that it was sent, a change is asked for again when that line was out of date.
 */
export class LinePricing {
  /** Counts changes and requests. */
  private now = 0;
  /** When the user has changed a field. */
  private readonly changedAt = new Map<string, number>();
  /** When the change of a field was sent last. */
  private readonly sentAt = new Map<string, number>();
  /** When the value of a field was asked for. */
  private readonly answeredAt = new Map<string, number>();
  /** The changes that went out before an older answer had come. */
  private readonly outdated = new Set<string>();
  readonly underWay = signal<readonly Promise<void>[]>([]);
  /** The changes that the server has not heard of. */
  readonly failed = signal<readonly string[]>([]);
  private isClosed = false;

  constructor(
    private readonly ask: (field: string) => Promise<Values>,
    private readonly apply: (values: Values, field: string) => void,
    private readonly tell: (error: unknown) => void,
  ) {}

  /** The user has changed a field. */
  touch(field: string): void {
    this.changedAt.set(field, ++this.now);
  }

  update(field: string): Promise<void> {
    this.touch(field);
    return this.send(field);
  }

  /** Whether all prices are there, once all answers have come; what has failed before is asked for again. */
  async settle(): Promise<boolean> {
    for (const field of this.failed()) {
      await this.send(field);
      if (this.failed().includes(field)) return false;
    }
    while (this.underWay().length) await Promise.all(this.underWay());
    return !this.failed().length;
  }

  /** No answer counts any more. */
  close(): void {
    this.isClosed = true;
    this.outdated.clear();
  }

  private send(field: string): Promise<void> {
    const request = this.run(field).finally(() => {
      this.underWay.update((requests) => requests.filter((other) => other !== request));
      const next = [...this.outdated].find((other) => !this.failed().includes(other));
      if (next && !this.underWay().length) void this.send(next);
    });
    this.underWay.update((requests) => [...requests, request]);
    return request;
  }

  private async run(field: string): Promise<void> {
    const changed = this.changedAt.get(field)!;
    const asked = ++this.now;
    this.sentAt.set(field, asked);
    this.outdated.delete(field);
    try {
      const values = await this.ask(field);
      this.failed.update((fields) => ArrayUtils.removeItem(fields, field));
      if (this.isClosed) return;
      const news = Object.entries(values).filter(
        ([name]) => (this.changedAt.get(name) ?? 0) <= changed && (this.answeredAt.get(name) ?? 0) < asked,
      );
      for (const [name] of news) this.answeredAt.set(name, asked);
      this.apply(Object.fromEntries(news), field);
      if (!news.length) return;
      for (const [other, sent] of this.sentAt) if (sent > asked) this.outdated.add(other);
    } catch (error) {
      this.failed.update((fields) => [...ArrayUtils.removeItem(fields, field), field]);
      if (!this.isClosed) this.tell(error);
    }
  }
}

import { signal } from '@angular/core';
import { ArrayUtils } from '../../core/lists/array-utils';
import { Values } from './form-values';

/**
 * Asks the server what a changed field of a line means for the others. Each change asks at once; of the answers the
 * newest wins, field by field, and none touches what the user has changed since it was asked for.
 */
export class LinePricing {
  /** Counts changes and requests. */
  private now = 0;
  /** When the value of a field was typed, or asked for. */
  private readonly setAt = new Map<string, number>();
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
    this.setAt.set(field, ++this.now);
  }

  update(field: string): Promise<void> {
    const request = this.run(field).finally(() =>
      this.underWay.update((requests) => requests.filter((other) => other !== request)),
    );
    this.underWay.update((requests) => [...requests, request]);
    return request;
  }

  /** Whether all prices are there, once all answers have come; what has failed before is asked for again. */
  async settle(): Promise<boolean> {
    for (const field of this.failed()) {
      await this.update(field);
      if (this.failed().includes(field)) return false;
    }
    while (this.underWay().length) await Promise.all(this.underWay());
    return !this.failed().length;
  }

  /** No answer counts any more. */
  close(): void {
    this.isClosed = true;
  }

  private async run(field: string): Promise<void> {
    const asked = ++this.now;
    try {
      const values = await this.ask(field);
      this.failed.update((fields) => ArrayUtils.removeItem(fields, field));
      if (this.isClosed) return;
      const news = Object.entries(values).filter(([name]) => (this.setAt.get(name) ?? 0) < asked);
      for (const [name] of news) this.setAt.set(name, asked);
      this.apply(Object.fromEntries(news), field);
    } catch (error) {
      this.failed.update((fields) => [...ArrayUtils.removeItem(fields, field), field]);
      if (!this.isClosed) this.tell(error);
    }
  }
}

import { signal } from '@angular/core';
import { ArrayUtils } from '../../../core/lists/array-utils';
import { Values } from '../../../form/form-values';

/**
 * Asks the server how a changed field of an order line affects its price and all other fields. Each change sends a
 * request at once. For each field, the response to the newest request wins, and no response overwrites what the user
 * has changed since. The server returns only differences from the line that it was sent, so a request with an outdated
 * line is repeated.
 */
export class LinePricing {
  /** Counts changes and requests. The maps below hold values of this counter. */
  private counter = 0;
  /** The last change of each field by the user. */
  private readonly changedAt = new Map<string, number>();
  /** The last request for the change of each field. */
  private readonly sentAt = new Map<string, number>();
  /** The request whose response has set each field. */
  private readonly answeredAt = new Map<string, number>();
  /** Changed fields whose request must be repeated: a response to an older request has changed the line meanwhile. */
  private readonly outdated = new Set<string>();
  readonly requests = signal<readonly Promise<void>[]>([]);
  /** Changed fields whose last request has failed. */
  readonly failed = signal<readonly string[]>([]);
  /** Whether the line was complete when it was opened. A list that closes unchanged then changes nothing in it. */
  isComplete = false;
  private isClosed = false;

  constructor(
    private readonly request: (field: string) => Promise<Values>,
    private readonly apply: (values: Values, field: string) => void,
    private readonly showError: (error: unknown) => void,
  ) {}

  /** Keeps older responses from overwriting a field that the user has changed. */
  touch(field: string): void {
    this.changedAt.set(field, ++this.counter);
  }

  /** Runs when the user has finished with a field, perhaps without a change. After a change, call `touch` first. */
  update(field: string): Promise<void> {
    if (this.isComplete && !this.getChange(field)) return Promise.resolve();
    const request = this.run(field).finally(() => {
      this.requests.update((requests) => requests.filter((other) => other !== request));
      const [next] = [...this.outdated]
        .filter((other) => !this.failed().includes(other))
        // Oldest change first: each field is then repeated only once, even if the server always replaces all values.
        .sort((first, second) => this.getChange(first) - this.getChange(second));
      if (next && !this.requests().length) void this.update(next);
    });
    this.requests.update((requests) => [...requests, request]);
    return request;
  }

  /** Repeats failed requests and waits for all responses. Resolves with true if none has failed. */
  async settle(): Promise<boolean> {
    for (const field of this.failed()) {
      await this.update(field);
      if (this.failed().includes(field)) return false;
    }
    while (this.requests().length) await Promise.all(this.requests());
    return !this.failed().length;
  }

  /** Ignores all further responses. */
  close(): void {
    this.isClosed = true;
    this.outdated.clear();
  }

  private getChange(field: string): number {
    return this.changedAt.get(field) ?? 0;
  }

  private async run(field: string): Promise<void> {
    const changed = this.getChange(field);
    const asked = ++this.counter;
    this.sentAt.set(field, asked);
    this.outdated.delete(field);
    try {
      const values = await this.request(field);
      // A late response to an older request doesn't make up for a newer one that has failed.
      if (this.sentAt.get(field) === asked) this.failed.update((fields) => ArrayUtils.removeItem(fields, field));
      if (this.isClosed) return;
      const newValues = Object.entries(values).filter(
        ([name]) => this.getChange(name) <= changed && (this.answeredAt.get(name) ?? 0) < asked,
      );
      for (const [name] of newValues) this.answeredAt.set(name, asked);
      this.apply(Object.fromEntries(newValues), field);
      if (!newValues.length) return;
      // The server has priced its own value, but the user's stays in the line.
      for (const [other, sent] of this.sentAt)
        if (sent > asked || (other in values && this.getChange(other) > changed)) this.outdated.add(other);
    } catch (error) {
      if (this.sentAt.get(field) !== asked) return;
      this.failed.update((fields) => [...ArrayUtils.removeItem(fields, field), field]);
      if (!this.isClosed) this.showError(error);
    }
  }
}

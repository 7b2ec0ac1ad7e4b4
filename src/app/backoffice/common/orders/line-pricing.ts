import { computed, signal } from '@angular/core';
import { timeLimit } from '../../../core/lists/with-timeout';
import { toIds, Values } from '../../../form/form-values';

/** A change that the server has not been asked about yet. */
interface Change {
  readonly field: string;
  /** Makes the change in a line. */
  readonly make: (line: Values) => Values;
  /** False while the user is still typing, and for changes that need no request. */
  readonly isDue: boolean;
  /** A value of the counter. */
  readonly time: number;
}

/** In milliseconds. After this time without a response, the next request is sent. */
const patience = 10_000;

/**
 * An order line in its form. After each change, the server proposes new values for the other fields, such as the price. It
 * returns only differences from the line that it was sent. As in Odoo's own forms, a change therefore waits until the
 * response to the previous one is in the line. The user sees each change at once, and it is made again on top of that
 * response, so the line ends as if the user had waited.
 */
export class LinePricing {
  /** The line that the server was asked about last, with its responses. */
  private readonly sent = signal<Values>({});
  /** The changes since, in the order in which they were made. */
  private readonly waiting = signal<readonly Change[]>([]);
  readonly line = computed(() => this.waiting().reduce((line, { make }) => make(line), this.sent()));
  readonly requests = signal<readonly Promise<void>[]>([]);
  /** Fields whose last request has failed. */
  readonly failed = signal<readonly string[]>([]);

  /** Counts changes and requests. The maps below hold values of this counter. */
  private counter = 0;
  /** The last change of each field in `sent`. */
  private readonly changedAt = new Map<string, number>();
  /** The last request about each field. */
  private readonly sentAt = new Map<string, number>();
  /** The request whose response has set each field. */
  private readonly answeredAt = new Map<string, number>();
  /** Fields to ask about again, with the values that they have by then. */
  private readonly outdated = new Set<string>();

  private isComplete = false;
  private isClosed = false;
  /** Whether a request waits for its turn, or for the response to the previous one. */
  private isAsking = false;
  /** A response has come after the next request was sent. Others will, too, so that this would only add requests. */
  private isSlow = false;
  /** The message of the error that was shown last. */
  private lastError?: string;

  constructor(
    private readonly request: (field: string, line: Values) => Promise<Values>,
    private readonly showError: (error: unknown) => void,
    /** Called when the response for a field is in the line. */
    private readonly onPriced: (field: string) => void = () => undefined,
  ) {}

  /** In a line that was complete when it was opened, a list that closes unchanged changes nothing. */
  open(line: Values, isComplete = false): void {
    this.sent.set(line);
    this.isComplete = isComplete;
  }

  /** Changes a value. `make` may change others with it. */
  set(field: string, value: unknown, make = (line: Values): Values => ({ ...line, [field]: value })): void {
    const earlier = this.waiting().filter((change) => change.field === field);
    const others = this.waiting().filter((change) => change.field !== field);
    this.wait(others, { field, make, isDue: earlier.some(({ isDue }) => isDue) });
  }

  /** Changes a value by an operation that also works on what the server proposes meanwhile. */
  edit<T>(field: string, operation: (value: T) => T): void {
    const make = (line: Values) => ({ ...line, [field]: operation(line[field] as T) });
    const last = this.waiting().at(-1);
    // Several operations in a row need a single request.
    if (last?.field !== field) this.wait(this.waiting(), { field, make, isDue: false });
    else this.wait(this.waiting().slice(0, -1), { ...last, make: (line) => make(last.make(line)) });
  }

  /** Changes a choice of records. Those that the server proposes meanwhile are added. */
  choose(field: string, records: readonly unknown[]): void {
    const [before, after] = [this.line()[field] || [], records].map((list) => toIds(list) as unknown[]);
    this.edit<unknown[]>(field, (held) => {
      const kept = (held || []).filter((record) => after.includes(toIds(record)) || !before.includes(toIds(record)));
      const ids = toIds(kept) as unknown[];
      return [...kept, ...records.filter((_, index) => !before.includes(after[index]) && !ids.includes(after[index]))];
    });
  }

  /** Asks about a field. Call it when the user has finished with the field, perhaps without a change. */
  update(field: string): void {
    const isChanged = this.waiting().some((change) => change.field === field);
    if (isChanged) {
      this.waiting.update((changes) =>
        changes.map((change) => (change.field === field ? { ...change, isDue: true } : change)),
      );
    } else if (!this.isComplete || this.changedAt.has(field)) this.outdated.add(field);
    void this.askAll();
  }

  /** Repeats failed requests and waits for all responses. Resolves with false as soon as a request has failed. */
  async settle(): Promise<boolean> {
    this.lastError = undefined;
    for (const field of this.failed()) this.outdated.add(field);
    this.failed.set([]);
    void this.askAll();
    while ((this.isAsking || this.requests().length) && !this.failed().length) {
      // Between two requests there is none.
      await (this.requests().length ? Promise.race(this.requests()) : Promise.resolve());
    }
    return !this.failed().length;
  }

  /** Ignores all further responses. */
  close(): void {
    this.isClosed = true;
  }

  private wait(earlier: readonly Change[], change: Omit<Change, 'time'>): void {
    this.waiting.set([...earlier, { ...change, time: ++this.counter }]);
  }

  private async askAll(): Promise<void> {
    if (this.isAsking) return;
    this.isAsking = true;
    for (let next = this.takeNext(); next; next = this.takeNext()) await this.ask(next);
    this.isAsking = false;
  }

  private hasNext(): boolean {
    return this.outdated.size > 0 || this.waiting().some(({ isDue }) => isDue);
  }

  /** Returns the next field to ask about. Moves its change into the line to send, with those before it. */
  private takeNext(): string | undefined {
    if (this.isClosed) return undefined;
    const changes = this.waiting();
    const end = changes.findIndex(({ isDue }) => isDue) + 1;
    if (end) {
      const taken = changes.slice(0, end);
      for (const { field, time } of taken) this.changedAt.set(field, time);
      this.sent.update((line) => taken.reduce((line, { make }) => make(line), line));
      this.waiting.set(changes.slice(end));
      return taken.at(-1)!.field;
    }
    // Oldest change first: each field is then asked about only once, even if the server always replaces all values.
    const [next] = [...this.outdated].sort((first, second) => this.getChange(first) - this.getChange(second));
    return next;
  }

  private getChange(field: string): number {
    return this.changedAt.get(field) ?? 0;
  }

  /** Resolves with the response, or earlier if there is none and other changes wait. */
  private async ask(field: string): Promise<void> {
    const request = this.price(field).finally(() => {
      this.requests.update((requests) => requests.filter((other) => other !== request));
      void this.askAll();
    });
    this.requests.update((requests) => [...requests, request]);
    do await Promise.race([request, timeLimit(patience)]);
    while (this.requests().includes(request) && (this.isSlow || !this.hasNext()));
  }

  private async price(field: string): Promise<void> {
    const changed = this.getChange(field);
    const asked = ++this.counter;
    this.sentAt.set(field, asked);
    this.outdated.delete(field);
    const isNewest = () => this.sentAt.get(field) === asked;
    try {
      const values = await this.request(field, this.sent());
      if (this.isClosed) return;
      if (isNewest()) this.failed.update((fields) => fields.filter((other) => other !== field));
      this.lastError = undefined;
      this.take(values, changed, asked);
      this.onPriced(field);
    } catch (error) {
      if (this.isClosed || !isNewest()) return;
      this.failed.update((fields) => [...fields.filter((other) => other !== field), field]);
      // A value that the server refuses may also make it refuse each later change.
      const { message } = error as Error;
      const isObsolete = this.waiting().some((change) => change.field === field);
      if (message !== this.lastError && !isObsolete) this.showError(error);
      this.lastError = message;
    }
  }

  /** Adds a response to the line. What the user has changed after that field stays. */
  private take(values: Values, changed: number, asked: number): void {
    const news = Object.entries(values).filter(
      ([name]) => this.getChange(name) <= changed && (this.answeredAt.get(name) ?? 0) < asked,
    );
    for (const [name] of news) this.answeredAt.set(name, asked);
    this.sent.update((line) => ({ ...line, ...Object.fromEntries(news) }));
    for (const [other, sentAt] of this.sentAt) {
      // The server has priced its own value, but the user's stays in the line.
      const isReplaced = other in values && this.getChange(other) > changed;
      if (sentAt > asked) this.isSlow = true;
      if ((isReplaced || (sentAt > asked && news.length)) && !this.failed().includes(other)) this.outdated.add(other);
    }
  }
}

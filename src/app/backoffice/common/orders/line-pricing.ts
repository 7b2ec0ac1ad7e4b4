import { computed, signal } from '@angular/core';
import { timeLimit } from '../../../core/async/with-timeout';
import { ServerFault, ServerWarning } from '../../../core/server/records';
import { getServerText, isAnswered, ServerError } from '../../../core/server/server-error';
import { toIds, Values } from '../../../form/form-values';

/** What the server proposes after a change of a line. */
export interface OnchangeAnswer<T = Values> {
  value?: T;
  /** Such as the business's note on a product. With `product_id: false` in `value`, the product is blocked. */
  warning?: ServerWarning;
}

/** A change that the server has not been asked about yet. */
interface Change {
  readonly field: string;
  /** Makes the change in a line. */
  readonly make: (line: Values) => Values;
  /** False while the user is still typing, and for changes that need no request. */
  readonly isDue: boolean;
  /** Whether it builds on the previous change of the field, so that the server must know of both. */
  readonly isEdit?: boolean;
}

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
  /** Whether requests are running or about to start. */
  readonly isAsking = signal(false);
  /** Fields whose last request has failed. */
  readonly failed = signal<readonly string[]>([]);

  /** The changed fields of `sent`, each with the number of its last change. */
  private readonly changedAt = new Map<string, number>();
  private counter = 0;
  /** Fields that the server has been asked about. */
  private readonly asked = new Set<string>();
  /** Fields to ask about again, with the values that they have by then. */
  private readonly outdated = new Set<string>();

  private isComplete = false;
  private isClosed = false;
  /** The last request. Never rejects. */
  private current?: Promise<unknown>;
  /** Whether a request has got no response, perhaps because of a wrong value in `sent`. */
  private isLost = false;
  /** After this time in milliseconds, a request counts as lost. */
  private patience = 10_000;
  /** The text of the error that was shown last. */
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
    const others = this.waiting().filter((change) => change.field !== field);
    // A number that is typed again stays due: its field only reports the end of an input that changes it.
    this.waiting.set([...others, { field, make, isDue: this.isReplaced(field) }]);
  }

  /** Changes a value by an operation that also works on what the server proposes meanwhile. */
  edit<T>(field: string, operation: (value: T) => T): void {
    const make = (line: Values) => ({ ...line, [field]: operation(line[field] as T) });
    const changes = this.waiting();
    const last = changes.at(-1);
    // Several operations in a row need a single request.
    if (last?.field !== field) this.waiting.set([...changes, { field, make, isDue: false, isEdit: true }]);
    else this.waiting.set([...changes.slice(0, -1), { ...last, make: (line) => make(last.make(line)) }]);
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
    if (this.waiting().some((change) => change.field === field)) {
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
    while (this.isAsking() && !this.failed().length) await this.current;
    return !this.failed().length;
  }

  /** Ignores all further responses. */
  close(): void {
    this.isClosed = true;
  }

  /** Whether a newer value of the field waits for its own request. */
  private isReplaced(field: string): boolean {
    return this.waiting().some((change) => change.field === field && change.isDue && !change.isEdit);
  }

  /** Asks about one change after another. Without a response, the rest waits for the next change or `settle`. */
  private async askAll(): Promise<void> {
    if (this.isAsking()) return;
    this.isAsking.set(true);
    for (let next = this.takeNext(); next; next = this.takeNext()) {
      const request = this.price(next);
      this.current = request;
      if (!(await request)) break;
    }
    this.isAsking.set(false);
  }

  /** Returns the next field to ask about. Moves its change into the line to send, with those before it. */
  private takeNext(): string | undefined {
    if (this.isClosed) return undefined;
    // Oldest change first: each field is then asked about only once, even if the server always replaces all values.
    const [outdated] = [...this.outdated]
      .filter((field) => !this.isReplaced(field))
      .sort((first, second) => this.getChange(first) - this.getChange(second));
    if (outdated) return outdated;
    const changes = this.waiting();
    const end = changes.findIndex(({ isDue }) => isDue) + 1;
    const taken = changes.slice(0, end);
    for (const { field } of taken) this.changedAt.set(field, ++this.counter);
    this.sent.update((line) => taken.reduce((line, { make }) => make(line), line));
    this.waiting.set(changes.slice(end));
    return taken.at(-1)?.field;
  }

  private getChange(field: string): number {
    return this.changedAt.get(field) ?? 0;
  }

  /** Resolves with false if the field must be asked about again before all others, as after a request without a response. */
  private async price(field: string): Promise<boolean> {
    this.asked.add(field);
    this.outdated.delete(field);
    try {
      const values = await this.send(field);
      if (this.isClosed) return false;
      this.failed.update((fields) => fields.filter((other) => other !== field));
      this.lastError = undefined;
      this.take(field, values);
      // The wrong value stays in `sent` until the last correction has moved there.
      this.isLost &&= this.getCorrections().length > 0;
      this.onPriced(field);
      return true;
    } catch (error) {
      // The server may have refused a correction. This field must still be asked about before all others.
      this.isLost = !isAnswered(error) || (this.isLost && this.getCorrections().length > 0);
      if (this.isClosed || this.isReplaced(field)) return true;
      this.failed.update((fields) => [...fields.filter((other) => other !== field), field]);
      // Errors without a text of the server count as the same.
      const text = getServerText((error as ServerError).fullTrace as ServerFault | undefined) ?? '';
      // A value that the server refuses may also make it refuse each later change.
      if (text !== this.lastError) this.showError(error);
      this.lastError = text;
      if (this.isLost) this.outdated.add(field);
      return !this.isLost;
    }
  }

  /** Repeats a request that gets no response: its connection may be lost, which is only reported after a minute. */
  private async send(field: string): Promise<Values> {
    const first = this.request(field, this.getLineToSend());
    const isLost = await Promise.race([first.then(() => false), timeLimit(this.patience).then(() => true)]);
    if (!isLost || this.isClosed) return first;
    // The server may only be slow. More requests would then add to its load.
    this.patience *= 2;
    this.isLost = true;
    const second = this.request(field, this.getLineToSend());
    // The lost connection may be reported while the second request is still running.
    return Promise.race([first.catch((error) => (isAnswered(error) ? first : second)), second]);
  }

  /**
   * After a request without a response, the line has the values that the user has corrected since: the server may need too
   * long for a wrong one, such as a stay of ten years. Other changes wait for their own requests.
   */
  private getLineToSend(): Values {
    const corrections = this.isLost ? this.getCorrections() : [];
    return corrections.reduce((line, { make }) => make(line), this.sent());
  }

  /** The waiting changes that replace a value which the user has chosen before. */
  private getCorrections(): Change[] {
    return this.waiting().filter(({ field, isDue, isEdit }) => isDue && !isEdit && this.changedAt.has(field));
  }

  /** Adds a response to the line. What the user has changed after that field stays. */
  private take(field: string, values: Values): void {
    const isLater = (name: string) => this.getChange(name) > this.getChange(field);
    const news = Object.entries(values).filter(([name]) => !isLater(name));
    this.sent.update((line) => ({ ...line, ...Object.fromEntries(news) }));
    // The server has priced its own value, but the user's stays in the line.
    for (const [name, value] of Object.entries(values)) {
      const isReplaced = isLater(name) && value !== this.sent()[name];
      if (isReplaced && this.asked.has(name)) this.outdated.add(name);
    }
  }
}

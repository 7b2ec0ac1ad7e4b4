import { timeLimit } from '../../core/async/with-timeout';
import { announceChange } from './read-anew';
import { redraw } from './redraw';

/** The taps on a record that the server has not answered yet. */
interface Queue<Marks, Tap> {
  /** The record's copies on all open pages, which get the same marks. */
  copies: Set<Marks>;
  /** The marks before the first tap. */
  initial: Marks;
  /** In order. A tap has an `answer` if its request has succeeded. */
  taps: { tap: Tap; answer?: Partial<Marks> }[];
  unanswered: number;
  /** Resolves when the next request may be sent. */
  turn: Promise<unknown>;
}

/**
 * Marks that one tap sets and the next one removes, such as likes. A tap changes the record at once. When the requests
 * of all taps have ended, the record gets the marks that result from the successful ones.
 */
export class Toggles<Marks extends object, Tap = void> {
  private readonly queues = new WeakMap<Marks, Queue<Marks, Tap>>();

  /** `toggled` returns the marks after a tap, without the other fields of the record. */
  constructor(private readonly toggled: (marks: Marks, tap: Tap) => Marks) {}

  /** The marks that `send` resolves with override the expected ones. `others` are copies of the record on further pages. */
  async toggle(
    record: Marks,
    tap: Tap,
    send: () => Promise<Partial<Marks>>,
    others: readonly Marks[] = [],
  ): Promise<void> {
    const marks = this.toggled(record, tap);
    const copies = [record, ...others];
    const queue: Queue<Marks, Tap> = copies.map((copy) => this.queues.get(copy)).find(Boolean) ?? {
      copies: new Set(),
      initial: Object.fromEntries(Object.keys(marks).map((name) => [name, record[name as keyof Marks]])) as Marks,
      taps: [],
      unanswered: 0,
      turn: Promise.resolve(),
    };
    for (const copy of copies) {
      this.queues.set(copy, queue);
      queue.copies.add(copy);
    }
    this.show(marks, queue);

    const sent: (typeof queue.taps)[number] = { tap };
    queue.taps.push(sent);
    queue.unanswered++;
    const answer = announceChange(queue.turn.then(send))
      .then((answer) => void (sent.answer = answer))
      .catch(() => undefined);
    // Send one request at a time: the server removes a mark that it receives twice.
    const timeout = queue.turn.then(() => timeLimit());
    queue.turn = Promise.race([answer, timeout]);
    await answer;
    if (--queue.unanswered) return;
    for (const copy of queue.copies) this.queues.delete(copy);
    const taken = queue.taps.filter(({ answer }) => answer);
    this.show(
      taken.reduce((marks, { tap, answer }) => ({ ...this.toggled(marks, tap), ...answer }), queue.initial),
      queue,
    );
  }

  private show(marks: Marks, { copies }: Queue<Marks, Tap>): void {
    for (const copy of copies) Object.assign(copy, marks);
    redraw();
  }
}

import { announceChange } from './read-anew';
import { redraw } from './redraw';

/** What becomes of the marks on a record while some taps are on their way. */
interface Queue<Marks, Tap> {
  /** What the server held before the first. */
  held: Marks;
  /** In their order, with what the server has answered to those that it has taken. */
  taps: { tap: Tap; answer?: Partial<Marks> }[];
  unanswered: number;
  /** The next tap may go out. */
  turn: Promise<unknown>;
}

/** For so many milliseconds a tap holds back the next one. */
const PATIENCE = 5000;

/**
 * Marks that a tap sets and the next one takes back, such as likes. A tap shows at once; when all on the record are
 * answered, it shows what the server holds.
 */
export class Toggles<Marks extends object, Tap = void> {
  private readonly queues = new WeakMap<Marks, Queue<Marks, Tap>>();

  /** `toggled` tells the marks after a tap, and nothing else of the record. */
  constructor(private readonly toggled: (marks: Marks, tap: Tap) => Marks) {}

  /** What `send` answers counts more than what the tap was expected to do. */
  async toggle(record: Marks, tap: Tap, send: () => Promise<Partial<Marks>>): Promise<void> {
    const marks = this.toggled(record, tap);
    const queue: Queue<Marks, Tap> = this.queues.get(record) ?? {
      held: Object.fromEntries(Object.keys(marks).map((name) => [name, record[name as keyof Marks]])) as Marks,
      taps: [],
      unanswered: 0,
      turn: Promise.resolve(),
    };
    this.queues.set(record, queue);
    Object.assign(record, marks);
    redraw();

    const sent: (typeof queue.taps)[number] = { tap };
    queue.taps.push(sent);
    queue.unanswered++;
    const answer = announceChange(queue.turn.then(send))
      .then((answer) => void (sent.answer = answer))
      .catch(() => undefined);
    // One by one: the server takes a mark back that comes twice.
    const patience = queue.turn.then(() => new Promise((resolve) => setTimeout(resolve, PATIENCE)));
    queue.turn = Promise.race([answer, patience]);
    await answer;
    if (--queue.unanswered) return;
    this.queues.delete(record);
    const taken = queue.taps.filter(({ answer }) => answer);
    Object.assign(
      record,
      taken.reduce((marks, { tap, answer }) => ({ ...this.toggled(marks, tap), ...answer }), queue.held),
    );
    redraw();
  }
}

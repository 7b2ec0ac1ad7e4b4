import { timeLimit } from '../../core/async/with-timeout';

/** Running requests that change a visible record, such as a like or a comment. */
const changes = new Set<Promise<unknown>>();
let count = 0;

/** Registers a request that changes a visible record, for `changesEnd` and `readAnew`. */
export function announceChange<T>(request: Promise<T>): Promise<T> {
  count++;
  const ended = request.catch(() => undefined);
  const end: Promise<unknown> = Promise.race([ended, timeLimit()]).then(() => changes.delete(end));
  changes.add(end);
  return request;
}

/**
 * Call it before opening a record that the user may just have changed: the response could lack that change. The time
 * limit is short, because the user is waiting for the page.
 */
export async function changesEnd(): Promise<void> {
  await Promise.race([Promise.all(changes), timeLimit(2000)]);
}

/**
 * Reloads the visible list `shown` with `read`. Reads again if the user has changed a record meanwhile: the response
 * may lack that change, and would undo it on the screen. An empty list has no changes to lose.
 */
export async function readAnew<T>(shown: readonly unknown[], read: () => Promise<T>): Promise<T> {
  if (!shown.length) return read();
  for (;;) {
    while (changes.size) await Promise.all(changes);
    const before = count;
    const answer = await read();
    if (count === before) return answer;
  }
}

/** Running requests that change a visible record, such as a like or a comment. */
const changes = new Set<Promise<unknown>>();
let count = 0;

/**
 * How many milliseconds a later request waits for a change at most. A lost connection is reported only after a minute,
 * and after a logout a request may never end.
 */
export const MAX_WAIT = 5000;

/** Registers a request that changes a visible record, for `changesEnd` and `readAnew`. */
export function announceChange<T>(request: Promise<T>): Promise<T> {
  count++;
  const timeout = new Promise((resolve) => setTimeout(resolve, MAX_WAIT));
  const end: Promise<unknown> = Promise.race([request.catch(() => undefined), timeout]).then(() => changes.delete(end));
  changes.add(end);
  return request;
}

/** Call it before reading a record that the user may just have changed: the response could lack that change. */
export async function changesEnd(): Promise<void> {
  while (changes.size) await Promise.all(changes);
}

/**
 * Reloads the visible list `shown` with `read`. Reads again if the user has changed a record meanwhile: the response
 * may lack that change, and would undo it on the screen. An empty list has no changes to lose.
 */
export async function readAnew<T>(shown: readonly unknown[], read: () => Promise<T>): Promise<T> {
  if (!shown.length) return read();
  for (;;) {
    await changesEnd();
    const before = count;
    const answer = await read();
    if (count === before) return answer;
  }
}

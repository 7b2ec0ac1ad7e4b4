/** Running requests that change a visible record, such as a like or a comment. */
const changes = new Set<Promise<unknown>>();
let count = 0;

/** Registers a request that changes a visible record, for `readAnew`. */
export function announceChange<T>(request: Promise<T>): Promise<T> {
  count++;
  const end: Promise<unknown> = request.catch(() => undefined).then(() => changes.delete(end));
  changes.add(end);
  return request;
}

/**
 * Reloads the visible list `shown` with `read`. Reads again if the user has changed a record meanwhile: the response
 * may lack that change, and would undo it on the screen. An empty list has no changes to lose.
 */
export async function readAnew<T>(shown: readonly unknown[], read: () => Promise<T>): Promise<T> {
  for (;;) {
    const before = count;
    const isQuiet = !changes.size;
    const answer = await read();
    if (!shown.length || (isQuiet && count === before)) return answer;
    await Promise.all(changes);
  }
}

/** Requests under way that change a record on show, such as a like or a comment. */
const changes = new Set<Promise<unknown>>();
let count = 0;

/** Announces a request that changes a record on show. */
export function announceChange<T>(request: Promise<T>): Promise<T> {
  count++;
  const end: Promise<unknown> = request.catch(() => undefined).then(() => changes.delete(end));
  changes.add(end);
  return request;
}

/**
 * Reads records that are to replace those on show. What the user has changed meanwhile may be missing in the answer,
 * which would take it off the screen: then they are read once more.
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

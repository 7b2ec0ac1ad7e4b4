/** An answer that takes longer than this is taken for lost, like one that a broken connection swallows. */
export function inTime<T>(answer: Promise<T>, limit = 60_000): Promise<T> {
  const end = new Promise<never>((_resolve, reject) => setTimeout(reject, limit, new Error('No answer in time.')));
  return Promise.race([answer, end]);
}

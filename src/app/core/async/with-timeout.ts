/** Rejects with the error if the answer takes longer than `timeout` in milliseconds. */
export function withTimeout<T>(timeout: number, answer: PromiseLike<T>, error: Error): Promise<T> {
  let timer: ReturnType<typeof setTimeout>;
  const end = new Promise<never>((_resolve, reject) => {
    timer = setTimeout(reject, timeout, error);
  });
  return Promise.race([answer, end]).finally(() => clearTimeout(timer));
}

/**
 * Resolves after this time. In a `Promise.race`, it limits how long others wait for a request, which goes on itself: a
 * lost connection is reported only after a minute, and after a logout a request may never end.
 */
export const timeLimit = (milliseconds = 5000): Promise<unknown> =>
  new Promise((resolve) => setTimeout(resolve, milliseconds));

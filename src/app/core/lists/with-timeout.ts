/** Rejects with the error if the answer takes longer than `timeout` in milliseconds. */
export function withTimeout<T>(timeout: number, answer: PromiseLike<T>, error: Error): Promise<T> {
  let timer: ReturnType<typeof setTimeout>;
  const end = new Promise<never>((_resolve, reject) => {
    timer = setTimeout(reject, timeout, error);
  });
  return Promise.race([answer, end]).finally(() => clearTimeout(timer));
}

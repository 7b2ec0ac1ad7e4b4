/**
 * The delay before a request is repeated: it doubles after each failure, up to `longest` milliseconds, and ends early
 * when the phone is online again. It varies, so that not all phones ask a server in the second in which it is back.
 */
export function waitToRetry(failures: number, longest = 8000): Promise<void> {
  return new Promise((resolve) => {
    const end = () => {
      clearTimeout(timer);
      removeEventListener('online', end);
      resolve();
    };
    const timer = setTimeout(end, Math.min(1000 * 2 ** failures, longest) * (1 - Math.random() / 4));
    addEventListener('online', end);
  });
}

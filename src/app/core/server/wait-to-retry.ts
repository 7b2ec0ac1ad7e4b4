/** The delay before a request is repeated: it doubles after each failure and ends early when the phone is online again. */
export function waitToRetry(failures: number): Promise<void> {
  return new Promise((resolve) => {
    const end = () => {
      clearTimeout(timer);
      removeEventListener('online', end);
      resolve();
    };
    const timer = setTimeout(end, Math.min(1000 * 2 ** failures, 8000));
    addEventListener('online', end);
  });
}

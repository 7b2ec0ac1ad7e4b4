/** Waits before the same is asked again: longer after each failure, but only until the phone is back online. */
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

import { firstValueFrom, fromEvent, race, timer } from 'rxjs';
import { isAnswered, isSignedOut } from './server-error';

/**
 * The delay before a request is repeated: it doubles after each failure, up to `longest` milliseconds, and ends early
 * when the phone is online again. It varies, so that not all phones ask a server in the second in which it is back.
 */
export async function waitToRetry(failures: number, longest = 8000): Promise<void> {
  const delay = Math.min(1000 * 2 ** failures, longest) * (1 - Math.random() / 4);
  await firstValueFrom(race(timer(delay), fromEvent(window, 'online')));
}

/**
 * Repeats a read until the server itself responds, not only a public Wi-Fi. Gives up when it has taken a minute in which
 * the phone was online. An attempt counts as 20 seconds at most: the user may have been in another app meanwhile.
 */
export async function keepAsking<T>(read: () => Promise<T>): Promise<T> {
  let left = 60_000;
  for (let failures = 0; ; failures++) {
    const start = performance.now();
    try {
      return await read();
    } catch (error) {
      if (isAnswered(error) || isSignedOut(error) || left <= 0) throw error;
    }
    await waitToRetry(failures);
    if (navigator.onLine) left -= Math.min(performance.now() - start, 20_000);
  }
}

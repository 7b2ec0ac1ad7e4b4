import { firstValueFrom, fromEvent, race, timer } from 'rxjs';

/**
 * The delay before a request is repeated: it doubles after each failure, up to `longest` milliseconds, and ends early
 * when the phone is online again. It varies, so that not all phones ask a server in the second in which it is back.
 */
export async function waitToRetry(failures: number, longest = 8000): Promise<void> {
  const delay = Math.min(1000 * 2 ** failures, longest) * (1 - Math.random() / 4);
  await firstValueFrom(race(timer(delay), fromEvent(window, 'online')));
}

/*
 * Runs `keepAsking` on fake timers against scripted answers, checking both its outcome and the
 * number of attempts.
 */
import { ServerError, TimeoutError, unreadable } from './server-error';
import { keepAsking } from './wait-to-retry';

describe('keepAsking', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each([
    ['a late connection behind a public Wi-Fi', [new TimeoutError(), unreadable('JSON'), 'ok'], 'ok', 3],
    ['a visit to another app', ['ten minutes', new TimeoutError(), 'ok'], 'ok', 3],
    ['a refusal', [new ServerError('refused', 'No'), 'ok'], 'No', 1],
    ['a server that never responds', [], 'timeout', 11],
  ])('ends after %s', async (_, answers, expected, attempts) => {
    const read = vi.fn(async () => {
      const answer = answers.shift() ?? new TimeoutError();
      // Fails after 600 seconds, of which only 20 count, so 40 of the 60 remain for further
      // attempts.
      if (answer === 'ten minutes') await new Promise((_, fail) => setTimeout(fail, 600_000, new TimeoutError()));
      if (answer instanceof Error) throw answer;
      return answer;
    });
    const result = keepAsking(read).catch((error: ServerError) => error.title);
    // Without the random cut, pauses last 1, 2, 4, then 8 seconds each; the tenth brings the total
    // to 63, so the eleventh failure is final.
    vi.spyOn(Math, 'random').mockReturnValue(0);
    await vi.advanceTimersByTimeAsync(700_000);
    expect(await result).toBe(expected);
    expect(read).toHaveBeenCalledTimes(attempts);
  });
});

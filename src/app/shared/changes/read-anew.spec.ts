/*
 * Holds a change open on a fake clock to see when the reload starts.
 */
import { announceChange, readAnew } from './read-anew';

it('reads a list again after a change, for whose response it waits 5 seconds at most', async () => {
  vi.useFakeTimers();
  void announceChange(new Promise(() => undefined));
  // The list must not be empty, or it would be read without waiting.
  const answer = readAnew(['card'], async () => 'new cards');
  const isRead = vi.fn();
  void answer.then(isRead);
  await vi.advanceTimersByTimeAsync(4900);
  expect(isRead).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(200);
  expect(isRead).toHaveBeenCalledWith('new cards');
});

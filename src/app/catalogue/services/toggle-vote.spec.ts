/*
 * Tests that votes show at once and end in the state that the server has stored, whatever the
 * order and outcome of the requests. Each test passes a `send` function in place of the server:
 * one that answers, fails or stays pending. The records are changed in place, so the tests read
 * the same objects before and after the requests. Pending requests are collected and ended after
 * each test.
 */
import { changesEnd } from '../../shared/changes/read-anew';
import { VotableRecord } from '../../shared/changes/vote-buttons';
import { toggleVote } from './toggle-vote';

const record = (own: Partial<VotableRecord> = {}): VotableRecord => ({
  ...{ id: 1, likes: 10, dislikes: 4, views: 0, iam_like: false, iam_dislike: false },
  ...own,
});

/**
 * Holds the reject functions of the requests from `running`, so that `afterEach` can end them.
 */
const endRunning: (() => void)[] = [];
/** A request that runs until the test ends. Tests in other files would wait for one that runs on. */
const running = () => new Promise<never>((_, reject) => endRunning.push(reject));

afterEach(async () => {
  // `splice(0)` returns the entries and empties the array in one step, so a later test doesn't end
  // these requests again.
  for (const end of endRunning.splice(0)) end();
  await changesEnd();
});

// A vote replaces the opposite one, so both counts can change. In the third row, a like on a
// disliked record gives 10 + 1 = 11 likes and 4 - 1 = 3 dislikes.
it.each([
  ['no vote', {}, 'like', [11, 4, true, false]],
  ['liked', { iam_like: true }, 'like', [9, 4, false, false]],
  ['disliked', { iam_dislike: true }, 'like', [11, 3, true, false]],
  ['liked', { iam_like: true }, 'dislike', [9, 5, false, true]],
] as const)('with the state "%s" %j, shows a %s at once', (_, own, type, shown) => {
  const voted = record(own);
  void toggleVote(voted, type, running);
  expect([voted.likes, voted.dislikes, voted.iam_like, voted.iam_dislike]).toEqual(shown);
});

// The failed dislike goes back to the 15 and 3 that the server sent for the like, not to the 10
// and 4 of the start.
it('shows the counts of the server, or the previous state when the vote has failed', async () => {
  const voted = record({ iam_dislike: true });
  await toggleVote(voted, 'like', async () => ({ likes: 15, dislikes: 3 }));
  expect(voted).toMatchObject({ likes: 15, dislikes: 3, iam_like: true, iam_dislike: false });
  await toggleVote(voted, 'dislike', () => Promise.reject());
  expect(voted).toMatchObject({ likes: 15, dislikes: 3, iam_like: true, iam_dislike: false });
});

// The two taps show 11 and 4, then 10 and 5. When the like fails, going back to its previous state
// would also wipe out the dislike, so 10 and 5 must stay.
it('keeps the change of a newer vote when an older one fails', async () => {
  const voted = record();
  const older = toggleVote(voted, 'like', () => Promise.reject());
  void toggleVote(voted, 'dislike', running);
  await older;
  expect(voted).toMatchObject({ likes: 10, dislikes: 5, iam_like: false, iam_dislike: true });
});

it('shows the votes of several pages on all of them, and sends them one after the other', async () => {
  const [card, view] = [record(), record()];
  const shown = () => [card, view].map(({ likes, iam_like }) => `${likes} ${iam_like}`);
  const sent: string[] = [];
  const like = (from: string) => async () => {
    sent.push(from);
    throw new Error();
  };
  const first = toggleVote(view, 'like', like('view'), [card]);
  expect(shown()).toEqual(['11 true', '11 true']);
  // The other page already shows the first like, so this tap withdraws it: 11 becomes 10.
  const second = toggleVote(card, 'like', like('card'), [view]);
  expect(shown()).toEqual(['10 false', '10 false']);
  // Both taps show before the first request starts, since nothing has been awaited yet.
  expect(sent).toEqual([]);
  await Promise.all([first, second]);
  expect(shown()).toEqual(['10 false', '10 false']);
});

// `heard` lists the taps that reach the server. If only one does, the server holds a like with 11,
// although the two taps together had shown none with 10.
it.each([
  ['both fail', [], [10, 4, false, false]],
  ['the first fails', [2], [11, 4, true, false]],
  ['the second fails', [1], [11, 4, true, false]],
  ['none fails', [1, 2], [10, 4, false, false]],
])('shows the state of the server after two quick likes: %s', async (_, heard, shown) => {
  const voted = record();
  const server = { likes: 10, dislikes: 4, liked: false };
  const like = (tap: number) => async () => {
    if (!heard.includes(tap)) throw new Error();
    // The server toggles instead of setting a value, so the result depends on how many requests
    // arrive, not on what the page shows.
    server.liked = !server.liked;
    server.likes += server.liked ? 1 : -1;
    return server;
  };
  await Promise.all([toggleVote(voted, 'like', like(1)), toggleVote(voted, 'like', like(2))]);
  expect([voted.likes, voted.dislikes, voted.iam_like, voted.iam_dislike]).toEqual(shown);
});

it('sends a vote some seconds after one that hangs, whose late response does not override the newer one', async () => {
  vi.useFakeTimers();
  const voted = record();
  let answerLate!: (counts: Pick<VotableRecord, 'likes' | 'dislikes'>) => void;
  const late = toggleVote(voted, 'like', () => new Promise((resolve) => (answerLate = resolve)));
  const send = vi.fn(async () => ({ likes: 10, dislikes: 5 }));
  const newer = toggleVote(voted, 'dislike', send);
  await vi.advanceTimersByTimeAsync(4000);
  // The newer vote still waits after 4 seconds and has been sent after 8, so the limit for a
  // hanging request must lie between them.
  expect(send).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(4000);
  expect(send).toHaveBeenCalled();
  answerLate({ likes: 11, dislikes: 4 });
  await Promise.all([late, newer]);
  expect(voted).toMatchObject({ likes: 10, dislikes: 5, iam_like: false, iam_dislike: true });
});

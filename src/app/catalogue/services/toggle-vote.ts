import { redrawVotes, VotableRecord } from '../../shared/vote-buttons';

export type VoteType = 'like' | 'dislike';

type Counts = Pick<VotableRecord, 'likes' | 'dislikes'>;
type Votes = Counts & Pick<VotableRecord, 'iam_like' | 'iam_dislike'>;

/** What becomes of the votes on a record while some are on their way. */
interface Queue {
  /** What the server held before the first. */
  held: Votes;
  /** In their order, with the counts of those that the server has taken. */
  votes: { type: VoteType; counts?: Counts }[];
  unanswered: number;
  /** The next vote may go out. */
  turn: Promise<unknown>;
}

/** For so many milliseconds a vote holds back the next one. */
const PATIENCE = 5000;

const queues = new WeakMap<VotableRecord, Queue>();

/** Shows a vote, or that it is withdrawn, at once; when all votes on the record are answered, what the server holds. */
export async function toggleVote(record: VotableRecord, type: VoteType, send: () => Promise<Counts>): Promise<void> {
  const { likes, dislikes, iam_like, iam_dislike } = record;
  const queue: Queue = queues.get(record) ?? {
    held: { likes, dislikes, iam_like, iam_dislike },
    votes: [],
    unanswered: 0,
    turn: Promise.resolve(),
  };
  queues.set(record, queue);
  Object.assign(record, toggled(record, type));
  redrawVotes();

  const vote: Queue['votes'][number] = { type };
  queue.votes.push(vote);
  queue.unanswered++;
  const answer = queue.turn
    .then(send)
    .then(({ likes, dislikes }) => void (vote.counts = { likes, dislikes }))
    .catch(() => undefined);
  // One by one: the server withdraws a vote that comes twice.
  const patience = queue.turn.then(() => new Promise((resolve) => setTimeout(resolve, PATIENCE)));
  queue.turn = Promise.race([answer, patience]);
  await answer;
  if (--queue.unanswered) return;
  queues.delete(record);
  const taken = queue.votes.filter(({ counts }) => counts);
  Object.assign(
    record,
    taken.reduce((votes, { type, counts }) => ({ ...toggled(votes, type), ...counts }), queue.held),
  );
  redrawVotes();
}

function toggled(votes: Votes, type: VoteType): Votes {
  const iam_like = type === 'like' && !votes.iam_like;
  const iam_dislike = type === 'dislike' && !votes.iam_dislike;
  return {
    likes: votes.likes + Number(iam_like) - Number(votes.iam_like),
    dislikes: votes.dislikes + Number(iam_dislike) - Number(votes.iam_dislike),
    iam_like,
    iam_dislike,
  };
}

import { redrawVotes, VotableRecord } from '../../shared/vote-buttons';

export type VoteType = 'like' | 'dislike';

type Votes = Pick<VotableRecord, 'likes' | 'dislikes' | 'iam_like' | 'iam_dislike'>;

/** The records with votes on their way: what the server is known to hold, and the newest vote. */
const queues = new WeakMap<VotableRecord, { held: Votes; newest: Promise<void> }>();

/** Shows a vote, or that it is withdrawn, at once; when all votes on the record are answered, what the server holds. */
export async function toggleVote(
  record: VotableRecord,
  type: VoteType,
  send: () => Promise<Pick<VotableRecord, 'likes' | 'dislikes'>>,
): Promise<void> {
  const { likes, dislikes, iam_like, iam_dislike } = record;
  const queue = queues.get(record) ?? {
    held: { likes, dislikes, iam_like, iam_dislike },
    newest: Promise.resolve(),
  };
  queues.set(record, queue);
  Object.assign(record, toggled(record, type));
  redrawVotes();

  // One by one: the server withdraws a vote that comes twice.
  const vote = queue.newest
    .then(send)
    .then(({ likes, dislikes }) => void (queue.held = { ...toggled(queue.held, type), likes, dislikes }))
    .catch(() => undefined);
  queue.newest = vote;
  await vote;
  if (queue.newest !== vote) return;
  queues.delete(record);
  Object.assign(record, queue.held);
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

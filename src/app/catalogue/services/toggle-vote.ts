import { redrawVotes, VotableRecord } from '../../shared/vote-buttons';

export type VoteType = 'like' | 'dislike';

/** The newest vote on each record: answers to older ones no longer matter. */
const newest = new WeakMap<VotableRecord, object>();

/** Shows a vote, or that it is withdrawn, at once; then what the server has counted, or all as before if it failed. */
export async function toggleVote(
  record: VotableRecord,
  type: VoteType,
  send: () => Promise<Pick<VotableRecord, 'likes' | 'dislikes'>>,
): Promise<void> {
  const { likes, dislikes, iam_like, iam_dislike } = record;
  const before = { likes, dislikes, iam_like, iam_dislike };
  newest.set(record, before);

  record.iam_like = type === 'like' && !iam_like;
  record.iam_dislike = type === 'dislike' && !iam_dislike;
  record.likes += Number(record.iam_like) - Number(iam_like);
  record.dislikes += Number(record.iam_dislike) - Number(iam_dislike);
  redrawVotes();

  const counted = await send().then(
    ({ likes, dislikes }) => ({ likes, dislikes }),
    () => before,
  );
  if (newest.get(record) !== before) return;
  Object.assign(record, counted);
  redrawVotes();
}

import { Toggles } from '../../shared/changes/toggles';
import { VotableRecord } from '../../shared/changes/vote-buttons';

export type VoteType = 'like' | 'dislike';

type Counts = Pick<VotableRecord, 'likes' | 'dislikes'>;
type Votes = Counts & Pick<VotableRecord, 'iam_like' | 'iam_dislike'>;

const votes = new Toggles<Votes, VoteType>((votes, type) => {
  const iam_like = type === 'like' && !votes.iam_like;
  const iam_dislike = type === 'dislike' && !votes.iam_dislike;
  return {
    likes: votes.likes + Number(iam_like) - Number(votes.iam_like),
    dislikes: votes.dislikes + Number(iam_dislike) - Number(votes.iam_dislike),
    iam_like,
    iam_dislike,
  };
});

/**
 * Shows a vote or its withdrawal at once, and the state of the server after all votes on the record have ended. `others`
 * are the copies of the record on further pages.
 */
export function toggleVote(
  record: VotableRecord,
  type: VoteType,
  send: () => Promise<Counts>,
  others?: readonly VotableRecord[],
): Promise<void> {
  const readCounts = async () => {
    const { likes, dislikes } = await send();
    return { likes, dislikes };
  };
  return votes.toggle(record, type, readCounts, others);
}

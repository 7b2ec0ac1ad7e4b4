import { Row, Session } from '../orm/types';
import { OdooFault, Routes } from '../server/types';

/** Whether the current user is among the voters in a record's field. */
export const holds = (voters: unknown, { uid }: Session): boolean => Array.isArray(voters) && voters.includes(uid);

/** Fields that store user ids, but are sent as true or false: whether they contain the current user. */
const marks = ['iam_like', 'iam_dislike', 'follow_me'];

/** Replaces the user ids in these fields by true or false, also in nested records. */
export function marksOf<T>(answer: T, session: Session): T {
  if (Array.isArray(answer)) {
    return answer.map((entry) => marksOf(entry, session)) as T;
  }
  if (typeof answer !== 'object' || answer === null) {
    return answer;
  }
  const mark = (name: string, value: unknown) =>
    marks.includes(name) ? holds(value, session) : marksOf(value, session);
  return Object.fromEntries(Object.entries(answer).map(([name, value]) => [name, mark(name, value)])) as T;
}

/** Returns the new count and voters after the current user's vote is set (`on`) or removed. */
function counted(row: Row, count: string, voters: string, session: Session, on: boolean) {
  const others = ((row[voters] || []) as number[]).filter((uid) => uid !== session.uid);
  const change = Number(on) - Number(holds(row[voters], session));
  return { [count]: Number(row[count]) + change, [voters]: on ? [...others, session.uid] : others };
}

export function voteRoutes(routes: Routes): void {
  routes.rpc('/votes/set_vote/', ({ db, session, params }) => {
    const { object_id, object_model, type } = params as { object_id: number; object_model: string; type: string };
    const votes = db.model(object_model);
    const [row] = votes.read([object_id], ['likes', 'dislikes', 'iam_like', 'iam_dislike']);
    if (!row) {
      throw new OdooFault('El registro ya no existe.', 'missing_error');
    }
    // Repeating a vote removes it, and a vote of the other kind replaces it.
    const changes = {
      ...counted(row, 'likes', 'iam_like', session, type === 'like' && !holds(row['iam_like'], session)),
      ...counted(row, 'dislikes', 'iam_dislike', session, type === 'dislike' && !holds(row['iam_dislike'], session)),
    };
    votes.write([object_id], changes);
    return { likes: changes['likes'], dislikes: changes['dislikes'] };
  });
}

import { randomUUID } from 'node:crypto';
import { Session } from '../orm/types';

export class Sessions {
  private readonly open = new Map<string, Session>();

  start(uid: number): Session {
    const session: Session = { id: randomUUID(), uid, data: {} };
    this.open.set(session.id, session);
    return session;
  }

  /** Whoever has no session, or one that has ended, is a guest. */
  find(id: string): Session {
    return this.open.get(id) ?? { id: '', uid: 0, data: {} };
  }
}

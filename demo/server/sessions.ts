import { randomUUID } from 'node:crypto';
import { Session, Values } from '../orm/types';

export class Sessions {
  private readonly open = new Map<string, Session>();
  /** What the visits of guests keep, by the address that they come from: a browser sends no cookie along. */
  private readonly guests = new Map<string, Values>();
  // Habits that some servers have.
  /** Whether a login ends the user's sessions before. */
  onePerUser = false;
  /** Whether the session also travels in a cookie, which counts where a request names none. */
  inCookie = false;

  start(uid: number): Session {
    // A cart waits for its owner.
    const data = [...this.open.values()].find((session) => session.uid === uid)?.data ?? {};
    if (this.onePerUser) this.end(uid);
    const session: Session = { id: randomUUID(), uid, data };
    this.open.set(session.id, session);
    return session;
  }

  /** Whoever has no session, or one that has ended, is a guest. */
  find(id: string, address: string): Session {
    const session = this.open.get(id);
    if (session) return session;
    const data = this.guests.get(address) ?? {};
    this.guests.set(address, data);
    return { id: '', uid: 0, data };
  }

  /** Ends the sessions of a user, or of all. */
  end(uid?: number): void {
    for (const session of this.open.values()) {
      if (uid === undefined || uid === session.uid) this.open.delete(session.id);
    }
  }
}

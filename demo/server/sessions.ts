import { randomUUID } from 'node:crypto';
import { Session, Values } from '../orm/types';

export class Sessions {
  private readonly open = new Map<string, Session>();
  /** Session data of guests by IP address, unless cookies name their sessions. */
  private readonly guests = new Map<string, Values>();
  /** Whether a login ends the user's other sessions, as on some servers. */
  onePerUser = false;
  /**
   * Whether cookies hold the session and the website's language, as on a real server. Browsers that send none are new
   * guests with each request. The session in the header takes precedence.
   */
  inCookie = false;
  /** Receives the link of each reset mail, as the demo sends none. */
  onResetLink?: (link: string) => void;

  start(uid: number): Session {
    // Keep the cart of the user's last session.
    const data = (uid && [...this.open.values()].find((session) => session.uid === uid)?.data) || {};
    if (uid && this.onePerUser) this.end(uid);
    const session: Session = { id: randomUUID(), uid, data };
    this.open.set(session.id, session);
    return session;
  }

  /** Returns a guest session when the id is missing or its session has ended. */
  find(id: string, address: string): Session {
    const session = this.open.get(id);
    if (session) return session;
    if (this.inCookie) return this.start(0);
    const data = this.guests.get(address) ?? {};
    this.guests.set(address, data);
    return { id: '', uid: 0, data };
  }

  /** Ends the sessions of one user, or of all users. */
  end(uid?: number): void {
    for (const session of this.open.values()) {
      if (uid === undefined || uid === session.uid) this.open.delete(session.id);
    }
  }
}

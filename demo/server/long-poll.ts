import { Events, Session } from '../orm/types';

/** How long a poll stays open without an event. The app polls again at once. */
const TIMEOUT = 25_000;

export class LongPoll implements Events {
  private newest = 0;
  /** The last event sent to each session. The `last` in the app's request runs ahead and can't be used. */
  private readonly sent = new Map<string, number>();
  /** When each user's app polled last. */
  private readonly lastPolls = new Map<number, number>();
  private readonly waiting = new Map<string, (news: boolean) => void>();

  notify(): void {
    this.newest++;
    for (const wake of [...this.waiting.values()]) wake(true);
  }

  isOnline(uid: number): boolean {
    return Date.now() - (this.lastPolls.get(uid) ?? 0) < 2 * TIMEOUT;
  }

  /** Resolves with the next event, or with an empty list after the timeout. */
  async wait({ id, uid }: Session): Promise<{ id: number }[]> {
    this.lastPolls.set(uid, Date.now());
    // After a lost connection, a phone polls again while its old request still looks open.
    this.waiting.get(id)?.(false);
    const news = (this.sent.get(id) ?? this.newest) < this.newest || (await this.sleep(id));
    this.sent.set(id, news ? this.newest : (this.sent.get(id) ?? this.newest));
    return news ? [{ id: this.newest }] : [];
  }

  private sleep(id: string): Promise<boolean> {
    return new Promise((resolve) => {
      const wake = (news: boolean) => {
        clearTimeout(timer);
        if (this.waiting.get(id) === wake) this.waiting.delete(id);
        resolve(news);
      };
      const timer = setTimeout(wake, TIMEOUT, false).unref();
      this.waiting.set(id, wake);
    });
  }
}

import { Events, Session } from '../orm/types';

/** Some seconds, like the real server: the app asks again at once. */
const PATIENCE = 25_000;

export class LongPoll implements Events {
  private newest = 0;
  /** What each session has been told. The app's own count runs ahead, so it says nothing about that. */
  private readonly told = new Map<string, number>();
  /** When each user's app was last heard of. */
  private readonly heard = new Map<number, number>();
  private readonly waiting = new Map<string, (news: boolean) => void>();

  notify(): void {
    this.newest++;
    for (const wake of [...this.waiting.values()]) wake(true);
  }

  isThere(uid: number): boolean {
    return Date.now() - (this.heard.get(uid) ?? 0) < 2 * PATIENCE;
  }

  /** Answers as soon as there is something new, or nothing after a while. */
  async wait({ id, uid }: Session): Promise<{ id: number }[]> {
    this.heard.set(uid, Date.now());
    // A phone that lost its connection asks anew, while its old request still looks open.
    this.waiting.get(id)?.(false);
    const news = (this.told.get(id) ?? this.newest) < this.newest || (await this.sleep(id));
    this.told.set(id, news ? this.newest : (this.told.get(id) ?? this.newest));
    return news ? [{ id: this.newest }] : [];
  }

  private sleep(id: string): Promise<boolean> {
    return new Promise((resolve) => {
      const wake = (news: boolean) => {
        clearTimeout(timer);
        if (this.waiting.get(id) === wake) this.waiting.delete(id);
        resolve(news);
      };
      const timer = setTimeout(wake, PATIENCE, false).unref();
      this.waiting.set(id, wake);
    });
  }
}

import { BusChannel, Events, Session } from '../orm/types';

/** How long a poll stays open without an event, as on a real server. The app polls again at once. */
const TIMEOUT = 50_000;

interface Notification {
  id: number;
  channel: [database: string, ...BusChannel];
  message?: object;
}

export class LongPoll implements Events {
  /** Higher than the ids of an earlier run, which an open app still knows. */
  private id = Date.now();
  private readonly notifications: Notification[] = [];
  /** When each user's app polled last. */
  private readonly lastPolls = new Map<number, number>();
  private readonly waiting = new Set<() => void>();

  notify(...[model, record, message]: Parameters<Events['notify']>): void {
    this.notifications.push({ id: ++this.id, channel: ['demo', model, record], message });
    for (const answer of [...this.waiting]) answer();
  }

  isOnline(uid: number): boolean {
    return Date.now() - (this.lastPolls.get(uid) ?? 0) < TIMEOUT + 5000;
  }

  /** Resolves with the notifications after `last`, as soon as there are any, or with an empty list after the timeout. */
  wait({ uid }: Session, last: number, isFor: (...channel: BusChannel) => boolean): Promise<Notification[]> {
    this.lastPolls.set(uid, Date.now());
    return new Promise((resolve) => {
      const end = (news: Notification[]) => {
        clearTimeout(timer);
        this.waiting.delete(answer);
        resolve(news);
      };
      const answer = () => {
        const news = this.notifications.filter(
          ({ id, channel: [, model, record] }) => id > last && isFor(model, record),
        );
        if (news.length) end(news);
      };
      const timer = setTimeout(end, TIMEOUT, []).unref();
      this.waiting.add(answer);
      answer();
    });
  }
}

import { inject, Injectable } from '@angular/core';
import { filter, fromEvent, lastValueFrom, map, race, skip, Subject, Subscription, take, takeUntil } from 'rxjs';
import { timeSince } from '../async/time-since';
import { OdooService } from '../server/odoo-service';
import { isAnswered } from '../server/server-error';
import { waitToRetry } from '../server/wait-to-retry';
import { UserService } from './user-service';

/**
 * A notification of the server's bus. A new message has a channel such as `["database", "mail.channel", 7]`. If the user
 * reads a conversation, also on another phone, the `message` is `{ info: 'channel_seen', id: 7 }`.
 */
interface BusNotification {
  id: number;
  channel?: [database: string, model: string, id: number] | string;
  message?: unknown;
}

/** What may have changed on the server. */
export interface ChatChanges {
  /** The conversations with new messages; undefined if any may have some. */
  channels?: number[];
  /** The conversations that the user has read. Undefined if conversations may also have been added or removed. */
  seen?: number[];
}

/** Listens to the server's bus, which reports new messages. */
@Injectable({ providedIn: 'root' })
export class BusListener {
  private readonly odoo = inject(OdooService);
  private readonly users = inject(UserService);

  readonly changed = new Subject<ChatChanges>();
  private readonly logouts = this.users.getUserState().pipe(
    skip(1),
    filter((signedIn) => !signedIn),
  );
  /** Id of the newest notification received from the server's bus. */
  private last = 0;
  private isRunningPoll = false;
  /** Starts the next poll after a pause. Undefined while a poll is running. */
  private restart?: Subscription;
  private failedPolls = 0;
  /** When the current request was sent, or the last one during a pause. */
  private sentAt = 0;
  /** The number of logins at that time. */
  private logins = 0;
  /** Until when the listeners know of all notifications. Undefined until a user's first request. */
  private completeUntil?: number;

  constructor() {
    // A failed login counts as a logout in `getUserState`, but the user stays.
    this.logouts.pipe(filter(() => !this.users.isLogin())).subscribe(() => (this.completeUntil = undefined));
  }

  /**
   * Starts listening to the server's bus, unless the app is doing so already. Ends the pause after a failure. With
   * `mayHaveMissed`, also reports that notifications may be lost.
   */
  poll(mayHaveMissed = this.failedPolls > 0): void {
    if (this.isRunningPoll) return;
    void this.listen();
    if (mayHaveMissed) this.report({ channels: [] });
  }

  /** The server holds each request open until something happens. After a failure, the next one follows a pause. */
  private async listen(): Promise<void> {
    this.isRunningPoll = true;
    this.restart?.unsubscribe();
    this.restart = undefined;
    let news = await this.askBus();
    while (Array.isArray(news)) {
      this.failedPolls = 0;
      this.last = Math.max(this.last, news.at(-1)?.id ?? 0);
      // The server ends a poll without news after 50 seconds. An earlier end means that it has reported something whose id
      // is below `last`, and that this has got lost. So has all news if the session had ended before the poll.
      const isLost = timeSince(this.sentAt) < serverMemory || this.users.logins() !== this.logins;
      // After the end of a session, the server reports nothing, without an error, as it does to guests. What the listeners
      // read after each empty response notices that and signs in again.
      this.report(news.length ? findChanges(news) : isLost ? { channels: [] } : { channels: [], seen: [] });
      this.completeUntil = Date.now();
      news = await this.askBus();
    }
    this.isRunningPoll = false;
    if (news === awake) {
      this.failedPolls = 0;
      return this.poll(true);
    }
    const pause = waitToRetry(news === broken ? this.failedPolls++ : Infinity, maxPause);
    const awakening = fromEvent(document, 'visibilitychange').pipe(filter(() => !document.hidden));
    this.restart = race(pause, awakening)
      .pipe(take(1))
      .subscribe(() => this.users.isLogin() && this.poll(true));
  }

  /**
   * Anything may have changed if the server had already forgotten some notifications when the current request was sent, or
   * if the phone has slept since then: the response may be hours old.
   */
  private report(changes: ChatChanges): void {
    const hasSlept = timeSince(this.sentAt) > 2 * serverMemory;
    const isComplete = !hasSlept && Math.abs(this.sentAt - this.completeUntil!) < serverMemory;
    if (!isComplete) {
      // The listeners now reload all conversations.
      this.completeUntil = this.sentAt;
      changes = {};
    }
    this.changed.next(changes);
  }

  private askBus(): Promise<(BusNotification | null)[] | typeof broken | typeof awake | undefined> {
    this.sentAt = Date.now();
    this.logins = this.users.logins();
    this.completeUntil ??= this.sentAt;
    const options = { bus_presence_partner_ids: [], bus_inactivity: 100 };
    const params = { channels: [], last: this.last, options };
    const answer = this.odoo.sendRequestObservable<(BusNotification | null)[]>('/longpolling/poll', params, pollLimit);
    const awakening = fromEvent(document, 'visibilitychange').pipe(
      filter(() => !document.hidden && timeSince(this.sentAt) > youngPoll),
      map((): typeof awake => awake),
      take(1),
    );
    return lastValueFrom(race(answer, awakening).pipe(takeUntil(this.logouts)), { defaultValue: undefined }).catch(
      (error) => {
        if (isAnswered(error)) return undefined;
        // Some networks end each connection after half a minute. The server works.
        if (timeSince(this.sentAt) > youngPoll) {
          this.failedPolls = 0;
          // The listeners send requests after each report. Without a response, the network may be down.
          if (this.odoo.getCheckTime() >= this.sentAt) this.completeUntil = this.sentAt;
        }
        return broken;
      },
    );
  }
}

/** In milliseconds. The server itself ends a poll without news after 50 seconds. */
const pollLimit = 110_000;

/** In milliseconds. The server keeps each notification for at least 50 seconds. */
const serverMemory = 45_000;

/** In milliseconds. While the server fails, hundreds of apps ask it again and again. */
export const maxPause = 60_000;

/**
 * In milliseconds. An older poll is given up when the app becomes visible: its connection may have closed while the
 * phone slept. A younger one is kept, since an abandoned poll still uses one of the phone's few connections.
 */
const youngPoll = 10_000;

/** The result of a poll that failed because of the network or an expired session. */
const broken = Symbol('broken');
/** The result of a poll that was given up because the app has become visible. */
const awake = Symbol('awake');

function findChanges(notifications: readonly (BusNotification | null)[]): ChatChanges {
  // Messages about leads, orders and other documents don't concern conversations.
  const news = notifications.filter((notification) => notification?.channel?.[1] !== 'ir.needaction');
  const addressees = news.map((notification) => notification?.channel);
  if (!addressees.every((channel) => Array.isArray(channel))) return {};
  const channels = addressees.filter(([, model]) => model === 'mail.channel').map(([, , id]) => id);
  const messages = news.map((notification) => Object(notification?.message) as { info?: string; id: number });
  const seen = messages.filter(({ info }) => info === 'channel_seen').map(({ id }) => id);
  return { channels, seen: channels.length + seen.length === news.length ? seen : undefined };
}

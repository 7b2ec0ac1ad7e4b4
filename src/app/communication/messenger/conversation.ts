import { signal } from '@angular/core';
import { LatestLoad, overtaken } from '../../core/async/latest-load';
import { LocalUser } from '../../core/database/local-user';
import { dayjs } from '../../core/language/dates';
import { OdooService } from '../../core/server/odoo-service';
import { Domain } from '../../core/server/records';
import { hasResponse, isRefusal, TimeoutError, unreadable } from '../../core/server/server-error';
import { waitToRetry } from '../../core/server/wait-to-retry';
import { UnsentMessage } from '../../core/session/unsent-messages';
import { areSame, ChatMessage, ConversationMessages, getText, OlderMessages } from './conversation-messages';
import { removeHTMLInfo } from './message-text';

/** In milliseconds. After a tunnel, a phone may take minutes to notice that a request got lost. */
const timeout = 20_000;
/** In milliseconds. Phones repeat a lost request by themselves, at least this often. */
const maxRepeatDelay = 60_000;
/** In milliseconds. After this time, a lost request no longer arrives. */
const maxDelay = 600_000;
/** The server returns at least this many messages if there are more. */
const pageSize = 20;
/**
 * How many ids before the newest one are requested again. When two people write at the same time, the server may store
 * the message with the lower id last.
 */
const recheckedIds = 10;
/** The link in a message about an offer. */
const greetingMark = 'name="weblink"';
/** After this many errors in response to a message, such as those of a firewall, it counts as refused. */
const maxErrors = 5;

/**
 * When to send a message again whose last request was lost at `sentAt`. The network is back, but the phone doubles the
 * delay each time it repeats the request: the rest of this delay may be as long as the time that has passed.
 */
function getResendTime(sentAt: number): number {
  const passed = Date.now() - sentAt;
  // The phone has set its clock back, so nobody knows how much time has passed.
  if (passed < 0) return Date.now() + maxRepeatDelay;
  return passed < maxDelay ? Date.now() + passed : 0;
}

/** A conversation with its messages, the draft and the unsent messages. */
export class Conversation {
  readonly user = signal(new LocalUser(0, ''));
  private readonly messages = new ConversationMessages(
    () => this.user().partner_id,
    (unsent) => this.keep(unsent),
  );
  readonly dataMsgs = this.messages.all;
  readonly new_message = signal('');
  readonly isLoading = signal(false);
  readonly hasFailed = signal(false);
  readonly older = signal<OlderMessages>('none');
  /** What others have written since the first load, until screen readers have said it. Each entry arrived at once. */
  readonly news = signal<readonly ChatMessage[][]>([]);

  /** The user's first message, in HTML. It is sent once the conversation has loaded. */
  firstMsg?: string | null;
  /** Whether a page shows the conversation. */
  isShown = false;
  private isLoaded = false;
  private isStopped = false;
  private isOutdated = false;
  private isUpdating = false;
  /** Whether the last request for messages has failed. */
  private isOffline = false;
  /** Whether the user has been told that the server refuses the messages. */
  private isRefused = false;
  /** The messages that loaded last, until the server has marked them as read. Own messages need no mark. */
  private unread?: readonly ChatMessage[];
  private readonly loads = new LatestLoad();
  private readonly olderLoads = new LatestLoad();
  private sending = Promise.resolve();

  constructor(
    private readonly channel: number,
    private readonly odoo: OdooService,
    private readonly getUser: () => Promise<LocalUser>,
    /** `lost` is the text of a message that could not be sent, unless the page shows it. */
    private readonly showError: (error: unknown, lost?: string) => void,
    /** Stores the messages that the server has not confirmed, for the next start of the app. */
    private readonly keep: (unsent: readonly UnsentMessage[]) => void,
    /** Listens for new messages again. After an outage, the app would otherwise wait up to a minute. */
    private readonly listen: () => void,
  ) {}

  /** Loads or reloads the newest messages. Shows an error if that fails, and retries after network failures. */
  async loadFirstMsg(): Promise<void> {
    this.isLoading.set(true);
    this.hasFailed.set(false);
    this.isOutdated = false;
    try {
      if ((await this.loads.run(() => this.fetchNewest())) === overtaken) return;
    } catch (error) {
      this.hasFailed.set(!this.isLoaded);
      this.isOutdated ||= !isRefusal(error);
      // An alert would take the focus from a user who is typing. The app retries after a network failure anyway.
      if (!this.isOutdated || !this.new_message()) this.showError(error);
    }
    this.isLoading.set(false);
    // The load has failed, or new messages were reported while it was running.
    if (this.isOutdated) void this.updateMsg();
  }

  /** Loads new messages. Retries after network failures, without showing an error. */
  async updateMsg(): Promise<void> {
    this.isOutdated = true;
    if (this.isUpdating || this.isLoading()) return;
    this.isUpdating = true;
    for (let failures = 0; this.isOutdated && this.isShown;) {
      this.isOutdated = false;
      try {
        await this.fetchNew();
        failures = 0;
        this.isRefused = false;
      } catch (error) {
        if (!isRefusal(error)) this.isOutdated = true;
        // If the first load has failed too, the page shows that already.
        else if (this.isLoaded && !this.isRefused) {
          this.isRefused = true;
          this.showError(error);
        }
        if (this.isOutdated) await waitToRetry(failures++);
      }
    }
    this.isUpdating = false;
  }

  /** Loads the messages before the first one. */
  async loadOlder(): Promise<void> {
    this.older.set('loading');
    try {
      const domain: Domain = [['id', '<', this.messages.oldest]];
      const messages = await this.olderLoads.run(() => this.fetchWithText(domain));
      if (messages === overtaken) return;
      this.messages.add(messages);
      this.older.set(messages.length < pageSize ? 'none' : 'available');
    } catch {
      this.older.set('failed');
    }
  }

  /** Call this when the conversation is visible again: marks its messages as read and fetches new ones. */
  resume(): void {
    this.markSeen();
    void this.updateMsg();
  }

  /** Marks what has loaded and isn't marked yet. */
  markSeen(): void {
    if (!this.isLoading()) this.setSeen();
  }

  /** Shows a message in HTML at once, and sends it after the earlier ones. */
  post(body: string): void {
    this.enqueue({ body, date: dayjs.utc().format('YYYY-MM-DD HH:mm:ss') });
  }

  /** Shows and sends a message. One from the last time the app ran isn't sent again if it has arrived. */
  enqueue(unsent: UnsentMessage): void {
    const key = this.messages.write(unsent);
    this.sending = this.sending.then(() => this.deliver(key));
  }

  /** Stops sending. Call this after a change of user, or the messages would be sent in the name of the new one. */
  stop(): void {
    this.isStopped = true;
    this.isShown = false;
  }

  private setSeen(): void {
    const { unread } = this;
    // Without need, the request could mark a message that has just arrived and that nobody has seen.
    if (!unread || !this.isShown || document.hidden) return;
    const forget = () => {
      if (this.unread === unread) this.unread = undefined;
    };
    this.odoo.call('mail.channel', 'channel_seen', [[this.channel]]).then(forget, () => undefined);
  }

  /** Sends a message until the server has accepted or refused it. */
  private async deliver(key: string): Promise<void> {
    for (let failures = 0; !this.isStopped; failures++) {
      try {
        if (await this.hasArrived(key)) return;
        if (this.isDue(key)) return await this.send(key);
      } catch (error) {
        if (isRefusal(error) || this.messages.get(key).errors === maxErrors) return this.giveUp(key, error);
        // Other failures show no alert: the clock icon of the message says that it is waiting.
      }
      await waitToRetry(failures);
    }
  }

  /** Whether the server has the message already, although the response to an earlier request was lost. */
  private async hasArrived(key: string): Promise<boolean> {
    const { after } = this.messages.get(key);
    // Also before the first request: `send` needs to know the newest message.
    if (!this.isLoaded) await this.fetchNewest();
    if (after === undefined) return false;
    await this.fetchNew(after);
    const id = this.messages.findArrived(key);
    if (id) this.messages.confirm(key, id);
    return !!id;
  }

  /** Whether to send the message now. It waits while an earlier request with it may still arrive. */
  private isDue(key: string): boolean {
    // Runs after a successful request, so the network is back.
    const { sentAt = 0, resendAt = getResendTime(sentAt) } = this.messages.get(key);
    // The phone repeats a lost request by then. A stored time is later if the phone has set its clock back since.
    const time = Math.min(resendAt, Date.now() + maxRepeatDelay);
    this.messages.change(key, { resendAt: time });
    return time <= Date.now();
  }

  private async send(key: string): Promise<void> {
    this.messages.start(key);
    const { body, errors } = this.messages.get(key);
    try {
      this.messages.confirm(key, await this.postMessage(body));
    } catch (error) {
      // After a timeout, the request may still arrive.
      if (!(error instanceof TimeoutError)) this.messages.change(key, { sentAt: undefined });
      if (hasResponse(error)) this.messages.change(key, { errors: errors + 1 });
      throw error;
    }
  }

  private giveUp(key: string, error: unknown): void {
    this.messages.giveUp(key);
    const lost = this.isShown ? undefined : removeHTMLInfo(this.messages.get(key).body);
    this.showError(isRefusal(error) ? error : 'MESSENGE_NOT_SENT', lost);
  }

  private async postMessage(body: string): Promise<number> {
    const values = {
      partner_ids: [],
      body,
      attachment_ids: [],
      message_type: 'comment',
      content_subtype: 'html',
      subtype: 'mail.mt_comment',
    };
    const id = await this.odoo.call('mail.channel', 'message_post', [this.channel], values, false, timeout);
    if (typeof id !== 'number') throw unreadable('id');
    return id;
  }

  private async fetchNewest(): Promise<void> {
    const [user, messages] = await Promise.all([this.getUser(), this.fetchWithText()]);
    this.user.set(user);
    const { oldest, newest } = this.messages;
    this.messages.replace(messages);
    if (this.messages.oldest !== oldest) {
      this.olderLoads.drop();
      this.older.set(messages.length < pageSize ? 'none' : 'available');
    }
    if (this.isLoaded) this.announce(messages.filter(({ id }) => id! > newest));
    this.isLoaded = true;
    this.hasFailed.set(false);
    this.unread = messages;
    this.setSeen();
    if (this.firstMsg) this.greet(this.firstMsg);
    this.firstMsg = null;
  }

  /** Sends the message about an offer, unless the last loaded one is the same: the user has returned from there. */
  private greet(body: string): void {
    const isGreeting = (message: ChatMessage) => `${message.body}`.includes(greetingMark) || areSame(message, { body });
    const last = this.dataMsgs()
      .filter((message) => message.status !== 'refused' && isGreeting(message))
      .at(-1);
    if (!last || !areSame(last, { body })) this.post(body);
  }

  /** Adds all messages after the newest one, or after the one with this id if that is lower. */
  private async fetchNew(after = Infinity): Promise<void> {
    if (!this.isLoaded) return this.fetchNewest();
    const messages = await this.fetchAll(Math.min(after, this.messages.newest));
    // A reload may have replaced the list meanwhile. Messages from before it would then stand above a gap.
    const isNext = ({ id }: ChatMessage) => id! > after || this.older() === 'none' || id! > this.messages.oldest!;
    const added = this.messages.add(messages.filter(isNext));
    if (this.announce(added)) this.unread = added;
    this.setSeen();
  }

  /** Adds what others have written to `news`. Takes the newest message first. Returns whether there was any. */
  private announce(messages: readonly ChatMessage[]): boolean {
    const { partner_id } = this.user();
    const others = messages.filter(({ author_id }) => !author_id || author_id[0] !== partner_id);
    if (others.length) this.news.update((news) => [...news, others.filter(getText).reverse()]);
    return others.length > 0;
  }

  /** Loads the newest messages, and older ones until some have a text: the page doesn't show logged changes. */
  private async fetchWithText(domain: Domain = []): Promise<ChatMessage[]> {
    const page = await this.fetch(domain, false);
    if (page.length < pageSize || page.some(getText)) return page;
    return [...page, ...(await this.fetchWithText([['id', '<', page.at(-1)!.id]]))];
  }

  /**
   * Loads all messages after the one with this id, and again those shortly before. The server returns only the newest
   * messages at once, so this asks for older ones until it has reached the id.
   */
  private async fetchAll(after: number, domain: Domain = []): Promise<ChatMessage[]> {
    const page = await this.fetch([['id', '>', after - recheckedIds], ...domain], true);
    const last = page.at(-1)?.id ?? 0;
    if (page.length < pageSize || last <= after) return page;
    return [...page, ...(await this.fetchAll(after, [['id', '<', last]]))];
  }

  private async fetch(domain: Domain, asAdmin: boolean): Promise<ChatMessage[]> {
    const args = [[...domain, ['channel_ids', 'in', this.channel]]];
    const answer = this.odoo.callList<ChatMessage>('mail.message', 'message_fetch', args, undefined, asAdmin, timeout);
    try {
      const messages = await answer;
      if (this.isOffline) this.listen();
      this.isOffline = false;
      return messages;
    } catch (error) {
      this.isOffline = true;
      throw error;
    }
  }
}

import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import { Observable, Subject } from 'rxjs';
import { LocalUser } from '../database/local-user';
import { setBadge } from '../device/badge';
import { LoadingService } from '../dialogs/loading-service';
import { escapeHtml } from '../html/escape-html';
import { NavigationHistoryService } from '../navigation/navigation-history-service';
import { ChannelInfo, DirectChatState } from '../navigation/navigation-states';
import { OdooService } from '../server/odoo-service';
import { ChatSlot } from '../server/odoo-utils';
import { Domain, KeywordArguments, Many2onePair } from '../server/records';
import { isAnswered, isRefusal, isRolledBack, ServerError, unlessRefused } from '../server/server-error';
import { waitToRetry } from '../server/wait-to-retry';
import { LocalConfigService } from '../settings/local-config-service';
import { BusListener, ChatChanges, maxPause } from './bus-listener';
import { UserService } from './user-service';

export interface CommunicationCounts {
  /** Unread news. */
  notification: number;
  /** Unread messages of direct chats. */
  chats: number;
  total: number;
}

export type CommunicationEvent =
  | ({ event: 'notification:update:menu' } & CommunicationCounts)
  | ({ event: 'communication:poll_update' } & ChatChanges)
  | { event: 'notification:update'; update: true };

/** A product that the first message of a conversation names. */
export interface ChatProduct {
  name: string;
  website_url?: string | false;
  categ_id?: Many2onePair | false;
}

/** Counts unread news and messages, publishes changes as events, and opens conversations. */
@Injectable({ providedIn: 'root' })
export class CommunicationService {
  private readonly odoo = inject(OdooService);
  private readonly users = inject(UserService);
  private readonly localConfig = inject(LocalConfigService);
  private readonly loading = inject(LoadingService);
  private readonly translate = inject(TranslateService);
  private readonly navController = inject(NavController);
  private readonly nav = inject(NavigationHistoryService);
  private readonly bus = inject(BusListener);

  private readonly events = new Subject<CommunicationEvent>();
  /** The last known counts of the user `uid`. */
  private unread: { uid?: number; notification: number; chats: number } = { notification: 0, chats: 0 };
  private requests = 0;
  /** The number of the newest request with a response. */
  private readonly newest = { notification: 0, chats: 0 };
  private isReloadPending = false;
  private failures = 0;
  private reloadedAt = 0;

  constructor() {
    this.bus.changed.subscribe((changes) => this.events.next({ event: 'communication:poll_update', ...changes }));
  }

  /** Starts listening for new messages, unless the app is doing so already. See `BusListener.poll`. */
  poll(mayHaveMissed?: boolean): void {
    this.bus.poll(mayHaveMissed);
  }

  /** Counts unread news and messages, shows the total on the app icon, and starts listening to the server's bus. */
  async getNewsCommunicationCount(): Promise<CommunicationCounts> {
    const before = this.unread.notification + this.unread.chats;
    // A message that arrives meanwhile must be reported, however long the responses take.
    this.poll();
    await Promise.all([this.getNewsCount(), this.getChatsCount()]);
    const { notification, chats } = this.unread;
    const total = notification + chats;
    if (total > 0 || before > 0) this.events.next({ event: 'notification:update:menu', total, chats, notification });
    this.showTotal();
    return { notification, chats, total };
  }

  /** The last known number of the user's unread messages in direct chats. */
  get lastChatsCount(): number {
    const { uid, chats } = this.unread;
    return this.users.isLogin() && uid === this.odoo.getContext().uid ? chats : 0;
  }

  /**
   * Counts unread messages, and updates the total on the app icon. With `isCheap`, never loads all conversations for that.
   */
  async getChatsCommunicationCount(isCheap = false): Promise<number> {
    const chats = await this.getChatsCount(isCheap);
    this.showTotal();
    return chats;
  }

  private showTotal(): void {
    const { notification, chats } = this.unread;
    setBadge(notification + chats, chats > 0).catch(console.error);
  }

  private getChatsCount(isCheap = false): Promise<number> {
    return this.count('chats', async () => {
      try {
        const chats = isCheap
          ? await this.readChats()
          : ((await unlessRefused(this.readChats())) ??
            (await this.users.getUserChatInfo()).channel_slots.channel_direct_message);
        return chats.reduce((sum, chat) => sum + toCount(chat.message_unread_counter), 0);
      } catch (error) {
        // A reload would read all conversations.
        if (!isCheap || !isAnswered(error)) void this.requestReload(error);
        throw error;
      }
    });
  }

  /** Reads the numbers of unread messages. Conversations that the user has removed from the list don't count. */
  private async readChats(): Promise<ChatSlot[]> {
    const { uid } = this.odoo.getContext();
    const user = uid ? await LocalUser.get(uid).catch(() => null) : null;
    const isListed: Domain = [
      // If a rule hides users' own partners from them, the search through the partner finds nothing, without an error.
      user?.partner_id ? ['partner_id', '=', user.partner_id] : ['partner_id.user_ids', 'in', [uid]],
      ['is_pinned', '=', true],
    ];
    const args = [isListed, ['channel_id']];
    const listed = await this.odoo.callList<{ channel_id: Many2onePair }>('mail.channel.partner', 'search_read', args);
    const ids = listed.map(({ channel_id }) => channel_id[0]);
    if (!ids.length) return [];
    const isChat: Domain = [
      ['id', 'in', ids],
      ['channel_type', '=', 'chat'],
    ];
    return this.odoo.callList('mail.channel', 'search_read', [isChat, ['message_unread_counter']]);
  }

  /** Call this after a failed read: publishes a poll event after a pause, so that all listeners read again. */
  async requestReload(error: unknown): Promise<void> {
    const isPointless = isRefusal(error) || (error as ServerError).title === 'wrong_login';
    if (this.isReloadPending || isPointless) return;
    this.isReloadPending = true;
    // One of the listeners may fail after each reload while the others succeed.
    if (Date.now() - this.reloadedAt > maxPause) this.failures = 0;
    await waitToRetry(this.failures++, maxPause);
    this.isReloadPending = false;
    this.reloadedAt = Date.now();
    if (this.users.isLogin()) this.events.next({ event: 'communication:poll_update', channels: [] });
  }

  /** Publishes an event to the subscribers of `getChatEvents`. */
  setChatEvents(event: CommunicationEvent): void {
    this.events.next(event);
  }

  getChatEvents(): Observable<CommunicationEvent> {
    return this.events.asObservable();
  }

  /** Ends the events for all subscribers, for good. To stop listening, a page ends its own subscription instead. */
  unsubscribeChatEvents(): void {
    this.events.complete();
  }

  /** Resolves with whether the user may write to this partner. Retries up to three times after network failures. */
  async showContact(partnerId: number, failures = 0): Promise<boolean> {
    const context = { perm_action: 'app_partner_chat' };
    try {
      const { direct_partner } = await this.openChannel(partnerId, { context }, true);
      return !!direct_partner && direct_partner.length > 0;
    } catch (error) {
      if (isRolledBack(error) || failures === 3) return false;
      if (failures) await waitToRetry(failures);
      return this.showContact(partnerId, failures + 1);
    }
  }

  /** Opens the conversation with a partner. If `product` is given, a message that names it is sent first. */
  async launchDirectChat(partnerId: number, backUrl: string, product?: ChatProduct | null): Promise<void> {
    try {
      const read = async () => ({ data: await this.openChannel(partnerId), user: await this.users.getUser() });
      const answer = await this.nav.whileHere(read);
      if (!answer?.data.id) return;
      const { data, user } = answer;
      const firstMsg = product ? this.introduce(user.display_name ?? '', product) : null;
      const state: DirectChatState = { data, backUrl, firstMsg };
      await this.navController.navigateForward(`/app/chat/communication-messenger-view/${data.id}`, { state });
    } catch (error) {
      if (this.users.isLogin()) await this.loading.showError(error);
      else await this.loading.showText(this.translate.instant('COMUN_USER_GUEST_NEEDLOGIN'));
    }
  }

  private openChannel(partnerId: number, kwargs: KeywordArguments = {}, asAdmin?: boolean): Promise<ChannelInfo> {
    return this.odoo.call('mail.channel', 'channel_get_and_minimize', [[partnerId]], kwargs, asAdmin);
  }

  private introduce(client: string, { name, website_url, categ_id }: ChatProduct): string {
    const address = escapeHtml(`${this.localConfig.getServer()}${website_url}`);
    const text = escapeHtml(categ_id ? `${categ_id[1]}: ${name}` : name);
    return this.translate.instant('CONTACT_INFORMATION_BTN_MSG', {
      CLIENT: escapeHtml(client),
      PRODUCT: website_url ? `<a name="weblink" href="${address}">${text}</a>` : text,
    });
  }

  private getNewsCount(): Promise<number> {
    return this.count('notification', async () => {
      const answer = await this.odoo.sendRequest<unknown>('/website_social_notification/inbox/news_count', {});
      return toCount(Object(answer).result ?? answer);
    });
  }

  /** Returns the last known count when the request fails. */
  private async count(what: 'notification' | 'chats', ask: () => Promise<number>): Promise<number> {
    const { uid } = this.odoo.getContext();
    if (uid !== this.unread.uid) this.unread = { uid, notification: 0, chats: 0 };
    const { unread, newest } = this;
    const request = ++this.requests;
    try {
      const value = await ask();
      // The response to a later request may have arrived first.
      if (request > newest[what]) [newest[what], unread[what]] = [request, value];
    } catch (error) {
      console.error(error);
    }
    return unread[what];
  }
}

/** Anything but a positive number counts as 0. */
const toCount = (value: unknown): number => (typeof value === 'number' ? Math.max(0, value) : 0);

/*
 * Shows who is online and the conversations of the user, split into a chat tab and a group tab.
 * Entering the page marks the list as shown and calls init, which checks the login, loads the
 * users and the conversations, and starts polling. While the page is shown, each poll update
 * reloads the users and is handed to ChannelList, which owns the conversations; the page only
 * exposes its signals. Leaving a conversation also ends in init.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { LatestLoad, overtaken } from '../../core/async/latest-load';
import { DialogService } from '../../core/dialogs/dialog-service';
import { OdooService } from '../../core/server/odoo-service';
import { PositionRecord } from '../../core/server/records';
import { CommunicationService } from '../../core/session/communication-service';
import { UserService } from '../../core/session/user-service';
import { MenuBtnComponent } from '../../shared/headers/menu-btn-component';
import { InfoBoxComponent } from '../../shared/loading/info-box-component';
import { ListEnd } from '../../shared/loading/list-end';
import { LoadErrorBox } from '../../shared/loading/load-error-box';
import { NeedLoginBox } from '../../shared/loading/need-login-box';
import { Portions } from '../../shared/loading/portions';
import { OnlineUserFields } from '../common/chat-field-lists';
import { PresenceAvatar } from '../common/presence-avatar';
import { ChannelList } from './channel-list';
import { ChannelOpener, ChatUser } from './channel-opener';
import { ChannelRow, ListedChannel } from './channel-row';
import { ChannelSearch } from './channel-search';

/**
 * The online users are a single request without further pages, so this is also the most that are
 * shown.
 */
const maxSlideItems = 20;

/** The users who are online, and the current user's conversations with people and in channels. */
@Component({
  selector: 'com-messenger',
  imports: [
    ChannelRow,
    ChannelSearch,
    InfoBoxComponent,
    IonButtons,
    IonContent,
    IonFab,
    IonFabButton,
    IonHeader,
    IonIcon,
    IonSegment,
    IonSegmentButton,
    IonToolbar,
    ListEnd,
    LoadErrorBox,
    MenuBtnComponent,
    NeedLoginBox,
    Portions,
    PresenceAvatar,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './messenger-page.html',
  styleUrls: ['./messenger-lists.css', './messenger-page.css'],
})
export class MessengerPage implements ViewWillEnter, ViewWillLeave {
  private readonly odoo = inject(OdooService);
  private readonly users = inject(UserService);
  private readonly communication = inject(CommunicationService);
  private readonly navController = inject(NavController);
  private readonly dialogs = inject(DialogService);
  protected readonly opener = inject(ChannelOpener);

  protected readonly recoveryPosition: PositionRecord = { isDirectPage: true, pageName: '/app/chat' };
  protected readonly tabs = signal<'chat' | 'group'>('chat');
  protected readonly needLogin = signal(false);
  protected readonly partners_datas = signal<readonly ChatUser[]>([]);

  /**
   * Must be created before the fields below, which take their signals from it. The list gets a
   * function because shown is itself built from these signals and does not exist yet at this
   * point.
   */
  private readonly list = new ChannelList((): readonly ListedChannel[] => this.shown());
  protected readonly isComplete = this.list.isComplete;
  protected readonly hasFailed = this.list.hasFailed;
  protected readonly messenger_datas = this.list.messenger_datas;
  protected readonly groups_datas = this.list.groups_datas;
  protected readonly shown = computed(() => (this.tabs() === 'chat' ? this.messenger_datas() : this.groups_datas()));

  private readonly content = viewChild.required(IonContent);
  /**
   * Not required, unlike the content: it is undefined while the template does not render the
   * search.
   */
  private readonly channelSearch = viewChild(ChannelSearch);
  /**
   * Each poll update starts a load of the users, so loads can overlap. This lets a late answer of
   * an earlier one be dropped.
   */
  private readonly partnerLoads = new LatestLoad();

  /**
   * Ionic keeps a page alive below the pages opened on top of it, so the subscription lasts until
   * the page is destroyed, and the filter ignores news while the list is hidden or a login is
   * needed.
   */
  constructor() {
    this.communication
      .getChatEvents()
      .pipe(
        filter((news) => news.event === 'communication:poll_update'),
        filter(() => this.list.isShown && !this.needLogin()),
        takeUntilDestroyed(),
      )
      .subscribe((news) => {
        void this.loadPartners();
        this.list.update(news);
      });
  }

  ionViewWillEnter(): void {
    // Comes before init, because the subscription drops poll updates until the list counts as
    // shown.
    this.list.show();
    this.init();
  }

  ionViewWillLeave(): void {
    this.list.hide();
  }

  protected init(): void {
    // Checked again on each entry, as the user may have logged in or out since the last one.
    // Without a login nothing is loaded or polled.
    this.needLogin.set(!this.users.isLogin());
    if (this.needLogin()) return;
    this.updateAll();
    this.communication.poll();
  }

  protected addPartner(): void {
    void this.navController.navigateForward('/app/chat/communication-messenger-add');
  }

  protected segmentChanged(tab: unknown): void {
    // The segment's value is untyped. Everything other than 'group' selects the chats.
    this.tabs.set(tab === 'group' ? 'group' : 'chat');
    this.channelSearch()?.isOpen.set(false);
    // Waits until the current event has been handled, so that the scroll applies to the new tab.
    setTimeout(() => this.content().scrollToTop());
  }

  protected async leave({ id, uuid, name, channel_type, isPrivate }: ListedChannel): Promise<void> {
    // Only private conversations ask first. A refusal ends here, before anything is sent.
    if (isPrivate && !(await this.dialogs.confirm(name, 'MESSENGE_LEAVE_PRIVATE'))) return;
    // A chat is identified by its uuid and a channel by its id. For a channel with id 7, this
    // calls action_unfollow with [[7]].
    const [method, key] = channel_type === 'chat' ? ['channel_pin', uuid] : ['action_unfollow', id];
    try {
      await this.odoo.call('mail.channel', String(method), [[key]]);
      // Removes the row as soon as the server has agreed, without waiting for the reload. If the
      // call fails, this line is skipped and the list stays as it was.
      this.list.channels.update((channels) => channels.filter((channel) => channel.id !== id));
      // Loads the list: a new message may have brought the conversation back meanwhile.
      this.init();
    } catch {
      // No message: the conversation is still on the list.
    }
  }

  private updateAll(): void {
    // Both loads run side by side, so neither waits for the other.
    void this.loadPartners();
    void this.list.loadMessenger();
  }

  private async loadPartners(): Promise<void> {
    // The '|' joins only the two terms after it: a user must be online or away, and must not be
    // the current user. The domain is built when the load runs, with the user id of that moment.
    const read = () =>
      this.odoo.searchRead4List<ChatUser>(
        'res.users',
        ['|', ['im_user_status', '=', 'online'], ['im_user_status', '=', 'away'], ['id', '!=', this.getUserId()]],
        OnlineUserFields,
        { perm_action: 'app_partner_chat' },
        'im_user_status DESC, name ASC',
        0,
        maxSlideItems,
      );
    // A failed load is treated like an overtaken one: the users shown so far stay, and no error
    // appears. The next poll update tries again.
    const answer = await this.partnerLoads.run(read).catch(() => overtaken);
    // The marker for an overtaken load is not an object, so only a real answer passes.
    if (typeof answer === 'object') this.partners_datas.set(answer.records);
  }

  private getUserId(): number | undefined {
    return this.odoo.getContext().uid;
  }
}

/*
 * Shows one conversation whose channel arrives in the state that the page was opened with. The
 * constructor passes this state to open(), which fetches the Conversation from
 * ConversationService, starts its first load and fills the signals that the view is drawn from.
 * After that, the Ionic hooks, poll events and the visibility of the document decide when the
 * conversation is resumed, updated or marked as seen. The shared flags are isNew, which keeps the
 * first entry apart from later returns, and isShown on the conversation, which tells whether the
 * page is in front.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import type { ViewDidEnter, ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, fromEvent } from 'rxjs';
import { oneAtATime } from '../../core/async/one-at-a-time';
import { DialogService } from '../../core/dialogs/dialog-service';
import { escapeHtml } from '../../core/html/escape-html';
import { ChannelInfo, DirectChatState } from '../../core/navigation/navigation-states';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { CommunicationService } from '../../core/session/communication-service';
import { BackBtnComponent } from '../../shared/headers/back-btn-component';
import { InfoBoxComponent } from '../../shared/loading/info-box-component';
import { ListEnd } from '../../shared/loading/list-end';
import { LoadErrorBox } from '../../shared/loading/load-error-box';
import { MessageField } from '../common/message-field';
import { PresenceAvatar } from '../common/presence-avatar';
import { ChannelMembersModal } from './channel-members-modal';
import { Conversation } from './conversation';
import { ConversationService } from './conversation-service';
import { EmojiPicker } from './emoji-picker';
import { MessageList } from './message-list';
import { MessageNews } from './message-news';

/** A conversation with one person or in a channel. */
@Component({
  selector: 'com-messenger-view',
  imports: [
    BackBtnComponent,
    EmojiPicker,
    InfoBoxComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    ListEnd,
    LoadErrorBox,
    MessageField,
    MessageList,
    MessageNews,
    PresenceAvatar,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './messenger-view-page.html',
  styleUrl: './messenger-view-page.css',
})
export class MessengerViewPage implements ViewWillEnter, ViewDidEnter, ViewWillLeave {
  private readonly communication = inject(CommunicationService);
  private readonly conversations = inject(ConversationService);
  private readonly dialogs = inject(DialogService);
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);

  protected readonly data = signal<ChannelInfo | undefined>(undefined);
  protected readonly conversation = signal<Conversation | undefined>(undefined);
  /**
   * Undefined if the channel has no direct partner, or before open() has set the data.
   */
  protected readonly partner = computed(() => (this.data()?.direct_partner || []).at(0));
  protected readonly isChannel = computed(() => this.data()?.channel_type === 'channel');
  /**
   * A channel shows its own name. A direct chat shows the name of the partner, and falls back to
   * the name in the data if there is no partner or the partner has no name.
   */
  protected readonly title = computed(() => (!this.isChannel() && this.partner()?.name) || this.data()?.name);
  protected readonly showEmojiPicker = signal(false);

  /** Whether the page has not been visible yet. Its first load is running then. */
  private isNew = false;
  private readonly list = viewChild(MessageList);
  private readonly field = viewChild(MessageField);

  /**
   * Field initializers run before this body, so the isNew that open() sets to true is not
   * overwritten. Both subscriptions must be made here, because takeUntilDestroyed() without an
   * argument needs an injection context.
   */
  constructor() {
    this.open(injectOpeningState<DirectChatState>());
    // The page can stay alive beneath another one, so a poll only updates the messages while the
    // URL is that of the messenger view.
    this.communication
      .getChatEvents()
      .pipe(
        filter(({ event }) => event === 'communication:poll_update'),
        filter(() => this.router.url.includes('/communication-messenger-view')),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.conversation()?.updateMsg());
    fromEvent(document, 'visibilitychange')
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        // The event fires both when the document gets hidden and when it returns. Only the return
        // counts, and only if the user had not left the page before.
        const conversation = this.conversation();
        if (!document.hidden && conversation?.isShown) conversation.resume();
      });
  }

  /**
   * Runs at the first entry too. Then open() has already started loadFirstMsg(), so resume() is
   * left out and only the poll is requested. Without a conversation, open() has already navigated
   * away.
   */
  ionViewWillEnter(): void {
    const conversation = this.conversation();
    if (!conversation) return;
    conversation.isShown = true;
    if (!this.isNew) conversation.resume();
    this.communication.poll();
  }

  ionViewDidEnter(): void {
    // At a return, the focus would scroll to the end.
    if (this.isNew) this.field()?.focus();
    // Reset here and not in ionViewWillEnter(), which runs earlier: both hooks need to recognize
    // the first entry.
    this.isNew = false;
  }

  /** Also runs when the user changes to another tab, which keeps the page open. */
  ionViewWillLeave(): void {
    const conversation = this.conversation();
    if (!conversation) return;
    conversation.markSeen();
    conversation.isShown = false;
  }

  protected sendChat(conversation: Conversation): void {
    const text = conversation.new_message();
    // On a slow phone, the second tap of a double tap arrives before the field is cleared.
    if (!text) return;
    // The text is escaped because it was typed as plain text, so a "<" in it must not start a tag.
    // The field is cleared without waiting for the post, so a second call finds no text and
    // returns.
    conversation.post(escapeHtml(text));
    conversation.new_message.set('');
    this.scrollToBottom();
  }

  protected switchEmojiPicker(): void {
    this.showEmojiPicker.update((show) => !show);
    this.scrollToBottom();
  }

  protected onFocus(): void {
    this.showEmojiPicker.set(false);
    this.scrollToBottom();
  }

  protected readonly onClick_AddMembers = oneAtATime(async () => {
    const options = { label: 'MESSENGE_CHANNEL_NEWMEMBERS_TITLE', cssClass: 'customAlertBig' };
    const answer = await this.dialogs.ask<{ refresh: true }>(ChannelMembersModal, { data: this.data() }, options);
    // Without an answer, or without its refresh flag, the messages stay as they are.
    if (answer?.refresh) void this.conversation()?.loadFirstMsg();
  });

  /**
   * Without data, as when the page is opened without a state, it goes to the chat start page. Both
   * signals then stay undefined, which the hooks and subscriptions check for.
   */
  private open(state: DirectChatState | undefined): void {
    if (!state?.data) {
      void this.navController.navigateRoot('/app/chat', { replaceUrl: true });
      return;
    }
    const conversation = this.conversations.open(state.data.id);
    conversation.news.set([]);
    if (state.firstMsg) {
      conversation.firstMsg = state.firstMsg;
      // A reload opens the page with the same state, and would post the message again.
      history.replaceState({ ...history.state, firstMsg: null }, '');
    }
    this.data.set(state.data);
    this.conversation.set(conversation);
    // Both flags are set before the load starts, since the constructor runs ahead of
    // ionViewWillEnter().
    this.isNew = true;
    conversation.isShown = true;
    void conversation.loadFirstMsg();
  }

  private scrollToBottom(): void {
    // Does nothing while no message list is drawn.
    this.list()?.scrollToBottom();
  }
}

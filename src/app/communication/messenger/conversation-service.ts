import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { LoadingService } from '../../core/dialogs/loading-service';
import { OdooService } from '../../core/server/odoo-service';
import { CommunicationService } from '../../core/session/communication-service';
import { UnsentMessages } from '../../core/session/unsent-messages';
import { UserService } from '../../core/session/user-service';
import { Conversation } from './conversation';

/** Keeps conversations after their pages close, so that drafts stay and unsent messages are still sent. */
@Injectable({ providedIn: 'root' })
export class ConversationService {
  private readonly odoo = inject(OdooService);
  private readonly users = inject(UserService);
  private readonly communication = inject(CommunicationService);
  private readonly loading = inject(LoadingService);
  private readonly translate = inject(TranslateService);
  private readonly unsentMessages = inject(UnsentMessages);

  private readonly conversations = new Map<number, Conversation>();
  private isSignedIn = false;
  /** Id of the user to whom the conversations belong; undefined for guests. */
  private owner?: number;

  constructor() {
    this.users.getUserState().subscribe((isSignedIn) => {
      this.isSignedIn = isSignedIn;
      this.clearIfUserChanged();
    });
  }

  open(channel: number): Conversation {
    this.clearIfUserChanged();
    const known = this.conversations.get(channel);
    if (known) return known;
    const conversation = new Conversation(
      channel,
      this.odoo,
      () => this.users.getUser(),
      (error, lost) => void this.loading.showError(lost ? this.describeLoss(error, lost) : error),
      (unsent) => this.conversations.get(channel) === conversation && this.unsentMessages.set(channel, unsent),
      () => this.users.isLogin() && this.communication.poll(false),
    );
    this.conversations.set(channel, conversation);
    // After a sign-out, the stored messages are those of the last user. The next one must not send them.
    if (this.owner) this.unsentMessages.get(channel).forEach((message) => conversation.enqueue(message));
    return conversation;
  }

  /** Sends the messages that were still unsent when the app was closed. */
  sendUnsent(): void {
    this.unsentMessages.getChannels().forEach((channel) => this.open(channel));
  }

  private describeLoss(error: unknown, text: string): string {
    const notSent = this.translate.instant('MESSENGE_NOT_SENT');
    const reason = this.loading.getReason(error);
    const start = text.length > 100 ? `${text.slice(0, 100)}…` : text;
    return [notSent, `"${start}"`, reason !== notSent && reason].filter(Boolean).join(' ');
  }

  private clearIfUserChanged(): void {
    // During a sign-in, no password is stored yet. Without a connection, the server has not signed the user in yet.
    const owner = this.isSignedIn || this.users.isLogin() ? this.odoo.getContext().uid : undefined;
    if (owner === this.owner) return;
    this.owner = owner;
    this.conversations.forEach((conversation) => conversation.stop());
    this.conversations.clear();
  }
}

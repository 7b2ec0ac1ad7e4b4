import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { ChannelInfo, DirectChatState } from '../../core/navigation/navigation-states';
import { OdooService } from '../../core/server/odoo-service';
import { Many2onePair } from '../../core/server/records';

/** A user to start a conversation with. */
export interface ChatUser {
  id: number;
  name: string;
  partner_id: Many2onePair;
  im_status: string | false;
}

/** Opens conversations from the lists of people and channels. */
@Injectable({ providedIn: 'root' })
export class ChannelOpener {
  private readonly odoo = inject(OdooService);
  private readonly nav = inject(NavigationHistoryService);
  private readonly navController = inject(NavController);
  /** The partner whose conversation the user wants to open. */
  private wanted?: number;

  /** With `replaceUrl`, Back skips the current page. */
  async msgSelected(data: ChannelInfo, replaceUrl = false): Promise<void> {
    this.wanted = undefined;
    const state: DirectChatState = { data };
    await this.navController.navigateForward(`/app/chat/communication-messenger-view/${data.id}`, {
      state,
      replaceUrl,
    });
  }

  /** Opens the conversation with a user, unless the user taps on another one meanwhile. Does nothing if the request fails. */
  async userSelect({ partner_id: [partner] }: ChatUser, replaceUrl = false): Promise<void> {
    this.wanted = partner;
    const context = { perm_action: 'app_partner_chat' };
    const open = () =>
      this.odoo
        .call<ChannelInfo | false>('mail.channel', 'channel_get_and_minimize', [[partner]], { context })
        .catch(() => false as const);
    const channel = await this.nav.whileHere(open);
    if (channel && channel.id && this.wanted === partner) await this.msgSelected(channel, replaceUrl);
  }
}

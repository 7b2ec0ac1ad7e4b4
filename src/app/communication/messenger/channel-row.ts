import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { TranslatePipe } from '@ngx-translate/core';
import { ChannelInfo } from '../../core/navigation/navigation-states';
import { DateMultiFormatPipe } from '../../shared/dates/date-multi-format-pipe';
import { PresenceAvatar } from '../common/presence-avatar';
import { CloseOnTap } from './close-on-tap';
import { ChatMessage, getText } from './conversation-messages';

export interface ListedChannel extends ChannelInfo {
  /** Whether only members can add others. */
  isPrivate?: boolean;
  /** False if there are no messages, undefined until the last one has loaded. */
  last_message?: ChatMessage | false;
  /** Whether the last request for `last_message` has failed. */
  hasFailed?: boolean;
}

/** A conversation in the list, with its last message. A swipe uncovers the button to leave it. */
@Component({
  selector: 'app-channel-row',
  imports: [
    CloseOnTap,
    DateMultiFormatPipe,
    IonBadge,
    IonIcon,
    IonItem,
    IonItemOption,
    IonItemOptions,
    IonItemSliding,
    IonSkeletonText,
    PresenceAvatar,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './channel-row.html',
  styleUrl: './channel-row.css',
})
export class ChannelRow {
  readonly channel = input.required<ListedChannel>();
  readonly opened = output<void>();
  readonly left = output<void>();

  protected readonly partner = computed(() => (this.channel().direct_partner || []).at(0));
  protected readonly preview = computed(() => {
    const { last_message, channel_type } = this.channel();
    if (!last_message) return last_message === false ? '' : undefined;
    const { author_id } = last_message;
    const text = getText(last_message);
    return text && channel_type !== 'chat' && author_id ? `${author_id[1]}: ${text}` : text;
  });
}

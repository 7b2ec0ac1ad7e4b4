/*
 * Lists the other users, so that the current user can find one and start a conversation. The
 * constructor and each search go through doSearch, which stores the text and reloads the list from
 * page 1. PagedRecords then calls read, which takes the text from the signal and asks the server
 * for the next portion. ChannelOpener is there for the template.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { overlayOfPage } from '../../core/dialogs/overlay-of-page';
import { containsText } from '../../core/server/domains';
import { OdooService } from '../../core/server/odoo-service';
import { Domain } from '../../core/server/records';
import { DateMultiFormatPipe } from '../../shared/dates/date-multi-format-pipe';
import { SearchBar } from '../../shared/fields/search-bar';
import { BackBtnComponent } from '../../shared/headers/back-btn-component';
import { InfoBoxComponent } from '../../shared/loading/info-box-component';
import { ListEnd } from '../../shared/loading/list-end';
import { LoadErrorBox } from '../../shared/loading/load-error-box';
import { PagedRecords, RecordPages } from '../../shared/loading/paged-records';
import { ChatUserFields } from '../common/chat-field-lists';
import { PresenceAvatar } from '../common/presence-avatar';
import { ChannelOpener, ChatUser } from './channel-opener';

interface ListedUser extends ChatUser {
  display_name: string;
  /** In base64. The server may refuse customers the addresses of other people's pictures, but not this field. */
  image_small: string | false;
  login_date: string | false;
}

/**
 * The number of users that one request asks for.
 */
const maxListItems = 15;

/** The list of users to start a conversation with. */
@Component({
  selector: 'app-messenger-add',
  imports: [
    BackBtnComponent,
    DateMultiFormatPipe,
    InfoBoxComponent,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonTitle,
    IonToolbar,
    ListEnd,
    LoadErrorBox,
    PresenceAvatar,
    SearchBar,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './messenger-add-page.html',
  styles: `
    app-presence-avatar {
      margin: 8px 14px 8px 0;
    }

    .outdated {
      opacity: 0.4;
    }
  `,
})
export class MessengerAddPage {
  private readonly odoo = inject(OdooService);
  private readonly overlay = overlayOfPage();
  protected readonly opener = inject(ChannelOpener);

  protected readonly list = new PagedRecords<ListedUser>((page) => this.read(page), {
    failed: (error) => {
      console.error(error);
      // After a failed reload, the old rows would belong to another search text. When a further
      // page fails, the rows loaded before it stay.
      if (this.list.isReload()) this.list.records.set([]);
    },
  });
  /**
   * The same signal as in the list, not a copy: setting it in doSearch changes the list's own
   * state.
   */
  protected readonly hasMoreDataUsers = this.list.hasMore;
  protected readonly searchText = signal('');

  constructor() {
    this.overlay.show();
    // The overlay of the first load goes away when the load settles. Later searches do not show
    // it.
    void this.doSearch('').then(this.overlay.hide);
  }

  /** An empty text lists all users. */
  protected doSearch(text: string): Promise<void> {
    // Must come before the reload, because read takes the text from this signal and not from a
    // parameter.
    this.searchText.set(text);
    this.hasMoreDataUsers.set(true);
    return this.list.reload(1);
  }

  private async read(page: number): Promise<RecordPages<ListedUser>> {
    // Terms that follow each other in an Odoo domain must all hold, so the search narrows the list
    // of other users.
    const others: Domain = [['id', '!=', this.odoo.getContext().uid]];
    // The offset is the number of rows already listed, not a multiple of the page size. Page 1
    // starts at 0 even while old rows are still there.
    const { records } = await this.odoo.searchRead4List<ListedUser>(
      'res.users',
      [...others, ...containsText(['name'], this.searchText())],
      ChatUserFields,
      { perm_action: 'app_partner_chat' },
      'im_user_status DESC, name ASC',
      page > 1 ? this.list.records().length : 0,
      maxListItems,
    );
    // Only an empty answer ends the list. With 20 matching users, the requests bring 15, 5 and 0
    // rows, and the third one reports the end.
    return { items: records, hasMore: records.length > 0 };
  }
}

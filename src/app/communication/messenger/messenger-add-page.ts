import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadingService } from '../../core/dialogs/loading-service';
import { LatestLoad, overtaken } from '../../core/lists/latest-load';
import { OdooService } from '../../core/server/odoo-service';
import { Domain } from '../../core/server/records';
import { DateMultiFormatPipe } from '../../shared/dates/date-multi-format-pipe';
import { SearchBar } from '../../shared/fields/search-bar';
import { BackBtnComponent } from '../../shared/headers/back-btn-component';
import { InfoBoxComponent } from '../../shared/loading/info-box-component';
import { ListEnd } from '../../shared/loading/list-end';
import { LoadErrorBox } from '../../shared/loading/load-error-box';
import { ChatUserFields } from '../common/chat-field-lists';
import { PresenceAvatar } from '../common/presence-avatar';
import { ChannelOpener, ChatUser } from './channel-opener';

interface ListedUser extends ChatUser {
  display_name: string;
  /** In base64. The server may refuse customers the addresses of other people's pictures, but not this field. */
  image_small: string | false;
  login_date: string | false;
}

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
  private readonly loading = inject(LoadingService);
  protected readonly opener = inject(ChannelOpener);

  protected readonly datasUsers = signal<readonly ListedUser[]>([]);
  protected readonly hasMoreDataUsers = signal(true);
  private readonly loads = new LatestLoad();
  protected readonly isLoading = this.loads.isRunning;
  protected readonly hasFailed = this.loads.hasFailed;
  /** Whether the list still shows the previous search, as the new one is running. */
  protected readonly isOutdated = signal(false);
  protected readonly searchText = signal('');

  constructor() {
    this.doSearch('');
  }

  /** An empty text lists all users. */
  protected doSearch(text: string): void {
    this.searchText.set(text);
    this.hasMoreDataUsers.set(true);
    if (text) void this.getListDatasUsers(false);
    else void this.loading.during(() => this.getListDatasUsers(false));
  }

  protected async getListDatasUsers(isNext: boolean): Promise<void> {
    const shown = isNext ? this.datasUsers() : [];
    // Phone keyboards add a space after a word.
    const text = this.searchText().trim();
    const others: Domain = [['id', '!=', this.odoo.getContext().uid]];
    const domain: Domain = text ? [...others, ['name', 'ilike', text]] : others;
    this.isOutdated.set(!isNext);
    try {
      const answer = await this.loads.run(() =>
        this.odoo.searchRead4List<ListedUser>(
          'res.users',
          domain,
          ChatUserFields,
          { perm_action: 'app_partner_chat' },
          'im_user_status DESC, name ASC',
          shown.length,
          maxListItems,
        ),
      );
      if (answer === overtaken) return;
      this.datasUsers.set([...shown, ...answer.records]);
      this.hasMoreDataUsers.set(answer.records.length > 0);
    } catch (error) {
      console.error(error);
      if (!isNext) this.datasUsers.set([]);
      this.hasMoreDataUsers.set(false);
    }
    this.isOutdated.set(false);
  }
}

/*
 * Leads from a search text to an open conversation. Opening the panel and changing the text both
 * start a search in the shared `searches`, which also supplies the loading and error flags.
 * Joining a result closes the panel, joins on the server and leaves the navigation to
 * `ChannelOpener`. A newly created channel takes that same path through `joinChannel`.
 */
import { ChangeDetectionStrategy, Component, inject, output, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { LatestLoad } from '../../core/async/latest-load';
import { oneAtATime } from '../../core/async/one-at-a-time';
import { DialogService } from '../../core/dialogs/dialog-service';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { ChannelInfo } from '../../core/navigation/navigation-states';
import { OdooService } from '../../core/server/odoo-service';
import { SearchBar } from '../../shared/fields/search-bar';
import { LoadErrorBox } from '../../shared/loading/load-error-box';
import { ChannelCreateModal, NewChannel } from './channel-create-modal';
import { ChannelOpener } from './channel-opener';

/** The panel to search for a channel and join it, or to create one. It is empty while closed. */
@Component({
  selector: 'app-channel-search',
  imports: [IonIcon, IonItem, IonLabel, IonSpinner, LoadErrorBox, SearchBar, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './channel-search.html',
  styleUrls: ['./messenger-lists.css', './channel-search.css'],
})
export class ChannelSearch {
  private readonly odoo = inject(OdooService);
  private readonly dialogs = inject(DialogService);
  private readonly nav = inject(NavigationHistoryService);
  private readonly opener = inject(ChannelOpener);

  /** Emits when the user cancels the search. */
  readonly cleared = output<void>();

  readonly isOpen = signal(false);
  protected readonly searchText = signal('');
  protected readonly datasChannelsSearch = signal<readonly ChannelInfo[]>([]);
  private readonly searches = new LatestLoad();
  /**
   * Both flags come straight from `searches`, so no method here has to set or reset them.
   */
  protected readonly showLoadingGrups = this.searches.isRunning;
  protected readonly hasFailed = this.searches.hasFailed;

  /**
   * Searches at once, so that the panel can offer channels before the user types.
   */
  onClick_ShowSearch(): void {
    this.isOpen.set(true);
    this.searchChannelstoJoin();
  }

  /**
   * Joining closes the panel too, but only this method emits `cleared`, so the parent can tell a
   * cancellation apart.
   */
  doClearSearch(): void {
    this.close();
    this.cleared.emit();
  }

  protected doSearch(text: string): void {
    this.searchText.set(text);
    this.searchChannelstoJoin();
  }

  protected async joinChannel(channel: ChannelInfo): Promise<void> {
    // Clears the results before the request starts, so they are not left there for a second tap.
    this.close();
    try {
      // Maps the answer to `true`, so that the condition does not depend on what the server
      // returns for a successful join.
      const join = () => this.odoo.call('mail.channel', 'channel_join_and_get_info', [[channel.id]]).then(() => true);
      if (await this.nav.whileHere(join)) await this.opener.msgSelected(channel);
    } catch {
      // No message: the user can search for the channel again.
    }
  }

  /**
   * Ends without a channel if the dialog gives no answer or the server returns `false`.
   */
  protected readonly onClick_CreateChannel = oneAtATime(async () => {
    const options = { label: 'MESSENGE_CHANNEL_NEW', cssClass: 'customAlertQr' };
    const wanted = await this.dialogs.ask<NewChannel>(ChannelCreateModal, {}, options);
    if (!wanted) return;
    const args = [wanted.name, wanted.security];
    const channel = await this.nav.prepare(() =>
      this.odoo.call<ChannelInfo | false>('mail.channel', 'channel_create', args),
    );
    if (channel && channel.id) await this.joinChannel(channel);
  });

  protected searchChannelstoJoin(): void {
    // Phone keyboards add a space after a word.
    const text = this.searchText().trim();
    // A blank text sends no argument at all, while " sales " is sent as `['sales']`.
    const search = () => this.odoo.callList<ChannelInfo>('mail.channel', 'channel_search_to_join', text ? [text] : []);
    // The rejection is dropped here because `hasFailed` already carries the failure to the
    // template.
    this.searches.run(search, (channels) => this.datasChannelsSearch.set(channels)).catch(() => undefined);
  }

  private close(): void {
    // Must not be left out: a search still running could otherwise fill the results again after
    // they are emptied.
    this.searches.drop();
    this.searchText.set('');
    this.datasChannelsSearch.set([]);
    this.isOpen.set(false);
  }
}

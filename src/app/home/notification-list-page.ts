/*
 * Lists the notifications of the signed-in user page by page and marks them as read, one at a time
 * or all together. Reads go through `load`, which lets `getListData` fetch either the next page
 * or, if `isOutdated` is set, the rows from the start again. Marking goes through `markRead`,
 * which sets that flag and sends a `notification:update` event; the subscription in the
 * constructor answers such events by asking for the count of news. Without a login the page only
 * shows a notice and loads nothing.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { RefresherCustomEvent, ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { ClickToolService } from '../catalogue/services/click-tool-service';
import { NotificationMessageFields } from '../communication/common/chat-field-lists';
import { loadOfPage } from '../core/async/latest-load';
import { oneAtATime } from '../core/async/one-at-a-time';
import { PictureService } from '../core/device/picture-service';
import { DialogService } from '../core/dialogs/dialog-service';
import { LoadingService } from '../core/dialogs/loading-service';
import { overlayOfPage } from '../core/dialogs/overlay-of-page';
import { UserText } from '../core/dialogs/user-text';
import { ArrayUtils } from '../core/lists/array-utils';
import { OdooService } from '../core/server/odoo-service';
import { Domain, Many2onePair, PositionRecord } from '../core/server/records';
import { CommunicationService } from '../core/session/communication-service';
import { UserService } from '../core/session/user-service';
import { DateMultiFormatPipe } from '../shared/dates/date-multi-format-pipe';
import { MenuBtnComponent } from '../shared/headers/menu-btn-component';
import { InfoBoxComponent } from '../shared/loading/info-box-component';
import { ListEnd } from '../shared/loading/list-end';
import { LoadErrorBox } from '../shared/loading/load-error-box';
import { NeedLoginBox } from '../shared/loading/need-login-box';
import { FallbackPicture } from '../shared/pictures/fallback-picture';
import { OutsideHtml } from '../shared/texts/outside-html';

/**
 * A row as the server returns it. Odoo sends `false` for an empty field, hence the unions with
 * `false`.
 */
interface NotificationMessage {
  id: number;
  /** Whether the message is unread. */
  needaction: boolean;
  author_id: Many2onePair | false;
  body: string | false;
  date: string | false;
  /** The page of the website that the message is about; "#" if there is none. */
  url: string | false;
}

/**
 * Number of rows that each load adds to those already shown.
 */
const pageSize = 25;

/** Notifications from the business, unread ones first. */
@Component({
  selector: 'app-notification-list',
  imports: [
    DateMultiFormatPipe,
    FallbackPicture,
    InfoBoxComponent,
    IonButton,
    IonButtons,
    IonCard,
    IonContent,
    IonHeader,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    IonTitle,
    IonToolbar,
    ListEnd,
    LoadErrorBox,
    MenuBtnComponent,
    NeedLoginBox,
    OutsideHtml,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './notification-list-page.html',
  styleUrl: './notification-list-page.css',
})
export class NotificationListPage implements ViewWillEnter {
  private readonly odoo = inject(OdooService);
  private readonly users = inject(UserService);
  private readonly communication = inject(CommunicationService);
  private readonly loading = inject(LoadingService);
  private readonly overlay = overlayOfPage();
  /**
   * Marking a message and reloading the list can overlap in time, so each has an overlay of its
   * own to show and hide.
   */
  private readonly overlayOfMark = overlayOfPage();
  private readonly pictures = inject(PictureService);
  private readonly clicks = inject(ClickToolService);
  private readonly dialogs = inject(DialogService);

  protected readonly recoveryPosition: PositionRecord = { isDirectPage: true, pageName: '/app/notifications' };
  protected readonly needLogin = signal(false);
  protected readonly notifications = signal<NotificationMessage[]>([]);
  /** Undefined until the first load has ended. */
  protected readonly hasMoreData = signal<boolean | undefined>(undefined);

  /** Ids marked as read. Kept apart from the rows, which a running load may still return as unread. */
  private readonly marked = signal<readonly number[]>([]);
  protected readonly loads = loadOfPage();
  /** Id of the message subtype that marks notifications; 0 if the server has none. */
  private flagWebsiteSocialNotificationMtSocialNotify?: number;
  /** Whether the order on the server may have changed, so that the next page could miss some rows. */
  private isOutdated = false;

  /**
   * `takeUntilDestroyed` without an argument needs an injection context, so the subscription has
   * to be set up here and not in a later hook.
   */
  constructor() {
    this.communication
      .getChatEvents()
      .pipe(
        filter(({ event }) => event === 'notification:update'),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.communication.getNewsCommunicationCount());
  }

  ionViewWillEnter(): void {
    // Messages may have arrived or been read elsewhere since the last visit. The flag makes the
    // load start from the first row, while the rows on screen stay until the new ones replace
    // them.
    this.isOutdated = true;
    if (this.checkLogin()) void this.reload();
  }

  /**
   * Also updates `needLogin`, so the notice in the page follows each check.
   */
  private checkLogin(): boolean {
    this.needLogin.set(!this.users.isLogin());
    return !this.needLogin();
  }

  private async reload(): Promise<void> {
    this.overlay.show();
    // `load` catches its errors itself, so the overlay is hidden after a failed load too.
    await this.load();
    this.overlay.hide();
  }

  protected refresh({ target }: RefresherCustomEvent): void {
    // With no rows shown, the next load starts at offset 0 and asks for 25 rows, however many
    // pages were open before. If the user is no longer signed in, the list stays empty.
    this.notifications.set([]);
    if (this.checkLogin()) void this.load();
    setTimeout(() => target.complete(), 2000);
  }

  protected itemSelected({ id, url }: NotificationMessage): void {
    const mark = async () => {
      await this.markRead([['id', '=', id]]);
      // Runs only after the server has accepted the mark; if the call fails, the message stays
      // unread on screen.
      this.marked.update((marked) => [...marked, id]);
    };
    if (url !== '#') this.overlayOfMark.show(true);
    // Not awaited, so the target opens without waiting for the server. `finally` hides the overlay
    // after success and failure alike. `hide` is passed on its own and must work without its
    // object.
    mark()
      .catch((error) => this.loading.showError(error))
      .finally(this.overlayOfMark.hide);
    if (url) this.clicks.resolveModel(url, this.clicks.resolveId(url));
  }

  /** Marks all notifications as read if the user confirms, also those that aren't loaded. */
  protected readonly showConfirmUnreadAll = oneAtATime(async () => {
    if (!(await this.dialogs.confirm('COMUN_ALERT', 'NOTIFICATION_ALERT_UNREAD_MSJ'))) return;
    try {
      // Passes the same filter that the list is read with, so the mark covers exactly the messages
      // that the list can show.
      await this.markRead(await this.getDomain());
    } catch (error) {
      // Leaves before the rows are cleared, so after a failure the list stays as it was.
      return this.loading.showError(error);
    }
    // Without this, the reload would ask for as many rows as were shown plus a page; now it asks
    // for the first 25.
    this.notifications.set([]);
    await this.reload();
  });

  protected isUnread({ id, needaction }: NotificationMessage): boolean {
    return needaction && !this.marked().includes(id);
  }

  protected getAutorImgUrl(partner: number): string {
    return this.pictures.getImageURL(partner, 'res.partner', 'image_small', 48, 48);
  }

  /**
   * Takes a filter and not ids, so one message and all of them use the same call. If the call
   * fails, neither the flag nor the event follows, and the caller handles the error.
   */
  private async markRead(domain: Domain): Promise<void> {
    await this.odoo.call('mail.message', 'mark_all_as_read', [null, domain]);
    // Read rows sort behind unread ones. Say 25 unread rows are shown, more follow, and one is
    // marked: the 26th row moves up to place 25, and a page from offset 25 would skip it.
    this.isOutdated = true;
    this.communication.setChatEvents({ event: 'notification:update', update: true });
  }

  protected async load(): Promise<void> {
    const read = () => this.getListData();
    try {
      await this.loads.run(read, (rows) => {
        // Has to come before the new rows are set, as it compares them with the old ones. From 25
        // rows to 35 means there may be more; the next load again yields 35, and 35 > 35 is false.
        // The end is thus found by a load that adds nothing.
        this.hasMoreData.set(rows.length > this.notifications().length);
        this.notifications.set(rows);
      });
    } catch (error) {
      // A failure also ends the first load, so the value must not stay undefined.
      this.hasMoreData.set(false);
      // For a missing user record, the notice in the page is enough.
      if (!(error instanceof UserText)) void this.loading.showError(error);
    }
  }

  /** Appends the next page to the current rows. Reads all rows again if their order may have changed. */
  private async getListData(): Promise<NotificationMessage[]> {
    const shown = this.notifications().length;
    // With 50 rows shown, an outdated list is read from offset 0 with a limit of 50 - 0 + 25 = 75.
    // Otherwise the offset is 50 and the limit 25.
    const offset = this.isOutdated ? 0 : shown;
    // Reset before the first `await`: a message marked while the request runs sets the flag again,
    // and the following load then starts from the top.
    this.isOutdated = false;
    const { records } = await this.odoo.searchRead4List<NotificationMessage>(
      'mail.message',
      await this.getDomain(),
      NotificationMessageFields,
      { perm_action: 'app_partner_chat' },
      // PostgreSQL sorts equal rows differently for each page.
      'needaction desc, create_date desc, id desc',
      offset,
      shown - offset + pageSize,
    );
    // At offset 0 the records replace the rows. Otherwise they are appended, and a message that
    // arrived in between may have pushed the last shown row onto the new page, so rows with the
    // same id are reduced to one.
    return ArrayUtils.removeDuplicates([...(offset ? this.notifications() : []), ...records], 'id');
  }

  private async getDomain(): Promise<Domain> {
    const { partner_id } = await this.users.getUser();
    // `??=` asks the server only while the field is undefined. A missing subtype is stored as 0,
    // which is not nullish, so it isn't looked up again for each page.
    this.flagWebsiteSocialNotificationMtSocialNotify ??=
      (await this.odoo.getXmlId('website_social_notification.mt_social_notify')) || 0;
    // Odoo joins the conditions with "and".
    return [
      ['subtype_id', '=', this.flagWebsiteSocialNotificationMtSocialNotify],
      ['message_type', '=', 'notification'],
      ['partner_ids', '=', partner_id],
    ];
  }
}

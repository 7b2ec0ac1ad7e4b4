/*
 * Shows the news page by page, and reloads them whenever the page is entered by a user who is
 * logged in. PagedRecords holds the records: it gets them from read() and calls show() to tidy
 * them up after a load. If the page was opened for a single piece of news, the first load is
 * limited to it, and show() then lifts the limit. The menu of a piece of news reports its actions
 * back, which leads to another reload.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import type { RefresherCustomEvent, ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { oneAtATime } from '../../core/async/one-at-a-time';
import { LocalUser } from '../../core/database/local-user';
import { DialogService } from '../../core/dialogs/dialog-service';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { Domain, PositionRecord } from '../../core/server/records';
import { UserService } from '../../core/session/user-service';
import { readAnew } from '../../shared/changes/read-anew';
import { BackBtnComponent } from '../../shared/headers/back-btn-component';
import { InfoBoxComponent } from '../../shared/loading/info-box-component';
import { ListEnd } from '../../shared/loading/list-end';
import { LoadErrorBox } from '../../shared/loading/load-error-box';
import { NeedLoginBox } from '../../shared/loading/need-login-box';
import { PagedRecords } from '../../shared/loading/paged-records';
import { WallNewsCard } from '../common/wall-news-card';
import { WallPublishBox } from '../common/wall-publish-box';
import { WallNewsItem } from '../common/wall-records';
import { WallService } from '../common/wall-service';
import { WallItemMenu } from './wall-item-menu';

/** Opens the wall with a single piece of news. */
interface SpecificState {
  /**
   * Id of the piece of news to show.
   */
  specific?: number;
}

/** The news of the community. */
@Component({
  selector: 'app-wall-list',
  imports: [
    BackBtnComponent,
    InfoBoxComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    IonTitle,
    IonToolbar,
    ListEnd,
    LoadErrorBox,
    NeedLoginBox,
    TranslatePipe,
    WallNewsCard,
    WallPublishBox,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './wall-list-page.html',
  styleUrl: './wall-list-page.css',
})
export class WallListPage implements ViewWillEnter {
  private readonly users = inject(UserService);
  private readonly wall = inject(WallService);
  private readonly dialogs = inject(DialogService);
  private readonly nav = inject(NavigationHistoryService);

  protected readonly recoveryPosition: PositionRecord = { isDirectPage: true, pageName: '/app/wall' };
  protected readonly needLogin = signal(false);
  /**
   * A placeholder until the stored user or the one from the server arrives.
   */
  protected readonly user = signal(new LocalUser(0, ''));
  /**
   * True if the single piece of news that the page was opened for was not found.
   */
  protected readonly show404 = signal(false);
  protected readonly list = new PagedRecords<WallNewsItem>((...pages) => this.read(...pages), {
    loaded: () => this.show(),
  });

  /** Id of the only news in the first load; later loads show all news. */
  private specific = injectOpeningState<SpecificState>()?.specific;

  constructor() {
    // The user stored on the phone is available before the server responds.
    void this.users.loadLocalUserInfo().then((user) => user && this.user.set(user));
  }

  /**
   * Checks the login at each entry, as it may have changed while another page was in front.
   * Without a login nothing is requested.
   */
  ionViewWillEnter(): void {
    this.needLogin.set(!this.users.isLogin());
    if (!this.needLogin()) this.reload();
  }

  /**
   * Asks for one page. The refresher closes after two seconds, regardless of how long the load
   * takes.
   */
  protected refresh({ target }: RefresherCustomEvent): void {
    this.reload(1);
    setTimeout(() => target.complete(), 2000);
  }

  protected onClick_Back(): void {
    void this.nav.onClick_BeforePage();
  }

  protected readonly onClick_dataOption = oneAtATime(async (event: Event, { id, author_id }: WallNewsItem) => {
    // News without an author_id never count as the user's own, even if partner_id is missing as
    // well.
    const iamAutor = !!author_id && author_id === this.user().partner_id;
    // Reload only after the menu has closed: the news would move away from under it.
    const menu = { dataId: id, iamAutor, onAction: () => void closing.then(() => this.reload()) };
    // onAction above uses this constant before its declaration. That works because the function is
    // called from the open menu, when the constant has its value.
    const closing = this.dialogs.ask(WallItemMenu, menu, { label: 'WALL_OPTIONS' }, event);
    await closing;
  });

  /**
   * Reads the user and the news side by side, so neither waits for the other. If the user can't be
   * read, the previous one stays.
   */
  private reload(pages?: number): void {
    this.users.getUser(true).then(
      (user) => this.user.set(user),
      () => undefined,
    );
    void this.list.reload(pages);
  }

  /**
   * Reads the pages from first to last, both included, and joins them. For first 2 and last 4, the
   * length is 3 and the pages are 2, 3 and 4. Promise.all keeps this order whichever answer comes
   * first, and fails as a whole if one page fails. With a page_count of 6, hasMore is true,
   * because 4 < 6.
   */
  private async read(first: number, last: number, replaced: readonly WallNewsItem[]) {
    const domain: Domain | undefined = this.specific ? [['id', '=', this.specific]] : undefined;
    const pages = Array.from({ length: last - first + 1 }, (_, index) => first + index);
    const answers = await readAnew(replaced, () => Promise.all(pages.map((page) => this.wall.getNews(page, domain))));
    return { items: answers.flatMap(({ news }) => news), hasMore: last < answers.at(-1)!.page_count };
  }

  /**
   * The map keeps the first position of an id but its last record. Pages with the ids 9, 8, 7 and
   * 7, 6 become 9, 8, 7, 6, with 7 taken from the second page.
   */
  private show(): void {
    // News published meanwhile have moved older ones to the next page, which then contains them again.
    this.list.records.update((news) => [...new Map(news.map((item) => [item.id, item])).values()]);
    // Must come before the limit is lifted below. Later loads have no limit, so they set this back
    // to false.
    this.show404.set(!!this.specific && !this.list.records().length);
    this.specific = undefined;
  }
}

/*
 * Lists community members page by page, with a text search, an order and a filter for followed
 * members. Search text, order and filter live in signals that `read` combines into one query. Each
 * handler sets its signal first and then starts `list` over, because `read` picks up the values
 * when it is called. `list` keeps the loaded members and decides which pages to request.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import type { RefresherCustomEvent, ViewWillEnter } from '@ionic/angular';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { HeaderButtonsComponent } from '../../catalogue/common/header-buttons-component';
import { LoadingService } from '../../core/dialogs/loading-service';
import { fields } from '../../core/server/field-list';
import { Domain } from '../../core/server/records';
import { readAnew } from '../../shared/changes/read-anew';
import { SearchBar } from '../../shared/fields/search-bar';
import { MenuBtnComponent } from '../../shared/headers/menu-btn-component';
import { ListEnd } from '../../shared/loading/list-end';
import { LoadErrorBox } from '../../shared/loading/load-error-box';
import { PagedRecords } from '../../shared/loading/paged-records';
import { ListFilterOption, ListOrderOption } from '../../shared/toolbars/list-toolbar-component';
import { CommunityMemberRecord, CommunityMemberService } from '../common/community-member-service';
import { CommunityItemList } from './community-item-list';
import { CommunityListToolbar } from './community-list-toolbar';

/**
 * Members per page; `read` multiplies it when it fetches several pages in one request.
 */
const maxListItems = 10;

/**
 * Pairs of a translation key and the sort expression sent to the server. The expression may name
 * several fields, as the likes do to rank members with equal likes by their dislikes.
 */
const orders: readonly [name: string, orderby: string][] = [
  ['SOCIAL_ORDERBY_LABEL_MORERECENT', 'date_published DESC'],
  ['SOCIAL_ORDERBY_LABEL_LESSRECENT', 'date_published'],
  ['SOCIAL_ORDERBY_LABEL_MOREFOLLOWERS', 'follow_me_count DESC'],
  ['SOCIAL_ORDERBY_LABEL_LESSFOLLOWERS', 'follow_me_count'],
  ['SOCIAL_ORDERBY_LABEL_MORESEEN', 'views DESC'],
  ['SOCIAL_ORDERBY_LABEL_LESSSEEN', 'views'],
  ['LAWFIRMS_ORDERBY_LABEL_MORELIKED', 'likes DESC,dislikes'],
  ['LAWFIRMS_ORDERBY_LABEL_LESSLIKED', 'likes,dislikes DESC'],
  ['SOCIAL_ORDERBY_LABEL_NAMEAZ', 'name'],
  ['SOCIAL_ORDERBY_LABEL_NAMEZA', 'name DESC'],
];

/**
 * The nested entry asks for the agency of the member's users along with the member.
 */
const itemFields = [
  ...fields('id partner_id follow_me follow_me_count display_name views likes dislikes iam_like iam_dislike'),
  { user_ids: ['agency_id'] },
];

/** The list of people and agencies that the user can follow. */
@Component({
  selector: 'app-community-list',
  imports: [
    CommunityItemList,
    CommunityListToolbar,
    HeaderButtonsComponent,
    IonButtons,
    IonContent,
    IonHeader,
    IonRefresher,
    IonRefresherContent,
    IonTitle,
    IonToolbar,
    ListEnd,
    LoadErrorBox,
    MenuBtnComponent,
    SearchBar,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './community-list-page.html',
  styles: `
    ion-content {
      --padding-start: 16px;
      --padding-end: 16px;
      --padding-bottom: 80px;
    }
  `,
})
export class CommunityListPage implements ViewWillEnter {
  private readonly getData = inject(CommunityMemberService);
  private readonly loading = inject(LoadingService);

  protected readonly orderbyList = orders.map(([name, orderby]): ListOrderOption => ({ name, orderby }));
  protected readonly orderbyValue = signal(this.orderbyList[0]);
  /** The `domain` says whether only members whom the user follows are listed. */
  protected readonly filterbyList: readonly ListFilterOption<boolean>[] = [
    { name: 'COMUN_ALL', domain: false },
    { name: 'CRM_FOLLOWEDBYME', domain: true },
  ];
  protected readonly filterbyValue = signal(this.filterbyList[0]);
  protected readonly searchText = signal('');

  /**
   * `read` gets the first and last page wanted and the members that the answer will replace.
   */
  protected readonly list = new PagedRecords<CommunityMemberRecord>((...pages) => this.read(...pages), {
    failed: (error) => void this.loading.showError(error),
  });

  /**
   * Ionic keeps a page alive beneath the pages opened from it, so this hook also runs on the way
   * back, when `ngOnInit` would not.
   */
  ionViewWillEnter(): void {
    void this.list.reload();
  }

  protected doSearch(text: string): void {
    this.searchText.set(text);
    void this.list.startOver();
  }

  protected onChangeListOrder(order: ListOrderOption | readonly ListOrderOption[]): void {
    // The toolbar's output may carry one order or a list of them. This page sorts by a single
    // order, so it takes the first.
    this.orderbyValue.set([order].flat()[0]);
    void this.list.startOver();
  }

  protected onChangeListFilter(filter: ListFilterOption<boolean> | Domain): void {
    // The output can also carry a domain from the advanced filter. A domain is an array without a
    // `domain` property, so it is ignored here.
    if (!('domain' in filter)) return;
    this.filterbyValue.set(filter);
    void this.list.startOver();
  }

  protected doRefresh({ target }: RefresherCustomEvent): void {
    void this.list.startOver();
    // The refresher closes after two seconds whether or not the answer has come. A failure is
    // reported through the `failed` callback of `list`.
    setTimeout(() => target.complete(), 2000);
  }

  private async read(first: number, last: number, replaced: readonly CommunityMemberRecord[]) {
    // Phone keyboards add a space after a word.
    const name = this.searchText().trim();
    // Page 2 alone gives `step` 10 and `page` 2. Pages 1 to 3 together give `step` 30 and `page`
    // 1, one large page instead of three requests. The name and the follow condition are left out
    // entirely when they are not in use.
    const query = {
      ...(name && { name }),
      ...(this.filterbyValue().domain && { follow: true as const }),
      step: maxListItems * (last - first + 1),
      page: first,
      // Without the id, the server sorts equal members differently for each page, and some never appear.
      sorting: `${this.orderbyValue().orderby},id`,
      fields: { items: itemFields },
      search: '[["id", "!=",1]]',
    };
    const { items, search_count, pager } = await readAnew(replaced, () => this.getData.getCommunitys(query));
    // The request asked for page `first`, even when it covered several pages, so that is the
    // number to compare with the page count of the answer.
    return { items, total: search_count, hasMore: first < pager.page_count };
  }
}

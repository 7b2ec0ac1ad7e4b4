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
import { loadOfPage } from '../../core/lists/latest-load';
import { fields } from '../../core/server/field-list';
import { Domain } from '../../core/server/records';
import { readAnew } from '../../shared/changes/read-anew';
import { SearchBar } from '../../shared/fields/search-bar';
import { MenuBtnComponent } from '../../shared/headers/menu-btn-component';
import { ListEnd } from '../../shared/loading/list-end';
import { LoadErrorBox } from '../../shared/loading/load-error-box';
import { ListFilterOption, ListOrderOption } from '../../shared/toolbars/list-toolbar-component';
import { CommunityMemberRecord, CommunityMemberService } from '../common/community-member-service';
import { CommunityItemList } from './community-item-list';
import { CommunityListToolbar } from './community-list-toolbar';

const maxListItems = 10;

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

const items = [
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

  protected readonly orderbyList = orders.map(([name, orderby], index): ListOrderOption => ({
    value: index + 1,
    name,
    orderby,
  }));
  protected readonly orderbyValue = signal(this.orderbyList[0]);
  /** The `domain` says whether only members whom the user follows are listed. */
  protected readonly filterbyList: readonly ListFilterOption<boolean>[] = [
    { value: 1, name: 'COMUN_ALL', domain: false },
    { value: 2, name: 'CRM_FOLLOWEDBYME', domain: true },
  ];
  protected readonly filterbyValue = signal(this.filterbyList[0]);
  protected readonly searchText = signal('');

  protected readonly datas = signal<readonly CommunityMemberRecord[]>([]);
  protected readonly total = signal(0);
  protected readonly hasMoreData = signal(false);

  protected readonly loads = loadOfPage();
  /** The last loaded page. */
  private page = 0;

  /** The members from the last visit stay visible until the response replaces them. */
  ionViewWillEnter(): void {
    void this.load(1, maxListItems * Math.max(1, this.page));
  }

  protected readNext(): void {
    void this.load(this.page + 1);
  }

  protected doSearch(text: string): void {
    this.searchText.set(text);
    this.startOver();
  }

  protected onChangeListOrder(order: ListOrderOption | readonly ListOrderOption[]): void {
    this.orderbyValue.set([order].flat()[0]);
    this.startOver();
  }

  protected onChangeListFilter(filter: ListFilterOption<boolean> | Domain): void {
    if (!('domain' in filter)) return;
    this.filterbyValue.set(filter);
    this.startOver();
  }

  protected doRefresh({ target }: RefresherCustomEvent): void {
    this.startOver();
    setTimeout(() => target.complete(), 2000);
  }

  /** Repeats the last load. */
  protected retry = (): void => undefined;

  private startOver(): void {
    this.page = 0;
    this.datas.set([]);
    this.hasMoreData.set(false);
    void this.load(1);
  }

  private async load(page: number, step = maxListItems): Promise<void> {
    // Phone keyboards add a space after a word.
    const name = this.searchText().trim();
    const query = {
      ...(name && { name }),
      ...(this.filterbyValue().domain && { follow: true as const }),
      step,
      page,
      // Without the id, the server sorts equal members differently for each page, and some never appear.
      sorting: `${this.orderbyValue().orderby},id`,
      fields: { items },
      search: '[["id", "!=",1]]',
    };
    this.retry = () => void this.load(page, step);
    const shown = page > 1 ? [] : this.datas();
    const read = () => readAnew(shown, () => this.getData.getCommunitys(query));
    try {
      await this.loads.run(read, ({ items, search_count, pager }) => {
        this.datas.update((datas) => [...(page > 1 ? datas : []), ...items]);
        this.page = page > 1 ? page : step / maxListItems;
        this.total.set(search_count);
        this.hasMoreData.set(page < pager.page_count);
      });
    } catch (error) {
      void this.loading.showError(error);
    }
  }
}

import { computed, Directive, inject, Signal, signal, Type } from '@angular/core';
import type { RefresherCustomEvent } from '@ionic/angular';
import { LoadingService } from '../../core/dialogs/loading-service';
import { LatestLoad, overtaken } from '../../core/lists/latest-load';
import { BackBtnState } from '../../core/navigation/navigation-states';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { FieldList } from '../../core/server/records';
import { readAnew } from '../../shared/read-anew';
import { OfferItemList } from '../cards/offer-item-list';
import { GroupByOption } from '../filter/group-criterion';
import { ListFilter, ListFilterValue } from '../filter/list-quick-filter';
import { OrderByOption } from '../filter/order-criterion';
import { AppListQuery, AppPagedResult } from '../services/catalogue-query';
import { CatalogueRecord } from '../services/catalogue-records';
import { groupRecords, ListDataGroup } from './group-records';

const pageSize = 10;

/** A list of records of the catalogue: each member tells what is special about its kind, `CatalogueList` draws it. */
@Directive()
export abstract class CatalogueListPage<T extends CatalogueRecord> {
  private readonly loading = inject(LoadingService);

  /** A translation key. */
  abstract readonly title: string;
  abstract readonly filter: Type<ListFilter>;
  abstract readonly cards: Type<OfferItemList<T>>;
  /** What the cards read of a record. */
  protected abstract readonly itemFields: FieldList;
  protected abstract readonly getList: (query: AppListQuery) => Promise<AppPagedResult<T>>;

  /** The filter makes room for the list while that is scrolled down. */
  readonly foldsFilter: boolean = true;
  /** Once the user has searched by name or pulled the list, no load covers the page any more. */
  protected readonly staysUncovered: boolean = false;

  readonly have_backButton = signal(!!injectOpeningState<BackBtnState>()?.backbtn);

  readonly datas = signal<readonly T[]>([]);
  readonly isDataGroup = computed(() => !!this.groupField() && this.datas().length > 0);
  /** All records are one group while they are not grouped. */
  readonly datasGroup = computed(() =>
    this.isDataGroup() ? groupRecords(this.datas(), this.groupField()!) : [{ key: undefined, list: this.datas() }],
  );
  /** The last load has succeeded. */
  readonly hasLoadList = signal(false);
  readonly hasMoreData = signal(false);
  readonly showProblemBox = signal(false);
  readonly isWorking = signal(false);

  private filterbyValue: ListFilterValue = { search: '', asked: () => ({ query: {}, domain: [] }) };
  /** The further pages of a list are asked for as the first one was. */
  private asked = this.filterbyValue.asked();
  private readonly groupbyValue = signal<GroupByOption | undefined>(undefined);
  private orderbyValue: readonly OrderByOption[] = [];
  /** Undefined while the records are not grouped. */
  protected readonly groupField: Signal<string | undefined> = computed(() => {
    const { value, parameter } = this.groupbyValue() ?? { value: 1 };
    return value > 1 ? parameter : undefined;
  });

  private readonly loads = new LatestLoad();
  /** The last one on show. */
  private page = 0;
  /** Whoever comes back finds the records of before, which are read anew. */
  private isOld = false;
  private isUncovered = false;
  /** The loading overlay lies over the page. */
  private isCovered = false;

  ionViewWillEnter(): void {
    this.isOld = this.page > 0;
    void this.getListData();
  }

  /** What heads a group; nothing where the records have no value. */
  nameOf({ name }: ListDataGroup<T>): string | undefined {
    return name;
  }

  /** Reads the next page, or once more what has failed. */
  readNext(): void {
    if (!this.isWorking()) void this.getListData();
  }

  doRefresh({ target }: RefresherCustomEvent): void {
    if (!this.isWorking()) {
      this.clear();
      void this.getListData(true);
    }
    setTimeout(() => target.complete(), 2000);
  }

  onChangeListGroup(group: GroupByOption): void {
    this.groupbyValue.set(group);
  }

  onChangeListOrder(orders: readonly OrderByOption[]): void {
    this.orderbyValue = orders;
  }

  onChangeListFilter(value: ListFilterValue): void {
    this.filterbyValue = value;
    this.clear();
    void this.getListData();
  }

  /** One load. It replaces the one under way, whose answer is dropped. */
  private async getListData(isRefresh = false): Promise<void> {
    this.isWorking.set(true);
    this.hasLoadList.set(false);
    this.showProblemBox.set(false);
    this.isUncovered = isRefresh || !!this.filterbyValue.search || (this.staysUncovered && this.isUncovered);
    this.cover(!this.page && !this.isUncovered);

    const answer = await this.loads.run(() => this.ask()).catch(() => null);
    if (answer === overtaken) return;
    this.cover(false);

    if (answer) {
      this.datas.update((datas) => (this.isOld ? answer.items : [...datas, ...answer.items]));
      if (!this.isOld) this.page++;
      this.isOld = false;
    }
    this.hasMoreData.set(answer ? answer.hasMoreData : this.page > 0);
    this.hasLoadList.set(!!answer);
    this.showProblemBox.set(!answer);
    this.isWorking.set(false);
  }

  private async ask() {
    if (this.isOld || !this.page) this.asked = this.filterbyValue.asked();
    const { search } = this.filterbyValue;
    const { query, domain } = this.asked;
    const [step, page] = this.isOld ? [this.page * pageSize, 1] : [pageSize, this.page + 1];
    const { items, pager } = await readAnew(this.isOld ? this.datas() : [], () =>
      this.getList({
        ...query,
        fields: { items: this.itemFields, pager: [] },
        search: [...(search ? [['name', 'ilike', search] as [string, string, string]] : []), ...domain],
        step,
        page,
        sorting: [this.groupField(), ...this.orderbyValue.map(({ orderby }) => orderby)].filter(Boolean).join(),
      }),
    );
    return { items, hasMoreData: page < pager.page_count };
  }

  private cover(isCovered: boolean): void {
    if (isCovered) void this.loading.show();
    else if (this.isCovered) void this.loading.hide();
    this.isCovered = isCovered;
  }

  private clear(): void {
    this.page = 0;
    this.isOld = false;
    this.datas.set([]);
    this.hasMoreData.set(false);
  }
}

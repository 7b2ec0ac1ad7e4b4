import { computed, Directive, inject, signal, Type } from '@angular/core';
import type { RefresherCustomEvent } from '@ionic/angular';
import { LoadingService } from '../../core/dialogs/loading-service';
import { LatestLoad, overtaken } from '../../core/lists/latest-load';
import { BackBtnState } from '../../core/navigation/navigation-states';
import { onPageOpened } from '../../core/navigation/on-page-opened';
import { FieldList } from '../../core/server/records';
import { OfferItemList } from '../cards/offer-item-list';
import { AppListQuery, AppPagedResult } from '../services/catalogue-query';
import { CatalogueRecord } from '../services/catalogue-records';
import { groupRecords } from './group-records';
import { GroupByOption, ListFilterValue, ListQuickFilter, OrderByOption } from './list-quick-filter';

interface LoadOptions {
  /** Adds the next page to the records on show. */
  isNextPage?: boolean;
  /** Something else shows already that the list is being loaded. */
  isQuiet?: boolean;
}

/** A list of records of the catalogue: each member tells what is special about its kind, `CatalogueList` draws it. */
@Directive()
export abstract class CatalogueListPage<T extends CatalogueRecord> {
  private readonly loading = inject(LoadingService);

  /** A translation key. */
  abstract readonly title: string;
  abstract readonly filter: Type<ListQuickFilter>;
  abstract readonly cards: Type<OfferItemList<T>>;
  /** What the cards read of a record. */
  protected abstract readonly itemFields: FieldList;
  protected abstract readonly getList: (query: AppListQuery) => Promise<AppPagedResult<T>>;

  readonly have_backButton = signal(false);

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

  private filterbyValue: ListFilterValue = { search: '', query: {}, domain: [] };
  private readonly groupbyValue = signal<GroupByOption | undefined>(undefined);
  private orderbyValue: readonly OrderByOption[] = [];
  private readonly groupField = computed(() => {
    const { value, parameter } = this.groupbyValue() ?? { value: 1 };
    return value > 1 ? parameter : undefined;
  });

  private readonly loads = new LatestLoad();
  /** The last one loaded. */
  private page = 0;
  /** What the user looks for has changed since the running load was asked for. */
  private isOutdated = false;

  constructor() {
    onPageOpened<BackBtnState>((state) => this.have_backButton.set(!!state?.backbtn));
  }

  ionViewWillEnter(): void {
    void this.getListData();
  }

  init(options?: LoadOptions): void {
    if (!this.isWorking()) void this.getListData(options);
  }

  doRefresh({ target }: RefresherCustomEvent): void {
    this.init({ isQuiet: true });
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
    this.isOutdated = this.isWorking();
    if (this.isOutdated) this.clear();
    else void this.getListData();
  }

  /** One load. What it brings counts only for the criteria that it was asked with. */
  private async getListData({ isNextPage, isQuiet }: LoadOptions = {}): Promise<void> {
    if (!isNextPage) this.clear();
    this.isWorking.set(true);
    this.hasLoadList.set(false);
    this.isOutdated = false;
    const hasOverlay = !isNextPage && !isQuiet && !this.filterbyValue.search;
    if (hasOverlay) void this.loading.show();

    const answer = await this.loads.run(() => this.ask()).catch(() => null);
    if (hasOverlay) void this.loading.hide();
    // Somebody came back to the page meanwhile, which has started a load of its own.
    if (answer === overtaken) return;
    if (this.isOutdated) return this.getListData();

    if (answer) {
      this.page++;
      this.datas.update((datas) => [...datas, ...answer.items]);
    }
    this.hasMoreData.set(!!answer && this.page < answer.pageCount);
    this.hasLoadList.set(!!answer);
    this.showProblemBox.set(!answer);
    this.isWorking.set(false);
  }

  private async ask() {
    const { search, query, domain } = this.filterbyValue;
    const { items, pager } = await this.getList({
      ...query,
      fields: { items: this.itemFields, pager: [] },
      search: [...(search ? [['name', 'ilike', search] as [string, string, string]] : []), ...domain],
      step: 10,
      page: this.page + 1,
      sorting: [this.groupField(), ...this.orderbyValue.map(({ orderby }) => orderby)].filter(Boolean).join(),
    });
    return { items: [...items], pageCount: pager.page_count };
  }

  private clear(): void {
    this.page = 0;
    this.datas.set([]);
    this.hasMoreData.set(false);
  }
}

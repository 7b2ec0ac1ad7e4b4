import { computed, Directive, Signal, signal, Type } from '@angular/core';
import type { RefresherCustomEvent } from '@ionic/angular';
import { loadOfPage, overtaken } from '../../core/async/latest-load';
import { overlayOfPage } from '../../core/dialogs/overlay-of-page';
import { BackBtnState } from '../../core/navigation/navigation-states';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { containsText } from '../../core/server/domains';
import { FieldList } from '../../core/server/records';
import { readAnew } from '../../shared/changes/read-anew';
import { OfferItemList } from '../cards/offer-item-list';
import { GroupByOption } from '../filter/group-criterion';
import { ListFilter, ListFilterValue } from '../filter/list-quick-filter';
import { OrderByOption } from '../filter/order-criterion';
import { AppListQuery, AppPagedResult } from '../services/catalogue-query';
import { CatalogueRecord } from '../services/catalogue-records';
import { groupRecords, ListDataGroup } from './group-records';

const pageSize = 10;

/** A list page of the catalogue. Subclasses describe one kind of record, and `CatalogueList` is the template. */
@Directive()
export abstract class CatalogueListPage<T extends CatalogueRecord> {
  private readonly overlay = overlayOfPage();

  /** A translation key. */
  abstract readonly title: string;
  abstract readonly filter: Type<ListFilter>;
  abstract readonly cards: Type<OfferItemList<T>>;
  /** The fields that the cards show. */
  protected abstract readonly itemFields: FieldList;
  protected abstract readonly getList: (query: AppListQuery) => Promise<AppPagedResult<T>>;

  /** Hides the filter while the user scrolls down. */
  readonly foldsFilter: boolean = true;
  /** After a search by name or a pull to refresh, later loads show no loading overlay either. */
  protected readonly keepsOverlayHidden: boolean = false;

  readonly have_backButton = signal(!!injectOpeningState<BackBtnState>()?.backbtn);

  readonly datas = signal<readonly T[]>([]);
  readonly isDataGroup = computed(() => !!this.groupField() && this.datas().length > 0);
  /** Without grouping, one group with all records. */
  readonly datasGroup = computed(() =>
    this.isDataGroup() ? groupRecords(this.datas(), this.groupField()!) : [{ key: undefined, list: this.datas() }],
  );
  /** The latest load has succeeded. */
  readonly hasLoadList = signal(false);
  readonly hasMoreData = signal(false);
  private readonly loads = loadOfPage();
  readonly showProblemBox = this.loads.hasFailed;
  readonly isWorking = this.loads.isRunning;

  private filterbyValue: ListFilterValue = { search: '', getConditions: () => ({ query: {}, domain: [] }) };
  /** All pages of a list use the conditions of the first one, even if the default day changes meanwhile. */
  private conditions = this.filterbyValue.getConditions();
  private readonly groupbyValue = signal<GroupByOption | undefined>(undefined);
  private orderbyValue: readonly OrderByOption[] = [];
  /** Undefined while the records are not grouped. */
  protected readonly groupField: Signal<string | undefined> = computed(() => {
    const { value, parameter } = this.groupbyValue() ?? { value: 1 };
    return value > 1 ? parameter : undefined;
  });

  /** The number of pages loaded so far. */
  private page = 0;
  /** The user has returned to the page: the next response replaces all visible records. */
  private isReload = false;
  private hidesOverlay = false;
  private hasOverlay = false;
  /** A load has succeeded, or the user has chosen a filter. */
  private isInUse = false;

  ionViewWillEnter(): void {
    this.isReload = this.page > 0;
    void this.getListData();
  }

  /** The title of a group; undefined if its records have no value in the field. */
  nameOf({ name }: ListDataGroup<T>): string | undefined {
    return name;
  }

  /** Reads the next page, or retries a failed load. */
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
    this.isInUse = true;
    this.clear();
    void this.getListData();
  }

  /** Loads one page. The response of a load that is still running is ignored. */
  private async getListData(isRefresh = false): Promise<void> {
    this.hasLoadList.set(false);
    this.hidesOverlay = isRefresh || !!this.filterbyValue.search || (this.keepsOverlayHidden && this.hidesOverlay);
    this.showOverlay(!this.page && !this.hidesOverlay);

    const answer = await this.loads.run(() => this.requestRecords()).catch(() => null);
    if (answer === overtaken) return;
    this.showOverlay(false);

    if (answer) {
      this.datas.update((datas) => (this.isReload ? answer.items : [...datas, ...answer.items]));
      if (!this.isReload) this.page++;
      this.isReload = false;
      this.isInUse = true;
    }
    this.hasMoreData.set(answer ? answer.hasMoreData : this.page > 0);
    this.hasLoadList.set(!!answer);
  }

  private async requestRecords() {
    if (this.isReload || !this.page) this.conditions = this.filterbyValue.getConditions();
    const { query, domain } = this.conditions;
    const orders = [this.groupField(), ...this.orderbyValue.map(({ orderby }) => orderby)].filter(Boolean);
    const [step, page] = this.isReload ? [this.page * pageSize, 1] : [pageSize, this.page + 1];
    const { items, pager } = await readAnew(this.isReload ? this.datas() : [], () =>
      this.getList({
        ...query,
        fields: { items: this.itemFields, pager: [] },
        search: [...containsText(['name'], this.filterbyValue.search), ...domain],
        step,
        page,
        // Without the id, the server sorts equal records differently for each page, and some never appear. The id isn't
        // sent alone, because it would replace the server's own order.
        sorting: orders.length ? [...orders, 'id'].join() : undefined,
      }),
    );
    return { items, hasMoreData: page < pager.page_count };
  }

  private showOverlay(isShown: boolean): void {
    if (isShown) this.overlay.show(this.isInUse);
    else if (this.hasOverlay) this.overlay.hide();
    this.hasOverlay = isShown;
  }

  private clear(): void {
    this.page = 0;
    this.isReload = false;
    this.datas.set([]);
    this.hasMoreData.set(false);
  }
}

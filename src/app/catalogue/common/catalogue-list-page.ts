import { computed, Directive, Signal, signal, Type } from '@angular/core';
import type { RefresherCustomEvent } from '@ionic/angular';
import { overlayOfPage } from '../../core/dialogs/overlay-of-page';
import { BackBtnState } from '../../core/navigation/navigation-states';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { containsText } from '../../core/server/domains';
import { FieldList } from '../../core/server/records';
import { readAnew } from '../../shared/changes/read-anew';
import { PagedRecords, RecordPages } from '../../shared/loading/paged-records';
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

  private readonly list = new PagedRecords<T>((...pages) => this.read(...pages), {
    loaded: () => {
      this.hasPages.set(true);
      this.isInUse = true;
    },
    // While the user retries, the end of the list shows that it loads, even if the list was complete.
    failed: () => this.list.hasMore.set(this.hasPages()),
  });
  readonly hasMoreData = this.list.hasMore;
  readonly showProblemBox = this.list.hasFailed;
  readonly isWorking = this.list.isLoading;
  /** A load has succeeded since the list was last emptied. */
  private readonly hasPages = signal(false);
  /** The latest load has succeeded. */
  readonly hasLoadList = computed(() => this.hasPages() && !this.isWorking() && !this.showProblemBox());

  readonly isDataGroup = computed(() => !!this.groupField() && this.list.records().length > 0);
  /** Without grouping, one group with all records. */
  readonly datasGroup = computed(() => {
    const list = this.list.records();
    return this.isDataGroup() ? groupRecords(list, this.groupField()!) : [{ key: undefined, list }];
  });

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

  private hidesOverlay = false;
  /** A load has succeeded, or the user has chosen a filter. */
  private isInUse = false;

  ionViewWillEnter(): void {
    void this.load(() => this.list.reload());
  }

  /** The title of a group; undefined if its records have no value in the field. */
  nameOf({ name }: ListDataGroup<T>): string | undefined {
    return name;
  }

  /** Reads the next page, or retries a failed load. */
  readNext(): void {
    if (!this.isWorking()) void this.load(() => (this.showProblemBox() ? this.list.retry() : this.list.readNext()));
  }

  doRefresh({ target }: RefresherCustomEvent): void {
    if (!this.isWorking()) this.startOver(true);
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
    this.startOver();
  }

  private startOver(isRefresh = false): void {
    this.hasPages.set(false);
    void this.load(() => this.list.startOver(), isRefresh);
  }

  private async load(start: () => Promise<void>, isRefresh = false): Promise<void> {
    this.hidesOverlay = isRefresh || !!this.filterbyValue.search || (this.keepsOverlayHidden && this.hidesOverlay);
    if (this.hasPages() || this.hidesOverlay) this.overlay.hide();
    else this.overlay.show(this.isInUse);
    await start();
    // A newer load may have replaced this one.
    if (!this.isWorking()) this.overlay.hide();
  }

  private async read(first: number, last: number, replaced: readonly T[]): Promise<RecordPages<T>> {
    if (first === 1) this.conditions = this.filterbyValue.getConditions();
    const { query, domain } = this.conditions;
    const orders = [this.groupField(), ...this.orderbyValue.map(({ orderby }) => orderby)].filter(Boolean);
    const { items, pager } = await readAnew(replaced, () =>
      this.getList({
        ...query,
        fields: { items: this.itemFields, pager: [] },
        search: [...containsText(['name'], this.filterbyValue.search), ...domain],
        step: pageSize * (last - first + 1),
        page: first,
        // Without the id, the server sorts equal records differently for each page, and some never appear. The id isn't
        // sent alone, because it would replace the server's own order.
        sorting: orders.length ? [...orders, 'id'].join() : undefined,
      }),
    );
    return { items, hasMore: first < pager.page_count };
  }
}

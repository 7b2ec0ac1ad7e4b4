import { computed, DestroyRef, Directive, inject, PipeTransform, signal } from '@angular/core';
import type { RefresherCustomEvent } from '@ionic/angular';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import { Subscription } from 'rxjs';
import { loadOfPage, overtaken } from '../../../core/async/latest-load';
import { LoadingService } from '../../../core/dialogs/loading-service';
import { overlayOfPage } from '../../../core/dialogs/overlay-of-page';
import { PagerState } from '../../../core/navigation/navigation-states';
import { injectOpeningState } from '../../../core/navigation/opening-state';
import { containsText } from '../../../core/server/domains';
import { OdooService } from '../../../core/server/odoo-service';
import { RecordId } from '../../../core/server/record-id';
import { Domain, FieldList } from '../../../core/server/records';
import { UserService } from '../../../core/session/user-service';
import { ListFilterOption, ListGroupOption, ListOrderOption } from '../../../shared/toolbars/list-toolbar-component';
import { ListSum, showFigure, sumUp } from './list-sums';
import { RecordCardData } from './record-card';
import { ListedRecord, ListGroupRow, ReadRecords, RecordList } from './record-list';

const noGroups: ListGroupOption = { name: 'COMUN_GROUPSBY_NONE', parameter: '-', fields: [] };
const allRecords: ListFilterOption = { name: 'COMUN_ALL', domain: [] };

/** A list page of the back office. Subclasses describe one kind of record, and `BackOfficeList` is the template. */
@Directive()
export abstract class BackOfficeListPage<T extends ListedRecord, State = unknown> {
  protected readonly odoo = inject(OdooService);
  private readonly users = inject(UserService);
  private readonly loading = inject(LoadingService);
  private readonly overlay = overlayOfPage();
  protected readonly navController = inject(NavController);
  protected readonly translate = inject(TranslateService);

  /** A translation key. */
  abstract readonly title: string;
  protected abstract readonly model: string;
  /** The fields that the cards show. */
  protected abstract readonly fields: FieldList;
  /** A search finds records with each word of the text in at least one of these fields. */
  protected readonly searchFields: readonly string[] = ['name'];
  /** Shorter search texts are ignored. */
  protected readonly shortestSearch: number = 2;
  readonly sums: readonly ListSum[] = [];
  /** Translates the codes of a field into group titles. */
  protected readonly groupLabels: Readonly<Record<string, PipeTransform>> = {};
  /** Sorts the groups by the chosen order; otherwise the server's default order applies. */
  protected readonly ordersGroups: boolean = true;
  // The routes of a record's view and form, without the id, and of the form for a new record.
  protected abstract readonly viewRoute: string;
  readonly editRoute?: string;
  readonly addRoute?: string;
  /** Further navigation state for the view of a record. */
  protected readonly viewState: object = {};
  /** Whether the cards have an edit button. Without an `editRoute` it opens the view. */
  readonly canEdit: (list: RecordList<T>) => boolean = () => !!this.editRoute;

  protected readonly state = injectOpeningState<State>();

  /** The records of the list, for the signed-in user. Called at each load; some lists need a request for this. */
  protected abstract domain(uid: number): Domain | Promise<Domain>;
  abstract card(record: T): RecordCardData;
  /** The request context for reading records. */
  protected context(): Record<string, unknown> {
    return {};
  }
  /** Replaces `context` while the user searches. */
  protected searchContext(): Record<string, unknown> {
    return {};
  }
  // Options for the user, besides "all records" and "no groups". The first order is the default. A list without orders
  // has no toolbar and does not count its records.
  protected orders?(): ListOrderOption[];
  protected filters?(uid: number): ListFilterOption[];
  protected groups?(): ListGroupOption[];

  readonly searchText = signal('');
  /** Without the space that phone keyboards add after a word. */
  private readonly searched = computed(() => this.searchText().trim());
  private readonly isSearching = computed(() => this.searched().length >= this.shortestSearch);
  readonly orderbyList = signal<readonly ListOrderOption[]>([]);
  readonly filterbyList = signal<readonly ListFilterOption[]>([]);
  readonly groupbyList = signal<readonly ListGroupOption[]>([]);
  /** The place of each chosen option in its list, since the options are made anew at each load. */
  private readonly choices = signal({ order: 0, filter: 0, group: 0 });
  readonly orderbyValue = computed<ListOrderOption | undefined>(() => this.orderbyList()[this.choices().order]);
  readonly filterbyValue = computed(() => this.filterbyList()[this.choices().filter]);
  readonly groupbyValue = computed(() => this.groupbyList()[this.choices().group]);

  /** One list for each group, or a single list without grouping. Undefined while the groups load or after a failure. */
  readonly lists = signal<readonly RecordList<T>[] | undefined>(undefined);
  readonly hasFailed = signal(false);
  /** The single list without grouping. */
  readonly plainList = computed(() => this.lists()?.find((list) => !list.group));
  /** The domain of the latest load. */
  readonly currentDomain = signal<Domain | undefined>(undefined);
  /** The domain of the visible records; undefined while they load or after a failure. */
  readonly shownDomain = computed(() => {
    const list = this.plainList();
    return this.lists() && !list?.isLoading() && !list?.hasFailed() ? this.currentDomain() : undefined;
  });
  /** Loading has failed and no records are known, so that there are no sums to show. */
  readonly hasNothing = computed(() => {
    const list = this.plainList();
    return list ? list.hasFailed() && !list.datas().length : this.hasFailed() && !this.lists();
  });
  readonly figures = computed(() => this.sums.map((sum) => showFigure(sum, this.getFigure(sum))));
  /** The means over all groups, as a single record: they do not follow from the means of the groups. */
  private readonly groupedMeans = signal<readonly object[] | undefined>(undefined);

  private readonly loads = loadOfPage();
  /** The user has searched, or chosen a filter, for example. */
  private isInUse = false;
  private login?: Subscription;

  constructor() {
    // Ionic does not call `ionViewWillLeave` when the login page replaces this page.
    inject(DestroyRef).onDestroy(() => this.login?.unsubscribe());
  }

  ionViewWillEnter(): void {
    this.setOptions();
    void (this.lists() ? this.load(this.lists()) : this.initLoadData());
    this.login?.unsubscribe();
    // Retries when the user is signed in later, for example from the menu.
    this.login = this.users.getUserState().subscribe((signedIn) => {
      if (signedIn && this.hasFailed()) void this.initLoadData();
    });
  }

  ionViewWillLeave(): void {
    this.login?.unsubscribe();
  }

  /** Reloads the list with what the user has just chosen. Subclasses also have options that are not in `choices`. */
  onChangeList(choice: Partial<ReturnType<typeof this.choices>> = {}): void {
    this.isInUse = true;
    this.choices.update((choices) => ({ ...choices, ...choice }));
    void this.initLoadData();
  }

  /** The search bar emits a cleared text twice: at once, and after the pause that follows typing. */
  doSearch(text: string): void {
    const searched = this.searched();
    this.searchText.set(text);
    if (this.searched() === searched) return;
    this.isInUse = true;
    void this.load();
  }

  doRefresh({ target }: RefresherCustomEvent): void {
    void this.load();
    setTimeout(() => target.complete(), 2000);
  }

  async initLoadData(): Promise<void> {
    this.overlay.show(this.isInUse);
    await this.load();
    this.overlay.hide();
  }

  /**
   * Reloads everything with the current choices, and ignores the results of earlier loads. The lists in `shown` stay
   * visible meanwhile, and as many of their records are read again.
   */
  async load(shown: readonly RecordList<T>[] = []): Promise<void> {
    this.hasFailed.set(false);
    // Signs the user in first if the app was started offline.
    const isSignedIn = await this.loads.run(() => this.users.initializeUser());
    if (isSignedIn === overtaken) return;
    if (!isSignedIn) return this.fail();
    this.setOptions();
    let domain: Domain | typeof overtaken;
    try {
      domain = await this.loads.run(() => this.getDomain());
    } catch (error) {
      this.fail();
      return this.loading.showError(error);
    }
    if (domain === overtaken) return;
    this.currentDomain.set(domain);
    if (this.groupbyValue() !== noGroups) return this.getListReadGroup(domain, shown);
    const list = this.newList(domain);
    this.lists.set([list]);
    await (shown.length ? list.replace(shown[0]) : list.toggle());
  }

  private fail(): void {
    this.lists.set(undefined);
    this.hasFailed.set(true);
  }

  private async getDomain(): Promise<Domain> {
    const domain = [...(await this.domain(this.getUid())), ...this.filterbyValue().domain];
    if (!this.isSearching()) return domain;
    return [...domain, ...containsText(this.searchFields.flatMap(toSearched), this.searched())];
  }

  private getContext(): Record<string, unknown> {
    return this.isSearching() ? this.searchContext() : this.context();
  }

  private async getListReadGroup(domain: Domain, shown: readonly RecordList<T>[]): Promise<void> {
    if (!shown.length) {
      this.lists.set(undefined);
      this.groupedMeans.set(undefined);
    }
    const { parameter, fields } = this.groupbyValue();
    const sums = this.sums.map(({ field }) => field);
    const kwargs = {
      groupby: [parameter],
      fields: [...fields, ...sums],
      domain,
      // Otherwise, Odoo reads all fields of each client in order to name the groups.
      context: { ...this.getContext(), prefetch_fields: false },
      offset: 0,
      lazy: true,
      limit: false,
      orderby: this.ordersGroups && this.getGroupOrder([parameter, ...sums]),
    };
    try {
      const rows = await this.loads.run(() => this.odoo.readGroup4List<ListGroupRow>(this.model, [], kwargs));
      if (rows === overtaken) return;
      // The server only sorts months from the oldest on.
      const isByMonth = parameter.endsWith(':month');
      if (isByMonth && this.orderbyValue()!.orderby === parameter.replace(':month', ' DESC')) rows.reverse();
      const lists = rows.map((row) => this.newList(row.__domain, row));
      this.lists.set(lists);
      const shownByValue = new Map(shown.map((list) => [valueOf(list.group!, parameter), list]));
      for (const list of lists) {
        const earlier = shownByValue.get(valueOf(list.group!, parameter));
        if (earlier) void list.replace(earlier);
      }
    } catch {
      this.hasFailed.set(true);
      return this.loading.showError();
    }
    const means = this.sums.filter(({ isMean }) => isMean);
    void this.loads.run(
      () => this.readTotals(domain, means),
      (totals) => this.groupedMeans.set(totals),
    );
  }

  /** The chosen order if it uses one of these fields. With any other field, the server would not sort the groups. */
  private getGroupOrder(fields: readonly string[]): string | false {
    const { orderby } = this.orderbyValue()!;
    return fields.includes(orderby.split(' ')[0]) && orderby;
  }

  private newList(domain: Domain, group?: ListGroupRow): RecordList<T> {
    const chosen = this.orderbyValue();
    // Without the id, the server may sort equal records differently for each page, and so skip or repeat some.
    const order = chosen ? `${chosen.orderby},id${chosen.orderby.endsWith(' DESC') ? ' DESC' : ''}` : '';
    const read: ReadRecords = (fields, offset, limit) =>
      this.odoo.searchRead4List(this.model, domain, fields, this.getContext(), order, offset, limit);
    const all = {
      ids: (limit: number) =>
        this.odoo.callList<RecordId>(this.model, 'search', [domain], { limit, order, context: this.getContext() }),
      totals: () => this.readTotals(domain, group ? [] : this.sums),
    };
    return new RecordList<T>(read, this.fields, chosen && all, group);
  }

  /** Reads totals and means over all records of a domain, as a single record. It lacks those that fail to load. */
  private async readTotals(domain: Domain, sums: readonly ListSum[]): Promise<object[]> {
    const read = (matching: Domain, fields: readonly string[]) => {
      const kwargs = { fields, groupby: [], context: this.getContext() };
      return this.odoo.callList<object>(this.model, 'read_group', [matching], kwargs).catch(() => []);
    };
    const totals = sums.filter(({ isMean }) => !isMean).map(({ field }) => field);
    const means = sums.filter(({ isMean }) => isMean).map(({ field }) => field);
    const rows = await Promise.all([
      totals.length ? read(domain, totals) : [],
      ...means.map((field) => read([...domain, [field, '>', 0]], [field])),
    ]);
    return [Object.assign({}, ...rows.flat())];
  }

  /** Called at each load, since the options depend on the language, the user and the current day. */
  private setOptions(): void {
    this.orderbyList.set(this.orders?.() ?? []);
    this.filterbyList.set([allRecords, ...(this.filters?.(this.getUid()) ?? [])]);
    this.groupbyList.set([noGroups, ...(this.groups?.() ?? [])]);
  }

  private getUid(): number {
    return this.odoo.getContext().uid!;
  }

  /** A total or mean over all matching records. Undefined until it has loaded, or if the server can't sum up the field. */
  private getFigure(sum: ListSum): number | undefined {
    const list = this.plainList();
    const groups = this.lists()?.map(({ group }) => group!);
    const records = list ? list.summed() : sum.isMean ? this.groupedMeans() : groups;
    return records?.every((record) => sum.field in record) ? sumUp(sum, records) : undefined;
  }

  /** Ascending and descending order by a text. */
  protected fromAToZ(label: string, field: string): ListOrderOption[] {
    const name = (direction: string) => this.translate.instant(label) + this.translate.instant(direction);
    return [
      { name: name('COMUN_ORDER_AZ'), orderby: `${field} ASC` },
      { name: name('COMUN_ORDER_ZA'), orderby: `${field} DESC` },
    ];
  }

  /** Descending and ascending order by an amount. */
  protected byTotal(field: string): ListOrderOption[] {
    const name = (amount: string) => this.translate.instant(amount) + this.translate.instant('COMUN_TOTAL');
    return [
      { name: name('COMUN_ORDER_MORE'), orderby: `${field} DESC` },
      { name: name('COMUN_ORDER_LESS'), orderby: `${field} ASC` },
    ];
  }

  /** The common value of a group's records, translated if it is a code. */
  getTitle(group: ListGroupRow): unknown {
    const { parameter } = this.groupbyValue();
    const value = group[parameter];
    return value && this.groupLabels[parameter] ? this.groupLabels[parameter].transform(value) : value;
  }

  /** The totals of one group. */
  getFigures(group: ListGroupRow): string[] {
    return this.sums.map((sum) => showFigure(sum, sumUp(sum, [group])));
  }

  onClickView(id: RecordId, list: RecordList<T>): void {
    // A getter, so that the pager counts all records as soon as their ids have loaded.
    const state: PagerState<RecordId> = {
      ...this.viewState,
      get itemsPages() {
        return list.ids() ?? list.datas().map((record) => record.id);
      },
    };
    void this.navController.navigateForward([this.viewRoute, id], { state });
  }

  onClickEdit(id: RecordId): void {
    void this.navController.navigateForward([this.editRoute, id]);
  }

  onClick_Add(): void {
    void this.navController.navigateForward(this.addRoute!);
  }
}

/**
 * Replaces a partner by the fields in which Odoo looks for its name. If a text is compared with the partner itself, Odoo
 * finds the same records, but computes the names of thousands of partners, which takes seconds.
 */
const toSearched = (field: string): string | string[] =>
  ['partner_id', 'customer_id'].includes(field)
    ? ['display_name', 'email', 'ref'].map((own) => `${field}.${own}`)
    : field;

/** The value that identifies a group. For a pair this is the id, since the name may change. */
const valueOf = (group: ListGroupRow, parameter: string): unknown => [group[parameter]].flat()[0];

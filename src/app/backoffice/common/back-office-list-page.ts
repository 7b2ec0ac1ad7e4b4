import { computed, DestroyRef, Directive, inject, PipeTransform, signal } from '@angular/core';
import type { RefresherCustomEvent } from '@ionic/angular';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import { Subscription } from 'rxjs';
import { LoadingService } from '../../core/dialogs/loading-service';
import { LatestLoad, overtaken } from '../../core/lists/latest-load';
import { ListPager } from '../../core/lists/list-pager';
import { PagerState } from '../../core/navigation/navigation-states';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { OdooService } from '../../core/server/odoo-service';
import { Domain, FieldList } from '../../core/server/records';
import { UserService } from '../../core/session/user-service';
import { ListFilterOption, ListGroupOption, ListOrderOption } from '../../shared/list-toolbar-component';
import { ToolbarOption } from '../../shared/toolbar-choice';
import { ListSum, showFigure, sumUp } from './list-sums';
import { RecordCardData } from './record-card';
import { ListedRecord, ListGroupRow, RecordList } from './record-list';

const noGroups: ListGroupOption = { value: 1, name: 'COMUN_GROUPSBY_NONE', parameter: '-', fields: [] };
const allRecords: ListFilterOption = { value: 1, name: 'COMUN_ALL', domain: [] };

/** A list of the back office: each member tells what is special about its records, `BackOfficeList` draws it. */
@Directive()
export abstract class BackOfficeListPage<T extends ListedRecord, State = unknown> {
  protected readonly odoo = inject(OdooService);
  private readonly users = inject(UserService);
  private readonly loading = inject(LoadingService);
  protected readonly navController = inject(NavController);
  protected readonly translate = inject(TranslateService);

  /** A translation key. */
  abstract readonly title: string;
  protected abstract readonly model: string;
  /** What the cards read of a record. */
  protected abstract readonly fields: FieldList;
  /** A search finds what it is in one of them. */
  protected readonly searchFields: readonly string[] = ['name'];
  /** How many letters a search takes. */
  protected readonly shortestSearch: number = 2;
  readonly sums: readonly ListSum[] = [];
  /** What turns the codes of a field into words, where records are grouped by it. */
  protected readonly groupLabels: Readonly<Record<string, PipeTransform>> = {};
  /** Whether groups follow the chosen order; else the server's own. */
  protected readonly ordersGroups: boolean = true;
  /** The addresses of a record's view and form, without its id, and of the form for a new one. */
  protected abstract readonly viewRoute: string;
  readonly editRoute?: string;
  readonly addRoute?: string;
  /** Whether the records of a list have a pencil; without a form it opens the view. */
  readonly canEdit: (list: RecordList<T>) => boolean = () => !!this.editRoute;

  /** What the navigation that has opened the page brings along. */
  protected readonly state = injectOpeningState<State>();

  /** Which records the list is about, for the user who is signed in; asked at each load. Some lists ask the server. */
  protected abstract domain(uid: number): Domain | Promise<Domain>;
  abstract card(record: T): RecordCardData;
  /** What the server is told when it is asked for records, and what while a search holds. */
  protected context(): Record<string, unknown> {
    return {};
  }
  protected searchContext(): Record<string, unknown> {
    return {};
  }
  // What the user can choose beside all records and no groups; the first order holds at first. A list without orders has
  // no toolbar, and does not count its records.
  protected orders?(): ListOrderOption[];
  protected filters?(uid: number): ListFilterOption[];
  protected groups?(): ListGroupOption[];

  readonly searchText = signal('');
  /** Phones add a blank behind a word. */
  private readonly searched = computed(() => this.searchText().trim());
  private readonly isSearching = computed(() => this.searched().length >= this.shortestSearch);
  readonly orderbyList = signal<readonly ListOrderOption[]>([]);
  readonly filterbyList = signal<readonly ListFilterOption[]>([]);
  readonly groupbyList = signal<readonly ListGroupOption[]>([]);
  /** The values of what is chosen. */
  private readonly choices = signal({ order: 0, filter: 0, group: 0 });
  readonly orderbyValue = computed<ListOrderOption | undefined>(() => find(this.orderbyList(), this.choices().order));
  readonly filterbyValue = computed(() => find(this.filterbyList(), this.choices().filter));
  readonly groupbyValue = computed(() => find(this.groupbyList(), this.choices().group));

  /** The groups, or all records as one; undefined while there is nothing to show. */
  readonly lists = signal<readonly RecordList<T>[] | undefined>(undefined);
  readonly hasFailed = signal(false);
  /** The records while they are not grouped. */
  readonly plainList = computed(() => this.lists()?.find((list) => !list.group));
  /** Which records are asked for, told anew at each load. */
  readonly askedDomain = signal<Domain | undefined>(undefined);
  /** The same once they have been read. */
  readonly shownDomain = computed(() => {
    const list = this.plainList();
    return this.lists() && !list?.isLoading() && !list?.hasFailed() ? this.askedDomain() : undefined;
  });
  /** Nothing could be read, and there is nothing to sum up. */
  readonly hasNothing = computed(() => {
    const list = this.plainList();
    return list ? list.hasFailed() && !list.matches().length : this.hasFailed() && !this.lists();
  });
  readonly figures = computed(() => this.sums.map((sum) => showFigure(sum, this.getFigure(sum))));
  /** Of all groups together, for what their own figures cannot be summed up to. */
  private readonly groupedRecords = signal<readonly ListedRecord[] | undefined>(undefined);

  private readonly loads = new LatestLoad();
  private login?: Subscription;

  constructor() {
    // The kit doesn't tell a page that the login page has taken its place.
    inject(DestroyRef).onDestroy(() => this.login?.unsubscribe());
  }

  ionViewWillEnter(): void {
    this.setOptions();
    void (this.lists() ? this.load(this.lists()) : this.initLoadData());
    // Who could not be signed in may be later, by the menu for instance.
    this.login = this.users.getUserState().subscribe((signedIn) => {
      if (signedIn && this.hasFailed()) void this.initLoadData();
    });
  }

  ionViewWillLeave(): void {
    this.login?.unsubscribe();
  }

  onChangeList(choice: Partial<ReturnType<typeof this.choices>>): void {
    this.choices.update((choices) => ({ ...choices, ...choice }));
    void this.initLoadData();
  }

  /** The search bar tells a cleared text twice: at once, and after the pause that follows all typing. */
  doSearch(text: string): void {
    const searched = this.searched();
    this.searchText.set(text);
    if (this.searched() !== searched) void this.load();
  }

  doRefresh({ target }: RefresherCustomEvent): void {
    void this.load();
    setTimeout(() => target.complete(), 2000);
  }

  async initLoadData(): Promise<void> {
    void this.loading.show();
    await this.load();
    void this.loading.hide();
  }

  /**
   * Reads everything anew, with what is chosen now. What an earlier load still brings belongs to no list any more.
   * Whoever comes back finds the lists `shown` before, and the same records of them are read.
   */
  async load(shown: readonly RecordList<T>[] = []): Promise<void> {
    this.hasFailed.set(false);
    // Who started without the server is signed in first.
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
    this.askedDomain.set(domain);
    if (this.groupbyValue() !== noGroups) return this.getListReadGroup(domain, shown);
    const list = this.newList(domain, this.sums);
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
    const found = this.searchFields.map((field): Domain[number] => [field, 'ilike', this.searched()]);
    return [...domain, ...found.slice(1).map(() => '|'), ...found];
  }

  private getContext(): Record<string, unknown> {
    return this.isSearching() ? this.searchContext() : this.context();
  }

  private async getListReadGroup(domain: Domain, shown: readonly RecordList<T>[]): Promise<void> {
    if (!shown.length) {
      this.lists.set(undefined);
      this.groupedRecords.set(undefined);
    }
    const { parameter, fields } = this.groupbyValue();
    const sums = this.sums.map(({ field }) => field);
    const kwargs = {
      groupby: [parameter],
      fields: [...fields, ...sums],
      domain,
      context: this.getContext(),
      offset: 0,
      lazy: true,
      limit: false,
      orderby: this.ordersGroups && this.orderbyValue()!.orderby,
    };
    try {
      const rows = await this.loads.run(() => this.odoo.readGroup4List<ListGroupRow>(this.model, [], kwargs));
      if (rows === overtaken) return;
      const lists = rows.map((row) => this.newList(row.__domain, [], row));
      this.lists.set(lists);
      for (const list of lists) {
        const earlier = shown.find(({ group }) => valueOf(group!, parameter) === valueOf(list.group!, parameter));
        if (earlier) void list.replace(earlier);
      }
    } catch {
      this.hasFailed.set(true);
      return this.loading.showError();
    }
    if (!this.sums.some(({ isMean }) => isMean)) return;
    const read = () => this.odoo.searchRead4List<ListedRecord>(this.model, domain, sums, this.getContext(), '', 0, 0);
    // Without it the mean is not told.
    const all = await this.loads.run(read).catch(() => undefined);
    if (all !== overtaken) this.groupedRecords.set(all?.records);
  }

  private newList(domain: Domain, sums: readonly ListSum[], group?: ListGroupRow): RecordList<T> {
    const order = this.orderbyValue();
    return new RecordList<T>(
      (fields, offset, limit) =>
        this.odoo.searchRead4List(this.model, domain, fields, this.getContext(), order?.orderby ?? '', offset, limit),
      this.fields,
      order && ['id', ...sums.map(({ field }) => field)],
      group,
    );
  }

  /** In the language of the moment; filters may tell of the user or of today. */
  private setOptions(): void {
    this.orderbyList.set(this.orders?.() ?? []);
    this.filterbyList.set([allRecords, ...(this.filters?.(this.getUid()) ?? [])]);
    this.groupbyList.set([noGroups, ...(this.groups?.() ?? [])]);
  }

  private getUid(): number {
    return this.odoo.getContext().uid!;
  }

  /** A figure over all records that match; a mean over groups is undefined until they are there. */
  private getFigure(sum: ListSum): number | undefined {
    const groups = this.lists()?.map(({ group }) => group!) ?? [];
    const records = this.plainList()?.matches() ?? (sum.isMean ? this.groupedRecords() : groups);
    return records && sumUp(sum, records);
  }

  /** Two orders by a text. */
  protected fromAToZ(value: number, label: string, field: string): ListOrderOption[] {
    const name = (direction: string) => this.translate.instant(label) + this.translate.instant(direction);
    return [
      { value, name: name('COMUN_ORDER_AZ'), orderby: `${field} ASC` },
      { value: value + 1, name: name('COMUN_ORDER_ZA'), orderby: `${field} DESC` },
    ];
  }

  /** Two orders by an amount. */
  protected byTotal(value: number, field: string): ListOrderOption[] {
    const name = (amount: string) => this.translate.instant(amount) + this.translate.instant('COMUN_TOTAL');
    return [
      { value, name: name('COMUN_ORDER_MORE'), orderby: `${field} DESC` },
      { value: value + 1, name: name('COMUN_ORDER_LESS'), orderby: `${field} ASC` },
    ];
  }

  /** What the records of a group have in common. */
  getTitle(group: ListGroupRow): unknown {
    const { parameter } = this.groupbyValue();
    const value = group[parameter];
    return value && this.groupLabels[parameter] ? this.groupLabels[parameter].transform(value) : value;
  }

  /** The figures of one group. */
  getFigures(group: ListGroupRow): string[] {
    return this.sums.map((sum) => showFigure(sum, sumUp(sum, [group])));
  }

  onClickView(id: number, { matches }: RecordList<T>): void {
    const state: PagerState = { itemsPages: ListPager.getListofPages(matches()) };
    void this.navController.navigateForward(`${this.viewRoute}/${id}`, { state });
  }

  onClickEdit(id: number): void {
    void this.navController.navigateForward(`${this.editRoute}/${id}`);
  }

  onClick_Add(): void {
    void this.navController.navigateForward(this.addRoute!);
  }
}

/** Of a pair its id: the name may change. */
const valueOf = (group: ListGroupRow, parameter: string): unknown => [group[parameter]].flat()[0];

const find = <Option extends ToolbarOption>(options: readonly Option[], value: number): Option =>
  options.find((option) => option.value === value) ?? options[0];

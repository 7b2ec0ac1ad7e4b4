import { computed, DestroyRef, Directive, inject, linkedSignal, signal, Signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { CommunityMemberService } from '../../../communication/common/community-member-service';
import { loadOfPage, overtaken } from '../../../core/async/latest-load';
import { LoadingService } from '../../../core/dialogs/loading-service';
import { overlayOfPage } from '../../../core/dialogs/overlay-of-page';
import { RecordGone, UserText } from '../../../core/dialogs/user-text';
import { showDate } from '../../../core/language/show-date';
import { NavigationHistoryService } from '../../../core/navigation/navigation-history-service';
import { PagerState } from '../../../core/navigation/navigation-states';
import { injectOpeningState } from '../../../core/navigation/opening-state';
import { OdooService } from '../../../core/server/odoo-service';
import { RecordId, toRecordId } from '../../../core/server/record-id';
import { FieldList, Many2onePair } from '../../../core/server/records';
import { isRolledBack, unlessRefused } from '../../../core/server/server-error';
import { toIds } from '../../../form/form-values';
import { Placeholder } from '../../../shared/pictures/fallback-picture';
import { Badge, RecordRow } from '../../../shared/records/record-rows';
import { ViewToolbarButton } from '../../../shared/toolbars/view-toolbar-component';
import { LeadTag } from '../server/crm-data-service';
import { pairRow } from './pair-row';
import { RecordAction } from './record-actions';
import { RecordChanges } from './record-changes';

export interface ViewedRecord<Id extends RecordId = number> {
  id: Id;
  name?: string | false;
  message_ids?: number[];
}

/** A further tab. The page projects its content into `app-back-office-view`. */
export interface ViewTab {
  value: string;
  /** A translation key. */
  label: string;
}

/** An amount below the lines of a document. The last one is the sum of the others. */
export interface DocumentTotal {
  /** A translation key. */
  label: string;
  amount: number;
}

/** The content above the tabs. */
export interface RecordHead {
  /** False for records without a name, such as some drafts. */
  title: string | false;
  picture?: string;
  /** Shown when the picture fails to load; a person by default. */
  placeholder?: Placeholder;
  badge?: Badge;
  fact?: { icon: string; text: string };
}

/** The error for a change that was not made because the record is no longer as the user has seen it. */
const changedMeanwhile = new UserText('CRM_CHANGED_MEANWHILE');

/** The view of a back-office record. Subclasses describe one kind of record, and `BackOfficeView` is the template. */
@Directive()
export abstract class BackOfficeViewPage<T extends ViewedRecord<RecordId>> {
  protected readonly odoo = inject(OdooService);
  protected readonly loading = inject(LoadingService);
  protected readonly navController = inject(NavController);
  protected readonly nav = inject(NavigationHistoryService);
  private readonly getDataCommunity = inject(CommunityMemberService);
  private readonly overlay = overlayOfPage();
  private readonly routeId = toRecordId(inject(ActivatedRoute).snapshot.params['id']);
  private readonly reads = loadOfPage();
  private readonly changes = inject(RecordChanges);
  private readonly destroyRef = inject(DestroyRef);
  private readonly opening = injectOpeningState<PagerState<RecordId>>();

  /** A translation key. */
  abstract readonly title: string;
  abstract readonly VIEW_MODEL: string;
  /** With "message_ids" among them, the view has a tab for the messages about the record. */
  protected abstract readonly VIEW_FIELDS: FieldList;
  /** The request context for reading the record. */
  protected readonly VIEW_CONTEXT?: Record<string, unknown>;
  /** Fields that decide which changes make sense. The view must read them too. */
  protected readonly decisiveFields: readonly string[] = ['state'];
  /** The route of the record's form, without the id. */
  readonly editRoute?: string;

  /** The id of the visible record, or of the record that is loading. */
  readonly id = signal(this.routeId);
  readonly data = signal<T | undefined>(undefined);
  /** The ids of the list that the view was opened from; while they load, those of its loaded records. */
  readonly pages = linkedSignal(() => this.opening?.itemsPages);
  /** The tab that the user has chosen, and its place in the row of tabs. */
  private readonly chosenTab = signal({ value: 'info', place: 0 });
  readonly shownTabs = computed((): ViewTab[] => {
    const record = this.data();
    return [
      { value: 'info', label: 'COMUN_INFO' },
      ...((record && this.moreTabs?.(record)) ?? []),
      ...(this.VIEW_FIELDS.includes('message_ids') ? [{ value: 'msg', label: 'MESSENGE_MAIL_TITLE' }] : []),
    ];
  });
  /** The selected tab. For a record without the chosen tab, this is the one at the same place, or else the last one. */
  readonly tabs = computed(() => {
    const { value, place } = this.chosenTab();
    const values = this.shownTabs().map((tab) => tab.value);
    return values.includes(value) ? value : (values[place] ?? values.at(-1)!);
  });
  /** Why the record could not be read or changed; undefined after a success. */
  readonly error = signal<unknown>(undefined);
  /** The record was changed after it was read. If the next read fails, the old state would mislead, and is hidden. */
  protected isOutdated = false;
  /** Whether the form has been open since the record was read. */
  private readonly wasInForm = signal(false);
  /**
   * Locks the buttons while a change of the visible record is running, perhaps started on a page that has been closed, and
   * while the record is read again after an edit: the page still shows the old values.
   */
  readonly isLocked = computed(() => {
    const id = this.data()?.id ?? this.id();
    return !!this.changes.of(this.keyOf(id)) || (this.wasInForm() && this.reads.isRunning() && id === this.id());
  });
  readonly foot_buttons = computed(() => this.set_buttons?.());
  readonly shownHead = computed(() => {
    const record = this.data();
    return record && this.head(record);
  });
  readonly infoActions = computed(() => {
    const record = this.data();
    return record && this.actions?.(record);
  });
  readonly infoRows = computed(() => {
    const record = this.data();
    return record ? this.rows(record) : [];
  });
  readonly shownTotals = computed(() => {
    const record = this.data();
    return record && this.tabs() === 'product' ? this.totals?.(record) : undefined;
  });

  /** The buttons for actions on the visible record. Views without this method have no toolbar. */
  protected set_buttons?(): ViewToolbarButton[];

  protected head(record: T): RecordHead {
    return { title: record.name ?? '' };
  }

  /** The tabs between the information and the messages. */
  protected moreTabs?(record: T): ViewTab[];

  /** The totals of a document, shown below its lines in the tab "product". */
  protected totals?(record: T): DocumentTotal[];

  /** Buttons that open related records. */
  protected actions?(record: T): RecordAction[];

  protected abstract rows(record: T): RecordRow[];

  /** Returns the record with its related records. */
  protected getIds?(record: T): Promise<T>;

  /** Loads the record at each visit, since it may have been changed on another page. */
  ionViewWillEnter(): void {
    void this.updateData();
  }

  async updateData(id = this.id()): Promise<void> {
    if (this.destroyRef.destroyed) return;
    this.id.set(id);
    this.error.set(undefined);
    void this.changes.of(this.keyOf(id))?.then(() => this.readAgain(id));
    this.overlay.show();
    try {
      const record = await this.reads.run(() => this.read(id));
      // The newer read hides the overlay.
      if (record === overtaken) return;
      this.data.set(record);
      this.wasInForm.set(false);
      this.isOutdated = false;
      this.overlay.hide();
    } catch (error) {
      const shown = this.data()?.id ?? id;
      this.id.set(shown);
      // The pager skips a deleted record from now on.
      if (error instanceof RecordGone && shown !== id) this.pages.update((ids) => ids?.filter((other) => other !== id));
      if (this.isOutdated) this.data.set(undefined);
      return this.fail(error);
    }
    await this.complete();
  }

  selectTab(value: string): void {
    this.chosenTab.set({ value, place: this.shownTabs().findIndex((tab) => tab.value === value) });
  }

  onClickEdit({ id }: T): void {
    this.stay();
    this.wasInForm.set(true);
    void this.navController.navigateForward([this.editRoute, id]);
  }

  /** Stops loading another record: the user has pressed a button for the visible one. */
  stay(): void {
    const id = this.data()?.id;
    if (!id || id === this.id()) return;
    this.reads.drop();
    this.id.set(id);
  }

  /** Runs a change of the visible record, then reads it again. */
  protected async change(record: T, work: () => Promise<unknown>): Promise<void> {
    if (await this.loading.succeeds(() => this.track(record, work))) await this.updateData();
  }

  /**
   * Runs and registers a change, and settles like it. `record` is what the user has seen: if somebody has changed it
   * since, the change may do harm, such as cancel a confirmed sale. It is then left out, and the record is read again.
   * If the request fails but the server has not refused the change, it may have been made. The record is then hidden
   * until it is read again.
   */
  protected async track<Answer>(record: T, change: () => Promise<Answer>): Promise<Answer> {
    const running = this.checkState(record).then(change);
    this.changes.add(this.keyOf(record.id), running);
    try {
      const answer = await running;
      this.isOutdated = true;
      return answer;
    } catch (error) {
      if (!isRolledBack(error) && this.data()?.id === record.id) {
        this.error.set(error);
        this.data.set(undefined);
        if (error === changedMeanwhile) void this.updateData();
      }
      throw error;
    }
  }

  /** Rejects if somebody has changed or deleted the record since it was read. */
  private async checkState(record: T): Promise<void> {
    const { VIEW_MODEL, VIEW_CONTEXT, decisiveFields } = this;
    const read = this.odoo.read<T>(VIEW_MODEL, [record.id], decisiveFields, false, VIEW_CONTEXT);
    const [current] = await unlessRefused(read, [record]);
    if (!current) throw new RecordGone();
    // The server may return the ids of a list in another order each time.
    const valueOf = (of: T, field: string) => [toIds(of[field as keyof T])].flat().sort();
    const stateOf = (of: T) => JSON.stringify(decisiveFields.map((field) => valueOf(of, field)));
    if (stateOf(current) !== stateOf(record)) throw changedMeanwhile;
  }

  /** Opens a list of related records. The record in the address keeps Ionic from reusing the page of another list. */
  protected openList<State extends object>(route: string, state: State): void {
    const of = this.keyOf(this.data()!.id);
    void this.navController.navigateForward([route, { of }], { state });
  }

  /** A row with the name of another record. A tap opens its view; `route` lacks the id. */
  protected linkRow(label: string, pair: Many2onePair | false, route: string): RecordRow {
    return pairRow(label, pair, (id) => this.navController.navigateForward(`${route}/${id}`));
  }

  protected timeRow(label: string, time: string | false): RecordRow {
    return { label, value: showDate(time, 'DD/MM/YYYY HH:mm:ss') };
  }

  protected clientRow(client: Many2onePair | false): RecordRow {
    return this.linkRow('CRM_COMUN_CLIENT', client, '/app/sales/client-view');
  }

  /** A row with the name of a staff member. A tap opens the profile. */
  protected userRow(user: Many2onePair | false, label = 'CRM_COMUN_SALEPERSON'): RecordRow {
    return pairRow(label, user, (id) => this.getDataCommunity.openItemViewFromUserId(id));
  }

  /** `awaited` is the number of tags that are still loading. */
  protected tagsRow(tags: readonly Pick<LeadTag, 'display_name' | 'color'>[] = [], awaited = 0): RecordRow {
    const badges = tags.map(({ display_name, color }) => ({ text: display_name, style: `badgeColor${color}` }));
    return { label: 'CRM_COMUN_TAGS', badges, awaited };
  }

  private keyOf(id?: RecordId): string {
    return `${this.VIEW_MODEL},${id}`;
  }

  /** Called when a running change has ended: the record may have been read before that change. */
  private async readAgain(id: RecordId): Promise<void> {
    if (this.id() !== id) return;
    this.data.set(undefined);
    await this.updateData();
  }

  protected async read(id: RecordId): Promise<T> {
    const { VIEW_MODEL, VIEW_FIELDS, VIEW_CONTEXT } = this;
    const [record] = await this.odoo.read<T>(VIEW_MODEL, [id], VIEW_FIELDS, false, VIEW_CONTEXT);
    return record ?? Promise.reject(new RecordGone());
  }

  /**
   * Reads a number for a button of the record: null while it loads, false if it can't be read. Among the fields
   * of the view, a number that not everybody may read would hide the whole record from the others.
   */
  protected readTotal(id: RecordId, name: string): Signal<RecordAction['total']> {
    const total = signal<RecordAction['total']>(null);
    this.odoo.read<Record<string, number>>(this.VIEW_MODEL, [id], [name]).then(
      ([record]) => total.set(record?.[name] || 0),
      () => total.set(false),
    );
    return total;
  }

  /** Adds the related records. If they cannot be read, hides the record, which would look as if it had none. */
  private async complete(): Promise<void> {
    if (!this.getIds) return;
    const record = this.data()!;
    let error: unknown;
    const whole = await this.getIds(record).catch((reason) => void (error = reason));
    // Another record, or a newer version of this one, is visible by now.
    if (this.data() !== record) return;
    this.data.set(whole);
    if (!whole) await this.fail(error);
  }

  private fail(error: unknown): Promise<void> {
    this.error.set(error);
    return this.loading.showError(error);
  }
}

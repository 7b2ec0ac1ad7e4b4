import { computed, DestroyRef, Directive, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { CommunityMemberService } from '../../communication/common/community-member-service';
import { LoadingService } from '../../core/dialogs/loading-service';
import { LatestLoad, overtaken } from '../../core/lists/latest-load';
import { PagerState } from '../../core/navigation/navigation-states';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { OdooService } from '../../core/server/odoo-service';
import { FieldList, Many2onePair, ServerError } from '../../core/server/records';
import { DateMultiFormatPipe } from '../../shared/date-multi-format-pipe';
import { Placeholder } from '../../shared/fallback-picture';
import { Badge, RecordRow } from '../../shared/record-rows';
import { ViewToolbarButton } from '../../shared/view-toolbar-component';
import { LeadTag } from './crm-data-service';
import { MailRecord } from './mail-message-add-page';
import { pairRow } from './pair-row';
import { RecordAction } from './record-actions';
import { RecordChanges } from './record-changes';

export interface ViewedRecord extends MailRecord {
  name?: string;
  message_ids?: number[];
}

/** What stands under a tab of its own; the page puts it inside `app-back-office-view`. */
export interface ViewTab {
  value: string;
  /** A translation key. */
  label: string;
}

/** An amount of a document; the last one is the sum of the others. */
export interface DocumentTotal {
  /** A translation key. */
  label: string;
  amount: number;
}

/** What a view tells above its tabs. */
export interface RecordHead {
  title: string;
  picture?: string;
  /** What stands there when it cannot be loaded, a person unless said. */
  placeholder?: Placeholder;
  badge?: Badge;
  fact?: { icon: string; text: string };
}

/** The view of a record of the back office: each member tells what is special about its own, `BackOfficeView` draws it. */
@Directive()
export abstract class BackOfficeViewPage<T extends ViewedRecord> {
  protected readonly odoo = inject(OdooService);
  protected readonly loading = inject(LoadingService);
  protected readonly navController = inject(NavController);
  protected readonly nav = inject(NavigationHistoryService);
  private readonly getDataCommunity = inject(CommunityMemberService);
  private readonly routeId = parseInt(inject(ActivatedRoute).snapshot.params['id'], 10);
  private readonly reads = new LatestLoad();
  private readonly changes = inject(RecordChanges);
  private readonly destroyRef = inject(DestroyRef);

  /** A translation key. */
  abstract readonly title: string;
  abstract readonly VIEW_MODEL: string;
  /** With "message_ids" among them, the view has a tab for what was said about the record. */
  protected abstract readonly VIEW_FIELDS: FieldList;
  /** What the server is told when it is asked for the record. */
  protected readonly VIEW_CONTEXT?: Record<string, unknown>;
  /** The address of the record's form, without its id, where there is one. */
  readonly editRoute?: string;

  /** Of the record on show, or of the one that is being read. */
  readonly id = signal(this.routeId);
  readonly data = signal<T | undefined>(undefined);
  /** The ids of the list that the view was opened from. */
  readonly pages = signal(injectOpeningState<PagerState>()?.itemsPages);
  readonly tabs = signal('info');
  readonly shownTabs = computed((): ViewTab[] => {
    const record = this.data();
    return [
      { value: 'info', label: 'COMUN_INFO' },
      ...((record && this.moreTabs?.(record)) ?? []),
      ...(this.VIEW_FIELDS.includes('message_ids') ? [{ value: 'msg', label: 'MESSENGE_MAIL_TITLE' }] : []),
    ];
  });
  readonly hasFailed = signal(false);
  /** Something was done since the record was read. As it was before, it would look as if nothing had been. */
  protected isOutdated = false;
  /** Something is being done with the record on show, perhaps from a page that is gone. */
  readonly isChanging = computed(() => !!this.changes.of(this.nameOf(this.data()?.id ?? this.id())));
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

  /** What can be done with the record on show; views without this have no bar for it. */
  protected set_buttons?(): ViewToolbarButton[];

  protected head(record: T): RecordHead {
    return { title: record.name ?? '' };
  }

  /** The tabs between what is known of the record and what was said about it. */
  protected moreTabs?(record: T): ViewTab[];

  /** What the lines of a document amount to, shown below them: under the tab "product". */
  protected totals?(record: T): DocumentTotal[];

  /** Leads to what belongs to the record. */
  protected actions?(record: T): RecordAction[];

  protected abstract rows(record: T): RecordRow[];

  /** Completes a record with others that belong to it. */
  protected getIds?(record: T): Promise<T>;

  /** Whoever comes back may have changed the record elsewhere. */
  ionViewWillEnter(): void {
    void this.updateData();
  }

  async updateData(id = this.id()): Promise<void> {
    if (this.destroyRef.destroyed) return;
    this.id.set(id);
    this.hasFailed.set(false);
    void this.changes.of(this.nameOf(id))?.then(() => this.readAgain(id));
    void this.loading.show();
    try {
      const record = await this.reads.run(() => this.read(id));
      // The newer read has taken over the loading picture too.
      if (record === overtaken) return;
      this.data.set(record);
      this.isOutdated = false;
      void this.loading.hide();
    } catch {
      this.id.set(this.data()?.id ?? id);
      if (this.isOutdated) this.data.set(undefined);
      return this.fail();
    }
    await this.complete();
  }

  onClickEdit({ id }: T): void {
    void this.navController.navigateForward(`${this.editRoute}/${id}`);
  }

  /** Changes the record on show, which is then read again. */
  protected async change(work: () => Promise<unknown>): Promise<void> {
    const isDone = await this.loading.during(() => this.outdate(work()).then(() => true));
    if (isDone) await this.updateData();
  }

  /** Settles as a change of the record on show does. One that fails unrefused may have been made all the same. */
  protected async outdate<Answer>(change: Promise<Answer>): Promise<Answer> {
    const id = this.data()?.id;
    this.changes.add(this.nameOf(id), change);
    try {
      const answer = await change;
      this.isOutdated = true;
      return answer;
    } catch (error) {
      if (!(error as ServerError).fullTrace && this.data()?.id === id) {
        this.hasFailed.set(true);
        this.data.set(undefined);
      }
      throw error;
    }
  }

  /** Opens a list of what belongs to the record. Its address tells it from the whole list, and from those of others. */
  protected openList<State extends object>(route: string, state: State): void {
    const of = this.nameOf(this.data()!.id);
    void this.navController.navigateForward([route, { of }], { state });
  }

  /** Names another record; a tap opens its view, whose address is given without the id. */
  protected linkRow(label: string, pair: Many2onePair | false, route: string): RecordRow {
    return pairRow(label, pair, (id) => this.navController.navigateForward(`${route}/${id}`));
  }

  /** Tells when something happened or will happen, to the second. */
  protected timeRow(label: string, time: string | false): RecordRow {
    return { label, value: new DateMultiFormatPipe().transform(time, 'DD/MM/YYYY HH:mm:ss') };
  }

  protected clientRow(client: Many2onePair | false): RecordRow {
    return this.linkRow('CRM_COMUN_CLIENT', client, '/app/sales/client-view');
  }

  /** Names somebody of the staff; a tap opens their profile. */
  protected userRow(user: Many2onePair | false, label = 'CRM_COMUN_SALEPERSON'): RecordRow {
    return pairRow(label, user, (id) => this.getDataCommunity.openItemViewFromUserId(id));
  }

  protected tagsRow(tags: readonly Pick<LeadTag, 'display_name' | 'color'>[] = []): RecordRow {
    const badges = tags.map(({ display_name, color }) => ({ text: display_name, style: `badgeColor${color}` }));
    return { label: 'CRM_COMUN_TAGS', badges };
  }

  private nameOf(id?: number): string {
    return `${this.VIEW_MODEL},${id}`;
  }

  /** The record may have been read before the change was made that was under way. */
  private async readAgain(id: number): Promise<void> {
    if (this.id() !== id) return;
    this.data.set(undefined);
    await this.updateData();
  }

  private async read(id: number): Promise<T> {
    const { VIEW_MODEL, VIEW_FIELDS, VIEW_CONTEXT } = this;
    const [record] = await this.odoo.read<T>(VIEW_MODEL, [id], VIEW_FIELDS, false, VIEW_CONTEXT);
    if (!record) throw new Error(`${VIEW_MODEL} ${id} cannot be read.`);
    return record;
  }

  /** A record whose related ones cannot be read is not shown: it would look as if it had none. */
  private async complete(): Promise<void> {
    if (!this.getIds) return;
    const record = this.data()!;
    const whole = await this.getIds(record).catch(() => undefined);
    // They belong to no other record, nor to a later reading of this one.
    if (this.data() !== record) return;
    this.data.set(whole);
    if (!whole) await this.fail();
  }

  private fail(): Promise<void> {
    this.hasFailed.set(true);
    return this.loading.showError();
  }
}

import { Directive, effect, ElementRef, inject, signal, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { DialogService } from '../core/dialogs/dialog-service';
import { LoadingService } from '../core/dialogs/loading-service';
import { DateUtils } from '../core/lists/date-utils';
import { LatestLoad, overtaken } from '../core/lists/latest-load';
import { OdooUtils } from '../core/lists/odoo-utils';
import { oneAtATime } from '../core/lists/one-at-a-time';
import { askBeforeLeaving, FormPage } from '../core/navigation/ask-before-leaving';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { OdooService } from '../core/server/odoo-service';
import { FieldList, Many2onePair, ServerError } from '../core/server/records';
import { FieldHolder, FormField, FormSection } from './form-field';
import { isList, toIds, Values } from './form-values';
import { LongText } from './long-text';
import { PagedList } from './paged-list';
import { searchNames } from './search-names';

/**
 * Adds a record or changes one: each kind tells its fields and where its values come from, `EditForm` draws it.
 * It is filled when it is opened, not when somebody comes back to it, so that nothing typed is lost.
 * It also works as a dialog, which ends with `{ refresh: true }` once the record is saved.
 */
@Directive()
export abstract class BackOfficeEditPage implements FieldHolder, FormPage {
  protected readonly odoo = inject(OdooService);
  protected readonly loading = inject(LoadingService);
  protected readonly translate = inject(TranslateService);
  private readonly dialogs = inject(DialogService);
  private readonly nav = inject(NavigationHistoryService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly route = inject(ActivatedRoute).snapshot;

  /** Only pages have a route of their own. */
  readonly isDialog = !this.route.routeConfig;
  /** 0 for a new record. */
  protected readonly id = parseInt(this.route.params['id'], 10) || 0;

  /** A translation key. */
  abstract readonly title: string;
  abstract readonly sections: readonly FormSection[];
  protected abstract readonly DATA_MODEL: string;
  /** What is read of a record to be changed. */
  protected abstract readonly DATA_FIELDS: FieldList;
  /** Whether the user hears of a list that cannot be read, beside what the list itself says. */
  protected readonly tellsFailedLists: boolean = false;
  /** A translation key: what an alert says when fields are missing, which are marked anyway. */
  protected readonly refusal?: string;
  /** The same when the server does not take what is sent, and does not say why. */
  protected readonly denial?: string;

  readonly data = signal<Values | undefined>(undefined);
  /** The record as it was read. */
  protected data_old?: Values;
  /** The record or the defaults could not be read. */
  readonly failed = signal(false);
  /** The first missing field of the last save, which was refused for it. */
  readonly frm_error = signal<FormField | undefined>(undefined, { equal: () => false });

  private readonly reads = new LatestLoad();
  private readonly saves = new LatestLoad();
  private record?: Promise<Values>;
  private readonly texts = new Map<string, LongText>();
  protected readonly isSaved = signal(false);
  private isSaving = false;
  /** The last save has failed, but was not refused. */
  private mayBeStored = false;
  /** What the fields held that the user has changed. */
  private before = new Map<string, unknown>();
  private readonly isOnShow = signal(false);

  constructor() {
    // Subclass fields are set after this constructor.
    queueMicrotask(() => this.init());
    askBeforeLeaving(this);
    // Whoever has left the form while it was being saved is not led back a step too far.
    effect(() => {
      if (!this.isSaved()) return;
      if (this.isDialog) this.onClick_Back({ refresh: true });
      else if (this.isOnShow()) untracked(() => this.leave());
    });
  }

  ionViewDidEnter(): void {
    this.isOnShow.set(true);
  }

  ionViewWillLeave(): void {
    this.isOnShow.set(false);
  }

  /** Closes the dialog that the form is, never one that has been opened meanwhile. */
  onClick_Back(result?: object): void {
    void this.host.closest('ion-modal')?.dismiss(result);
  }

  /** Goes on once the record is saved. */
  protected leave(): void {
    this.nav.onClick_BeforePage();
  }

  /** What the server proposes for a new record. */
  protected abstract getDefault(): Promise<Values>;

  /** What the server is told about where a new record comes from. */
  protected context(): Record<string, unknown> {
    return {};
  }

  init(): void {
    this.saves.drop();
    this.isSaved.set(false);
    this.mayBeStored = false;
    this.before.clear();
    this.frm_error.set(undefined);
    this.failed.set(false);
    this.data.set(this.id ? undefined : {});
    void this.loading.during(() => this.open());
  }

  set(name: string, value: unknown): void {
    if (!this.before.has(name)) this.before.set(name, this.data()?.[name]);
    if (typeof value === 'string') this.texts.get(name)?.type(value);
    this.data.update((data) => ({ ...data, [name]: value }));
  }

  hasChanges(): boolean {
    const toText = (value: unknown) => JSON.stringify(toIds(value) || '');
    return [...this.before].some(([name, value]) => toText(value) !== toText(this.data()?.[name]));
  }

  /** Whoever has opened the dialog waits for what becomes of it. */
  isBusy(): boolean {
    return this.isSaving;
  }

  valueOf({ name, list }: FormField): unknown {
    const value = this.data()?.[name];
    return list ? list.shown(value) : value;
  }

  hasHint(field: FormField): boolean {
    return (this.frm_error() || !!field.hintsAtOnce) && this.isMissing(field);
  }

  readonly onClickSave = oneAtATime(async () => {
    if (!this.data() || !(await this.finish())) return;
    this.frm_error.set(this.fields().find((field) => this.isMissing(field)));
    if (this.frm_error()) {
      if (this.refusal) await this.loading.showError(this.translate.instant(this.refusal));
      return;
    }
    if (this.mayBeStored && this.isAdding()) {
      if (!(await this.dialogs.confirm('COMUN_SAVE_AGAIN_TITLE', 'COMUN_SAVE_AGAIN_MSG'))) return;
    }
    this.mayBeStored = false;
    // What is on its way is not lost, unless it comes back.
    const { before } = this;
    this.before = new Map();
    this.isSaved.set(false);
    this.isSaving = true;
    const isSaved = await this.loading.during(() => this.send(), 'COMUN_LOADING_SAVE');
    this.isSaving = false;
    if (isSaved === overtaken) return;
    if (isSaved) this.isSaved.set(true);
    else this.before = new Map([...this.before, ...before]);
  });

  /** Whether a save adds something, which would be there twice after a second one. */
  protected isAdding(): boolean {
    return !this.id;
  }

  /** Takes over what is being entered beside the fields; false where that lacks something. */
  protected async finish(): Promise<boolean> {
    return true;
  }

  /** What the form shows of the record, as the server takes it. */
  protected repairToSave(data: Values): Values {
    const values: Values = { id: data['id'] };
    for (const { name, type, list, isHidden } of this.fields()) {
      const held = data[name];
      if (isHidden?.()) {
        values[name] = false;
        continue;
      }
      // An unchanged field keeps the value that was read, even if its list proposes an entry.
      if (this.data_old && held === this.data_old[name]) {
        values[name] = toIds(held);
        continue;
      }
      const value = list ? list.shown(held) : held;
      // Nobody has filled it in: the server knows best.
      if (value === undefined && held === undefined) continue;
      if (list) values[name] = toIds(value);
      else if (type === 'area') values[name] = this.texts.get(name)?.store() ?? value;
      else if (type === 'date') values[name] = DateUtils.isValid(value) && value;
      else values[name] = type === 'number' ? Number(value || 0) : value;
    }
    return values;
  }

  /** The last word on what is sent, which is prepared by now: commands for lines belong here. */
  protected complete(values: Values): Values {
    return values;
  }

  /** Stores a new record and answers its id. */
  protected create(values: Values): Promise<unknown> {
    return this.odoo.objectSave(this.DATA_MODEL, values, { context: this.context() });
  }

  /** Whatever there is of a model, for a `WholeList`. */
  protected search(model: string, args: unknown[], context = {}): Promise<Many2onePair[]> {
    return searchNames(this.odoo, model, args, context);
  }

  private async open(): Promise<void> {
    const read = (this.record = this.id ? this.getItem() : this.getDefault());
    const record = await this.reads
      .run(() => read)
      .catch((error) => {
        this.failed.set(true);
        // A new record can be filled in without proposals.
        if (!this.id) this.getIds(this.data()!).catch(() => undefined);
        throw error;
      });
    if (record === overtaken) return;
    const opened = { ...record, ...this.data() };
    const data = { ...opened };
    for (const { name, list, type } of this.fields()) {
      // The list looks for the record itself, which may be none to choose any more.
      if (list instanceof PagedList) data[name] = toIds(data[name]);
      if (type === 'area') data[name] = this.openText(name, data[name]);
    }
    this.data.set(data);
    this.data_old = this.id ? data : undefined;
    await this.getIds(opened);
  }

  /** The server stores an empty text with markup as "false". */
  private openText(name: string, stored: unknown): string {
    const text = new LongText(stored === 'false' ? '' : String(stored || ''));
    this.texts.set(name, text);
    return text.typed;
  }

  protected async getItem(): Promise<Values> {
    const read = this.odoo.read<Values>(this.DATA_MODEL, [this.id], this.DATA_FIELDS);
    const [record] = await read.catch(() => []);
    return record ?? Promise.reject();
  }

  /** A list that cannot be read leaves its field as it is. */
  private async getIds(data: Values): Promise<void> {
    const openings = await Promise.allSettled(this.fields().map(({ name, list }) => list?.open(data[name])));
    const failed = openings.find((opening) => opening.status === 'rejected');
    if (failed && this.tellsFailedLists) throw failed.reason;
  }

  private async send(): Promise<unknown> {
    try {
      return await this.saves.run(() => this.save());
    } catch (error) {
      // Texts are the form's own.
      this.mayBeStored = error instanceof Object && !(error as ServerError).fullTrace;
      throw error;
    }
  }

  private async save(): Promise<unknown> {
    const { id, DATA_MODEL } = this;
    const values = this.complete(id ? this.getChanges() : await this.getNewValues());
    const isTaken = await (id ? this.odoo.objectupdate(DATA_MODEL, id, values) : this.create(values));
    return isTaken || Promise.reject(this.denial && this.translate.instant(this.denial));
  }

  private getChanges(): Values {
    // Many-to-one fields are read as pairs but sent as ids: compare ids, or each of them counts as changed.
    const read = Object.entries(this.data_old!).map(([name, value]) => [name, toIds(value)]);
    return OdooUtils.updatePreparateData(Object.fromEntries(read), this.repairToSave(this.data()!));
  }

  private async getNewValues(): Promise<Values> {
    // What the server proposes belongs to a new record, even when the user is faster or the proposals have failed.
    const proposed = await this.record?.catch(() => this.getDefault()).catch(() => undefined);
    // An empty text counts only in the place of a proposed one.
    const entries = Object.entries(this.data()!).filter(([name, value]) => value !== '' || proposed?.[name]);
    const data = Object.fromEntries(entries);
    return OdooUtils.savePreparateData({ ...proposed, ...data, ...this.repairToSave(data) });
  }

  private isMissing(field: FormField): boolean {
    const held = this.valueOf(field);
    const value = field.type === 'number' ? Number(held) : held;
    return !!field.required && !field.isHidden?.() && (!value || (isList(value) && !value.length));
  }

  private fields(): FormField[] {
    return this.sections.flatMap(({ fields }) => fields);
  }
}

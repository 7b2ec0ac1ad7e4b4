import { Directive, effect, ElementRef, inject, OnInit, signal, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { DialogService } from '../core/dialogs/dialog-service';
import { LoadingService } from '../core/dialogs/loading-service';
import { StoreAttempts } from '../core/dialogs/store-attempts';
import { DateUtils } from '../core/lists/date-utils';
import { LatestLoad, overtaken } from '../core/lists/latest-load';
import { OdooUtils } from '../core/lists/odoo-utils';
import { oneAtATime } from '../core/lists/one-at-a-time';
import { askBeforeLeaving, FormPage } from '../core/navigation/ask-before-leaving';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { OdooService } from '../core/server/odoo-service';
import { toRecordId } from '../core/server/record-id';
import { FieldList, Many2onePair } from '../core/server/records';
import { FieldHolder, FormField, FormSection, isTooHigh } from './form-field';
import { isList, toIds, Values } from './form-values';
import { LongText } from './long-text';
import { PagedList } from './paged-list';
import { searchNames } from './search-names';

/** Differs from every value of a field. */
const unknownValue = {};

/**
 * Base of the forms that add or change a record: those of the back office and the customer's profile. Subclasses define
 * the fields and the default values, `EditForm` draws the form. The data loads when the form opens, not when the user
 * returns to it, so that unsaved input is kept.
 * A form can also be a dialog, which closes with `{ refresh: true }` after a save.
 */
@Directive()
export abstract class BackOfficeEditPage implements FieldHolder, FormPage, OnInit {
  protected readonly odoo = inject(OdooService);
  protected readonly loading = inject(LoadingService);
  protected readonly translate = inject(TranslateService);
  private readonly nav = inject(NavigationHistoryService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly route = inject(ActivatedRoute).snapshot;

  /** Dialogs have no route. */
  readonly isDialog = !this.route.routeConfig;
  /** 0 for a new record. */
  protected id = toRecordId(this.route.params['id']);

  /** A translation key. */
  abstract readonly title: string;
  abstract readonly sections: readonly FormSection[];
  protected abstract readonly DATA_MODEL: string;
  /** The fields to read from an existing record. */
  protected abstract readonly DATA_FIELDS: FieldList;
  /**
   * Fields that decide what can be changed, such as the state. They are read again before each save of an existing
   * record, because a colleague may have changed them.
   */
  protected readonly decisiveFields: readonly string[] = [];
  /** Whether an alert reports a list that fails to load. The open list shows the failure in any case. */
  protected readonly reportsFailedLists: boolean = false;
  /** Translation key of an alert about missing required fields. The fields are marked in any case. */
  protected readonly missingFieldsMessage?: string;
  /** Translation key of an alert when the server refuses a save without giving a reason. */
  protected readonly refusalMessage?: string;

  readonly data = signal<Values | undefined>(undefined);
  /** The existing record as it was loaded; undefined for a new one. */
  protected data_old?: Values;
  readonly loaded = () => this.data_old;
  /** Why the record or the default values could not be loaded. */
  readonly error = signal<unknown>(undefined);
  /** The first field with a missing or too high value, which has stopped the last save. */
  readonly frm_error = signal<FormField | undefined>(undefined, { equal: () => false });

  private readonly reads = new LatestLoad();
  private readonly saves = new LatestLoad();
  private record?: Promise<Values>;
  private readonly texts = new Map<string, LongText>();
  protected readonly isSaved = signal(false);
  private isSaving = false;
  private readonly attempts = new StoreAttempts(inject(DialogService));
  /** The fields of the last save. */
  private sentFields: string[] = [];
  /** Fields that earlier saves may have changed on the server. The next save contains them even if they are unchanged. */
  private readonly savedFields = new Set<string>();
  /** The values that changed fields had before the first change. */
  private initialValues = new Map<string, unknown>();
  /** The same for the fields that are being saved. They count as changed again only if the save fails. */
  private savingValues = new Map<string, unknown>();
  private readonly isVisible = signal(false);

  constructor() {
    askBeforeLeaving(this);
    // If the user has left before the save ends, the form closes when they return. Going back at once would close the
    // page that they are on.
    effect(() => {
      if (!this.isSaved()) return;
      if (this.isDialog) this.onClick_Back({ refresh: true });
      else if (this.isVisible()) untracked(() => this.leave());
    });
  }

  ngOnInit(): void {
    this.init();
  }

  ionViewDidEnter(): void {
    this.isVisible.set(true);
  }

  ionViewWillLeave(): void {
    this.isVisible.set(false);
  }

  /** Closes a form that is a dialog, even if another dialog is open above it. Pages close with `leave`. */
  onClick_Back(result?: object): void {
    void this.host.closest('ion-modal')?.dismiss(result);
  }

  /** Leaves the page after a save. */
  protected leave(): void {
    this.nav.onClick_BeforePage();
  }

  /** Loads the default values of a new record. */
  protected abstract getDefault(): Promise<Values>;

  /** The Odoo context in which a new record is created. */
  protected context(): Record<string, unknown> {
    return {};
  }

  init(): void {
    this.saves.drop();
    this.isSaved.set(false);
    this.attempts.mayBeStored = false;
    this.savedFields.clear();
    this.initialValues.clear();
    this.frm_error.set(undefined);
    this.error.set(undefined);
    this.data.set(this.id ? undefined : {});
    void this.loading.during(() => this.open());
  }

  set(name: string, value: unknown): void {
    if (!this.initialValues.has(name)) this.initialValues.set(name, this.data()?.[name]);
    if (typeof value === 'string') this.texts.get(name)?.type(value);
    this.data.update((data) => ({ ...data, [name]: value }));
  }

  hasChanges(): boolean {
    const toText = (value: unknown) => JSON.stringify(toIds(value) || '');
    return [...this.initialValues].some(([name, value]) => toText(value) !== toText(this.data()?.[name]));
  }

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
    if (!this.data() || !(await this.keepOpen(() => this.finish()))) return;
    this.frm_error.set(this.fields().find((field) => this.isMissing(field) || isTooHigh(field, this)));
    const error = this.frm_error();
    if (error) {
      if (this.missingFieldsMessage && this.isMissing(error))
        await this.loading.showError(this.translate.instant(this.missingFieldsMessage));
      return;
    }
    if (this.isAdding() && !(await this.attempts.mayStart('COMUN_SAVE_AGAIN_TITLE', 'COMUN_SAVE_AGAIN_MSG'))) return;
    this.savingValues = this.initialValues;
    this.initialValues = new Map();
    this.isSaved.set(false);
    const isSaved = await this.keepOpen(() => this.loading.during(() => this.send(), 'COMUN_LOADING_SAVE'));
    if (isSaved === overtaken) return;
    if (isSaved) this.isSaved.set(true);
    else this.initialValues = new Map([...this.initialValues, ...this.savingValues]);
  });

  /** Runs a step of a save, during which the user can't close the form. */
  private async keepOpen<Answer>(step: () => Promise<Answer>): Promise<Answer> {
    this.isSaving = true;
    return step().finally(() => (this.isSaving = false));
  }

  /** Whether a save creates a record, so that saving again could create it twice. */
  protected isAdding(): boolean {
    return !this.id;
  }

  /** Completes input outside the fields, such as an open order line. Resolves with false if a value is missing. */
  protected async finish(): Promise<boolean> {
    return true;
  }

  /** Converts the values of the form's fields to what the server expects. */
  protected repairToSave(data: Values): Values {
    const values: Values = { id: data['id'] };
    for (const { name, type, list, isHidden } of this.fields()) {
      const held = data[name];
      if (isHidden?.()) {
        values[name] = false;
        continue;
      }
      // An unchanged field keeps its stored value, even if its list preselects an entry.
      if (this.data_old && held === this.data_old[name] && !this.savedFields.has(name)) {
        values[name] = toIds(held);
        continue;
      }
      const value = list ? list.shown(held) : held;
      // A field without a value is left out, so that the server sets its default.
      if (value === undefined && held === undefined) continue;
      if (list) values[name] = toIds(value);
      else if (type === 'area') values[name] = this.texts.get(name)?.store() ?? value;
      else if (type === 'date') values[name] = DateUtils.isValid(value) && value;
      else values[name] = type === 'number' ? Number(value || 0) : value;
    }
    return values;
  }

  /** Adjusts the converted values before they are sent, for example adds the commands for order lines. */
  protected complete(values: Values): Values {
    return values;
  }

  /** Stores a new record. An empty result counts as a failure. */
  protected create(values: Values): Promise<unknown> {
    return this.odoo.objectSave(this.DATA_MODEL, values, { context: this.context() });
  }

  /** Reads the ids and names of all matching records, for a `WholeList`. */
  protected search(model: string, args: unknown[], context = {}): Promise<Many2onePair[]> {
    return searchNames(this.odoo, model, args, context);
  }

  private async open(): Promise<void> {
    const read = (this.record = this.id ? this.getItem() : this.getDefault());
    const record = await this.reads
      .run(() => read)
      .catch((error) => {
        this.error.set(error);
        // A new record can be filled in without default values.
        if (!this.id) this.getIds(this.data()!).catch(() => undefined);
        throw error;
      });
    if (record === overtaken) return;
    const opened = { ...record, ...this.data() };
    const data = { ...opened };
    for (const { name, list, type } of this.fields()) {
      // The form keeps only ids. The list looks up the records, as some may no longer be available.
      if (list instanceof PagedList) data[name] = toIds(data[name]);
      if (type === 'area') data[name] = this.openText(name, data[name]);
    }
    this.data.set(data);
    this.data_old = this.id ? data : undefined;
    await this.getIds(opened);
  }

  /** The server stores an empty HTML text as "false". */
  private openText(name: string, stored: unknown): string {
    const text = new LongText(stored === 'false' ? '' : String(stored || ''));
    this.texts.set(name, text);
    return text.typed;
  }

  protected async getItem(): Promise<Values> {
    const [record] = await this.odoo.read<Values>(this.DATA_MODEL, [this.id], this.DATA_FIELDS);
    return record ?? Promise.reject('COMUN_LOADING_DATA_CLEAR');
  }

  /** Opens the lists of the fields, which load their entries. A field keeps its value if its list fails to load. */
  private async getIds(data: Values): Promise<void> {
    const openings = await Promise.allSettled(this.fields().map(({ name, list }) => list?.open(data[name])));
    const failed = openings.find((opening) => opening.status === 'rejected');
    if (failed && this.reportsFailedLists) throw failed.reason;
  }

  private async send(): Promise<unknown> {
    this.sentFields = [];
    try {
      return await this.saves.run(async () => {
        const messages = this.id && this.decisiveFields.length ? await this.refresh() : [];
        if (messages.length) throw [...messages, this.translate.instant('FORM_NOT_SAVED')].join(' ');
        return this.attempts.run(() => this.save());
      });
    } catch (error) {
      if (!this.attempts.mayBeStored) this.sentFields = [];
      if (this.isDialog || this.isVisible()) throw error;
      // The user is on another page, which the error would seem to be about.
      throw `${this.translate.instant(this.title)}: ${this.loading.getReason(error)}`;
    } finally {
      this.sentFields.forEach((name) => this.savedFields.add(name));
    }
  }

  /**
   * Updates the form to what colleagues have changed since it was opened. Returns messages about input that can't be
   * saved any more and was removed.
   */
  protected async refresh(): Promise<string[]> {
    const changes = this.getChanges();
    const changed = this.fields().filter(({ name }) => name in changes);
    const [record] = await this.odoo.read<Values>(this.DATA_MODEL, [this.id], this.decisiveFields);
    if (!record) return Promise.reject('COMUN_LOADING_DATA_CLEAR');
    // An unchanged list must stay the same object: order lines reload for a new one.
    this.replace(record, (name, value) => !(name in changes) && String(value) !== String(this.data()![name]));

    const editable = this.fields().filter(({ disabled }) => !disabled);
    const locked = changed.filter(({ name }) => !editable.some((field) => field.name === name));
    if (!locked.length) return [];
    const names = locked.map(({ name }) => name);
    const stored = await this.getItem();
    this.replace(stored, (name) => names.includes(name));
    names.forEach((name) => this.savedFields.delete(name));
    // An earlier save may have stored the input, although its response was lost.
    const lost = locked.filter(({ name }) => String(toIds(stored[name]) || '') !== String(changes[name] || ''));
    const fields = lost.map(({ label }) => this.translate.instant(label)).join(', ');
    return fields ? [this.translate.instant('FORM_LOCKED_FIELDS', { fields })] : [];
  }

  /** Replaces some values of the form by those of the record on the server. They no longer count as changed. */
  private replace(record: Values, isWanted: (name: string, value: unknown) => boolean): void {
    const values = Object.fromEntries(Object.entries(record).filter(([name, value]) => isWanted(name, value)));
    this.data.update((data) => ({ ...data, ...values }));
    this.data_old = { ...this.data_old, ...values };
    Object.keys(values).forEach((name) => this.savingValues.delete(name));
  }

  protected async save(): Promise<unknown> {
    const { id, DATA_MODEL } = this;
    const values = this.complete(id ? this.getChanges() : await this.getNewValues());
    this.sentFields = Object.keys(values);
    const isAccepted = await (id ? this.odoo.objectupdate(DATA_MODEL, id, values) : this.create(values));
    return isAccepted || Promise.reject(this.refusalMessage && this.translate.instant(this.refusalMessage));
  }

  private getChanges(): Values {
    // Many-to-one fields are read as pairs but sent as ids: compare ids, or each of them counts as changed.
    const read = Object.entries(this.data_old!).map(([name, value]) => [
      name,
      this.savedFields.has(name) ? unknownValue : toIds(value),
    ]);
    return OdooUtils.updatePreparateData(Object.fromEntries(read), this.repairToSave(this.data()!));
  }

  private async getNewValues(): Promise<Values> {
    // A new record needs the default values: wait for them, or load them again if that has failed.
    const defaults = await this.record?.catch(() => this.getDefault()).catch(() => undefined);
    // An empty text is sent only if it replaces a default value.
    const entries = Object.entries(this.data()!).filter(([name, value]) => value !== '' || defaults?.[name]);
    const data = Object.fromEntries(entries);
    return OdooUtils.savePreparateData({ ...defaults, ...data, ...this.repairToSave(data) });
  }

  private isMissing(field: FormField): boolean {
    const held = this.valueOf(field);
    const value = field.type === 'number' ? Number(held) : typeof held === 'string' ? held.trim() : held;
    return !!field.required && !field.isHidden?.() && (!value || (isList(value) && !value.length));
  }

  private fields(): FormField[] {
    return this.sections.flatMap(({ fields }) => fields);
  }
}

import { Directive, ElementRef, inject, OnInit, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { oneAtATime } from '../core/async/one-at-a-time';
import { DialogService } from '../core/dialogs/dialog-service';
import { LoadingService } from '../core/dialogs/loading-service';
import { overlayOfPage } from '../core/dialogs/overlay-of-page';
import { StoreAttempts } from '../core/dialogs/store-attempts';
import { RecordGone, UserText } from '../core/dialogs/user-text';
import { DateUtils } from '../core/language/date-utils';
import { askBeforeLeaving, FormPage } from '../core/navigation/ask-before-leaving';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { OdooService } from '../core/server/odoo-service';
import { OdooUtils } from '../core/server/odoo-utils';
import { toRecordId } from '../core/server/record-id';
import { FieldList, Many2onePair } from '../core/server/records';
import { isRolledBack, unlessRefused } from '../core/server/server-error';
import { FieldHolder, FormField, FormSection, isTooHigh } from './form-field';
import { fillWith, isList, toIds, Values } from './form-values';
import { LongText } from './long-text';
import { PagedList } from './paged-list';
import { searchNames } from './search-names';

/** Stands for a stored value that may be anything. It differs from every value of a field. */
const unknownValue = Infinity;

/** For comparison: a record equals its id, and an empty value a missing one. */
const toText = (value: unknown) => String(toIds(value) || '');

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
  private readonly overlay = overlayOfPage();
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
  /** Whether an alert reports a `WholeList` that fails to load. The open list shows the failure in any case. */
  protected readonly reportsFailedLists: boolean = false;
  /** Translation key of an alert about missing required fields. The fields are marked in any case. */
  protected readonly missingFieldsMessage?: string;
  /** Translation key of an alert when the server refuses a save without giving a reason. */
  protected readonly refusalMessage?: string;

  readonly data = signal<Values | undefined>(undefined);
  /**
   * What the server holds, as far as the form knows: the record as it was loaded or saved last, or the default values of
   * a new one. Fields of a save that got no response hold `unknownValue`.
   */
  protected data_old: Values = {};
  /** The record as it was loaded; undefined for a new one. */
  private record?: Values;
  readonly loaded = () => this.record;
  /** Why the record or the default values could not be loaded. */
  readonly error = signal<unknown>(undefined);
  /** The first field with a missing or too high value, which has stopped the last save. */
  readonly frm_error = signal<FormField | undefined>(undefined, { equal: () => false });

  /** Loads the record or the default values. */
  private reading?: Promise<Values>;
  private readonly texts = new Map<string, LongText>();
  /** The requests that add something to the server, which must not be repeated without a question. */
  protected readonly attempts = new StoreAttempts(inject(DialogService));

  constructor() {
    askBeforeLeaving(this);
  }

  /** All new records have the same address. */
  get hasSharedAddress(): boolean {
    return !this.id;
  }

  ngOnInit(): void {
    this.init();
  }

  /** Loads the default values of a new record. */
  protected abstract getDefault(): Promise<Values>;

  /** The Odoo context in which a new record is created. */
  protected context(): Record<string, unknown> {
    return {};
  }

  /** Opens the form. Called again when the record could not be loaded. */
  init(): void {
    if (!this.id) this.data.set({});
    this.overlay.show(true);
    this.open()
      .catch((error) => this.loading.showError(error))
      .finally(this.overlay.hide);
  }

  private async open(): Promise<void> {
    const values = await this.load().catch((error) => {
      // A new record can be filled in without default values.
      if (!this.id) this.getIds(this.data()!).catch(() => undefined);
      // A save that waits for the default values handles the error itself.
      if (!this.loading.isLocked) throw error;
    });
    if (values) await this.getIds(values);
  }

  private load(): Promise<Values> {
    this.error.set(undefined);
    this.reading = this.read();
    this.reading.catch((error) => this.error.set(error));
    return this.reading;
  }

  /** Loads the record or the default values. They don't replace what the user has typed meanwhile. */
  private async read(): Promise<Values> {
    const record = await (this.id ? this.getItem() : this.getDefault());
    const typed = this.data();
    if (this.id) this.record = record;
    this.data_old = { ...record };
    for (const { name, list, type } of this.fields()) {
      // The form keeps only ids. The list looks up the records, as some may no longer be available.
      if (list instanceof PagedList) this.data_old[name] = toIds(record[name]);
      if (type === 'area') this.data_old[name] = this.openText(name, record[name]);
    }
    for (const name in typed) this.texts.get(name)?.type(String(typed[name]));
    this.data.set({ ...this.data_old, ...typed });
    return { ...record, ...typed };
  }

  /** The server stores an empty HTML text as "false". */
  private openText(name: string, stored: unknown): string {
    const text = new LongText(stored === 'false' ? '' : String(stored || ''));
    this.texts.set(name, text);
    return text.typed;
  }

  protected async getItem(): Promise<Values> {
    const [record] = await this.odoo.read<Values>(this.DATA_MODEL, [this.id], this.DATA_FIELDS);
    return record ?? Promise.reject(new RecordGone());
  }

  /** Opens the lists of the fields, which load their entries. A field keeps its value if its list fails to load. */
  private async getIds(data: Values): Promise<void> {
    const openings = await Promise.allSettled(this.fields().map(({ name, list }) => list?.open(data[name])));
    const failed = openings.find((opening) => opening.status === 'rejected');
    if (failed && this.reportsFailedLists) throw failed.reason;
  }

  /** Reads the ids and names of all matching records, for a `WholeList`. */
  protected search(model: string, args: unknown[], context = {}): Promise<Many2onePair[]> {
    return searchNames(this.odoo, model, args, context);
  }

  set(name: string, value: unknown): void {
    if (typeof value === 'string') this.texts.get(name)?.type(value);
    this.data.update((data) => ({ ...data, [name]: value }));
  }

  hasChanges(): boolean {
    return Object.entries(this.data() ?? {}).some(([name, value]) => toText(value) !== toText(this.data_old[name]));
  }

  valueOf({ name, list }: FormField): unknown {
    const value = this.data()?.[name];
    return list ? list.shown(value) : value;
  }

  hasHint(field: FormField): boolean {
    return (this.frm_error() || !!field.hintsAtOnce) && this.isMissing(field);
  }

  /**
   * Calls the methods that subclasses override in this order: `finish`; then, unless a value is missing or too high,
   * `refresh` (only for existing records with `decisiveFields`), `save`, `complete`, `create` or `update`, and `leave`.
   */
  readonly onClickSave = oneAtATime(async () => {
    if (!this.data() || !(await this.finish())) return;
    const wrong = this.fields().find((field) => this.isMissing(field) || isTooHigh(field, this));
    this.frm_error.set(wrong);
    if (wrong) {
      if (this.missingFieldsMessage && this.isMissing(wrong))
        await this.loading.showError(this.translate.instant(this.missingFieldsMessage));
      return;
    }
    if (!(await this.attempts.mayStart('COMUN_SAVE_AGAIN_TITLE', 'COMUN_SAVE_AGAIN_MSG'))) return;
    if (await this.nav.whileHere(() => this.whileSaving(() => this.send()))) this.leave();
  });

  /** Runs a step of a save. Meanwhile the user can neither change the form nor leave it. */
  protected whileSaving<Answer>(step: () => Promise<Answer>): Promise<Answer | undefined> {
    const message = this.translate.instant('COMUN_LOADING_SAVE');
    return this.loading.during(step, { message, backdropDismiss: false });
  }

  /**
   * Asks what the server proposes for the fields `proposed` after a change of `field`. The answer lacks those that it
   * proposes to leave empty. Callers handle refusals: the record can still be saved without the proposals.
   */
  protected async ask(field: FormField, proposed: readonly string[]): Promise<Values> {
    const id = this.data()!['id'];
    const value = toIds(this.valueOf(field)) || false;
    const values = { ...fillWith(false, proposed), id: id || false, [field.name]: value };
    const params = {
      model: this.DATA_MODEL,
      method: 'onchange',
      args: [id ? [id] : [], values, field.name, fillWith('1', proposed), { lang: this.odoo.getContext().lang }],
      kwargs: {},
    };
    return (await this.odoo.sendRequest<{ value?: Values }>('/web/dataset/call_kw', params)).value ?? {};
  }

  /** Completes input outside the fields, such as an open order line. Resolves with false if a value is missing. */
  protected async finish(): Promise<boolean> {
    return true;
  }

  private isMissing(field: FormField): boolean {
    const held = this.valueOf(field);
    const value = field.type === 'number' ? Number(held) : typeof held === 'string' ? held.trim() : held;
    return !!field.required && !field.isHidden?.() && (!value || (isList(value) && !value.length));
  }

  private fields(): FormField[] {
    return this.sections.flatMap(({ fields }) => fields);
  }

  private async send(): Promise<true> {
    const messages = this.id && this.decisiveFields.length ? await this.refresh() : [];
    if (messages.length) throw new UserText([...messages, this.translate.instant('FORM_NOT_SAVED')].join(' '));
    if (!(await this.save())) throw new UserText(this.refusalMessage);
    this.data_old = this.data()!;
    // If the user has left the form meanwhile, it stays open, and could add the record again.
    this.attempts.mayBeStored = !this.id;
    return true;
  }

  /**
   * Updates the form to what colleagues have changed since it was opened. Returns messages about input that can't be
   * saved any more and was removed.
   */
  protected async refresh(): Promise<string[]> {
    const changes = this.getChanges();
    const changed = this.fields().filter(({ name }) => name in changes);
    const read = this.odoo.read<Values>(this.DATA_MODEL, [this.id], this.decisiveFields);
    const records = await unlessRefused(read);
    if (!records) return [];
    const [record] = records;
    if (!record) throw new RecordGone();
    // An unchanged list must stay the same object: order lines reload for a new one.
    this.replace(record, (name, value) => !(name in changes) && String(value) !== String(this.data()![name]));

    const editable = this.fields().filter(({ disabled }) => !disabled);
    const locked = changed.filter(({ name }) => !editable.some((field) => field.name === name));
    if (!locked.length) return [];
    const names = locked.map(({ name }) => name);
    const stored = await this.getItem();
    this.replace(stored, (name) => names.includes(name));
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
  }

  protected async save(): Promise<unknown> {
    if (this.id) return this.update(this.complete(this.getChanges()));
    return this.create(this.complete(await this.getNewValues()));
  }

  private getChanges(): Values {
    // Many-to-one fields are read as pairs but sent as ids: compare ids, or each of them counts as changed.
    const stored = Object.entries(this.data_old).map(([name, value]) => [name, toIds(value)]);
    return OdooUtils.updatePreparateData(Object.fromEntries(stored), this.repairToSave(this.data()!));
  }

  /**
   * Waits for the default values, which a new record needs, and loads them again if that fails. Rejects without a
   * response, because the save would get none either. A server that refuses them twice may still store the record.
   */
  protected async waitForDefaults(): Promise<true> {
    const values = this.error() ? undefined : await unlessRefused(this.reading!);
    if (values) return true;
    const typed = this.data()!;
    const late = await unlessRefused(this.load());
    for (const { name, list } of this.fields()) {
      // This list has opened without the default value, so it doesn't know its name.
      if (list instanceof PagedList && late?.[name] && !typed[name]) void list.open(late[name]);
    }
    return true;
  }

  private async getNewValues(): Promise<Values> {
    await this.waitForDefaults();
    // An empty text is sent only if it replaces a default value.
    const entries = Object.entries(this.data()!).filter(([name, value]) => value !== '' || this.data_old[name]);
    const data = Object.fromEntries(entries);
    return OdooUtils.savePreparateData({ ...data, ...this.repairToSave(data) });
  }

  /** Converts the values of the form's fields to what the server expects. */
  protected repairToSave(data: Values): Values {
    const values: Values = { id: data['id'] };
    for (const { name, type, list, isHidden, disabled } of this.fields()) {
      const held = data[name];
      if (isHidden?.() && !disabled) {
        values[name] = false;
        continue;
      }
      // An unchanged field keeps its stored value, even if its list preselects an entry.
      if (this.id && held === this.data_old[name]) {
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
    return this.attempts.run(() => this.odoo.objectSave(this.DATA_MODEL, values, { context: this.context() }));
  }

  /** Changes an existing record. An empty result counts as a failure. */
  protected async update(values: Values): Promise<unknown> {
    const before = this.data_old;
    this.data_old = { ...before, ...fillWith(unknownValue, Object.keys(values)) };
    try {
      return await this.odoo.objectupdate(this.DATA_MODEL, this.id, values);
    } catch (error) {
      if (isRolledBack(error)) this.data_old = before;
      throw error;
    }
  }

  /** Closes the form after a save. */
  protected leave(): void {
    if (this.isDialog) this.onClick_Back({ refresh: true });
    else void this.nav.onClick_BeforePage();
  }

  /** Closes a form that is a dialog, even if another dialog is open above it. */
  onClick_Back(result?: object): void {
    void this.host.closest('ion-modal')?.dismiss(result);
  }
}

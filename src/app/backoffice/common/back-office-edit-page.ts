import { Directive, effect, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { LoadingService } from '../../core/dialogs/loading-service';
import { LatestLoad, overtaken } from '../../core/lists/latest-load';
import { OdooUtils } from '../../core/lists/odoo-utils';
import { oneAtATime } from '../../core/lists/one-at-a-time';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { onPageOpened } from '../../core/navigation/on-page-opened';
import { OdooService } from '../../core/server/odoo-service';
import { FieldList } from '../../core/server/records';
import { DateUtils } from './date-utils';
import { FormField, FormSection } from './form-field';
import { isList, toIds, Values } from './form-values';
import { PagedList } from './paged-list';

/**
 * Adds a record or changes one: each kind tells its fields and where its values come from, `BackOfficeForm` draws it.
 * It is filled when it is opened, not when somebody comes back to it, so that nothing typed is lost.
 */
@Directive()
export abstract class BackOfficeEditPage {
  protected readonly odoo = inject(OdooService);
  protected readonly loading = inject(LoadingService);
  private readonly nav = inject(NavigationHistoryService);

  /** 0 for a new record. */
  protected readonly id = parseInt(inject(ActivatedRoute).snapshot.params['id'], 10) || 0;

  /** A translation key. */
  abstract readonly title: string;
  abstract readonly sections: readonly FormSection[];
  protected abstract readonly DATA_MODEL: string;
  /** What is read of a record to be changed. */
  protected abstract readonly DATA_FIELDS: FieldList;

  readonly data = signal<Values | undefined>(undefined);
  /** The record as it was read. */
  protected data_old?: Values;
  /** The record or the defaults could not be read. */
  readonly failed = signal(false);
  /** A save was refused since something is missing. */
  private readonly frm_error = signal(false);

  private readonly reads = new LatestLoad();
  private readonly saves = new LatestLoad();
  private record?: Promise<unknown>;
  private readonly isSaved = signal(false);
  private readonly isOnShow = signal(false);

  constructor() {
    // The members of the kind are there only when this is through.
    onPageOpened(() => queueMicrotask(() => this.init()));
    // Whoever has left the form while it was being saved is not led back a step too far.
    effect(() => {
      if (this.isSaved() && this.isOnShow()) this.nav.onClick_BeforePage();
    });
  }

  ionViewDidEnter(): void {
    this.isOnShow.set(true);
  }

  ionViewWillLeave(): void {
    this.isOnShow.set(false);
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
    this.frm_error.set(false);
    this.failed.set(false);
    this.data.set(this.id ? undefined : { name: '' });
    void this.loading.during(() => this.open());
  }

  set(name: string, value: unknown): void {
    this.data.update((data) => ({ ...data, [name]: value }));
  }

  valueOf({ name, list }: FormField): unknown {
    const value = this.data()?.[name];
    return list ? list.shown(value) : value;
  }

  hasHint(field: FormField): boolean {
    return (this.frm_error() || !!field.hintsAtOnce) && this.isMissing(field);
  }

  readonly onClickSave = oneAtATime(async () => {
    if (!this.data()) return;
    this.frm_error.set(this.fields().some((field) => this.isMissing(field)));
    if (this.frm_error()) return;
    const isSaved = await this.loading.during(() => this.saves.run(() => this.save()), 'COMUN_LOADING_SAVE');
    if (isSaved && isSaved !== overtaken) this.isSaved.set(true);
  });

  /** What the form shows of the record, as the server takes it. */
  protected repairToSave(data: Values): Values {
    // A form that nobody has touched changes nothing, whatever its lists propose.
    const isUntouched = data === this.data_old;
    const values: Values = { id: data['id'] };
    for (const { name, type, list } of this.fields()) {
      const value = data[name];
      if (list) values[name] = toIds(isUntouched ? value : list.shown(value));
      else if (type === 'date') values[name] = DateUtils.isValid(value) && value;
      else values[name] = type === 'number' ? Number(value || 0) : value;
    }
    return values;
  }

  private async open(): Promise<void> {
    const read = this.reads.run(() => (this.id ? this.getItem() : this.getDefault()));
    this.record = read;
    const record = await read.catch((error) => {
      this.failed.set(true);
      throw error;
    });
    if (record === overtaken) return;
    for (const { name, list, type } of this.fields()) {
      // The list looks for the record itself, which may be none to choose any more.
      if (list instanceof PagedList) record[name] = toIds(record[name]);
      if (type === 'area' && record[name] === 'false') record[name] = '';
    }
    this.data.update((typed) => ({ ...record, ...typed }));
    this.data_old = this.id ? this.data() : undefined;
    await this.getIds();
  }

  private async getItem(): Promise<Values> {
    const read = this.odoo.call<Values[]>(this.DATA_MODEL, 'read', [[this.id], this.DATA_FIELDS]);
    const [record] = await read.catch(() => []);
    return record ?? Promise.reject();
  }

  /** A list that cannot be read leaves its field as it is. */
  private async getIds(): Promise<void> {
    const data = this.data()!;
    await Promise.allSettled(this.fields().map(({ name, list }) => list?.open(data[name])));
  }

  private async save(): Promise<unknown> {
    // What the server proposes belongs to a new record, even when the user is faster.
    await this.record?.catch(() => undefined);
    const values = this.repairToSave(this.data()!);
    const answer = this.id
      ? this.odoo.objectupdate(this.DATA_MODEL, this.id, OdooUtils.updatePreparateData(this.data_old!, values))
      : this.odoo.objectSave(this.DATA_MODEL, OdooUtils.savePreparateData({ ...this.data(), ...values }), {
          context: this.context(),
        });
    return (await answer) || Promise.reject();
  }

  private isMissing(field: FormField): boolean {
    const held = this.valueOf(field);
    const value = field.type === 'number' ? Number(held) : held;
    return !!field.required && (!value || (isList(value) && !value.length));
  }

  private fields(): FormField[] {
    return this.sections.flatMap(({ fields }) => fields);
  }
}

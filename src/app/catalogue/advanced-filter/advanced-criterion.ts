import { inject, linkedSignal, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { OdooService } from '../../core/server/odoo-service';
import { Domain } from '../../core/server/records';
import { newRooms, roomChoices, RoomPersons } from '../../shared/fields/room-rows';
import { EntryList } from '../../shared/loading/entry-list';

type Values = Record<string, unknown>;

/** The text of a chip. Criteria with a single choice wrap it in a list. */
export type ChipLabel = string | readonly [string];

/** All chosen values by criterion, to restore them when the dialog opens again. */
export interface AdvancedFilterConfig extends Values {
  filters: readonly ChipLabel[];
}

/** An entry of any list: a pair of a value and its text, a record, or an origin. */
export interface AdvancedOption {
  readonly 0?: number | string;
  readonly 1?: string;
  readonly id?: number | string;
  readonly vid?: string;
  readonly name?: string;
  readonly text?: string;
}

/** The keys for a criterion's value in the result of the dialog. */
interface ResultKeys {
  key?: string;
  /** Used instead of `key` when the user clears the filter. */
  cleanKey?: string;
}

/** One criterion of the advanced filter. Create it in an injection context. */
export abstract class AdvancedCriterion<Value = unknown> {
  protected readonly translate = inject(TranslateService);
  readonly value = signal<Value | null>(null);

  constructor(
    /** A translation key. */
    readonly label: string,
    private readonly resultKeys: ResultKeys = {},
  ) {}

  /** Conditions on the records. */
  domain(): Domain {
    return [];
  }

  names(): readonly ChipLabel[] {
    return [];
  }

  /** The criterion's own value in the result of the dialog. */
  getResult(): Values {
    const { key } = this.resultKeys;
    return key ? { [key]: this.value() } : {};
  }

  /** The criterion's own value in the result after the user has cleared the filter. */
  getCleanResult(): Values {
    const { key, cleanKey = key } = this.resultKeys;
    return cleanKey ? { [cleanKey]: this.getCleanValue() } : {};
  }

  toConfig(name: string): Values {
    return this.value() ? { [name]: this.value() } : {};
  }

  restore(name: string, config: Values): void {
    if (config[name]) this.value.set(config[name] as Value);
  }

  protected getCleanValue(): unknown {
    return 0;
  }
}

export type OptionSource = (
  odoo: OdooService,
  translate: TranslateService,
) => Promise<readonly AdvancedOption[]> | readonly AdvancedOption[];

interface ChoiceOptions extends ResultKeys {
  /** A field of the listed records: it must hold one of the choices. */
  field?: string;
  multiple?: boolean;
  /** The entries are places from `getGroupedChildrenItems`, and the choice can be cleared. */
  isOrigin?: boolean;
}

/** A criterion whose value is chosen from a list: one entry, or several. */
export class AdvancedChoice extends AdvancedCriterion<AdvancedOption | readonly AdvancedOption[]> {
  readonly kind = 'choice';
  readonly list: EntryList<AdvancedOption>;

  constructor(
    label: string,
    source: OptionSource,
    readonly options: ChoiceOptions,
  ) {
    super(label, options);
    const odoo = inject(OdooService);
    this.list = new EntryList(async () => source(odoo, this.translate));
  }

  override domain(): Domain {
    const { field } = this.options;
    const ids = this.getItemsIds();
    return field && ids.length ? [[field, 'in', ids]] : [];
  }

  override names(): readonly ChipLabel[] {
    const names = this.chosen().map((option) => option[1] ?? option.name ?? option.text ?? '');
    return this.options.multiple ? names.filter(Boolean) : names.map((name) => [name] as const);
  }

  protected getItemsIds(): readonly (number | string | undefined)[] {
    return this.chosen().map((option) => option.id ?? option[0]);
  }

  private chosen(): readonly AdvancedOption[] {
    const value = this.value();
    if (!value) return [];
    return this.options.multiple ? (value as readonly AdvancedOption[]) : [value as AdvancedOption];
  }
}

/** A choice whose entries are boolean fields of the records. All chosen fields must be true. */
export class AdvancedMarks extends AdvancedChoice {
  override domain(): Domain {
    return this.getItemsIds().map((id) => [String(id), '=', 'True']);
  }
}

/** The required services of a house. The first entry means that nothing is chosen. The choice has no chip. */
export class AdvancedServices extends AdvancedChoice {
  constructor(label: string, source: OptionSource, options: ChoiceOptions) {
    const nothing = [0, inject(TranslateService).instant('SERVICES_SELECT')] as const;
    super(label, async (...from) => [nothing, ...(await source(...from))], options);
    this.value.set(nothing);
  }

  override names(): readonly ChipLabel[] {
    return [];
  }
}

/** The number of rooms and the persons in each. */
export class AdvancedRooms extends AdvancedChoice {
  /** Reset when the number of rooms changes. */
  readonly rooms = linkedSignal<readonly RoomPersons[]>(() => newRooms(this.count()));

  constructor(label: string, options: ChoiceOptions) {
    super(label, (_, translate) => roomChoices(translate), options);
    this.value.set(roomChoices(this.translate)[0]);
  }

  override names(): readonly ChipLabel[] {
    return super.names().flat();
  }

  override toConfig(name: string): Values {
    return { ...super.toConfig(name), rooms_data: this.rooms() };
  }

  override restore(name: string, config: Values): void {
    super.restore(name, config);
    const rooms = config['rooms_data'] as readonly RoomPersons[] | undefined;
    if (rooms?.length === this.count()) this.rooms.set(rooms);
  }

  private count(): number {
    return Number((this.value() as AdvancedOption)[0]);
  }
}

/** A number of persons, typed by the user. */
export class AdvancedCount extends AdvancedCriterion<number> {
  readonly kind = 'count';

  constructor(
    label: string,
    key: string,
    /** The text before the number on a chip, as a translation key. */
    private readonly chipLabel: string,
    private readonly initial: number,
  ) {
    super(label, { key });
    this.value.set(initial);
  }

  override names(): readonly ChipLabel[] {
    return this.value() ? [`${this.translate.instant(this.chipLabel)} ${this.value()}`] : [];
  }

  protected override getCleanValue(): number {
    return this.initial;
  }
}

/** The first or the last day of a stay. */
export class AdvancedDay extends AdvancedCriterion<string> {
  constructor(
    readonly kind: 'checkin' | 'checkout',
    label: string,
    private readonly getInitial: () => string,
  ) {
    super(label, { key: kind });
    this.value.set(getInitial());
  }

  override names(): readonly ChipLabel[] {
    const day = this.value()!;
    return this.kind === 'checkin' ? [`${this.translate.instant(this.label)} ${day}`] : [[day]];
  }

  protected override getCleanValue(): string {
    return this.getInitial();
  }
}

/** A price range, in whole units of the currency. */
export interface PriceContext {
  from: number;
  to: number;
}

export class AdvancedPrice extends AdvancedCriterion<never> {
  readonly kind = 'price';
  readonly from = signal<number | null>(null);
  readonly until = signal<number | null>(null);

  toContext(): PriceContext | null {
    const [from, until] = [this.from(), this.until()];
    return from || until ? { from: Math.trunc(from || 0), to: Math.trunc(until || 5000) } : null;
  }

  override toConfig(): Values {
    const [priceForm, priceUntil] = [this.from(), this.until()];
    return { ...(priceForm && { priceForm }), ...(priceUntil && { priceUntil }) };
  }

  override restore(_: string, config: Values): void {
    this.from.set(Number(config['priceForm']) || null);
    this.until.set(Number(config['priceUntil']) || null);
  }
}

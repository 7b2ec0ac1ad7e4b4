import { inject, linkedSignal, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { OdooService } from '../../core/server/odoo-service';
import { Domain } from '../../core/server/records';
import { EntryList } from '../../shared/entry-list';
import { newRooms, roomChoices, RoomPersons } from '../../shared/room-rows';

type Values = Record<string, unknown>;

/** What a chip says; for the only choice of a criterion it is a list of one text. */
export type ChipLabel = string | readonly [string];

/** All that was picked, by criterion, so that the dialog can show it again. */
export interface AdvancedFilterConfig extends Values {
  filters: readonly ChipLabel[];
}

/** An entry of any of the lists: a value and its text, a place, or where offers lie or start. */
export interface AdvancedOption {
  readonly 0?: number | string;
  readonly 1?: string;
  readonly id?: number | string;
  readonly vid?: string;
  readonly name?: string;
  readonly text?: string;
}

/** By which keys whoever opened the dialog is told a value. */
interface TellingKeys {
  key?: string;
  /** Where it has another one once it is taken back. */
  cleanKey?: string;
}

/** One of the things that the advanced filter can ask for. It is made where `inject` works. */
export abstract class AdvancedCriterion<Value = unknown> {
  protected readonly translate = inject(TranslateService);
  readonly value = signal<Value | null>(null);

  constructor(
    /** A translation key. */
    readonly label: string,
    private readonly telling: TellingKeys = {},
  ) {}

  /** Conditions on the records. */
  domain(): Domain {
    return [];
  }

  names(): readonly ChipLabel[] {
    return [];
  }

  /** What is told beside conditions and names. */
  told(): Values {
    const { key } = this.telling;
    return key ? { [key]: this.value() } : {};
  }

  /** The same after all has been taken back. */
  cleaned(): Values {
    const { key, cleanKey = key } = this.telling;
    return cleanKey ? { [cleanKey]: this.clean() } : {};
  }

  toConfig(name: string): Values {
    return this.value() ? { [name]: this.value() } : {};
  }

  restore(name: string, config: Values): void {
    if (config[name]) this.value.set(config[name] as Value);
  }

  protected clean(): unknown {
    return 0;
  }
}

export type OptionSource = (
  odoo: OdooService,
  translate: TranslateService,
) => Promise<readonly AdvancedOption[]> | readonly AdvancedOption[];

interface ChoiceOptions extends TellingKeys {
  /** The field of the records that must hold one of the choices. */
  field?: string;
  multiple?: boolean;
  /** Its entries stand in groups, and can be taken back. */
  isOrigin?: boolean;
}

/** What is chosen from a list: an entry, or several. */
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

/** An offer has a mark for each of these: of several, all must be on. */
export class AdvancedMarks extends AdvancedChoice {
  override domain(): Domain {
    return this.getItemsIds().map((id) => [String(id), '=', 'True']);
  }
}

/** What a house must have. The first entry stands for nothing, and no chip tells the others. */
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

/** How many rooms, and who stays in them. */
export class AdvancedRooms extends AdvancedChoice {
  /** Another number of rooms resets them all. */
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

/** A number of persons, as it is typed. */
export class AdvancedCount extends AdvancedCriterion<number> {
  readonly kind = 'count';

  constructor(
    label: string,
    key: string,
    /** Stands before the number on a chip. */
    private readonly word: string,
    private readonly first: number,
  ) {
    super(label, { key });
    this.value.set(first);
  }

  override names(): readonly ChipLabel[] {
    return this.value() ? [`${this.translate.instant(this.word)} ${this.value()}`] : [];
  }

  protected override clean(): number {
    return this.first;
  }
}

/** One end of a stay. */
export class AdvancedDay extends AdvancedCriterion<string> {
  constructor(
    readonly kind: 'checkin' | 'checkout',
    label: string,
    private readonly first: () => string,
  ) {
    super(label, { key: kind });
    this.value.set(first());
  }

  override names(): readonly ChipLabel[] {
    const day = this.value()!;
    return this.kind === 'checkin' ? [`${this.translate.instant(this.label)} ${day}`] : [[day]];
  }

  protected override clean(): string {
    return this.first();
  }
}

/** Between which prices, in whole units of the currency. */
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

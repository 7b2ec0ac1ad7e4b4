import { computed, inject, signal } from '@angular/core';
import { ArrayUtils } from '../core/lists/array-utils';
import { LatestLoad, overtaken } from '../core/lists/latest-load';
import { OdooService } from '../core/server/odoo-service';
import { Domain, FieldList } from '../core/server/records';
import { EntriesNeeded } from '../shared/search-select';
import { isList, toIds } from './form-values';
import { SelectList, withNames } from './select-list';

interface NamedRecord {
  id: number;
  name: string;
  display_name?: string;
}

const isRecord = (choice: unknown): choice is NamedRecord => Object(choice) === choice;

/** The record whose name came with the value: the server names one, but not several. */
function getNamed(value: unknown): readonly NamedRecord[] | undefined {
  if (isList(value) || !isRecord(value)) return undefined;
  return [Array.isArray(value) ? { id: value[0], name: value[1], display_name: value[1] } : value];
}

const getIds = (value: unknown): unknown[] => [toIds(value)].flat().filter(Boolean);

const PAGE = 25;

/** A list that the server searches and answers page by page. The chosen records stand at its head. */
export class PagedList implements SelectList {
  readonly entries = signal<readonly NamedRecord[] | undefined>(undefined);
  readonly busy = signal(false);
  readonly hasMore = signal(true);
  readonly failed = computed(() => this.hasNoPage() || this.hasLostChosen());
  private readonly hasNoPage = signal(false);
  private readonly hasLostChosen = signal(false);
  /** The records that the form has opened with. */
  private readonly known = signal<readonly NamedRecord[] | undefined>(undefined);

  private readonly odoo = inject(OdooService);
  private readonly openings = new LatestLoad();
  private readonly pages = new LatestLoad();
  /** The ids that the pages of the present search have brought. */
  private readonly read = new Set<number>();

  constructor(
    private readonly model: string,
    /** A function where it follows the form: it is asked at each reading. */
    private readonly domain: Domain | (() => Domain),
    private readonly fields: FieldList = ['id', 'name'],
    /** What the form has opened with stays, whether or not it could be chosen now. */
    private readonly keepsChosen = false,
  ) {}

  /** Does not wait for the answer: the form can be used without it. */
  async open(value: unknown): Promise<void> {
    this.openings.drop();
    this.pages.drop();
    this.busy.set(false);
    this.hasMore.set(true);
    this.hasNoPage.set(false);
    this.hasLostChosen.set(false);
    this.entries.set(undefined);
    // It holds until the server has told whether the record can still be chosen.
    this.known.set(getNamed(value));
    if (getIds(value).length) void this.findChosen(value);
    else void this.getSelectList({ text: '', next: false }, value);
  }

  shown(value: unknown): unknown {
    return withNames(value, this.known());
  }

  /** Reads the first records that match a text, or the next ones. */
  async getSelectList({ text, next }: EntriesNeeded, value: unknown): Promise<void> {
    const shown = this.shown(value);
    // A single id without a name is looked for like any other record.
    const chosen = isList(shown) ? shown : [shown].filter(isRecord);
    const chosenIds = toIds(chosen) as number[];
    if (!next) {
      this.read.clear();
      this.entries.set(chosen.filter(isRecord));
    }
    if (this.hasLostChosen()) void this.findChosen(value);
    const domain = this.getDomain();
    const name = text.trim().toLowerCase();
    if (name) domain.push(['name', 'ilike', name]);
    if (chosenIds.length) domain.push(['id', 'not in', chosenIds]);
    // Records chosen since then are left out now, so they count no more.
    const offset = [...this.read].filter((id) => !chosenIds.includes(id)).length;

    this.busy.set(true);
    this.hasNoPage.set(false);
    const records = await this.pages.run(() => this.ask(domain, offset, PAGE)).catch(() => null);
    if (records === overtaken) return;
    this.busy.set(false);
    this.hasNoPage.set(!records);
    if (!records) return;
    for (const { id } of records) this.read.add(id);
    this.add(this.entries() ?? [], records);
    this.hasMore.set(records.length === PAGE);
  }

  private async findChosen(value: unknown): Promise<void> {
    const ids = getIds(value);
    this.hasLostChosen.set(false);
    const domain: Domain = [...(this.keepsChosen ? [] : this.getDomain()), ['id', 'in', ids]];
    const found = await this.openings.run(() => this.ask(domain, 0, ids.length)).catch(() => null);
    if (found === overtaken) return;
    this.hasLostChosen.set(!found);
    if (!found) return;
    const records = found.length || !this.keepsChosen ? found : (getNamed(value) ?? []);
    this.known.set(records);
    this.add(records, this.entries() ?? []);
  }

  private getDomain(): Domain {
    return [...(typeof this.domain === 'function' ? this.domain() : this.domain)];
  }

  private async ask(domain: Domain, offset: number, limit: number): Promise<readonly NamedRecord[]> {
    const { odoo, model, fields } = this;
    return (await odoo.searchRead4List<NamedRecord>(model, domain, fields, {}, '', offset, limit)).records;
  }

  private add(first: readonly NamedRecord[], more: readonly NamedRecord[]): void {
    this.entries.set(ArrayUtils.removeDuplicates([...first, ...more], 'id'));
  }
}

import { computed, inject, signal } from '@angular/core';
import { LatestLoad, overtaken } from '../core/async/latest-load';
import { ArrayUtils } from '../core/lists/array-utils';
import { containsText } from '../core/server/domains';
import { OdooService } from '../core/server/odoo-service';
import { Domain, FieldList } from '../core/server/records';
import { EntriesNeeded } from '../shared/fields/search-select';
import { isList, toIds } from './form-values';
import { SelectList, withNames } from './select-list';

interface NamedRecord {
  id: number;
  name?: string;
  display_name?: string;
}

const isRecord = (choice: unknown): choice is NamedRecord => Object(choice) === choice;

/** The record of a single value, if it comes with a name. For several records, the server sends only ids. */
function getNamed(value: unknown): readonly NamedRecord[] | undefined {
  if (isList(value) || !isRecord(value)) return undefined;
  return [Array.isArray(value) ? { id: value[0], name: value[1], display_name: value[1] } : value];
}

const getIds = (value: unknown): unknown[] => [toIds(value)].flat().filter(Boolean);

const PAGE = 25;

/** A list that the server searches and returns page by page. The chosen records come first. */
export class PagedList implements SelectList {
  readonly entries = signal<readonly NamedRecord[] | undefined>(undefined);
  private readonly openings = new LatestLoad();
  private readonly pages = new LatestLoad();
  readonly busy = this.pages.isRunning;
  readonly hasMore = signal(true);
  readonly failed = computed(() => this.pages.hasFailed() || this.openings.hasFailed());
  /** The records that were chosen when the form opened; undefined while their names are unknown. */
  private readonly known = signal<readonly NamedRecord[] | undefined>(undefined);

  private readonly odoo = inject(OdooService);
  /** A search finds records with each word of the text in at least one of these fields. */
  protected readonly searchFields: readonly string[] = ['name'];
  /** The server's default order if empty. */
  protected readonly order: string = '';
  /** The ids that the current search has loaded. */
  private readonly loadedIds = new Set<number>();

  constructor(
    private readonly model: string,
    /** A domain that depends on the form is a function, which is called at each request. */
    private readonly domain: Domain | (() => Domain),
    private readonly fields: FieldList = ['id', 'name'],
    /** Whether the initial value is kept even if it is no longer available. */
    private readonly keepsChosen = true,
  ) {}

  /**
   * Doesn't wait for the response: the form can be used without the list. The user may have opened and searched the list
   * before the form's values arrived, so the loaded entries stay.
   */
  async open(value: unknown): Promise<void> {
    this.openings.drop();
    // Shows the name until the server has checked whether the record is still available.
    this.known.set(getNamed(value));
    if (getIds(value).length) void this.findChosen(value);
    else if (!this.entries()) void this.getSelectList({ text: '', next: false }, value);
  }

  shown(value: unknown): unknown {
    return withNames(value, this.known());
  }

  /** Loads the first records that match a text, or the next ones. */
  async getSelectList({ text, next }: EntriesNeeded, value: unknown): Promise<void> {
    const shown = this.shown(value);
    // A single id without a name is not excluded below, so that the search can find its record.
    const chosen = isList(shown) ? shown : [shown].filter(isRecord);
    const chosenIds = toIds(chosen) as number[];
    if (!next) {
      this.loadedIds.clear();
      this.entries.set(chosen.filter(isRecord));
    }
    if (this.openings.hasFailed()) void this.findChosen(value);
    const domain = this.getDomain();
    if (chosenIds.length) domain.push(['id', 'not in', chosenIds]);
    // The offset must leave out records that were loaded and then chosen, because the domain excludes them.
    const offset = [...this.loadedIds].filter((id) => !chosenIds.includes(id)).length;

    const records = await this.pages.run(() => this.find(text.toLowerCase(), domain, offset)).catch(() => null);
    if (!records || records === overtaken) return;
    const before = this.loadedIds.size;
    for (const { id } of records) this.loadedIds.add(id);
    this.add(this.entries() ?? [], records);
    // The open list asks until its end is out of sight: for ever, if the server repeats a page.
    this.hasMore.set(records.length === PAGE && this.loadedIds.size > before);
  }

  /** Reads the next records of the domain that have each word of the text in at least one of the fields. */
  protected find(text: string, domain: Domain, offset: number, fields = this.searchFields) {
    return this.ask([...domain, ...containsText(fields, text)], offset, PAGE);
  }

  private async findChosen(value: unknown): Promise<void> {
    const ids = getIds(value);
    const domain: Domain = [...(this.keepsChosen ? [] : this.getDomain()), ['id', 'in', ids]];
    const found = await this.openings.run(() => this.ask(domain, 0, ids.length)).catch(() => null);
    if (!found || found === overtaken) return;
    const records = found.length || !this.keepsChosen ? found : (this.known() ?? []);
    this.known.set(records);
    this.add(records, this.entries() ?? []);
  }

  private getDomain(): Domain {
    return [...(typeof this.domain === 'function' ? this.domain() : this.domain)];
  }

  private async ask(domain: Domain, offset: number, limit: number): Promise<readonly NamedRecord[]> {
    const { odoo, model, fields, order } = this;
    return (await odoo.searchRead4List<NamedRecord>(model, domain, fields, {}, order, offset, limit)).records;
  }

  private add(first: readonly NamedRecord[], more: readonly NamedRecord[]): void {
    this.entries.set(ArrayUtils.removeDuplicates([...first, ...more], 'id'));
  }
}

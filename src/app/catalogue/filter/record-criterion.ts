import { inject, signal } from '@angular/core';
import { LatestLoad, overtaken } from '../../core/async/latest-load';
import { anyOf } from '../../core/server/domains';
import { OdooService } from '../../core/server/odoo-service';
import { toList } from '../../core/server/read-answer';
import { Domain, Many2onePair } from '../../core/server/records';
import { EntriesNeeded } from '../../shared/fields/search-select';
import { AppListQuery } from '../services/catalogue-query';
import { ChoiceCriterion, ChoiceList } from './choice-criterion';

interface RecordOption {
  id: number;
  name: string;
}

/** The number of records in a list that the user has not searched or scrolled. */
const firstCount = 10;

/** The names of a model's records: the first few, then all records or all that match a search. */
class NamedRecords implements ChoiceList {
  readonly entries = signal<readonly RecordOption[] | undefined>(undefined);
  private readonly reads = new LatestLoad();
  readonly failed = this.reads.hasFailed;
  readonly busy = this.reads.isRunning;
  readonly hasMore = signal(false);
  private readonly odoo = inject(OdooService);
  private name = '';

  constructor(
    private readonly model: string,
    private readonly domain?: Domain,
  ) {
    // A failure is not reported here: the other criteria work without these entries.
    void this.retry({ text: '', next: false });
  }

  startOver(): void {
    if (this.name) void this.retry({ text: '', next: false });
  }

  async retry({ text, next }: EntriesNeeded): Promise<void> {
    this.name = text.trim();
    const limit = this.name || next ? 0 : firstCount;
    if (!next) this.entries.set(undefined);
    const pairs = await this.reads.run(() => this.find(limit)).catch(() => null);
    if (!pairs || pairs === overtaken) return;
    this.entries.set(pairs.map(([id, name]) => ({ id, name })));
    this.hasMore.set(pairs.length === firstCount && limit === firstCount);
  }

  /** A limit of 0 returns all records. With a domain, the name and the domain are positional arguments. */
  private async find(limit: number): Promise<Many2onePair[]> {
    const { model, domain, name } = this;
    const search = name && { ...(!domain && { name }), operator: 'ilike' };
    const args = domain ? [name, domain] : [];
    return toList(await this.odoo.callPublic(model, 'name_search', args, { limit, ...search }));
  }
}

interface RecordOptions {
  /** The field of the listed records that must hold one of the chosen records. Of several fields, one must. */
  field?: string | readonly string[];
  /** Alternatively, the query parameter for the id of the chosen record. */
  key?: string;
  multiple?: boolean;
  /** The field's text while nothing is chosen, as a translation key. */
  emptyLabel?: string;
  /** Limits the records that can be chosen. */
  domain?: Domain;
}

/** A choice among the records of a model, which the server searches by name. */
export class RecordCriterion extends ChoiceCriterion<RecordOption> {
  override readonly list: NamedRecords;
  override readonly multiple: boolean;
  protected override readonly emptyLabel: string;
  readonly entries = () => this.list.entries();

  constructor(
    readonly caption: string,
    readonly icon: string,
    model: string,
    private readonly options: RecordOptions,
  ) {
    super();
    this.list = new NamedRecords(model, options.domain);
    this.multiple = !!options.multiple;
    this.emptyLabel = options.emptyLabel ?? 'COMUN_ALL';
  }

  override query(): AppListQuery {
    const { key } = this.options;
    return key ? { [key]: this.chosen()[0]?.id } : {};
  }

  override domain(): Domain {
    const fields = [this.options.field ?? []].flat();
    const ids = this.chosen().map(({ id }) => id);
    return ids.length ? anyOf(fields.map((field) => [field, 'in', ids])) : [];
  }
}

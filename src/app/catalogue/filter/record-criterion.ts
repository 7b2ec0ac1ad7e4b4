import { inject, signal } from '@angular/core';
import { LatestLoad, overtaken } from '../../core/lists/latest-load';
import { OdooService } from '../../core/server/odoo-service';
import { toList } from '../../core/server/read-answer';
import { Domain, Many2onePair } from '../../core/server/records';
import { EntriesNeeded } from '../../shared/search-select';
import { AppListQuery } from '../services/catalogue-query';
import { ChoiceCriterion, ChoiceList } from './choice-criterion';

interface RecordOption {
  id: number;
  name: string;
}

/** How many there are to begin with. */
const few = 10;

/** The records of a model, by their names: some at first, then all, or all that match a text. */
class NamedRecords implements ChoiceList {
  readonly entries = signal<readonly RecordOption[] | undefined>(undefined);
  readonly failed = signal(false);
  readonly busy = signal(false);
  readonly hasMore = signal(false);
  private readonly odoo = inject(OdooService);
  private readonly reads = new LatestLoad();
  private name = '';

  constructor(
    private readonly model: string,
    private readonly domain?: Domain,
  ) {
    // The other criteria do without.
    this.retry({ text: '', next: false });
  }

  startOver(): void {
    if (this.name) this.retry({ text: '', next: false });
  }

  async retry({ text, next }: EntriesNeeded): Promise<void> {
    this.name = text.trim();
    const limit = this.name || next ? 0 : few;
    if (!next) this.entries.set(undefined);
    this.failed.set(false);
    this.busy.set(true);
    const pairs = await this.reads.run(() => this.find(limit)).catch(() => null);
    if (pairs === overtaken) return;
    this.busy.set(false);
    this.failed.set(!pairs);
    if (!pairs) return;
    this.entries.set(pairs.map(([id, name]) => ({ id, name })));
    this.hasMore.set(pairs.length === few && limit === few);
  }

  /** A limit of 0 asks for all. With a domain the server takes both by their position. */
  private async find(limit: number): Promise<Many2onePair[]> {
    const { model, domain, name } = this;
    const search = name && { ...(!domain && { name }), operator: 'ilike' };
    const args = domain ? [name, domain] : [];
    return toList(await this.odoo.callPublic(model, 'name_search', args, { limit, ...search }));
  }
}

interface RecordOptions {
  /** The field of the listed records that must hold one of the chosen ones. */
  field?: string;
  /** Or the key by which the list takes the chosen one. */
  key?: string;
  multiple?: boolean;
  /** What the field says while nothing is chosen. */
  nothing?: string;
  /** Which records can be chosen at all. */
  domain?: Domain;
}

/** Records of a model, which the server finds by their names. */
export class RecordCriterion extends ChoiceCriterion<RecordOption> {
  override readonly list: NamedRecords;
  override readonly multiple: boolean;
  protected override readonly nothing: string;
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
    this.nothing = options.nothing ?? 'COMUN_ALL';
  }

  override query(): AppListQuery {
    const { key } = this.options;
    return key ? { [key]: this.chosen()[0]?.id } : {};
  }

  override domain(): Domain {
    const { field } = this.options;
    const ids = this.chosen().map(({ id }) => id);
    return field && ids.length ? [[field, 'in', ids]] : [];
  }
}

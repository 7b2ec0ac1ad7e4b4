import { EntryList } from '../../shared/entry-list';
import { ChoiceCriterion } from '../filter/choice-criterion';
import { FieldPart } from '../filter/filter-criterion';
import { AppListQuery } from '../services/catalogue-query';

interface FlightOption {
  id: number;
  name: string;
}

interface FlightOptions {
  /** By which the server takes the chosen one. */
  key: string;
  /** Tells of all there are. */
  read: () => Promise<FlightOption[]>;
  /** The name of the entry that stands for all of them, if the list has one. */
  all?: string;
  /** Of the icon. */
  tilt?: number;
  /** The id of the one to begin with. */
  first?: () => unknown;
}

/** What a flight can be looked for by: an airport, an airline, a class. */
export class FlightCriterion extends ChoiceCriterion<FlightOption> {
  override readonly list: EntryList<FlightOption>;
  protected override readonly nothing: string;
  /** Stands for all of them. */
  readonly all: FlightOption | null;
  readonly entries = () => (this.all ? [this.all, ...(this.list.entries() ?? [])] : this.list.entries());

  constructor(
    readonly caption: string,
    readonly icon: string,
    private readonly options: FlightOptions,
  ) {
    super();
    const { read, all, first } = options;
    this.all = all ? this.named({ id: 0 }, all) : null;
    this.nothing = all ? 'COMUN_ALL2' : 'COMUN_ALL';
    this.value.set(this.all);
    this.list = new EntryList(async () => {
      const entries = await read();
      const begin = entries.find(({ id }) => String(id) === String(first?.()));
      if (begin && !this.value()) this.value.set(begin);
      return entries;
    });
    // The other criteria do without.
    this.list.retry();
  }

  override parts(): readonly FieldPart[] {
    const [chosen] = this.chosen();
    const { tilt } = this.options;
    // The entry that stands for all has a name, but no chip.
    return super.parts().map((part) => ({ ...part, tilt, ...(chosen && { lines: [chosen.name] }) }));
  }

  override names(): readonly string[] {
    return this.chosen()[0]?.id ? super.names() : [];
  }

  override query(): AppListQuery {
    return { [this.options.key]: this.chosen()[0]?.id };
  }
}

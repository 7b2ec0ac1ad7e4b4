import { EntryList } from '../../shared/loading/entry-list';
import { ChoiceCriterion } from '../filter/choice-criterion';
import { FieldPart } from '../filter/filter-criterion';
import { AppListQuery } from '../services/catalogue-query';

interface FlightOption {
  id: number;
  name: string;
}

interface FlightOptions {
  /** The key of the chosen option in a request. */
  key: string;
  /** Loads all options. */
  read: () => Promise<FlightOption[]>;
  /** Translation key of the entry that means "all", if the list has one. */
  all?: string;
  /** Rotation of the icon, in degrees. */
  tilt?: number;
  /** Returns the id of the initial option. */
  first?: () => unknown;
}

/** A selection list of the flight search: airports, airlines or classes. */
export class FlightCriterion extends ChoiceCriterion<FlightOption> {
  override readonly list: EntryList<FlightOption>;
  protected override readonly emptyLabel: string;
  /** The entry that means "all", if the list has one. */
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
    this.emptyLabel = all ? 'COMUN_ALL2' : 'COMUN_ALL';
    this.value.set(this.all);
    this.list = new EntryList(async () => {
      const entries = await read();
      const begin = entries.find(({ id }) => String(id) === String(first?.()));
      if (begin && !this.value()) this.value.set(begin);
      return entries;
    });
    // Loads in the background: the other criteria work without this list.
    this.list.retry();
  }

  override parts(): readonly FieldPart[] {
    const [chosen] = this.chosen();
    const { tilt } = this.options;
    // The field shows the name of the "all" entry, although that has no chip.
    return super.parts().map((part) => ({ ...part, tilt, ...(chosen && { lines: [chosen.name] }) }));
  }

  override names(): readonly string[] {
    return this.chosen()[0]?.id ? super.names() : [];
  }

  override query(): AppListQuery {
    return { [this.options.key]: this.chosen()[0]?.id };
  }
}

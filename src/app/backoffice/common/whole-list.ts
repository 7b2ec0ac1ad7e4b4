import { LatestLoad, overtaken } from '../../core/lists/latest-load';
import { SelectList } from './select-list';

/** The id of a record or, in the app's own lists, a code. */
type Pair = readonly [id: number | string, name: string];

/** A list that is there at once. */
export class WholeList extends SelectList<Pair> {
  private readonly reads = new LatestLoad();

  constructor(
    private readonly read: () => Promise<readonly Pair[]>,
    /** Tells which entry an empty field starts with. */
    private readonly isProposed: (entry: Pair) => boolean = () => false,
  ) {
    super();
  }

  override open(): Promise<void> {
    return this.load();
  }

  async load(): Promise<void> {
    this.entries.set(undefined);
    this.failed.set(false);
    try {
      const entries = await this.reads.run(this.read);
      if (entries !== overtaken) this.entries.set(entries);
    } catch (error) {
      this.failed.set(true);
      throw error;
    }
  }

  override shown(value: unknown): unknown {
    return (!value && this.entries()?.find(this.isProposed)) || super.shown(value);
  }
}

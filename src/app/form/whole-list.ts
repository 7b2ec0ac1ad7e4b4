import { EntryList } from '../shared/loading/entry-list';
import { SelectList, withNames } from './select-list';

/** The id of a record or, in the app's own lists, a code. */
type Pair = readonly [id: number | string, name: string];

/** A list that loads completely when the form opens. */
export class WholeList extends EntryList<Pair> implements SelectList {
  constructor(
    read: () => Promise<readonly Pair[]>,
    /** Selects the entry that an empty field shows. */
    private readonly isProposed: (entry: Pair) => boolean = () => false,
  ) {
    super(read);
  }

  open(): Promise<void> {
    return this.load();
  }

  getSelectList(): void {
    this.retry();
  }

  shown(value: unknown): unknown {
    const entries = this.entries();
    return (!value && entries?.find(this.isProposed)) || withNames(value, entries);
  }
}

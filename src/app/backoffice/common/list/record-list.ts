import { signal } from '@angular/core';
import { LatestLoad } from '../../../core/async/latest-load';
import { oneAtATime } from '../../../core/async/one-at-a-time';
import { RecordId } from '../../../core/server/record-id';
import { Domain, FieldList, SearchReadResult } from '../../../core/server/records';

const pageSize = 15;

export interface ListedRecord {
  id: RecordId;
}

/** Reads the records of one query from `offset` on. */
export type ReadRecords = <R>(fields: FieldList, offset: number, limit: number) => Promise<SearchReadResult<R>>;

/** Reads what a list must know of all matching records. */
export interface MatchReader {
  /** Reads the ids of the first `length` matches. */
  readonly ids: (length: number) => Promise<readonly RecordId[]>;
  /** Reads the sums of all matches, as a single record. */
  readonly totals: () => Promise<readonly object[]>;
}

/** A group as the server returns it: its domain, the common value, the number of records and their sums. */
export interface ListGroupRow {
  __domain: Domain;
  [field: string]: unknown;
}

/** The records that match one query, read a page at a time: a whole list, or one of its groups. */
export class RecordList<T extends ListedRecord> {
  readonly datas = signal<readonly T[]>([]);
  /** The number of matching records, including those not loaded yet. */
  readonly total = signal(0);
  /** The ids of all matching records, for the pager. Undefined until they have loaded, or if that has failed. */
  readonly ids = signal<readonly RecordId[] | undefined>(undefined);
  /** What to sum up below the list. Undefined until it has loaded, or if that has failed. */
  readonly summed = signal<readonly object[] | undefined>(undefined);
  readonly hasMoreData = signal(true);
  readonly isLoading = signal(false);
  readonly hasFailed = signal(false);
  /** The reason of the last failure. */
  readonly error = signal<unknown>(undefined);
  readonly show = signal(false);
  /** The number of records in `datas` that this list has read itself. The others are copied by `replace`. */
  private readCount = 0;
  private readonly idsLoad = new LatestLoad();
  private readonly sumsLoad = new LatestLoad();

  constructor(
    private readonly read: ReadRecords,
    private readonly fields: FieldList,
    /** Without it, only the loaded records count as matches, and an empty page ends the list. */
    private readonly all: MatchReader | undefined,
    readonly group?: ListGroupRow,
  ) {}

  readonly readNext = oneAtATime(async () => {
    this.isLoading.set(true);
    this.hasFailed.set(false);
    const offset = this.readCount;
    // After `replace`, all copied records are read again at once.
    const pages = Math.ceil((this.datas().length - offset) / pageSize) || 1;
    const limit = pages * pageSize;
    try {
      const isRead = await this.readPages(offset, limit);
      if (!isRead) await this.readPages(0, offset + limit);
    } catch (error) {
      this.error.set(error);
      this.hasFailed.set(true);
    }
    this.isLoading.set(false);
  });

  /**
   * Changes nothing and returns false when somebody else has changed the list since its first page was read: the next page
   * could skip or repeat records.
   */
  private async readPages(offset: number, limit: number): Promise<boolean> {
    const { records, length } = await this.read<T>(this.fields, offset, limit);
    const datas = [...this.datas().slice(0, offset), ...records];
    // The server reports a length of 0 after the last record.
    const total = this.all && records.length ? length : datas.length;
    const ids = this.ids();
    const areKnown = ids?.length === total && datas.every(({ id }, index) => id === ids[index]);
    // While the ids load, only another number of matches shows a change.
    if (this.all && offset && !(ids ? areKnown : total === this.total())) return false;

    this.datas.set(datas);
    this.total.set(total);
    this.readCount = datas.length;
    this.hasMoreData.set(records.length >= (this.all ? limit : 1));
    if (!areKnown) this.ids.set(undefined);
    const isWhole = datas.length === total;
    if (offset && !isWhole) return true;
    const readIds = async () => (isWhole ? datas.map(({ id }) => id) : this.all!.ids(total));
    const readSums = async () => (isWhole ? datas : this.all!.totals());
    // In the background: people can use the list without its pager and its sums.
    void this.idsLoad.run(readIds, (ids) => this.ids.set(ids)).catch(() => this.ids.set(undefined));
    void this.sumsLoad.run(readSums, (sums) => this.summed.set(sums)).catch(() => this.summed.set(undefined));
    return true;
  }

  /** Shows the records of an earlier list until as many have been read again. */
  async replace(earlier: RecordList<T>): Promise<void> {
    this.datas.set(earlier.datas());
    this.total.set(earlier.total());
    this.ids.set(earlier.ids());
    this.summed.set(earlier.summed());
    if (earlier.show()) await this.toggle();
  }

  /** Opens or closes the list. An opened list reads its next page. */
  async toggle(): Promise<void> {
    this.show.update((show) => !show);
    if (this.show() && this.hasMoreData()) await this.readNext();
  }
}

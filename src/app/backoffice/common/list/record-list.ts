import { signal } from '@angular/core';
import { LatestLoad, overtaken } from '../../../core/lists/latest-load';
import { oneAtATime } from '../../../core/lists/one-at-a-time';
import { RecordId } from '../../../core/server/record-id';
import { Domain, FieldList, SearchReadResult } from '../../../core/server/records';

const pageSize = 15;

export interface ListedRecord {
  id: RecordId;
}

/** Reads the records of one query from `offset` on. A limit of 0 returns all. */
export type ReadRecords = <R>(fields: FieldList, offset: number, limit: number) => Promise<SearchReadResult<R>>;

/** Reads what a list must know of all matching records. */
export interface MatchReader {
  /** Reads the ids of the first `length` matches. */
  readonly matches: (length: number) => Promise<readonly ListedRecord[]>;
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
  /** All matching records, including those not loaded yet. The pager needs their ids. */
  readonly matches = signal<readonly ListedRecord[]>([]);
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
  private readonly sumsLoad = new LatestLoad();

  constructor(
    private readonly read: ReadRecords,
    private readonly fields: FieldList,
    /** Without it, `matches` equals `datas`, and an empty page ends the list. */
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
   * Changes nothing and returns false when the records before `offset` are no longer the first matches: after somebody
   * else's change, the next page would skip or repeat records.
   */
  private async readPages(offset: number, limit: number): Promise<boolean> {
    const { records, length } = await this.read<T>(this.fields, offset, limit);
    const datas = [...this.datas().slice(0, offset), ...records];
    let matches = offset ? this.matches() : [];
    // A single page contains all that the list must know.
    const isWhole = !offset && records.length === length;
    // There may be thousands of matches, so they are read again only if this page differs from what is known. The
    // server reports a length of 0 after the last record.
    const areKnown =
      !length || (length === matches.length && records.every(({ id }, index) => id === matches[offset + index]?.id));
    if (!this.all || isWhole) matches = datas;
    else if (!areKnown) matches = await this.all.matches(length);

    const ids = new Set(datas.map(({ id }) => id));
    if (offset && matches.slice(0, offset + 1).some(({ id }) => !ids.has(id))) return false;
    this.matches.set(matches);
    this.datas.set(datas);
    this.readCount = datas.length;
    this.hasMoreData.set(records.length >= (this.all ? limit : 1));
    if (isWhole || !areKnown) void this.updateSums((!isWhole && this.all?.totals) || (async () => datas));
    return true;
  }

  /** Runs in the background: people can use the list without its sums. */
  private async updateSums(read: () => Promise<readonly object[]>): Promise<void> {
    const summed = await this.sumsLoad.run(read).catch(() => undefined);
    // Without records, the sum is 0. An empty answer to the request for the totals says nothing.
    if (summed !== overtaken) this.summed.set(summed?.length || !this.datas().length ? summed : undefined);
  }

  /** Shows the records of an earlier list until as many have been read again. */
  async replace(earlier: RecordList<T>): Promise<void> {
    this.datas.set(earlier.datas());
    this.matches.set(earlier.matches());
    this.summed.set(earlier.summed());
    if (earlier.show()) await this.toggle();
  }

  /** Opens or closes the list. An opened list reads its next page. */
  async toggle(): Promise<void> {
    this.show.update((show) => !show);
    if (this.show() && this.hasMoreData()) await this.readNext();
  }
}

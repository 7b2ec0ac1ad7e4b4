import { signal } from '@angular/core';
import { oneAtATime } from '../../core/lists/one-at-a-time';
import { Domain, FieldList, SearchReadResult } from '../../core/server/records';
import { isAccessError } from '../../core/server/server-error';

const pageSize = 15;

export interface ListedRecord {
  id: number;
}

/** Reads records of one query, from a position on; a limit of 0 asks for all. */
export type ReadRecords = <R>(fields: FieldList, offset: number, limit: number) => Promise<SearchReadResult<R>>;

/** What the records of a group have in common, with their number and sums. */
export interface ListGroupRow {
  __domain: Domain;
  [field: string]: unknown;
}

/** The records that match one query, read a page at a time: a whole list, or one of its groups. */
export class RecordList<T extends ListedRecord> {
  readonly datas = signal<readonly T[]>([]);
  /** Those not read yet too: their ids, for the pager of the views, and what the list sums up. */
  readonly matches = signal<readonly ListedRecord[]>([]);
  readonly hasMoreData = signal(true);
  readonly isLoading = signal(false);
  readonly hasFailed = signal(false);
  /** It has failed since the user may not read such records. */
  readonly isRefused = signal(false);
  readonly show = signal(false);
  /** How many of `datas` it has read itself. The others were on show before. */
  private readCount = 0;

  constructor(
    private readonly read: ReadRecords,
    private readonly fields: FieldList,
    /** Read of every match. Without them only the records read so far are known, and an empty page ends the list. */
    private readonly matchFields: FieldList | undefined,
    readonly group?: ListGroupRow,
  ) {}

  readonly readNext = oneAtATime(async () => {
    this.isLoading.set(true);
    this.hasFailed.set(false);
    const offset = this.readCount;
    const pages = Math.ceil((this.datas().length - offset) / pageSize) || 1;
    const limit = pages * pageSize;
    try {
      const isRead = await this.readPages(offset, limit);
      if (!isRead) await this.readPages(0, offset + limit);
    } catch (error) {
      this.isRefused.set(isAccessError(error));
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
    let matches: readonly ListedRecord[] = datas;
    if (this.matchFields && length) matches = (await this.read<ListedRecord>(this.matchFields, 0, length)).records;
    // The server reports a length of 0 after the last record.
    else if (this.matchFields && offset) matches = this.matches();

    const ids = new Set(datas.map(({ id }) => id));
    if (offset && matches.slice(0, offset + 1).some(({ id }) => !ids.has(id))) return false;
    this.matches.set(matches);
    this.datas.set(datas);
    this.readCount = datas.length;
    this.hasMoreData.set(records.length >= (this.matchFields ? limit : 1));
    return true;
  }

  /** Shows what an earlier list has shown of the same records, until it has read as many anew. */
  async replace(earlier: RecordList<T>): Promise<void> {
    this.datas.set(earlier.datas());
    this.matches.set(earlier.matches());
    if (earlier.show()) await this.toggle();
  }

  /** Opened, it reads on. */
  async toggle(): Promise<void> {
    this.show.update((show) => !show);
    if (this.show() && this.hasMoreData()) await this.readNext();
  }
}

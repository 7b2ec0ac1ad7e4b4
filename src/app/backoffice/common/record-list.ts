import { signal } from '@angular/core';
import { oneAtATime } from '../../core/lists/one-at-a-time';
import { Domain, FieldList, SearchReadResult } from '../../core/server/records';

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
  readonly show = signal(false);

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
    try {
      const { records, length } = await this.read<T>(this.fields, this.datas().length, pageSize);
      const datas = [...this.datas(), ...records];
      if (!this.matchFields) this.matches.set(datas);
      // Behind the last record the server counts nothing.
      else if (length) this.matches.set((await this.read<ListedRecord>(this.matchFields, 0, length)).records);
      this.datas.set(datas);
      this.hasMoreData.set(records.length >= (this.matchFields ? pageSize : 1));
    } catch {
      this.hasFailed.set(true);
    }
    this.isLoading.set(false);
  });

  /** Opened, it reads on. */
  async toggle(): Promise<void> {
    this.show.update((show) => !show);
    if (this.show() && this.hasMoreData()) await this.readNext();
  }
}

import { signal } from '@angular/core';
import { loadOfPage } from '../../core/async/latest-load';

export interface RecordPages<T> {
  items: readonly T[];
  hasMore: boolean;
  /** The number of all records, including those that aren't loaded yet. */
  total?: number;
}

/** The records of a list that loads page after page while the user scrolls. Create it in a field of its component. */
export class PagedRecords<T> {
  readonly records = signal<readonly T[]>([]);
  readonly hasMore = signal(false);
  readonly total = signal(0);
  /** Whether the latest load replaces the records. Otherwise it adds the next page. */
  readonly isReload = signal(true);
  private readonly loads = loadOfPage();
  readonly isLoading = this.loads.isRunning;
  readonly hasFailed = this.loads.hasFailed;
  /** The number of loaded pages. */
  private count = 0;

  constructor(
    /** Reads these pages, which count from 1. `replaced` are the visible records that the response will replace. */
    private readonly read: (first: number, last: number, replaced: readonly T[]) => Promise<RecordPages<T>>,
    private readonly on: { loaded?(): void; failed?(error: unknown): void } = {},
  ) {}

  /** Loads all loaded pages again, or only the first ones. The old records stay until the response arrives. */
  reload(count = this.count || 1): Promise<void> {
    this.count = count;
    return this.load(true);
  }

  /** Removes the records and loads the first page. */
  startOver(): Promise<void> {
    this.records.set([]);
    this.hasMore.set(false);
    return this.reload(1);
  }

  readNext(): Promise<void> {
    return this.load(false);
  }

  /** Repeats the latest load. */
  retry(): Promise<void> {
    return this.load(this.isReload());
  }

  private async load(isReload: boolean): Promise<void> {
    this.isReload.set(isReload);
    const [first, last] = isReload ? [1, this.count] : [this.count + 1, this.count + 1];
    const read = () => this.read(first, last, isReload ? this.records() : []);
    try {
      await this.loads.run(read, ({ items, hasMore, total = 0 }) => {
        this.records.update((records) => [...(isReload ? [] : records), ...items]);
        this.hasMore.set(hasMore);
        this.total.set(total);
        this.count = last;
        this.on.loaded?.();
      });
    } catch (error) {
      this.on.failed?.(error);
    }
  }
}

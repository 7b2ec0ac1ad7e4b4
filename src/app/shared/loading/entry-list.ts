import { signal } from '@angular/core';
import { LatestLoad } from '../../core/async/latest-load';

/** The entries of a selection list, which load all at once. */
export class EntryList<T> {
  /** Undefined while the list loads. */
  readonly entries = signal<readonly T[] | undefined>(undefined);
  private readonly reads = new LatestLoad();
  readonly failed = this.reads.hasFailed;

  constructor(private readonly read: () => Promise<readonly T[]>) {}

  async load(): Promise<void> {
    this.entries.set(undefined);
    await this.reads.run(this.read, (entries) => this.entries.set(entries));
  }

  /** Loads again without throwing: the open list shows another failure itself. */
  retry(): void {
    this.load().catch(() => undefined);
  }
}

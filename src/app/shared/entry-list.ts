import { signal } from '@angular/core';
import { LatestLoad, overtaken } from '../core/lists/latest-load';

/** The entries of a selection list, which load all at once. */
export class EntryList<T> {
  /** Undefined while the list loads. */
  readonly entries = signal<readonly T[] | undefined>(undefined);
  readonly failed = signal(false);
  private readonly reads = new LatestLoad();

  constructor(private readonly read: () => Promise<readonly T[]>) {}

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

  /** Loads again without throwing: the open list shows another failure itself. */
  retry(): void {
    this.load().catch(() => undefined);
  }
}

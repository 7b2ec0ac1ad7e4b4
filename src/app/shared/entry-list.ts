import { signal } from '@angular/core';
import { LatestLoad, overtaken } from '../core/lists/latest-load';

/** What a field offers to choose from, read as a whole. */
export class EntryList<T> {
  /** Undefined until they have come. */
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

  /** For a list that is opened again: the list itself tells of another failure. */
  retry(): void {
    this.load().catch(() => undefined);
  }
}

import { effect, untracked } from '@angular/core';
import { EntryList } from '../../../shared/loading/entry-list';

/** Records that belong to another one, such as the lines of an order. They load again for each new value of `source`. */
export class RelatedList<Source, T> extends EntryList<T> {
  constructor(source: () => Source, read: (source: Source) => Promise<readonly T[]>) {
    super(() => read(source()));
    effect(() => {
      source();
      untracked(() => this.retry());
    });
  }
}

import { signal, Signal } from '@angular/core';
import { isList, toIds } from './form-values';

/** What can be chosen in one field of a form. */
export abstract class SelectList<T extends object = object> {
  /** Undefined until they have come. */
  readonly entries = signal<readonly T[] | undefined>(undefined);
  readonly failed = signal(false);
  readonly busy: Signal<boolean> = signal(false);
  /** Told by lists that are read page by page. */
  readonly hasMore: Signal<boolean | undefined> = signal(undefined);

  /** Where ids find their names. */
  protected readonly known: Signal<readonly T[] | undefined> = this.entries;

  /** Starts anew for a form that opens with this value. */
  abstract open(value: unknown): Promise<void>;

  /**
   * The value as the field shows it, with entries in the place of ids. An id that the list lacks leaves the field
   * empty; among several it stays.
   */
  shown(value: unknown): unknown {
    const known = this.known();
    if (!known) return value;
    const find = (choice: unknown) => known.find((entry) => toIds(entry) == choice);
    if (isList(value)) return value.map((choice) => find(choice) ?? choice);
    return !value || Object(value) === value ? value : find(value);
  }
}

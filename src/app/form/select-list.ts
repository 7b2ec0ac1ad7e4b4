import { Signal } from '@angular/core';
import { EntriesNeeded } from '../shared/search-select';
import { isList, toIds } from './form-values';

/** What can be chosen in one field of a form. */
export interface SelectList {
  /** Undefined until they have come. */
  readonly entries: Signal<readonly object[] | undefined>;
  readonly failed: Signal<boolean>;
  readonly busy?: Signal<boolean>;
  /** Told by lists that are read page by page. */
  readonly hasMore?: Signal<boolean>;

  /** Starts anew for a form that opens with this value. */
  open(value: unknown): Promise<void>;

  /** Reads what the opened list needs, while the field holds this value. */
  getSelectList(needed: EntriesNeeded, value: unknown): void;

  /** The value as the field shows it, with entries in the place of ids. */
  shown(value: unknown): unknown;
}

/**
 * Puts entries in the place of ids once they are known. An id that is not among them leaves the field empty; among
 * several it stays.
 */
export function withNames(value: unknown, known: readonly object[] | undefined): unknown {
  if (!known) return value;
  const find = (choice: unknown) => known.find((entry) => toIds(entry) == choice);
  if (isList(value)) return value.map((choice) => find(choice) ?? choice);
  return !value || Object(value) === value ? value : find(value);
}

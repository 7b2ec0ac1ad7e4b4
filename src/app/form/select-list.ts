import { Signal } from '@angular/core';
import { EntriesNeeded } from '../shared/fields/search-select';
import { isList, toIds } from './form-values';

/** The entries of a form field to choose from. */
export interface SelectList {
  /** Undefined while the list loads. */
  readonly entries: Signal<readonly object[] | undefined>;
  readonly failed: Signal<boolean>;
  readonly busy?: Signal<boolean>;
  /** Only set by lists that load page by page. */
  readonly hasMore?: Signal<boolean>;

  /** Loads the list for a form that opens with this value. */
  open(value: unknown): Promise<void>;

  /** Loads the entries that the open list requests. `value` is the current value of the field. */
  getSelectList(needed: EntriesNeeded, value: unknown): void;

  /** The value as the field shows it, with entries instead of ids. */
  shown(value: unknown): unknown;
}

/**
 * Replaces ids by their entries, unless `known` is still undefined. A single id without an entry becomes undefined; one
 * in a list stays an id.
 */
export function withNames(value: unknown, known: readonly object[] | undefined): unknown {
  if (!known) return value;
  const find = (choice: unknown) => known.find((entry) => toIds(entry) == choice);
  if (isList(value)) return value.map((choice) => find(choice) ?? choice);
  return !value || Object(value) === value ? value : find(value);
}

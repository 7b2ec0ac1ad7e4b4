import { inject, Signal, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { EntriesNeeded } from '../../shared/fields/search-select';
import { FieldPart, FilterCriterion } from './filter-criterion';

/** An entry of any list. `keyField` and `textField` name the members that hold its key and its text. */
export interface Choice {
  id?: unknown;
  value?: unknown;
  vid?: unknown;
  name?: string;
  text?: string;
}

/** A list of entries that is loaded from the server. */
export interface ChoiceList {
  readonly failed: Signal<boolean>;
  readonly busy?: Signal<boolean>;
  /** Only for lists that the server searches. */
  readonly hasMore?: Signal<boolean>;
  /** Loads the entries that the opened list needs, or retries a failed load. */
  retry(needed: EntriesNeeded): void;
  /** Clears the last search. */
  startOver?(): void;
}

/** A criterion whose value is chosen from a list in a dialog. */
export abstract class ChoiceCriterion<T extends Choice = Choice> extends FilterCriterion {
  protected readonly translate = inject(TranslateService);

  abstract readonly icon: string;
  /** Undefined while the list loads. */
  abstract readonly entries: () => readonly T[] | undefined;
  /** Only for entries that are loaded from the server. */
  readonly list?: ChoiceList;
  readonly keyField: keyof Choice = 'id';
  readonly textField: 'name' | 'text' = 'name';
  readonly multiple: boolean = false;
  readonly canClear: boolean = true;
  readonly searchable: boolean = true;
  override readonly isCompact: boolean = false;
  /** The field's text while nothing is chosen, as a translation key. */
  protected readonly emptyLabel: string = 'COMUN_ALL';

  /** An entry, or a list of entries if `multiple` is set. */
  readonly value = signal<T | readonly T[] | null>(null);

  /** Takes the user's choice. */
  pick(value: T | readonly T[] | null): void {
    this.value.set(value);
  }

  chosen(): readonly T[] {
    return [this.value() ?? []].flat() as T[];
  }

  override names(): readonly string[] {
    return this.chosen().map((entry) => entry[this.textField]!);
  }

  override parts(): readonly FieldPart[] {
    const isKnown = this.entries() || this.list?.failed();
    const text = this.names().join(',\u00a0') || (isKnown ? this.translate.instant(this.emptyLabel) : undefined);
    return [{ icon: this.icon, label: this.caption, lines: [text] }];
  }

  override clear(): void {
    this.value.set(null);
  }

  /** Adds a name that is translated at each access, so that it follows the app's language. */
  protected named<E extends object>(entry: E, key: string): E & { readonly name: string } {
    const name = { get: () => this.translate.instant(key), enumerable: true };
    return Object.defineProperty(entry as E & { name: string }, 'name', name);
  }
}

import { inject, Signal, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { EntriesNeeded } from '../../shared/search-select';
import { FieldPart, FilterCriterion } from './filter-criterion';

/** An entry of any of the lists: some member tells it from the others, some member names it. */
export interface Choice {
  id?: unknown;
  value?: unknown;
  vid?: unknown;
  name?: string;
  text?: string;
}

/** The entries that the server has. */
export interface ChoiceList {
  readonly failed: Signal<boolean>;
  readonly busy?: Signal<boolean>;
  /** Told by lists that the server searches. */
  readonly hasMore?: Signal<boolean>;
  /** Reads what the opened list needs, and once more what has failed. */
  retry(needed: EntriesNeeded): void;
  /** Forgets what it was last searched for. */
  startOver?(): void;
}

/** What is chosen from a list, which the filter opens as a dialog. */
export abstract class ChoiceCriterion<T extends Choice = Choice> extends FilterCriterion {
  protected readonly translate = inject(TranslateService);

  abstract readonly icon: string;
  /** Undefined until they have come. */
  abstract readonly entries: () => readonly T[] | undefined;
  /** Where they are read, if the server has them. */
  readonly list?: ChoiceList;
  readonly keyField: keyof Choice = 'id';
  readonly textField: 'name' | 'text' = 'name';
  readonly multiple: boolean = false;
  readonly canClear: boolean = true;
  readonly searchable: boolean = true;
  override readonly isCompact: boolean = false;
  /** What the field says while nothing is chosen. */
  protected readonly nothing: string = 'COMUN_ALL';

  /** An entry, or a list of them where several can be chosen. */
  readonly value = signal<T | readonly T[] | null>(null);

  chosen(): readonly T[] {
    return [this.value() ?? []].flat() as T[];
  }

  override names(): readonly string[] {
    return this.chosen().map((entry) => entry[this.textField]!);
  }

  override parts(): readonly FieldPart[] {
    const isKnown = this.entries() || this.list?.failed();
    const text = this.names().join(',\u00a0') || (isKnown ? this.translate.instant(this.nothing) : undefined);
    return [{ icon: this.icon, label: this.caption, lines: [text] }];
  }

  override clear(): void {
    this.value.set(null);
  }

  /** Gives an entry a name that follows the app's language. */
  protected named<E extends object>(entry: E, key: string): E & { readonly name: string } {
    const name = { get: () => this.translate.instant(key), enumerable: true };
    return Object.defineProperty(entry as E & { name: string }, 'name', name);
  }
}

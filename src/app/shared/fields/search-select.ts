import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  linkedSignal,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { openDialog } from '../../core/dialogs/open-dialog';
import { DialogFooter } from '../dialogs/dialog-footer';
import { InfoBoxComponent } from '../loading/info-box-component';
import { ListEnd } from '../loading/list-end';
import { LoadErrorBox } from '../loading/load-error-box';
import { Portions } from '../loading/portions';
import { ChoiceField } from './choice-field';
import { SearchBar } from './search-bar';

/** A request for entries, which the page has to load. */
export interface EntriesNeeded {
  /** The search text; empty for all entries. */
  text: string;
  /** Whether to load the next entries of the same search, instead of the first ones of a new search. */
  next: boolean;
}

interface EntryGroup {
  id: unknown;
  text: string;
}

const simplify = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().trim();

/**
 * A field whose value is chosen from a searchable list in a dialog. The entries are pairs `[id, text]` or records.
 * Records with the same `group` are listed below its text. The `email` of a record is shown below its own text.
 * A page that shows the value itself sets the attribute `hidden`, and calls `open` to show the dialog.
 */
@Component({
  selector: 'app-search-select',
  imports: [
    ChoiceField,
    DialogFooter,
    InfoBoxComponent,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    IonModal,
    IonProgressBar,
    IonSpinner,
    IonToolbar,
    ListEnd,
    LoadErrorBox,
    Portions,
    SearchBar,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './search-select.html',
  styleUrl: './search-select.css',
})
export class SearchSelect<T extends object, V> {
  /** The label of the field and title of the dialog. */
  readonly label = input.required<string>();
  /** Undefined while the list loads. */
  readonly entries = input.required<readonly T[] | undefined>();
  /** The fields of a record with its id and its text. */
  readonly keyField = input('id' as keyof T & string);
  readonly textField = input('name' as keyof T & string);

  /**
   * The chosen entry, or a list of entries with `multiple`. An entry that is not loaded can be given as an id.
   * When the user clears the field, the value is null or an empty list.
   */
  readonly value = model.required<V>();
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly canClear = input(false, { transform: booleanAttribute });
  /** The value changes only when the user presses OK. */
  readonly confirm = input(false, { transform: booleanAttribute });

  readonly searchable = input(true);
  readonly searchDelay = input(1000);
  /** Translation key of the message when nothing matches, instead of the default one. */
  readonly noMatch = input<string>();
  /**
   * True or false: the page runs the searches, and this tells whether it can load further entries. Not set, or null:
   * the dialog searches the entries that are loaded.
   */
  readonly hasMore = input(undefined, { transform: (hasMore?: boolean | null) => hasMore ?? undefined });
  /** Whether the entries requested by `entriesNeeded` are loading. */
  readonly busy = input(false);
  /** Whether the last request for entries has failed. */
  readonly failed = input(false);

  readonly disabled = input(false);

  readonly entriesNeeded = output<EntriesNeeded>();
  /** Emits when the dialog has closed, with or without a change. */
  readonly closed = output<void>();

  protected readonly waiting = computed(() => !this.failed() && (this.busy() || !this.entries()));
  protected readonly chosenText = computed(() => {
    const texts = this.chosen()
      .map((choice) => this.textOf(choice))
      .filter(Boolean);
    // A contact of a company is called "Company, Name".
    return texts.join(texts.some((text) => text.includes(',')) ? '; ' : ', ');
  });
  private readonly chosen = computed(() => this.getChosen());
  /** The entries that are selected in the dialog. */
  protected readonly picks = linkedSignal<readonly unknown[], readonly unknown[]>({
    source: this.chosen,
    computation: (chosen, before) =>
      before && this.confirm() ? this.applyChanges(before.source, before.value, chosen) : chosen,
  });
  private readonly pickedKeys = computed(() => new Set(this.picks().map((pick) => this.keyOf(pick))));

  protected readonly text = signal('');
  /** Whether the text has changed since the last search, which waits for `searchDelay`. */
  protected readonly isTyping = signal(false);
  protected readonly found = computed(() => this.getFound());

  private readonly dialog = viewChild.required(IonModal);
  private readonly content = viewChild(IonContent);

  open(): void {
    this.picks.set(this.chosen());
    // The dialog may have closed before the search.
    this.isTyping.set(false);
    if (this.text() || this.failed()) this.onSearch('');
    void openDialog(() => this.dialog());
  }

  protected onSearch(text: string): void {
    this.isTyping.set(false);
    this.text.set(text);
    void this.content()?.scrollToTop();
    if (this.hasMore() !== undefined || this.failed()) this.entriesNeeded.emit({ text, next: false });
  }

  protected onPick(entry: T): void {
    const others = this.multiple() ? this.picks().filter((pick) => this.keyOf(pick) !== this.keyOf(entry)) : [];
    this.picks.set(this.multiple() && this.isPicked(entry) ? others : [...others, entry]);
    if (this.confirm()) return;
    this.store(this.picks());
    if (!this.multiple()) this.close();
  }

  protected finish(picks: readonly unknown[]): void {
    this.store(picks);
    this.close();
  }

  /** A list can open with another label than before, but Ionic reads the name of a dialog only once. */
  protected nameDialog({ target }: Event): void {
    (target as Element).shadowRoot!.querySelector('[role=dialog]')!.setAttribute('aria-label', this.label());
  }

  protected close(): void {
    void this.dialog().dismiss();
  }

  /** Moves the focus through the rows with the arrow keys, also from the search field. */
  protected onArrow(event: Event, step: number): void {
    const rows = [...(event.currentTarget as HTMLElement).querySelectorAll<HTMLElement>('[role=option]')];
    const next = rows[rows.indexOf(event.target as HTMLElement) + step];
    if (!next) return;
    event.preventDefault();
    next.focus();
  }

  protected isPicked(entry: T): boolean {
    return this.pickedKeys().has(this.keyOf(entry));
  }

  /** A string, as the server sends some ids both as numbers and as strings. */
  protected keyOf(choice: unknown): string {
    return String(Object(choice) === choice ? this.read(choice, 0, this.keyField()) : choice);
  }

  protected textOf(choice: unknown): string {
    return String(this.read(choice, 1, this.textField()) ?? '');
  }

  protected emailOf(row: T): string | false | undefined {
    return (row as { email?: string | false }).email;
  }

  private read(choice: unknown, position: number, field: string): unknown {
    return (choice as Record<string, unknown>)[Array.isArray(choice) ? position : field];
  }

  private store(picks: readonly unknown[]): void {
    const keys = (choices: readonly unknown[]) => JSON.stringify(choices.map((choice) => this.keyOf(choice)));
    if (keys(picks) === keys(this.chosen())) return;
    this.value.set((this.multiple() ? picks : (picks[0] ?? null)) as V);
  }

  private getChosen(): readonly unknown[] {
    const value: unknown = this.value();
    if (value === undefined || value === null || value === false) return [];
    return this.multiple() ? (value as unknown[]) : [value];
  }

  /** Applies what the user has changed in the dialog, from `old` to `picks`, to a value that has arrived meanwhile. */
  private applyChanges(old: readonly unknown[], picks: readonly unknown[], chosen: readonly unknown[]) {
    const isIn = (choices: readonly unknown[], choice: unknown) =>
      choices.some((other) => this.keyOf(other) === this.keyOf(choice));
    const added = picks.filter((pick) => !isIn(old, pick));
    if (!this.multiple()) return added.length ? added : chosen;
    const isRemoved = (choice: unknown) => isIn(old, choice) && !isIn(picks, choice);
    return [...chosen.filter((choice) => !isRemoved(choice) && !isIn(added, choice)), ...added];
  }

  private getFound(): readonly T[] {
    const entries = this.entries() ?? [];
    const words = simplify(this.text()).split(/\s+/);
    if (!words[0] || this.hasMore() !== undefined) return entries;
    return entries.filter((entry) => {
      const text = simplify(this.textOf(entry));
      return words.every((word) => text.includes(word));
    });
  }

  /** The first `count` entries in their groups. */
  protected getSections(count: number): { group?: EntryGroup; rows: T[] }[] {
    const sections: { group?: EntryGroup; rows: T[] }[] = [];
    for (const row of this.found().slice(0, count)) {
      const { group } = row as { group?: EntryGroup };
      const last = sections.at(-1);
      if (last && last.group?.id === group?.id) last.rows.push(row);
      else sections.push({ group, rows: [row] });
    }
    return sections;
  }
}

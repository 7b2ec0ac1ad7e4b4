import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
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
import { openDialog } from '../core/dialogs/open-dialog';
import { ChoiceField } from './choice-field';
import { DialogFooter } from './dialog-footer';
import { InfoBoxComponent } from './info-box-component';
import { LoadErrorBox } from './load-error-box';
import { SearchBar } from './search-bar';

/** The entries that a list asks its page for. */
export interface EntriesNeeded {
  /** What the user searches for; empty for all. */
  text: string;
  /** The entries after those that are there; otherwise the first ones of a new search. */
  next: boolean;
}

interface EntryGroup {
  id: unknown;
  text: string;
}

/** Rows are drawn in portions: a list may hold thousands. */
const PORTION = 60;

const simplify = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().trim();

/**
 * A field whose value is chosen in a dialog from a list that can be searched. The entries are pairs `[id, text]` or
 * records; records of one `group` stand under its text.
 * With `hidden` only the dialog is left, for pages that show the value themselves and call `open`.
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
    LoadErrorBox,
    SearchBar,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './search-select.html',
  styleUrl: './search-select.css',
})
export class SearchSelect<T extends object, V> {
  /** Names the field and titles the dialog. */
  readonly label = input.required<string>();
  /** Undefined until they have come. */
  readonly entries = input.required<readonly T[] | undefined>();
  /** Which members of a record tell it from others and show it. */
  readonly keyField = input('id' as keyof T & string);
  readonly textField = input('name' as keyof T & string);

  /**
   * The chosen entry, or the list of them with `multiple`; an id alone may stand for an entry that is not loaded.
   * Cleared it is null, or an empty list.
   */
  readonly value = model.required<V>();
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly canClear = input(false, { transform: booleanAttribute });
  /** Choices count only once OK is pressed. */
  readonly confirm = input(false, { transform: booleanAttribute });

  readonly searchable = input(true);
  readonly searchDelay = input(1000);
  /** A translation key: what is said when nothing matches, in place of the usual words. */
  readonly noMatch = input<string>();
  /**
   * Whether there are entries after these; once given, searches too are left to the page. A template passes null where
   * `?.` finds nothing.
   */
  readonly hasMore = input(undefined, { transform: (hasMore?: boolean | null) => hasMore ?? undefined });
  /** Entries are being read: from `entriesNeeded` on until they are there. */
  readonly busy = input(false);
  /** The last entries asked for did not come. */
  readonly failed = input(false);

  readonly disabled = input(false);

  readonly entriesNeeded = output<EntriesNeeded>();
  /** The dialog has closed, with or without a change. */
  readonly closed = output<void>();

  protected readonly waiting = computed(() => !this.failed() && (this.busy() || !this.entries()));
  protected readonly chosenText = computed(() =>
    this.chosen()
      .map((choice) => this.textOf(choice))
      .filter(Boolean)
      .join(', '),
  );
  protected readonly sections = computed(() => this.getSections());
  /** What is marked in the dialog. */
  protected readonly picks = linkedSignal(() => this.chosen());

  private readonly chosen = computed(() => this.getChosen());
  private readonly pickedKeys = computed(() => new Set(this.picks().map((pick) => this.keyOf(pick))));

  protected readonly text = signal('');
  private readonly found = computed(() => this.getFound());
  private readonly drawn = signal(PORTION);

  private readonly dialog = viewChild.required(IonModal);
  private readonly content = viewChild(IonContent);
  private readonly listEnd = viewChild<ElementRef<HTMLElement>>('listEnd');
  /** How many entries there were when the next ones were asked for: a page that adds none is the last. */
  private askedAfter = -1;

  constructor() {
    effect((onCleanup) => {
      const end = this.listEnd()?.nativeElement;
      // After each change the end is looked for anew: it may still be in sight.
      this.sections();
      this.busy();
      if (!end) return;
      // Several changes may come together; the last one holds.
      const observer = new IntersectionObserver((changes) => this.onEndSeen(changes.at(-1)!.isIntersecting));
      observer.observe(end);
      onCleanup(() => observer.disconnect());
    });
  }

  open(): void {
    this.picks.set(this.chosen());
    this.startOver();
    if (this.text() || this.failed()) this.onSearch('');
    void openDialog(() => this.dialog());
  }

  protected onSearch(text: string): void {
    this.text.set(text);
    this.startOver();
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

  protected close(): void {
    void this.dialog().dismiss();
  }

  /** Arrow keys go through the rows, from the search field too. */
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

  /** As text, since the server writes some ids as numbers here and as texts there. */
  protected keyOf(choice: unknown): string {
    return String(Object(choice) === choice ? this.read(choice, 0, this.keyField()) : choice);
  }

  protected textOf(choice: unknown): string {
    return String(this.read(choice, 1, this.textField()) ?? '');
  }

  private read(choice: unknown, position: number, field: string): unknown {
    return (choice as Record<string, unknown>)[Array.isArray(choice) ? position : field];
  }

  private store(picks: readonly unknown[]): void {
    const keys = (choices: readonly unknown[]) => JSON.stringify(choices.map((choice) => this.keyOf(choice)));
    if (keys(picks) === keys(this.chosen())) return;
    this.value.set((this.multiple() ? picks : (picks[0] ?? null)) as V);
  }

  private startOver(): void {
    this.drawn.set(PORTION);
    this.askedAfter = -1;
  }

  private onEndSeen(isSeen: boolean): void {
    const count = this.entries()?.length ?? 0;
    if (!isSeen) {
      this.askedAfter = -1;
    } else if (this.drawn() < this.found().length) {
      this.drawn.update((drawn) => drawn + PORTION);
    } else if (this.hasMore() && !this.busy() && !this.failed() && this.askedAfter !== count) {
      this.askedAfter = count;
      this.entriesNeeded.emit({ text: this.text(), next: true });
    }
  }

  private getChosen(): readonly unknown[] {
    const value: unknown = this.value();
    if (value === undefined || value === null || value === false) return [];
    return this.multiple() ? (value as unknown[]) : [value];
  }

  private getFound(): readonly T[] {
    const entries = this.entries() ?? [];
    const text = simplify(this.text());
    if (!text || this.hasMore() !== undefined) return entries;
    return entries.filter((entry) => simplify(this.textOf(entry)).includes(text));
  }

  private getSections(): { group?: EntryGroup; rows: T[] }[] {
    const sections: { group?: EntryGroup; rows: T[] }[] = [];
    for (const row of this.found().slice(0, this.drawn())) {
      const { group } = row as { group?: EntryGroup };
      const last = sections.at(-1);
      if (last && last.group?.id === group?.id) last.rows.push(row);
      else sections.push({ group, rows: [row] });
    }
    return sections;
  }
}

import {
  afterNextRender,
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import type { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { TranslatePipe } from '@ngx-translate/core';
import { SearchBar } from '../../shared/fields/search-bar';
import { SearchSelect } from '../../shared/fields/search-select';
import { ChoiceCriterion } from './choice-criterion';
import { FilterCriterion } from './filter-criterion';
import { FilterField } from './filter-field';
import { ListQuickFilter } from './list-quick-filter';
import { QuickFilter } from './quick-filter';

/** The template of a `QuickFilter`. */
@Component({
  selector: 'app-quick-filter',
  imports: [FilterField, IonButton, IonIcon, SearchBar, SearchSelect, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './quick-filter-panel.html',
  styleUrl: './quick-filter-panel.css',
})
export class QuickFilterPanel {
  private readonly changes = inject(ChangeDetectorRef);
  private readonly select = viewChild.required<SearchSelect<object, unknown>>(SearchSelect);
  private readonly box = viewChild<IonSearchbar>('box');

  readonly filter = input.required<QuickFilter>();
  /** The filter if its list can be grouped, ordered and searched by name. */
  protected readonly listFilter = computed(() => {
    const filter = this.filter();
    return filter instanceof ListQuickFilter ? filter : undefined;
  });

  /** The criterion whose entries the dialog shows. */
  protected readonly choice = linkedSignal(() => {
    const { main, advanced } = this.filter();
    return [...main, ...advanced].find((criterion) => criterion instanceof ChoiceCriterion)!;
  });

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Today's date is the default day, and may have changed when the user returns to the page.
    afterNextRender(() =>
      host.closest('.ion-page')!.addEventListener('ionViewWillEnter', () => this.changes.markForCheck()),
    );
    effect(() => {
      this.filter().searchDay();
      this.changes.markForCheck();
    });
  }

  protected clean(): void {
    // Also removes typed text that the search bar has not emitted yet.
    const box = this.box();
    if (box) box.value = '';
    this.filter().onClickClean();
  }

  protected async open(criterion: FilterCriterion, tap: Event): Promise<void> {
    if (criterion instanceof ChoiceCriterion) {
      // All criteria share one dialog, which clears only the search of the list that it showed last.
      if (criterion !== this.choice()) criterion.list?.startOver?.();
      this.choice.set(criterion);
      // Passes the entries to the dialog before it opens.
      this.changes.detectChanges();
      this.select().open();
    } else if (await criterion.choose?.(tap)) {
      this.filter().onChangeFilters();
    }
  }
}

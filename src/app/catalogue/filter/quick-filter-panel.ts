import {
  afterNextRender,
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  computed,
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
import { SearchBar } from '../../shared/search-bar';
import { SearchSelect } from '../../shared/search-select';
import { ChoiceCriterion } from './choice-criterion';
import { FilterCriterion } from './filter-criterion';
import { FilterField } from './filter-field';
import { ListQuickFilter } from './list-quick-filter';
import { QuickFilter } from './quick-filter';

/** Draws the criteria of a filter. */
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
  /** The same, where the list can be grouped, ordered and searched by name. */
  protected readonly ofList = computed(() => {
    const filter = this.filter();
    return filter instanceof ListQuickFilter ? filter : undefined;
  });

  /** The one whose entries the dialog shows. */
  protected readonly choice = linkedSignal(() => {
    const { main, advanced } = this.filter();
    return [...main, ...advanced].find((criterion) => criterion instanceof ChoiceCriterion)!;
  });

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Where no day is picked, whoever comes back on a later one looks for that.
    afterNextRender(() =>
      host.closest('.ion-page')!.addEventListener('ionViewWillEnter', () => this.changes.markForCheck()),
    );
  }

  protected clean(): void {
    // What was typed, but has not been told yet.
    const box = this.box();
    if (box) box.value = '';
    this.filter().onClickClean();
  }

  protected async open(criterion: FilterCriterion, tap: Event): Promise<void> {
    if (criterion instanceof ChoiceCriterion) {
      // All lists share the dialog, which forgets only the search of the one that it showed last.
      if (criterion !== this.choice()) criterion.list?.startOver?.();
      this.choice.set(criterion);
      // The list has its entries before it opens.
      this.changes.detectChanges();
      this.select().open();
    } else if (await criterion.choose?.(tap)) {
      this.filter().onChangeFilters();
    }
  }
}

/*
 * Sends a tap on a filter's criterion to one of two kinds of dialog. A `ChoiceCriterion` goes to
 * the single `SearchSelect` in this component's view, which serves one criterion at a time through
 * `choice`; that signal returns to `groupby` when the panel gets another filter. Other criteria
 * open their own dialog with `choose()`, and only a result of true reaches `onChangeFilters()`.
 */
import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  inject,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { TranslatePipe } from '@ngx-translate/core';
import { SearchSelect } from '../../shared/search-select';
import { ChoiceCriterion } from './choice-criterion';
import { FilterCriterion } from './filter-criterion';
import { FilterField } from './filter-field';
import { ListQuickFilter } from './list-quick-filter';

/** Draws the criteria of a filter. */
@Component({
  selector: 'app-quick-filter',
  imports: [FilterField, IonButton, IonIcon, IonSearchbar, SearchSelect, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './quick-filter-panel.html',
  styleUrl: './quick-filter-panel.css',
})
export class QuickFilterPanel {
  private readonly changes = inject(ChangeDetectorRef);
  private readonly select = viewChild.required<SearchSelect<object, unknown>>(SearchSelect);

  readonly filter = input.required<ListQuickFilter>();

  /** The one whose entries the dialog shows. */
  protected readonly choice = linkedSignal((): ChoiceCriterion => this.filter().groupby);

  protected async open(criterion: FilterCriterion): Promise<void> {
    if (criterion instanceof ChoiceCriterion) {
      // Setting the signal does not refresh the view at once, so without the next step the dialog
      // could open with the previous criterion.
      this.choice.set(criterion);
      // The list has its entries before it opens.
      this.changes.detectChanges();
      this.select().open();
    } else if (await criterion.choose()) {
      this.filter().onChangeFilters();
    }
  }
}

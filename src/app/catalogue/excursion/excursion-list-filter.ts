/*
 * Applies the shared trip filter to excursions and draws it with the quick filter panel.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { today } from '../../core/language/dates';
import { QuickFilterPanel } from '../filter/quick-filter-panel';
import { TourQuickFilter } from '../filter/tour-quick-filter';

@Component({
  selector: 'filter-excursion-list',
  imports: [QuickFilterPanel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-quick-filter [filter]="this" />',
})
export class ExcursionListFilter extends TourQuickFilter {
  constructor() {
    // The date in this path is fixed at creation and doesn't follow midnight.
    super('tour', 'PELARIN_TOUR_ORIGIN', `/tour/select2_tours?name=&req_date=${today()}`);
  }
}

/*
 * A quick filter that only passes its settings to `TourQuickFilter` and hands itself to the shared
 * panel.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { QuickFilterPanel } from '../filter/quick-filter-panel';
import { TourQuickFilter } from '../filter/tour-quick-filter';

@Component({
  selector: 'filter-activity-list',
  imports: [QuickFilterPanel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-quick-filter [filter]="this" />',
})
export class ActivityListFilter extends TourQuickFilter {
  constructor() {
    super('experience', 'PELARIN_ACTIVITY_ORIGIN', '/search/experience/origin?');
  }
}

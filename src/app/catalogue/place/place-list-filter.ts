/*
 * Lets the list of places be narrowed down by zone and destination, each chosen from the records
 * of its own server model.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ListQuickFilter } from '../filter/list-quick-filter';
import { QuickFilterPanel } from '../filter/quick-filter-panel';
import { RecordCriterion } from '../filter/record-criterion';

@Component({
  selector: 'filter-place-list',
  imports: [QuickFilterPanel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-quick-filter [filter]="this" />',
})
export class PlaceListFilter extends ListQuickFilter {
  /**
   * The dotted field names compare the id of the linked record.
   */
  readonly main = [
    new RecordCriterion('PROFILE_VIEW_LABEL_ZONE', 'map-outline', 'travel.zone', {
      field: 'zone_id.id',
      emptyLabel: 'COMUN_ALL2',
    }),
    new RecordCriterion('PELARIN_HOME_DESTINY_LABEL', 'trail-sign-outline', 'travel.destiny', {
      field: 'destiny_id.id',
      emptyLabel: 'COMUN_ALL2',
    }),
  ];
  /**
   * Places have no further criteria, so the list is empty.
   */
  readonly advanced = [];
}

/*
 * Describes the quick filter of the assistance list and hands itself to `QuickFilterPanel`, which
 * shows it. The criteria for zones, destinations and places refer to records of a model, while the
 * category comes from the fixed options in `assistCategories`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FlagCriterion } from '../filter/flag-criterion';
import { ListQuickFilter } from '../filter/list-quick-filter';
import { assistCategories } from '../filter/option-codes';
import { QuickFilterPanel } from '../filter/quick-filter-panel';
import { RecordCriterion } from '../filter/record-criterion';

@Component({
  selector: 'filter-assist-list',
  imports: [QuickFilterPanel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-quick-filter [filter]="this" />',
})
export class AssistListFilter extends ListQuickFilter {
  /**
   * Both criteria accept several records at once, whereas the zone of the agency filter doesn't
   * ask for that.
   */
  readonly main = [
    new RecordCriterion('PROFILE_VIEW_LABEL_ZONE', 'map-outline', 'travel.zone', {
      // Not every service has stages.
      field: ['zone_id.id', 'stage_ids.zone_id.id'],
      multiple: true,
    }),
    new RecordCriterion('PELARIN_HOME_DESTINY_LABEL', 'map-outline', 'travel.destiny', {
      field: 'destiny_id.id',
      multiple: true,
    }),
  ];
  /**
   * The criterion for places carries two conditions of its own, for published places without a
   * `resource_id`, besides the field that it filters by.
   */
  readonly advanced = [
    new RecordCriterion('PELARIN_HOME_PLACES_LABEL', 'pricetags-outline', 'travel.place', {
      field: 'place_ids.id',
      multiple: true,
      domain: [
        ['resource_id', '=', false],
        ['website_published', '=', true],
      ],
    }),
    new FlagCriterion('PELARIN_PLACES_LABEL_CATEGORY', 'pricetags-outline', assistCategories),
  ];
}

/*
 * Declares by which criteria the list of lodgings can be filtered. Origin, stay and rooms are the
 * main ones; room type, category and meals are the advanced ones. The template hands the filter
 * itself to the shared panel, so this class holds only the choice and order of criteria.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { today } from '../../core/language/dates';
import { CodeCriterion } from '../filter/code-criterion';
import { ListQuickFilter } from '../filter/list-quick-filter';
import { mealRegimes, roomTypes, serviceCategories } from '../filter/option-codes';
import { OriginCriterion } from '../filter/origin-criterion';
import { QuickFilterPanel } from '../filter/quick-filter-panel';
import { RoomsCriterion } from '../filter/rooms-criterion';
import { StayCriterion } from '../filter/stay-criterion';

@Component({
  selector: 'filter-lodging-list',
  imports: [QuickFilterPanel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-quick-filter [filter]="this" />',
})
export class LodgingListFilter extends ListQuickFilter {
  /**
   * The date goes into the address once, when the filter is created. A filter that stays open past
   * midnight still asks with the earlier day.
   */
  readonly main = [
    new OriginCriterion(
      'PELARIN_LODGING_ORIGIN',
      'origin_lodging',
      `/lodging/select2_places_hotels?name=&req_date=${today()}`,
    ),
    new StayCriterion(),
    new RoomsCriterion(),
  ];
  readonly advanced = [
    new CodeCriterion(
      'PELARIN_PRODUCT_TXN_txn_room',
      'bed-outline',
      ['txn_room_type', 'txn_room_type_data'],
      roomTypes,
    ),
    new CodeCriterion('PELARIN_PLACES_LABEL_CATEGORY', 'star-half-outline', ['service_category'], serviceCategories),
    new CodeCriterion('PELARIN_PRODUCT_LABEL_SERVICEREG', 'ribbon-outline', ['service_regime'], mealRegimes),
  ];
}

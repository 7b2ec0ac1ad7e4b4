import { ChangeDetectionStrategy, Component } from '@angular/core';
import { today } from '../../core/language/dates';
import { fields } from '../../core/server/field-list';
import { CodeCriterion } from '../common/code-criterion';
import { ListQuickFilter } from '../common/list-quick-filter';
import { OriginCriterion } from '../common/origin-criterion';
import { QuickFilterPanel } from '../common/quick-filter-panel';
import { RoomsCriterion } from '../common/rooms-criterion';
import { StayCriterion } from '../common/stay-criterion';

const roomTypes = fields(`
  txn_room_type_standard txn_room_type_superior txn_room_type_bungalow txn_room_type_familiar
  txn_room_type_junior_suite txn_room_type_junior_suite_royal txn_room_type_suite txn_room_type_suite_royal
  txn_room_type_presidential_suite txn_room_type_apartment txn_room_type_house
`);

const categories = fields(`
  txn_service_category_basic txn_service_category_2_stars txn_service_category_3_stars txn_service_category_4_stars
  txn_service_category_5_stars txn_service_category_5_stars_plus
`);

const mealRegimes = fields(`
  txn_service_regime_ep txn_service_regime_cp txn_service_regime_ap txn_service_regime_map txn_service_regime_ai
  txn_service_regime_uai
`);

/** Looks for lodgings. */
@Component({
  selector: 'filter-lodging-list',
  imports: [QuickFilterPanel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-quick-filter [filter]="this" />',
})
export class LodgingListFilter extends ListQuickFilter {
  readonly main = [
    new OriginCriterion(
      'PELARIN_LODGING_ORIGIN',
      'origin_lodging',
      `/es_ES/lodging/select2_places_hotels?name=&req_date=${today()}`,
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
    new CodeCriterion('PELARIN_PLACES_LABEL_CATEGORY', 'star-half-outline', ['service_category'], categories),
    new CodeCriterion('PELARIN_PRODUCT_LABEL_SERVICEREG', 'ribbon-outline', ['service_regime'], mealRegimes),
  ];
}

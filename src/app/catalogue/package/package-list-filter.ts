import { ChangeDetectionStrategy, Component } from '@angular/core';
import { today } from '../../core/language/dates';
import { fields } from '../../core/server/field-list';
import { CodeCriterion } from '../common/code-criterion';
import { DayCriterion } from '../common/day-criterion';
import { FilterCriterion } from '../common/filter-criterion';
import { ListQuickFilter } from '../common/list-quick-filter';
import { OriginCriterion } from '../common/origin-criterion';
import { QuickFilterPanel } from '../common/quick-filter-panel';
import { RoomsCriterion } from '../common/rooms-criterion';

const styles = fields(`
  txn_style_alone txn_style_couple txn_style_family txn_style_friends txn_style_open_groups txn_style_honey_moon
  txn_style_dating txn_style_meeting_people txn_style_luxury txn_style_business
`);

const motivations = fields(`
  txn_motivation_relax txn_motivation_sports txn_motivation_culture txn_motivation_patrimony txn_motivation_nature
  txn_motivation_education txn_motivation_health txn_motivation_gastronomy txn_motivation_night_live
  txn_motivation_sun_beach txn_motivation_city_tourism txn_motivation_lgtb txn_motivation_meeting
  txn_motivation_religion
`);

/** Looks for packages. */
@Component({
  selector: 'filter-package-list',
  imports: [QuickFilterPanel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-quick-filter [filter]="this" />',
})
export class PackageListFilter extends ListQuickFilter {
  readonly main = [
    new OriginCriterion(
      'PELARIN_PACKAGE_ORIGIN',
      'search_origin_package',
      `/es_ES/package/select2_origin_package?name=&req_date=${today()}`,
    ),
    new DayCriterion(),
    new RoomsCriterion(),
  ];
  readonly advanced = [
    new CodeCriterion('PELARIN_PRODUCT_TXN_txn_style', 'pricetags-outline', ['travel_style_package'], styles),
    new CodeCriterion('PELARIN_PRODUCT_TXN_txn_motivation', 'pricetags-outline', ['motivation_package'], motivations),
  ];

  protected override inChipOrder(): readonly FilterCriterion[] {
    return [...this.advanced].reverse();
  }
}

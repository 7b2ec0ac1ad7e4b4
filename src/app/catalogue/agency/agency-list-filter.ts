/*
 * Describes the quick filter of the agency list and hands itself to `QuickFilterPanel`, which
 * shows it. Most criteria pair a label and an icon with a model and the field of an agency that
 * refers to it. The type has fixed codes instead of records, so it has its own criterion.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Domain } from '../../core/server/records';
import { CodeCriterion } from '../filter/code-criterion';
import { GroupCriterion } from '../filter/group-criterion';
import { ListQuickFilter } from '../filter/list-quick-filter';
import { QuickFilterPanel } from '../filter/quick-filter-panel';
import { RecordCriterion } from '../filter/record-criterion';

/**
 * Serves as the label of the criterion, as the start of its codes' label keys and as the label of
 * the grouping, so a change affects all three.
 */
const type = 'PELARIN_AGENCIES_TYPE';

class TypeCriterion extends CodeCriterion {
  /**
   * Each chosen code becomes a condition of its own with a list of one id: two choices give two
   * conditions, and no choice gives an empty domain.
   */
  override domain(): Domain {
    return this.chosen().map(({ id }) => ['agency_type', 'in', [id]]);
  }
}

@Component({
  selector: 'filter-agency-list',
  imports: [QuickFilterPanel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-quick-filter [filter]="this" />',
})
export class AgencyListFilter extends ListQuickFilter {
  readonly main = [
    new RecordCriterion('PROFILE_VIEW_LABEL_ZONE', 'map-outline', 'travel.zone', {
      field: 'zone_ids.id',
      emptyLabel: 'COMUN_ALL2',
    }),
    new RecordCriterion('PELARIN_HOME_DESTINY_LABEL', 'trail-sign-outline', 'travel.destiny', {
      field: 'destiny_ids.id',
      multiple: true,
    }),
  ];
  readonly advanced = [
    new RecordCriterion('PELARIN_AGENCIES_LABEL_COUNTRYS', 'globe-outline', 'res.country', {
      field: 'country_ids.id',
      multiple: true,
    }),
    new TypeCriterion(type, 'agencia-custom', [], ['agent', 'agency'], `${type}_`),
    new RecordCriterion('PELARIN_AGENCIES_LABEL_ESP', 'pricetags-outline', 'tourism.specialization', {
      field: 'specialization_ids.id',
      multiple: true,
      emptyLabel: 'COMUN_ALL2',
    }),
  ];
  /**
   * `AgencyListPage.nameOf` reads each group's name as a type code, so grouping by a second field
   * needs a change there too.
   */
  override readonly groupby = new GroupCriterion({ agency_type: type });
}

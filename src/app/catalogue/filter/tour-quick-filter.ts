/*
 * Puts together the criteria that these lists share, with the place, the day and the travellers in
 * the main row and the style and the motivation in the box. The subclass passes in what differs,
 * and the base classes clear the criteria and merge their queries.
 */
import { Directive } from '@angular/core';
import { CodeCriterion } from './code-criterion';
import { DayCriterion } from './day-criterion';
import { FilterCriterion } from './filter-criterion';
import { ListQuickFilter } from './list-quick-filter';
import { motivations, styles } from './option-codes';
import { OriginCriterion } from './origin-criterion';
import { PersonsCriterion } from './persons-criterion';

/** The common filter of excursions, activities and packages. */
@Directive()
export abstract class TourQuickFilter extends ListQuickFilter {
  readonly main: readonly FilterCriterion[];
  readonly advanced: readonly FilterCriterion[];

  /**
   * `OriginCriterion` and `PersonsCriterion` call `inject`, so this must run in an injection
   * context. The kind `x` gives the parameters `search_origin_x`, `travel_style_x` and
   * `motivation_x`.
   */
  constructor(
    /** The suffix of this kind's query parameters. */
    kind: string,
    origin: string,
    /** The route that returns all origins. */
    path: string,
    travellers: FilterCriterion = new PersonsCriterion(),
  ) {
    super();
    this.main = [new OriginCriterion(origin, `search_origin_${kind}`, path), new DayCriterion(), travellers];
    const icon = 'pricetags-outline';
    this.advanced = [
      new CodeCriterion('PELARIN_PRODUCT_TXN_txn_style', icon, [`travel_style_${kind}`], styles),
      new CodeCriterion('PELARIN_PRODUCT_TXN_txn_motivation', icon, [`motivation_${kind}`], motivations),
    ];
  }
}

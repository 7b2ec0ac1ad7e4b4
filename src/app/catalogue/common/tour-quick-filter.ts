/*
 * Builds the criteria that trip filters share and leaves the differences to the subclass's
 * constructor arguments. The kind becomes the ending of the query keys, so one class can serve
 * several routes of the server.
 */
import { Directive } from '@angular/core';
import { fields } from '../../core/server/field-list';
import { CodeCriterion } from './code-criterion';
import { DayCriterion } from './day-criterion';
import { FilterCriterion } from './filter-criterion';
import { ListQuickFilter } from './list-quick-filter';
import { OriginCriterion } from './origin-criterion';
import { PersonsCriterion } from './persons-criterion';

/**
 * These codes serve twice: as the value sent to the server and as the end of the translation key
 * of their label.
 */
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

/** Looks for something to do on a trip, or for the whole trip. */
@Directive()
export abstract class TourQuickFilter extends ListQuickFilter {
  readonly main: readonly FilterCriterion[];
  readonly advanced: readonly FilterCriterion[];

  /**
   * Needs an injection context, because the criteria inject their services while they are created.
   * The default for `travellers` is only created if the subclass passes none.
   */
  constructor(
    /** What the keys of the kind end with. */
    kind: string,
    origin: string,
    /** Where the server tells of all origins. */
    path: string,
    travellers: FilterCriterion = new PersonsCriterion(),
  ) {
    super();
    // For the kind "tour", the origin goes into `search_origin_tour`, and the two criteria below
    // use `travel_style_tour` and `motivation_tour`.
    this.main = [new OriginCriterion(origin, `search_origin_${kind}`, path), new DayCriterion(), travellers];
    const icon = 'pricetags-outline';
    this.advanced = [
      new CodeCriterion('PELARIN_PRODUCT_TXN_txn_style', icon, [`travel_style_${kind}`], styles),
      new CodeCriterion('PELARIN_PRODUCT_TXN_txn_motivation', icon, [`motivation_${kind}`], motivations),
    ];
  }
}

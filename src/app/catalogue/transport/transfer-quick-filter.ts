/*
 * Builds the criteria for a search between two places: origin, destination, day and travelers.
 * Subclasses choose only the prefix of the request keys, so that different searches can share the
 * criteria.
 */
import { Directive } from '@angular/core';
import { DayCriterion } from '../filter/day-criterion';
import { FilterCriterion } from '../filter/filter-criterion';
import { ListQuickFilter } from '../filter/list-quick-filter';
import { OriginCriterion } from '../filter/origin-criterion';
import { TravelersCriterion } from '../filter/travelers-criterion';

/**
 * Only the beginning of an address: the origin's becomes
 * `/transfer/select2_origin_transfer?name=`, which ends where the typed text belongs.
 */
const path = '/transfer/select2';

/** Searches transport between two places. */
@Directive()
export abstract class TransferQuickFilter extends ListQuickFilter {
  readonly main: readonly FilterCriterion[];
  readonly advanced: readonly FilterCriterion[] = [];

  /** `kind` is the prefix of the request's keys. */
  constructor(kind: string) {
    super();
    // Set here and not at the declaration because the keys need `kind`.
    this.main = [
      new OriginCriterion('PELARIN_PRODUCT_LABEL_ORIGIN', `${kind}_origin`, `${path}_origin_transfer?name=`),
      new OriginCriterion('PELARIN_PRODUCT_LABEL_DESTINY', `${kind}_destination`, `${path}_destination_transfer?name=`),
      new DayCriterion(),
      new TravelersCriterion(`${kind}_travelers`),
    ];
  }
}

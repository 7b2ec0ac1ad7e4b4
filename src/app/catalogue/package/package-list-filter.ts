/*
 * Sets up the tour filter for packages, with a rooms criterion added and the chips of the advanced
 * criteria in reverse order.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { today } from '../../core/language/dates';
import { FilterCriterion } from '../filter/filter-criterion';
import { QuickFilterPanel } from '../filter/quick-filter-panel';
import { RoomsCriterion } from '../filter/rooms-criterion';
import { TourQuickFilter } from '../filter/tour-quick-filter';

@Component({
  selector: 'filter-package-list',
  imports: [QuickFilterPanel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-quick-filter [filter]="this" />',
})
export class PackageListFilter extends TourQuickFilter {
  constructor() {
    // A local constant, because `this` can't be used before `super` has been called.
    const origins = `/package/select2_origin_package?name=&req_date=${today()}`;
    super('package', 'PELARIN_PACKAGE_ORIGIN', origins, new RoomsCriterion());
  }

  protected override inChipOrder(): readonly FilterCriterion[] {
    // Reverses a copy, since `reverse` changes the array in place and would also turn `advanced`
    // around.
    return [...this.advanced].reverse();
  }
}

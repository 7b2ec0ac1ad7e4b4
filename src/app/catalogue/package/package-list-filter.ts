import { ChangeDetectionStrategy, Component } from '@angular/core';
import { today } from '../../core/language/dates';
import { FilterCriterion } from '../common/filter-criterion';
import { QuickFilterPanel } from '../common/quick-filter-panel';
import { RoomsCriterion } from '../common/rooms-criterion';
import { TourQuickFilter } from '../common/tour-quick-filter';

/** Looks for packages. */
@Component({
  selector: 'filter-package-list',
  imports: [QuickFilterPanel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-quick-filter [filter]="this" />',
})
export class PackageListFilter extends TourQuickFilter {
  constructor() {
    const origins = `/es_ES/package/select2_origin_package?name=&req_date=${today()}`;
    super('package', 'PELARIN_PACKAGE_ORIGIN', origins, new RoomsCriterion());
  }

  protected override inChipOrder(): readonly FilterCriterion[] {
    return [...this.advanced].reverse();
  }
}

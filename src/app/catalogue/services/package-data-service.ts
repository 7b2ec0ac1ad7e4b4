/*
 * Lists packages from `/app/package` and names the view that shows one, with the work itself
 * inherited from CatalogueDataService.
 */
import { Injectable } from '@angular/core';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { OfferRecord, StageRecord, TourRecord } from './catalogue-records';

export interface PackageRecord extends TourRecord {
  /**
   * Whole records, not ids, as PackageStageState needs them for the view of a stage.
   */
  stage_ids: StageRecord[];
  /** The organiser. */
  committee: string | false;
}

@Injectable({ providedIn: 'root' })
export class PackageDataService extends CatalogueDataService<OfferRecord, PackageRecord> {
  protected readonly kind = productKind('/app/package/package-view');

  readonly getListPackages = this.list('/app/package', { brand: 'always' });
}

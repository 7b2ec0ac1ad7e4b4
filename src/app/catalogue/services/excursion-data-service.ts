import { Injectable } from '@angular/core';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { OfferRecord, TourRecord } from './catalogue-records';

/** Tours. */
@Injectable({ providedIn: 'root' })
export class ExcursionDataService extends CatalogueDataService<OfferRecord, TourRecord> {
  protected readonly kind = productKind('/app/excursion/excursion-view');

  readonly getListExcursion = this.list('/app/tour', { brand: 'always' });
}

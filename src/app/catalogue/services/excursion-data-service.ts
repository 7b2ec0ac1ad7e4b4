/*
 * Reads single excursions through the route that all products share, but lists them through a tour
 * route with the `always` brand rule.
 */
import { Injectable } from '@angular/core';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { OfferRecord, TourRecord } from './catalogue-records';

/** Excursions, which the server calls tours. */
@Injectable({ providedIn: 'root' })
export class ExcursionDataService extends CatalogueDataService<OfferRecord, TourRecord> {
  protected readonly kind = productKind('/app/excursion/excursion-view');

  readonly getListExcursion = this.list('/app/tour', { brand: 'always' });
}

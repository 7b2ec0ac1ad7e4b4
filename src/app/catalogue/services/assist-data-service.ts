import { Injectable } from '@angular/core';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { OfferRecord } from './catalogue-records';

/** Assistance on a trip. */
@Injectable({ providedIn: 'root' })
export class AssistDataService extends CatalogueDataService<OfferRecord> {
  protected readonly kind = productKind('/app/assist/assist-view');

  readonly getListAssists = this.list('/app/assistance', { brand: 'when known', needsCondition: true });
}

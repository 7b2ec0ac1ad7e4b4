import { Injectable } from '@angular/core';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { OfferRecord, ProductRecord } from './catalogue-records';

@Injectable({ providedIn: 'root' })
export class TransportDataService extends CatalogueDataService<OfferRecord, ProductRecord> {
  protected readonly kind = productKind('/app/transport/transport-view');

  readonly getListTransports = this.list('/app/transport', { brand: 'always' });
}

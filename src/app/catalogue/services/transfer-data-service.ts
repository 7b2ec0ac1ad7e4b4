/*
 * Lists transfers and names the route of the view that a transfer opens in. Both are settings for
 * `CatalogueDataService`, which does the loading.
 */
import { Injectable } from '@angular/core';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { OfferRecord, ProductRecord } from './catalogue-records';

@Injectable({ providedIn: 'root' })
export class TransferDataService extends CatalogueDataService<OfferRecord, ProductRecord> {
  protected readonly kind = productKind('/app/transport/transfer-view');

  readonly getListTransfers = this.list('/app/transfers', { brand: 'always' });
}

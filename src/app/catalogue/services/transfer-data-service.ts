import { Injectable } from '@angular/core';
import { fields } from '../../core/server/field-list';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { OfferRecord, ProductRecord } from './catalogue-records';

/** Transfers between two places. */
@Injectable({ providedIn: 'root' })
export class TransferDataService extends CatalogueDataService<OfferRecord, ProductRecord> {
  protected readonly kind = productKind('/app/transport/transfer-view');

  readonly getListTransfers = this.list('/app/transfers', {
    brand: 'always',
    keys: fields('transfer_travelers transfer_origin transfer_destination checkin transfer_type price_range'),
  });
}

import { Injectable } from '@angular/core';
import { productKind } from './catalogue-data-service';
import { ProductDataService } from './product-data-service';

/**
 * Lists transports of all kinds. Cars to rent and transfers open in views of their own, regular lines in the general
 * one.
 */
@Injectable({ providedIn: 'root' })
export class TransportDataService extends ProductDataService {
  /** The view is for transports without a more specific one. */
  protected override readonly kind = productKind('/app/transport/transport-view');

  readonly getListTransports = this.list('/app/transport', { brand: 'always' });
}

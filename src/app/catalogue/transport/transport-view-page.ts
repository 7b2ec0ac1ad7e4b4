/*
 * Shows a single transport through the general product view, which receives the page itself and so
 * the record that the base class loads with `TransportDataService`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ProductView } from '../common/product-view';
import { ProductViewPage } from '../common/product-view-page';
import { TransportDataService } from '../services/transport-data-service';
import { ViewKindCodes } from '../services/view-kind-codes';

/** Transport without a more specific view. */
@Component({
  selector: 'app-transport-view',
  imports: [ProductView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-product-view [view]="this" />',
})
export class TransportViewPage extends ProductViewPage {
  protected readonly getData = inject(TransportDataService);
  readonly icon = 'transport-custom';
  /**
   * `ViewKindCodes` leaves out general transport, so it is booked as a transfer.
   */
  override readonly fromView = ViewKindCodes.transfer;
}

/*
 * Shows a single transfer in the general product view. The page adds only the data service, the
 * icon and the code for booking; loading and state come from `ProductViewPage`, and the template
 * passes the page itself on.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ProductView } from '../common/product-view';
import { ProductViewPage } from '../common/product-view-page';
import { TransferDataService } from '../services/transfer-data-service';
import { ViewKindCodes } from '../services/view-kind-codes';

@Component({
  selector: 'app-transfer-view',
  imports: [ProductView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-product-view [view]="this" />',
})
export class TransferViewPage extends ProductViewPage {
  protected readonly getData = inject(TransferDataService);
  readonly icon = 'transfer-custom';
  override readonly fromView = ViewKindCodes.transfer;
}

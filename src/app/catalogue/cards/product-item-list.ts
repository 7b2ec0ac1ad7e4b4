import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfferRecord } from '../services/catalogue-records';
import { ProductDataService } from '../services/product-data-service';
import { OfferCards } from './offer-cards';
import { OfferItemList } from './offer-item-list';

/** Products of any kind. A tap opens the detail page for the product's kind. */
@Component({
  selector: 'product-item-list',
  imports: [OfferCards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-offer-cards [list]="this" />',
})
export class ProductItemList extends OfferItemList<OfferRecord> {
  protected readonly data = inject(ProductDataService);
}

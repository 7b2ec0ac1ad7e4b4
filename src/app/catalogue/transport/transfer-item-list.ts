/*
 * Shows transfers as offer cards. The component is itself the list that `OfferCards` receives,
 * with `TransferDataService` as its source and a height that replaces the one of the base class.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfferCards } from '../cards/offer-cards';
import { OfferItemList } from '../cards/offer-item-list';
import { OfferRecord } from '../services/catalogue-records';
import { TransferDataService } from '../services/transfer-data-service';

@Component({
  selector: 'transfer-item-list',
  imports: [OfferCards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-offer-cards [list]="this" />',
})
export class TransferItemList extends OfferItemList<OfferRecord> {
  protected readonly data = inject(TransferDataService);
  override readonly height = 120;
}

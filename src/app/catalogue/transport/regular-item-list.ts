/*
 * Shows regular lines as offer cards. The component hands itself to `OfferCards`, so the cards get
 * the inherited list together with the service and the height that are set here.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfferCards } from '../cards/offer-cards';
import { OfferItemList } from '../cards/offer-item-list';
import { OfferRecord } from '../services/catalogue-records';
import { RegularDataService } from './regular-data-service';

@Component({
  selector: 'regular-item-list',
  imports: [OfferCards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-offer-cards [list]="this" />',
})
export class RegularItemList extends OfferItemList<OfferRecord> {
  protected readonly data = inject(RegularDataService);
  override readonly height = 120;
}

/*
 * Shows lodgings as cards by handing itself to `OfferCards`. It has no `counts` and no special
 * layout, so it is also the plain case that the tests of `OfferCards` use.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfferRecord } from '../services/catalogue-records';
import { LodgingDataService } from '../services/lodging-data-service';
import { OfferCards } from './offer-cards';
import { OfferItemList } from './offer-item-list';

@Component({
  selector: 'lodging-item-list',
  imports: [OfferCards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-offer-cards [list]="this" />',
})
export class LodgingItemList extends OfferItemList<OfferRecord> {
  protected readonly data = inject(LodgingDataService);
}

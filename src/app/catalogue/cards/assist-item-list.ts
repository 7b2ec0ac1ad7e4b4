/*
 * Shows offers of assistance as cards by handing itself to `OfferCards`. Only the data service is
 * specific; the height, the layout and the vote model are the defaults of `OfferItemList`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfferRecord } from '../services/catalogue-records';
import { AssistDataService } from '../services/assist-data-service';
import { OfferCards } from './offer-cards';
import { OfferItemList } from './offer-item-list';

@Component({
  selector: 'assist-item-list',
  imports: [OfferCards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-offer-cards [list]="this" />',
})
export class AssistItemList extends OfferItemList<OfferRecord> {
  protected readonly data = inject(AssistDataService);
}

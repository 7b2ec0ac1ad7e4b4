/*
 * Shows activities as cards by handing itself to `OfferCards`. It supplies only the data service
 * and keeps the defaults of `OfferItemList`, such as a height of 115 pixels.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfferRecord } from '../services/catalogue-records';
import { ActivityDataService } from '../services/activity-data-service';
import { OfferCards } from './offer-cards';
import { OfferItemList } from './offer-item-list';

@Component({
  selector: 'activity-item-list',
  imports: [OfferCards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-offer-cards [list]="this" />',
})
export class ActivityItemList extends OfferItemList<OfferRecord> {
  protected readonly data = inject(ActivityDataService);
}

/*
 * Shows excursions as cards by handing itself to `OfferCards`. The data service opens the records
 * and builds their picture addresses; everything else is inherited unchanged from `OfferItemList`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfferRecord } from '../services/catalogue-records';
import { ExcursionDataService } from '../services/excursion-data-service';
import { OfferCards } from './offer-cards';
import { OfferItemList } from './offer-item-list';

@Component({
  selector: 'excursion-item-list',
  imports: [OfferCards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-offer-cards [list]="this" />',
})
export class ExcursionItemList extends OfferItemList<OfferRecord> {
  protected readonly data = inject(ExcursionDataService);
}

/*
 * Draws packages as offer cards. The class only supplies the data service and inherits the rest
 * from `OfferItemList`; its template hands the whole component to the shared cards as `list`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfferRecord } from '../services/catalogue-records';
import { PackageDataService } from '../services/package-data-service';
import { OfferCards } from './offer-cards';
import { OfferItemList } from './offer-item-list';

@Component({
  selector: 'package-item-list',
  imports: [OfferCards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-offer-cards [list]="this" />',
})
export class PackageItemList extends OfferItemList<OfferRecord> {
  protected readonly data = inject(PackageDataService);
}

/*
 * Shows houses to rent as offer cards. Everything but the data service comes from the base class,
 * and the shared card component gets this list as its input.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfferCards } from '../cards/offer-cards';
import { OfferItemList } from '../cards/offer-item-list';
import { OfferRecord } from '../services/catalogue-records';
import { RenthouseDataService } from '../services/renthouse-data-service';

@Component({
  selector: 'renthouse-item-list',
  imports: [OfferCards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-offer-cards [list]="this" />',
})
export class RenthouseItemList extends OfferItemList<OfferRecord> {
  protected readonly data = inject(RenthouseDataService);
}

/*
 * Connects `RegularDataService` to the shared offer cards: the template passes the component as
 * `list`, and the base class does the rest.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfferRecord } from '../services/catalogue-records';
import { RegularDataService } from '../services/regular-data-service';
import { OfferCards } from './offer-cards';
import { OfferItemList } from './offer-item-list';

/** Regular lines. */
@Component({
  selector: 'regular-item-list',
  imports: [OfferCards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-offer-cards [list]="this" />',
})
export class RegularItemList extends OfferItemList<OfferRecord> {
  protected readonly data = inject(RegularDataService);
  /**
   * The edition doesn't change this number, as it doesn't pass through `heightOf`.
   */
  override readonly height = 120;
}

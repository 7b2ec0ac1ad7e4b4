/*
 * Draws places as offer cards whose height and offer counts depend on the edition. The cards
 * receive the component itself and so can reach the overrides below.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfferPlaceRecord } from '../services/catalogue-records';
import { PlaceDataService } from '../services/place-data-service';
import { OfferCards } from './offer-cards';
import { heightOf, OfferCount, offerCounts, showsOffers } from './offer-counts';
import { OfferItemList } from './offer-item-list';

@Component({
  selector: 'place-item-list',
  imports: [OfferCards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-offer-cards [list]="this" />',
})
export class PlaceItemList extends OfferItemList<OfferPlaceRecord> {
  protected readonly data = inject(PlaceDataService);
  protected override readonly socialModel = 'travel.place';
  /**
   * From 150, `heightOf` makes 150, 120 or 90 in the editions that the spec covers.
   */
  override readonly height = heightOf(150);

  /**
   * An empty list leaves the offers out in editions without room for them.
   */
  override counts(place: OfferPlaceRecord): OfferCount[] {
    return showsOffers() ? offerCounts(place) : [];
  }
}

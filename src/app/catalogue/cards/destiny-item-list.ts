/*
 * Shows destinations as cards whose height and numbers depend on the edition. `OfferCards` reads
 * the height from this component, and each card asks `counts` for its numbers.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { environment } from '../../../environments/environment';
import { DestinyCard, DestinyDataService } from '../services/destiny-data-service';
import { OfferCards } from './offer-cards';
import { heightOf, OfferCount, offerCounts, placeCount, showsOffers } from './offer-counts';
import { OfferItemList } from './offer-item-list';

@Component({
  selector: 'destiny-item-list',
  imports: [OfferCards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-offer-cards [list]="this" />',
})
export class DestinyItemList extends OfferItemList<DestinyCard> {
  protected readonly data = inject(DestinyDataService);
  protected override readonly socialModel = 'travel.destiny';
  /**
   * Computed once, when the list is created: 185, or the smaller height of an edition without
   * offer counts.
   */
  override readonly height = heightOf(185);

  override counts(destiny: DestinyCard): OfferCount[] {
    // With offers there are seven numbers, the places last. Otherwise Tirelda shows the places
    // alone, and the empty array still differs from the `undefined` of a list without `counts`.
    if (showsOffers()) return [...offerCounts(destiny), placeCount(destiny)];
    return environment.editionName === 'Tirelda' ? [placeCount(destiny)] : [];
  }
}

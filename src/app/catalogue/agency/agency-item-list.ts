/*
 * Shows agencies as cards. The component hands itself to `OfferCards`, which takes the items, the
 * height and the layout from it and draws the cards. The projected template puts the agency's type
 * where other cards have a description. Shortening the list, opening a record and voting are
 * inherited from `OfferItemList`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AgencyTypePipe } from '../../shared/texts/agency-type-pipe';
import { OfferCards } from '../cards/offer-cards';
import { OfferCount, offerCounts } from '../cards/offer-counts';
import { OfferItemList } from '../cards/offer-item-list';
import { AgencyCard, AgencyDataService } from '../services/agency-data-service';

@Component({
  selector: 'agency-item-list',
  imports: [AgencyTypePipe, OfferCards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-offer-cards [list]="this">
      <ng-template let-agency>{{ agency.agency_type | agencyType }}</ng-template>
    </app-offer-cards>
  `,
})
export class AgencyItemList extends OfferItemList<AgencyCard> {
  protected readonly data = inject(AgencyDataService);
  /**
   * Votes on these cards are shared and sent under this model, not under the default
   * `product.template`.
   */
  protected override readonly socialModel = 'travel.agency';
  override readonly height = 150;
  override readonly layout = 'logo';

  override counts(agency: AgencyCard): OfferCount[] {
    return offerCounts(agency);
  }
}

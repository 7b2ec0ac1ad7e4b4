/*
 * Draws transport offers with the shared cards. The class supplies the data service and a height,
 * and inherits the rest.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfferRecord } from '../services/catalogue-records';
import { TransportDataService } from '../services/transport-data-service';
import { OfferCards } from './offer-cards';
import { OfferItemList } from './offer-item-list';

@Component({
  selector: 'transport-item-list',
  imports: [OfferCards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-offer-cards [list]="this" />',
})
export class TransportItemList extends OfferItemList<OfferRecord> {
  protected readonly data = inject(TransportDataService);
  /**
   * A plain number, as for regular lines, while places take theirs from `heightOf`.
   */
  override readonly height = 120;
}

/*
 * Shows one rental car in the shared product view and adds a section with the places of pickup and
 * return. The base class holds the loaded record, from which the features, the subtitle and the
 * places are derived. The places appear once the record is there.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RecordRow, RecordRows } from '../../shared/records/record-rows';
import { ProductView } from '../common/product-view';
import { ProductViewPage } from '../common/product-view-page';
import { ViewKindCodes } from '../services/view-kind-codes';
import { carFacts } from './car-facts';
import { RentcarDataService, RentcarRecord } from './rentcar-data-service';

@Component({
  selector: 'app-rentcar-view',
  imports: [ProductView, RecordRows, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-product-view [view]="this">
      @if (data()) {
        <section>
          <h2>{{ 'CRM_MEETING_LOCATION' | translate }}</h2>
          <app-record-rows [rows]="places()" />
        </section>
      }
    </app-product-view>
  `,
})
export class RentcarViewPage extends ProductViewPage<RentcarRecord> {
  protected readonly getData = inject(RentcarDataService);
  readonly icon = 'rentcar-custom';
  override readonly fromView = ViewKindCodes.rentcar;
  override readonly hasTips = false;
  override readonly showsMissingDescription = false;
  private readonly facts = carFacts();

  /**
   * Computed values are evaluated when first read, and the template reads this one inside its
   * check of data(). Reading it elsewhere before the record has loaded would fail on the
   * destructuring.
   */
  protected readonly places = computed((): RecordRow[] => {
    const { pickup_place_id, deliver_place_id } = this.data()!;
    // A pair holds the id and then the name, so [4, 'Airport'] gives 'Airport'. A missing place is
    // false and stays false as the value.
    return [
      { label: 'RENTALCAR_PICKUP', value: pickup_place_id && pickup_place_id[1] },
      { label: 'RENTALCAR_DELIVER', value: deliver_place_id && deliver_place_id[1] },
    ];
  });

  /**
   * Uses the same fact builder as the cards of the list, but keeps the row for air conditioning
   * even if the car has none.
   */
  override details(record: RentcarRecord): RecordRow[] {
    return this.facts(record);
  }

  override subtitles({ vehicle_type_id }: RentcarRecord) {
    return [vehicle_type_id && vehicle_type_id[1]];
  }
}

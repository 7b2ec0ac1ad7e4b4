/*
 * Shows one excursion in the shared product view and adds the included services as projected
 * content. That content waits for `data()`, so `IncludedServices` is not created without a record.
 * The rows come mostly from helpers of the base class.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RecordRow } from '../../shared/records/record-rows';
import { IncludedServices } from '../common/included-services';
import { ProductView } from '../common/product-view';
import { ProductViewPage } from '../common/product-view-page';
import { TourRecord } from '../services/catalogue-records';
import { ExcursionDataService } from '../services/excursion-data-service';
import { TxnAssistanceLanguageKeys } from '../services/txn-flag-groups';
import { ViewKindCodes } from '../services/view-kind-codes';

@Component({
  selector: 'app-excursion-view',
  imports: [IncludedServices, ProductView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-product-view [view]="this">
      @if (data(); as record) {
        <app-included-services [record]="record" />
      }
    </app-product-view>
  `,
})
export class ExcursionViewPage extends ProductViewPage<TourRecord> {
  protected readonly getData = inject(ExcursionDataService);
  readonly icon = 'excursion-custom';
  override readonly fromView = ViewKindCodes.tour;

  /**
   * The order of the array is the order of the rows: location first, then the tour's details, then
   * the languages of assistance.
   */
  override rows(record: TourRecord): RecordRow[] {
    return [
      ...this.locationRows(record),
      ...this.tourRows(record),
      this.featureRow('PELARIN_PRODUCT_TXN_txn_assistance_language', record, TxnAssistanceLanguageKeys),
    ];
  }
}

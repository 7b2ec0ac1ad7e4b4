import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RecordRow } from '../../shared/record-rows';
import { ProductView } from '../common/product-view';
import { ProductViewPage } from '../common/product-view-page';
import { AssistDataService, AssistRecord } from '../services/assist-data-service';
import { TxnAssistanceLanguageKeys } from '../services/txn-flag-groups';

/** One kind of assistance, which can be neither booked nor asked about in the app. */
@Component({
  selector: 'app-assist-view',
  imports: [ProductView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-product-view [view]="this" />',
})
export class AssistViewPage extends ProductViewPage<AssistRecord> {
  protected readonly getData = inject(AssistDataService);
  readonly icon = 'assistance-custom';

  /** What is read here counts as viewed twice. */
  override updateData(id = this.id()): Promise<void> {
    this.getData.setItemViewed(id);
    return super.updateData(id);
  }

  override rows(record: AssistRecord): RecordRow[] {
    return [
      ...super.rows(record),
      this.codeRow('PELARIN_PLACES_LABEL_CATEGORY', record.txn_assistance_category),
      this.codeRow('PELARIN_PRODUCT_TXN_txn_assistance_mode', record.txn_assistance_mode),
      this.featureRow('PELARIN_PRODUCT_TXN_txn_assistance_language', record, TxnAssistanceLanguageKeys),
    ];
  }
}

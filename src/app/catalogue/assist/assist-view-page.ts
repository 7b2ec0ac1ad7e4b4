import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RecordRow } from '../../shared/records/record-rows';
import { ProductView } from '../common/product-view';
import { ProductViewPage } from '../common/product-view-page';
import { AssistDataService, AssistRecord } from '../services/assist-data-service';
import { TxnAssistanceLanguageKeys } from '../services/txn-flag-groups';

/** An offer of assistance. The app can neither book it nor ask the agency about it. */
@Component({
  selector: 'app-assist-view',
  imports: [ProductView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-product-view [view]="this" />',
})
export class AssistViewPage extends ProductViewPage<AssistRecord> {
  protected readonly getData = inject(AssistDataService);
  readonly icon = 'assistance-custom';

  /** Counts a second view, besides the one that `getItemData` counts. */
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

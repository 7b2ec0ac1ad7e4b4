/*
 * A detail page that gives `ProductViewPage` its service, icon and view kind, and passes itself to
 * the shared view as `view`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RecordRow } from '../../shared/records/record-rows';
import { ProductView } from '../common/product-view';
import { ProductViewPage } from '../common/product-view-page';
import { ActivityDataService, ActivityRecord } from '../services/activity-data-service';
import { ViewKindCodes } from '../services/view-kind-codes';

@Component({
  selector: 'app-activity-view',
  imports: [ProductView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-product-view [view]="this" />',
})
export class ActivityViewPage extends ProductViewPage<ActivityRecord> {
  protected readonly getData = inject(ActivityDataService);
  readonly icon = 'activity-custom';
  override readonly fromView = ViewKindCodes.activity;

  /**
   * The rows of the base class come first, then theme and mode. Label keys and field names differ
   * (`txn_theme`, `txn_activity_theme`), so both are spelled out.
   */
  override rows(record: ActivityRecord): RecordRow[] {
    return [
      ...super.rows(record),
      this.codeRow('PELARIN_PRODUCT_TXN_txn_theme', record.txn_activity_theme),
      this.codeRow('PELARIN_PRODUCT_TXN_txn_mode', record.txn_activity_mode),
    ];
  }
}

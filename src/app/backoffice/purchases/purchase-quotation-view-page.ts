/*
 * Shows a request for quotation on the shared purchase view, adds rows for its source and its
 * creator, and checks the planned date before the confirm action goes on to the base page.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { missingFieldText } from '../../form/missing-field-text';
import { RecordRow } from '../../shared/records/record-rows';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { pairRow } from '../common/view/pair-row';
import { PurchaseDocumentView } from './purchase-document-view';
import { PurchaseDocumentViewPage, PurchaseRecord } from './purchase-document-view-page';

@Component({
  selector: 'app-quotation-view',
  imports: [PurchaseDocumentView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-purchase-document-view [page]="this" />',
})
export class PurchaseQuotationViewPage extends PurchaseDocumentViewPage {
  readonly title = 'PURCHASES_DASHBOARD_QUOTATION_TITLE';
  protected readonly VIEW_FIELDS = OdooFieldLists.PURCHASE_QUOTATION_VIEW_FIELDS;

  /**
   * `pairRow` gets false in place of a missing or null value, the form in which Odoo itself sends
   * an empty relation.
   */
  protected override rows(order: PurchaseRecord): RecordRow[] {
    return [
      ...super.rows(order),
      pairRow('CRM_SOURCE_DOC', order.origin_sale_id ?? false),
      pairRow('CRM_RESPONSIBLE', order.create_uid ?? false),
    ];
  }

  /** A request can't be confirmed without a planned delivery date. */
  protected override async onClick_Action(order: PurchaseRecord, method: string): Promise<void> {
    // Only `button_confirm` is held back: without a date the message appears and the base method
    // isn't called, so the order stays unchanged. Every other method passes straight through, with
    // or without a date.
    if (method !== 'button_confirm' || order.date_planned) return super.onClick_Action(order, method);
    await this.loading.showError(missingFieldText(this.translate, 'CRM_DATE_PLANNED'));
  }
}

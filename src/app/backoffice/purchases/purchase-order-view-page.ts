/*
 * Extends the shared purchase view with what is particular to an order: a button that leads to its
 * bills and two more rows. The base page supplies the common rows and the navigation, while the
 * template hands the whole page object to the view component.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DocumentState } from '../../core/navigation/navigation-states';
import { RecordRow } from '../../shared/records/record-rows';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { pairRow } from '../common/view/pair-row';
import { RecordAction } from '../common/view/record-actions';
import { PurchaseDocumentView } from './purchase-document-view';
import { PurchaseDocumentViewPage, PurchaseRecord } from './purchase-document-view-page';

/** A purchase order with a link to its bills. */
@Component({
  selector: 'app-order-view',
  imports: [PurchaseDocumentView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-purchase-document-view [page]="this" />',
})
export class PurchaseOrderViewPage extends PurchaseDocumentViewPage {
  readonly title = 'CRM_PURCHASE_QUOTATIONS_STATUS_PURCHASE';
  protected readonly VIEW_FIELDS = OdooFieldLists.PURCHASE_ORDER_VIEW_FIELDS;
  override readonly editRoute = '/app/purchases/order-edit';

  /**
   * A missing count is shown as 0. The bills are looked up only on a tap, when `open` passes the
   * order's id together with its model, since an id alone doesn't say which kind of record it
   * belongs to.
   */
  protected override actions({ id, invoice_count }: PurchaseRecord): RecordAction[] {
    return [
      {
        icon: 'receipt-outline',
        label: 'SALES_DASHBOARD_INVOICES',
        total: invoice_count || 0,
        open: () => this.openList<DocumentState>('/app/purchases/invoices', { dataid: id, datamodel: this.VIEW_MODEL }),
      },
    ];
  }

  /**
   * Added after the inherited rows, so the planned date and the company come last.
   */
  protected override rows(order: PurchaseRecord): RecordRow[] {
    return [
      ...super.rows(order),
      this.timeRow('CRM_DATE_PLANNED', order.date_planned),
      pairRow('CRM_COMUN_COMPANY', order.company_id),
    ];
  }
}

/*
 * Shows one quotation with its totals and its own order of buttons. Everything else comes from the
 * base class and the shared view component.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DocumentTotal } from '../common/view/back-office-view-page';
import { SaleDocumentView } from './sale-document-view';
import { SaleDocumentViewPage, SaleRecord } from './sale-document-view-page';
import { createInvoice } from './sale-wizards';

@Component({
  selector: 'app-quotation-view',
  imports: [SaleDocumentView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-sale-document-view [page]="this" />',
})
export class SaleQuotationViewPage extends SaleDocumentViewPage {
  readonly title = 'SALES_DASHBOARD_QUOTATION';
  protected readonly buttonOrder = ['confirm', 'invoice', 'purchase', 'block', 'cancel', 'reopen'] as const;

  /**
   * Unlike the view of a confirmed order, this one also lists the handling fee. The amounts are
   * taken from the record as they are, with no sum calculated here.
   */
  protected override totals(order: SaleRecord): DocumentTotal[] {
    return [
      { label: 'CRM_AMOUNTUNTAXE', amount: order.amount_untaxed },
      { label: 'CRM_SALE_ORDENLINE_TAX', amount: order.amount_tax },
      { label: 'CRM_HANDLING_FEE', amount: order.amount_handling_fee },
      { label: 'CRM_SERVICE_COMMISSION', amount: order.amount_service_commission },
      { label: 'COMUN_TOTAL', amount: order.amount_total },
    ];
  }

  /**
   * Hands the work to the inherited change() and doesn't open the invoices afterwards, as the
   * order's page does.
   */
  protected onClick_CreateInvoice(order: SaleRecord): Promise<void> {
    return this.change(order, () => createInvoice(this.odoo, order.id));
  }
}

/*
 * Shows one confirmed order with its invoice status, its totals and the buttons in their order.
 * Layout and most actions come from the base class and the shared view component. Only invoicing
 * is handled here, because it leads on to the list of invoices.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RecordRow } from '../../shared/records/record-rows';
import { DocumentTotal } from '../common/view/back-office-view-page';
import { InvoiceStatusPipe } from './invoice-status-pipe';
import { SaleDocumentView } from './sale-document-view';
import { SaleDocumentViewPage, SaleRecord } from './sale-document-view-page';
import { createInvoice } from './sale-wizards';

@Component({
  selector: 'app-order-view',
  imports: [SaleDocumentView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-sale-document-view [page]="this" />',
})
export class SaleOrderViewPage extends SaleDocumentViewPage {
  /**
   * Created directly, since the pipe is called from code and not from the template.
   */
  private readonly invoiceStatus = new InvoiceStatusPipe();

  readonly title = 'CRM_SALE_STATUS_SALE_ORDER';
  protected readonly buttonOrder = ['confirm', 'reopen', 'invoice', 'purchase', 'cancel', 'block'] as const;

  protected override moreRows({ invoice_status }: SaleRecord): RecordRow[] {
    return [{ label: 'CRM_INVOICE_STATUS', value: String(this.invoiceStatus.transform(invoice_status)) }];
  }

  protected override totals(order: SaleRecord): DocumentTotal[] {
    return [
      { label: 'CRM_AMOUNTUNTAXE', amount: order.amount_untaxed },
      { label: 'CRM_SALE_ORDENLINE_TAX', amount: order.amount_tax },
      { label: 'CRM_SALE_EMPLOYEE_COMMISSION', amount: order.amount_service_commission },
      { label: 'COMUN_TOTAL', amount: order.amount_total },
    ];
  }

  /** Creates the invoice and opens the list of invoices. The order reloads when the user returns. */
  protected async onClick_CreateInvoice(order: SaleRecord): Promise<void> {
    // Kept from the start, so that the check after the wait compares with the order that was
    // tapped.
    const { id } = order;
    // Only defines the work. Nothing is sent until succeeds() calls the function.
    const create = () => this.track(order, () => createInvoice(this.odoo, id));
    // Back doesn't stop the server, but the invoices only open if the user is still on this page.
    const isDone = await this.nav.whileHere(() => this.loading.succeeds(create));
    // The page may show a different order by now. If order 7 was invoiced but order 8 is on
    // screen, the invoices of 7 don't open.
    if (isDone && this.id() === id) this.onClick_Invoices(id);
  }
}

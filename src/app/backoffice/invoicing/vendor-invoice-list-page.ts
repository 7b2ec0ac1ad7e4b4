/*
 * Narrows the shared invoice list to vendor bills and their refunds. The listing itself is
 * inherited from `InvoiceListPage`, and this class supplies the purchase side's conditions,
 * labels, route and request context.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Domain } from '../../core/server/records';
import { BackOfficeList } from '../common/list/back-office-list';
import { InvoiceListPage } from './invoice-list-page';

@Component({
  selector: 'app-invoice-list',
  imports: [BackOfficeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-list [page]="this" />',
})
export class VendorInvoiceListPage extends InvoiceListPage {
  protected readonly viewRoute = '/app/purchases/invoice-view';
  /**
   * These are Odoo's types for incoming bills and refunds; those of customers start with `out_`.
   */
  protected readonly kind: Domain = [['type', 'in', ['in_invoice', 'in_refund']]];
  /** `reference` is the vendor's own number of the bill. */
  protected override readonly searchFields = ['partner_id', 'number', 'reference'];
  protected readonly userLabel = 'CRM_RESPONSIBLE';
  protected readonly refundLabel = 'CRM_CREDIT_NOTES';

  protected domain(): Promise<Domain> {
    return this.getInvoices();
  }

  /**
   * With `bin_size`, Odoo sends the size of a binary field instead of its content, which keeps the
   * answers small.
   */
  protected override context() {
    return { tz: false, default_type: 'in_invoice', type: 'in_invoice', journal_type: 'purchase', bin_size: true };
  }
}

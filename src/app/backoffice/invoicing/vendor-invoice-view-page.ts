/*
 * Shows one vendor bill with its details, product lines and totals, and declares the steps that
 * its state allows. The template puts the product list inside the shared view once `data()` holds
 * a bill. `steps` ties states to server actions through the inherited `act`, and `context` marks
 * requests as concerning purchase bills.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RecordRow } from '../../shared/records/record-rows';
import { BackOfficeView } from '../common/view/back-office-view';
import { DocumentTotal } from '../common/view/back-office-view-page';
import { pairRow } from '../common/view/pair-row';
import { InvoiceTypePipe } from './invoice-pipes';
import { InvoiceProductListComponent } from './invoice-product-list-component';
import { InvoiceRecord, InvoiceStep, InvoiceViewPage } from './invoice-view-page';

@Component({
  selector: 'app-invoice-view',
  imports: [BackOfficeView, InvoiceProductListComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-back-office-view [page]="this">
      @if (data(); as bill) {
        <crm-invoice-product-list [data]="bill" />
      }
    </app-back-office-view>
  `,
})
export class VendorInvoiceViewPage extends InvoiceViewPage {
  private readonly type = new InvoiceTypePipe();

  /**
   * One state can allow several steps: 'draft' matches validating and cancelling, 'open' just
   * cancelling, and 'cancel' just the way back to draft. A state that is in no entry, such as
   * 'paid', has no step here. `act` is called while this field is initialized, and what it returns
   * is kept as `run`.
   */
  protected readonly steps: InvoiceStep[] = [
    { states: ['draft'], label: 'CRM_VALIDATE', run: this.act('budget_invoice_open') },
    {
      states: ['draft', 'proforma2', 'open'],
      label: 'CRM_SALE_INVOICE_CANCEL',
      run: this.act('action_invoice_cancel'),
    },
    { states: ['cancel'], label: 'CRM_DRAFT', run: this.act('action_invoice_draft') },
  ];

  /**
   * The language and the user are read anew on each call; the rest is fixed. In Odoo, a `default_`
   * key presets that field on records created during the call.
   */
  protected context() {
    const { lang, uid } = this.odoo.getContext();
    return { lang, tz: false, uid, default_type: 'in_invoice', type: 'in_invoice', journal_type: 'purchase' };
  }

  /**
   * An empty `tipo_factura` skips the pipe and is passed on as it is, so `String` can't turn it
   * into a visible text such as 'false'.
   */
  protected rows(bill: InvoiceRecord): RecordRow[] {
    return [
      this.linkRow('CRM_VENDOR', bill.partner_id, '/app/sales/partner-view'),
      { label: 'CRM_PURCHASE_PROVIDER_INVOICE_NUMBER', value: bill.reference },
      { label: 'CRM_SOURCE_DOC', value: bill.origin },
      { label: 'CRM_DATE_INVOICE', value: bill.date_invoice },
      { label: 'CRM_DATE_DUE', value: bill.date_due },
      pairRow('AUTHORIZATION', bill.auth_inv_id),
      { label: 'CRM_PROOF', value: bill.tipo_factura && String(this.type.transform(bill.tipo_factura)) },
      pairRow('CRM_RESPONSIBLE', bill.user_id),
    ];
  }

  /**
   * Takes the amounts from the record without recalculating them here.
   */
  protected override totals(bill: InvoiceRecord): DocumentTotal[] {
    return [
      { label: 'CRM_AMOUNTUNTAXE', amount: bill.amount_subtotal },
      { label: 'CRM_SALE_ORDENLINE_TAX', amount: bill.amount_tax },
      { label: 'CRM_SALE_ORDENLINE_DIS', amount: bill.amount_discount },
      { label: 'COMUN_TOTAL', amount: bill.amount_total },
    ];
  }
}

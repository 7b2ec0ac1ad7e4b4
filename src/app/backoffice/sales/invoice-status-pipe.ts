/*
 * Supplies the translation keys for the four values of an order's invoice status, and inherits the
 * lookup itself from the shared pipe base class.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { CodeLabelPipe } from '../../shared/texts/code-label-pipe';

/** How far an order has been invoiced. */
@Pipe({ name: 'invoiceStatus' })
export class InvoiceStatusPipe extends CodeLabelPipe implements PipeTransform {
  protected readonly labels = new Map([
    ['upselling', 'CRM_SALE_INVOICES_STATUS_UPSELLING'],
    ['invoiced', 'CRM_SALE_ORDENLINE_INVOICED'],
    ['to invoice', 'CRM_SALESTOINVOICE'],
    ['no', 'CRM_SALESTOINVOICE_NO'],
  ]);
}

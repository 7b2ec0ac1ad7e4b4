import { inject, Injectable } from '@angular/core';
import { OdooService } from '../core/server/odoo-service';
import { readSalesLists, SalesLists } from './sale-data-service';
import { SaleOrderFieldLists } from './sale-order-field-lists';

interface InvoiceLine {
  id: number;
  invoice_line_tax_ids: number[];
  ids?: { invoice_line_tax_ids?: object[] };
}

interface Invoice {
  invoice_line_ids: number[];
  ids?: { orderLines?: InvoiceLine[] };
}

/** Completes invoices with related records, which it stores in `ids`. */
@Injectable({ providedIn: 'root' })
export class InvoiceDataService {
  private readonly odoo = inject(OdooService);

  /** Returns null without an invoice. Resolves with null when the lines can't be read. */
  getInvoiceIds(invoice?: Invoice | null): Promise<Invoice | null> | null {
    if (!invoice) return null;
    invoice.ids = {};
    const { InvoiceLineFields } = SaleOrderFieldLists;
    return this.odoo.read<InvoiceLine>('account.invoice.line', invoice.invoice_line_ids, InvoiceLineFields).then(
      (orderLines) => Object.assign(invoice, { ids: { orderLines } }),
      () => null,
    );
  }

  /** Adds the taxes of each line. Taxes that can't be read stay undefined. */
  async getInvoiceTaxesIds(invoice: Invoice): Promise<Invoice> {
    const reads = (invoice.ids?.orderLines ?? []).map(async (line) => {
      line.ids = {};
      line.ids.invoice_line_tax_ids = await this.odoo.read('account.tax', line.invoice_line_tax_ids, ['display_name']);
    });
    await Promise.all(reads).catch(() => undefined);
    return invoice;
  }

  getSalesListIds(): Promise<SalesLists> {
    return readSalesLists(this.odoo);
  }
}

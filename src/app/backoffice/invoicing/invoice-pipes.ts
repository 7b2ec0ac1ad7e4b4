/*
 * Maps the codes that the server stores for an invoice's state and document type to translation
 * keys. Each pipe just supplies its map, while the lookup is left to `StatusPipe`. The invoice
 * pages also create the pipes with `new`, to label badges and groups.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { StatusPipe } from '../common/view/status-pipes';

/** The state of a customer invoice or a vendor bill. */
@Pipe({ name: 'salesInvoiceStatus' })
export class SalesInvoiceStatusPipe extends StatusPipe implements PipeTransform {
  /**
   * The codes must match the server's values exactly. `proforma2` is a state of its own, which the
   * list's draft filter doesn't include.
   */
  protected readonly labels = new Map([
    ['draft', 'CRM_SALE_INVOICES_STATUS_DRAFT'],
    ['proforma', 'CRM_SALE_INVOICES_STATUS_PROFORMA'],
    ['proforma2', 'CRM_SALE_INVOICES_STATUS_PROFORMA2'],
    ['open', 'CRM_SALE_INVOICES_STATUS_OPEN'],
    ['paid', 'CRM_SALE_INVOICES_STATUS_PAID'],
    ['cancel', 'CRM_SALE_INVOICES_STATUS_CANCEL'],
  ]);
}

/** The document type of an invoice or bill. Odoo's `type` only has the first four, `tipo_factura` all others. */
@Pipe({ name: 'invoiceType' })
export class InvoiceTypePipe extends StatusPipe implements PipeTransform {
  /**
   * Some codes share a label: `out_refund`, `in_refund` and `invoice_refund` are all shown as a
   * credit note. The label therefore doesn't tell which code, or which of the two fields, it came
   * from.
   */
  protected readonly labels = new Map([
    ['out_invoice', 'SALES_DASHBOARD_INVOICE'],
    ['in_invoice', 'SALES_DASHBOARD_INVOICE'],
    ['out_refund', 'CRM_INVOICE_TYPE_CREDIT_NOTE'],
    ['in_refund', 'CRM_INVOICE_TYPE_CREDIT_NOTE'],
    ['invoice', 'SALES_DASHBOARD_INVOICE'],
    ['invoice_ext', 'CRM_INVOICE_TYPE_FROM_ABROAD'],
    ['purchase_liq', 'CRM_INVOICE_TYPE_PURCHASE_CLEARANCE'],
    ['sales_note', 'CRM_INVOICE_TYPE_SALE_NOTE'],
    ['anticipo', 'CRM_INVOICE_TYPE_ADVANCE'],
    ['ticket_aereo', 'CRM_INVOICE_TYPE_AIR_TICKET'],
    ['alicuota', 'CRM_INVOICE_TYPE_ALIQUOTS'],
    ['gas_no_dedu', 'CRM_INVOICE_TYPE_NON_DEDUCTIBLE_EXP'],
    ['reembolso', 'CRM_INVOICE_TYPE_EXPENSE_REIMB'],
    ['gasto_viaje', 'CRM_INVOICE_TYPE_TRAVEL_EXPENSE'],
    ['gasto_deducble', 'CRM_INVOICE_TYPE_DEDUCTIBLE_EXP_WITHOUT_INV'],
    ['comp_venta_ext', 'CRM_INVOICE_TYPE_PROOF_SALE_ISSUED'],
    ['debit_note', 'CRM_INVOICE_TYPE_DEBIT_NOTE'],
    ['invoice_refund', 'CRM_INVOICE_TYPE_CREDIT_NOTE'],
    ['doc_inst_fin', 'CRM_INVOICE_TYPE_DOC_ISSUED_FINANCIAL'],
    ['doc_inst_est', 'CRM_INVOICE_TYPE_DOC_ISSUED_STATE'],
  ]);
}

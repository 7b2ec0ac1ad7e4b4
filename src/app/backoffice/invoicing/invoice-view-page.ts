/*
 * Provides the header, the tab for products and the toolbar of a single invoice. A subclass lists
 * its `steps`, and `set_buttons` turns those that fit the invoice's state into buttons. Their
 * handlers can reach the server through `act` or `press`, which both send the context that the
 * subclass defines.
 */
import { Directive } from '@angular/core';
import { Many2onePair } from '../../core/server/records';
import { ViewToolbarButton } from '../../shared/toolbars/view-toolbar-component';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { runButton } from '../common/server/run-button';
import { BackOfficeViewPage, RecordHead, ViewedRecord } from '../common/view/back-office-view-page';
import { stateBadge } from '../common/view/state-badge';
import { SalesInvoiceStatusPipe } from './invoice-pipes';

export interface InvoiceRecord extends ViewedRecord {
  display_name: string;
  type: string;
  state: string | false;
  partner_id: Many2onePair | false;
  payment_term_id: Many2onePair | false;
  user_id: Many2onePair | false;
  team_id: Many2onePair | false;
  currency_id: Many2onePair | false;
  auth_inv_id: Many2onePair | false;
  date_invoice: string | false;
  date_due: string | false;
  origin: string | false;
  reference: string | false;
  tipo_factura: string | false;
  reservation_count: number;
  payment_count: number;
  amount_untaxed: number;
  amount_subtotal: number;
  amount_discount: number;
  amount_tax: number;
  amount_handling_fee: number;
  amount_total: number;
  /** Undefined on servers without this field. */
  amount_service_commission?: number;
  invoice_line_ids: number[];
}

/** A toolbar button that is shown for invoices in the given states. */
export interface InvoiceStep {
  /**
   * Codes of the invoice's `state`, such as `draft` or `open`. In a state that isn't listed, the
   * button is left out.
   */
  states: readonly string[];
  /** A translation key. */
  label: string;
  run: (invoice: InvoiceRecord) => Promise<unknown>;
}

/** Base of the views of customer invoices and vendor bills. */
@Directive()
export abstract class InvoiceViewPage extends BackOfficeViewPage<InvoiceRecord> {
  private readonly status = new SalesInvoiceStatusPipe();

  readonly title = 'SALES_DASHBOARD_INVOICE';
  readonly VIEW_MODEL = 'account.invoice';
  protected readonly VIEW_FIELDS = OdooFieldLists.INVOICE_VIEW_FIELDS;
  protected override readonly decisiveFields = ['state', 'amount_total'];

  protected abstract readonly steps: readonly InvoiceStep[];
  /** The context that is sent with each button. */
  protected abstract context(): Record<string, unknown>;

  protected override head({ display_name, state }: InvoiceRecord): RecordHead {
    return { title: display_name, badge: stateBadge(state, this.status) };
  }

  protected override moreTabs() {
    return [{ value: 'product', label: 'CRM_PRODUCTS' }];
  }

  /**
   * Without a loaded invoice there is no state to compare, so the toolbar stays empty.
   */
  protected override set_buttons(): ViewToolbarButton[] {
    const invoice = this.data();
    if (!invoice) return [];
    // For an invoice in state `open`, a step for `draft` and `open` stays and one for `draft`
    // alone is dropped. An empty state becomes the text "false", which fits no step that lists
    // real states. Each handler keeps the invoice that was read above.
    return this.steps
      .filter(({ states }) => states.includes(String(invoice.state)))
      .map(({ label, run }) => ({ label, ask: true, handler: () => run(invoice) }));
  }

  /**
   * Only runs the server method. `act` wraps this call in `change`; a step that calls `press`
   * directly has to do so itself if it needs that.
   */
  protected press<T>(method: string, id: number, contextId?: number): Promise<T> {
    return runButton(this.odoo, this.VIEW_MODEL, method, id, this.context(), contextId);
  }

  /** Creates the handler for a server button that also expects the user's id. */
  protected act(method: string) {
    // The user's id and the context are read when the handler runs, not when it is created, so a
    // subclass can call `act` while it sets up its `steps`.
    return (invoice: InvoiceRecord) =>
      this.change(invoice, () => this.press(method, invoice.id, this.odoo.getContext().uid));
  }
}

/*
 * Carries what the views of a single `purchase.order` share. The loaded record supplies the head,
 * rows and totals, and its state picks the toolbar buttons from the `buttons` table. A press leads
 * to `onClick_Action`, which runs the server's method inside the inherited `change`. To offer
 * another action, an entry in the table is enough.
 */
import { Directive, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Many2onePair } from '../../core/server/records';
import { RecordRow } from '../../shared/records/record-rows';
import { ViewToolbarButton } from '../../shared/toolbars/view-toolbar-component';
import { BackOfficeViewPage, DocumentTotal, RecordHead, ViewedRecord } from '../common/view/back-office-view-page';
import { stateBadge } from '../common/view/state-badge';
import { PurchasesStatusPipe } from '../common/view/status-pipes';

/**
 * `order_line` holds just the ids of the lines; their contents have to be read separately. Empty
 * texts, dates and relations are `false`.
 */
export interface PurchaseRecord extends ViewedRecord {
  name: string;
  state: string | false;
  partner_id: Many2onePair | false;
  partner_ref: string | false;
  date_order: string | false;
  date_planned: string | false;
  /** Only read for requests for quotation. */
  origin_sale_id?: Many2onePair | false;
  create_uid?: Many2onePair | false;
  company_id: Many2onePair | false;
  invoice_count: number;
  amount_untaxed: number;
  amount_tax: number;
  amount_total: number;
  order_line: number[];
}

/** The toolbar buttons: the states in which each is shown, its translation key and the server's method. */
const buttons: [states: string[], label: string, method: string][] = [
  [['draft', 'sent'], 'CRM_PURCHASE_CONFIRM', 'button_confirm'],
  [['draft', 'to approve', 'sent', 'purchase'], 'CRM_CANCEL', 'button_cancel'],
  [['cancel'], 'CRM_PURCHASE_SET_TO_QUOTATION', 'button_draft'],
  [['done'], 'CRM_PURCHASE_QUOTATIONS_STATUS_UNLOCK', 'button_unlock'],
  [['purchase'], 'CRM_SALE_BLOCK', 'button_done'],
];

/** Base of the views of requests for quotation and purchase orders. Both can show a purchase in any state. */
@Directive()
export abstract class PurchaseDocumentViewPage extends BackOfficeViewPage<PurchaseRecord> {
  protected readonly translate = inject(TranslateService);
  private readonly status = new PurchasesStatusPipe();

  readonly VIEW_MODEL = 'purchase.order';
  protected override readonly decisiveFields = ['state', 'amount_total'];

  protected override head({ name, state }: PurchaseRecord): RecordHead {
    return { title: name, badge: stateBadge(state, this.status) };
  }

  /**
   * The value 'product' must stay the same as the one that the template of `PurchaseDocumentView`
   * compares with `tabs()`, or the product list no longer appears under this tab.
   */
  protected override moreTabs() {
    return [{ value: 'product', label: 'CRM_PRODUCTS' }];
  }

  /**
   * Buttons keep the order of the table: 'draft' gives confirm and cancel, 'purchase' gives cancel
   * and block, 'done' gives unlock alone. A state of `false` becomes the text 'false' and matches
   * nothing. Without a loaded order the filter drops all entries, so `order!` is not reached with
   * an undefined order.
   */
  protected override set_buttons(): ViewToolbarButton[] {
    const order = this.data();
    return buttons
      .filter(([states]) => order && states.includes(String(order.state)))
      .map(([, label, method]) => ({ label, ask: true, handler: () => this.onClick_Action(order!, method) }));
  }

  protected override totals(order: PurchaseRecord): DocumentTotal[] {
    return [
      { label: 'CRM_AMOUNTUNTAXE', amount: order.amount_untaxed },
      { label: 'CRM_SALE_ORDENLINE_TAX', amount: order.amount_tax },
      { label: 'COMUN_TOTAL', amount: order.amount_total },
    ];
  }

  protected rows(order: PurchaseRecord): RecordRow[] {
    return [
      this.linkRow('CRM_COMUN_PARTNER', order.partner_id, '/app/sales/partner-view'),
      { label: 'CRM_PURCHASE_PROVIDER_REFERENCE', value: order.partner_ref },
      this.timeRow('CRM_DATE_ORDER', order.date_order),
    ];
  }

  /**
   * The outer array is the list of arguments, the inner one the ids that Odoo runs the method on:
   * order 7 is sent as `[[7]]`.
   */
  protected onClick_Action(order: PurchaseRecord, method: string): Promise<void> {
    return this.change(order, () => this.odoo.callCreate(this.VIEW_MODEL, method, [[order.id]]));
  }
}

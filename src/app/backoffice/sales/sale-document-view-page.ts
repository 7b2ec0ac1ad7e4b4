/*
 * Holds what the views of quotations and sales share: the record's rows, tabs, links and the
 * buttons that move an order on. The state of the loaded order decides which buttons and dates
 * appear, while a subclass chooses the order of the buttons, creates invoices and may add rows.
 * Buttons that alter the order run through the inherited `change`, apart from invoicing, which is
 * left to the subclass. Links open other lists with a navigation state that narrows them to this
 * order.
 */
import { Directive, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { DocumentState, DomainState } from '../../core/navigation/navigation-states';
import { Many2onePair } from '../../core/server/records';
import { RecordRow } from '../../shared/records/record-rows';
import { ViewToolbarButton } from '../../shared/toolbars/view-toolbar-component';
import { CrmDataService, LeadTag } from '../common/server/crm-data-service';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { runButton } from '../common/server/run-button';
import { BackOfficeViewPage, RecordHead, ViewedRecord } from '../common/view/back-office-view-page';
import { pairRow } from '../common/view/pair-row';
import { RecordAction } from '../common/view/record-actions';
import { stateBadge } from '../common/view/state-badge';
import { SalesStatusPipe } from '../common/view/status-pipes';
import { generatePurchase } from './sale-wizards';

/**
 * Empty texts and relations arrive as `false`. `tag_ids` holds bare ids; the tags themselves come
 * later in `ids`, which is undefined until `getIds` has supplied it.
 */
export interface SaleRecord extends ViewedRecord {
  name: string;
  state: string | false;
  partner_id: Many2onePair | false;
  date_order: string | false;
  confirmation_date: string | false;
  pricelist_id: Many2onePair | false;
  user_id: Many2onePair | false;
  team_id: Many2onePair | false;
  tag_ids: number[];
  invoice_status: string | false;
  invoice_count: number;
  reservation_count: number;
  reservation_ids: number[];
  purchase_count: number;
  purchase_ordered: boolean;
  amount_untaxed: number;
  amount_tax: number;
  amount_handling_fee: number;
  amount_service_commission: number;
  amount_total: number;
  reservations_info: string | false;
  /** The passengers and the customer's remarks. */
  note: string | false;
  order_line: number[];
  ids?: { tags: LeadTag[] };
}

type SaleButton = 'confirm' | 'reopen' | 'invoice' | 'purchase' | 'cancel' | 'block';

/** Base of the views of quotations and sales. Both can show an order in any state. */
@Directive()
export abstract class SaleDocumentViewPage extends BackOfficeViewPage<SaleRecord> {
  private readonly crm = inject(CrmDataService);
  private readonly translate = inject(TranslateService);
  private readonly status = new SalesStatusPipe();

  readonly VIEW_MODEL = 'sale.order';
  protected readonly VIEW_FIELDS = OdooFieldLists.SALE_ORDER_VIEW_FIELDS;
  /**
   * The first three are the fields that `set_buttons` tests.
   */
  protected override readonly decisiveFields = ['state', 'invoice_status', 'purchase_ordered', 'amount_total'];
  /**
   * Both a sequence and a selection: a button whose name is left out isn't shown, even if the
   * order's state would allow it.
   */
  protected abstract readonly buttonOrder: readonly SaleButton[];

  protected abstract onClick_CreateInvoice(order: SaleRecord): Promise<void>;

  /** The rows that only this view shows. */
  protected moreRows?(order: SaleRecord): RecordRow[];

  /**
   * Adds `ids` with the full tags, which `rows` needs to show more than their number.
   */
  protected override getIds(order: SaleRecord): Promise<SaleRecord> {
    return this.crm.getCRMIds(order);
  }

  protected override head({ name, state }: SaleRecord): RecordHead {
    return { title: name, badge: stateBadge(state, this.status) };
  }

  protected override moreTabs() {
    return [
      { value: 'product', label: 'CRM_PRODUCTS' },
      { value: 'reservations', label: 'CRM_RESERVATIONS' },
    ];
  }

  /**
   * Gives no buttons before an order is loaded. The table describes every button, then
   * `buttonOrder` picks and sorts them and `flatMap` drops those not offered. An order in state
   * `sale` that is still `to invoice` and has no purchase gets invoice, purchase, cancel and
   * block, as far as the subclass names them.
   */
  protected override set_buttons(): ViewToolbarButton[] {
    const order = this.data();
    if (!order) return [];
    const { state, invoice_status, purchase_ordered } = order;
    // Returns a handler, so that building the table calls nothing on the server.
    const act = (method: string) => () => this.onClick_Action(order, method);
    const buttons: Record<SaleButton, [isOffered: boolean, label: string, handler: () => Promise<unknown>]> = {
      confirm: [state === 'draft' || state === 'sent', 'CRM_SALE_CONFIRM', act('action_confirm')],
      reopen: [state === 'cancel', 'CRM_SALE_SET_TO_QUOTATION', act('action_draft')],
      invoice: [invoice_status === 'to invoice', 'CRM_CREATE_INVOICE', () => this.onClick_CreateInvoice(order)],
      purchase: [
        !purchase_ordered && state === 'sale',
        'CRM_QUOTATIONS_GENERATE_PURCHASE',
        () => this.change(order, () => generatePurchase(this.odoo, order.id)),
      ],
      cancel: [['draft', 'sent', 'sale'].includes(String(state)), 'COMUN_BTN_CANCEL', act('action_cancel')],
      block: [state === 'sale', 'CRM_SALE_BLOCK', act('action_done')],
    };
    return this.buttonOrder
      .map((name) => buttons[name])
      .flatMap(([isOffered, label, handler]) => (isOffered ? { label, ask: true, handler } : []));
  }

  protected override actions(order: SaleRecord): RecordAction[] {
    const purchases: RecordAction = {
      icon: 'cart-outline',
      label: 'PURCHASES_TITLE',
      total: order.purchase_count,
      open: () => this.onClick_Purchases(order.id),
    };
    // Invoices and reservations are linked even with a total of 0, but purchases only if there are
    // some.
    return [
      {
        icon: 'receipt-outline',
        label: 'SALES_DASHBOARD_INVOICES',
        total: order.invoice_count,
        open: () => this.onClick_Invoices(order.id),
      },
      {
        icon: 'reservation-custom',
        label: 'CRM_RESERVATIONS',
        total: order.reservation_count,
        open: () =>
          this.openList<DomainState>('/app/sales/reservations/false', {
            domain: [['id', 'in', order.reservation_ids]],
          }),
      },
      ...(order.purchase_count ? [purchases] : []),
    ];
  }

  /**
   * A cancelled order counts as a quotation and shows its order date. Any other state outside the
   * list, such as `sale` or `done`, shows the confirmation date, placed after the price list.
   * While `ids` is missing the tags row gets the number of tags, and afterwards the tags with a
   * count of 0.
   */
  protected rows(order: SaleRecord): RecordRow[] {
    const isQuotation = ['draft', 'sent', 'cancel'].includes(String(order.state));
    return [
      this.clientRow(order.partner_id),
      ...(isQuotation ? [this.timeRow('CRM_DATE_ORDER', order.date_order)] : []),
      pairRow('CRM_QUOTATIONS_PRICELIST', order.pricelist_id),
      ...(isQuotation ? [] : [this.timeRow('CRM_CONFIRMATION_DATE', order.confirmation_date)]),
      this.userRow(order.user_id),
      pairRow('CRM_SALETEAM', order.team_id),
      this.tagsRow(order.ids?.tags, order.ids ? 0 : order.tag_ids?.length),
      ...(this.moreRows?.(order) ?? []),
      { label: 'CRM_COMUN_NOTES', html: order.note },
    ];
  }

  /**
   * Passes the order's id and model in place of a domain, unlike the link to the reservations.
   */
  protected onClick_Invoices(id: number): void {
    this.openList<DocumentState>('/app/sales/invoices', { dataid: id, datamodel: this.VIEW_MODEL });
  }

  /**
   * The callback stores the server's answer in `next`, because it is needed after `change` has
   * finished. `Object(next)` makes the test work for any answer: undefined or `true` simply has no
   * `res_model`.
   */
  private async onClick_Action(order: SaleRecord, method: string): Promise<void> {
    let next: { res_model?: string } | boolean | undefined;
    await this.change(order, async () => (next = await this.odoo.callCreate(this.VIEW_MODEL, method, [[order.id]])));
    // Odoo asks for the participants of events, and reserves no seats without them. Applying its wizard from here would
    // also mail the participants.
    if (Object(next).res_model === 'registration.editor')
      await this.loading.showText(this.translate.instant('CRM_SALE_SEATS_OPEN'));
  }

  /**
   * Lets the server's own button method work out which purchases belong to the order, and uses
   * only the domain of the action it returns. Without a domain no list opens.
   */
  private async onClick_Purchases(id: number): Promise<void> {
    const { uid } = this.odoo.getContext();
    const action = await this.nav.prepare(() =>
      runButton<Partial<DomainState<string>>>(this.odoo, this.VIEW_MODEL, 'action_view_purchases', id, {}, uid),
    );
    if (action?.domain) this.openList('/app/purchases/quotations', { domain: action.domain });
  }
}

/*
 * Gives lists of `purchase.order` records their cards, sums, sorting, filters and groups. Requests
 * for quotation and placed orders are records of the same model and differ in `state`, so both
 * kinds of list can share this setup. The type parameter `State` is handed through to the base
 * class unchanged.
 */
import { Directive } from '@angular/core';
import { showMoney } from '../../core/language/show-money';
import { ListFilterOption, ListGroupOption } from '../../shared/toolbars/list-toolbar-component';
import { BackOfficeListPage } from '../common/list/back-office-list-page';
import { byDate, groupBy } from '../common/list/list-options';
import { ListSum } from '../common/list/list-sums';
import { RecordCardData } from '../common/list/record-card';
import { OrderRow, orderCard } from '../common/orders/order-card';
import { PurchasesStatusPipe } from '../common/view/status-pipes';

/** Base of the lists of requests for quotation and purchase orders. */
@Directive()
export abstract class PurchaseDocumentListPage<State> extends BackOfficeListPage<OrderRow, State> {
  private readonly status = new PurchasesStatusPipe();

  protected readonly model = 'purchase.order';
  protected override readonly searchFields = ['name', 'partner_id', 'partner_ref'];
  override readonly sums: ListSum[] = [
    { field: 'amount_untaxed', label: 'CRM_AMOUNTUNTAXE' },
    { field: 'amount_total', label: 'COMUN_TOTAL', isMoney: true },
  ];
  protected override readonly ordersGroups = false;

  /**
   * The `!!` makes sure that `orderCard` gets either `false` or a formatted text, and not the
   * number 0: a total of 0 gives `false`, a total of 120 gives the result of `showMoney(120)`.
   */
  card(order: OrderRow): RecordCardData {
    return orderCard(order, this.status, !!order.amount_total && showMoney(order.amount_total));
  }

  protected override context(): Record<string, unknown> {
    return { tz: false, search_default_todo: 1, bin_size: true };
  }

  protected override orders() {
    return [
      ...byDate('date_order'),
      ...this.fromAToZ('CRM_COMUN_NAME', 'name'),
      ...this.fromAToZ('CRM_COMUN_PARTNER', 'partner_id'),
      ...this.byTotal('amount_total'),
    ];
  }

  /**
   * The filters overlap. An order in the state 'to approve' is found by CRM_QUOTES and also by
   * CRM_TO_APPROVE, while 'cancel' is in none of the state filters. The two filters on
   * `invoice_status` don't look at `state`, so a 'purchase' order can match both
   * PURCHASES_DASHBOARD_ORDERS_TITLE and CRM_TO_INVOICE.
   */
  protected override filters(): ListFilterOption[] {
    return [
      { name: 'CRM_QUOTES', domain: [['state', 'in', ['draft', 'sent', 'to approve']]] },
      { name: 'PURCHASES_DASHBOARD_ORDERS_TITLE', domain: [['state', 'in', ['purchase', 'done']]] },
      { name: 'CRM_TO_APPROVE', domain: [['state', '=', 'to approve']] },
      { name: 'CRM_TO_INVOICE', domain: [['invoice_status', '=', 'to invoice']] },
      { name: 'CRM_BILLSRECEIVED', domain: [['invoice_status', '=', 'invoiced']] },
      { name: 'CRM_UNREADMESSAGES', domain: [['message_needaction', '=', true]] },
    ];
  }

  protected override groups(): ListGroupOption[] {
    return [
      groupBy('CRM_COMUN_PARTNER', 'partner_id'),
      groupBy('CRM_DATE_ORDER', 'date_order'),
      groupBy('CRM_DATE_PLANNED', 'date_planned'),
    ];
  }
}

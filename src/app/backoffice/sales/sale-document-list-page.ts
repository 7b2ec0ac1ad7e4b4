/*
 * Holds what the lists of quotations and sales have in common: model, fields, cards, sorting,
 * grouping and most filters. A subclass adds its `kind` and its own filters. The navigation state
 * can replace `kind` with the orders of a product, a client or an opportunity, and the limit to
 * the user's agencies is added in every case.
 */
import { Directive } from '@angular/core';
import { showMoney } from '../../core/language/show-money';
import { SaleFilterState } from '../../core/navigation/navigation-states';
import { Domain } from '../../core/server/records';
import { ListFilterOption, ListGroupOption } from '../../shared/toolbars/list-toolbar-component';
import { BackOfficeListPage } from '../common/list/back-office-list-page';
import { byDate, dateFilters, furtherDays, groupBy, recentDays } from '../common/list/list-options';
import { ListSum } from '../common/list/list-sums';
import { RecordCardData } from '../common/list/record-card';
import { OrderRow, orderCard } from '../common/orders/order-card';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { SalesStatusPipe } from '../common/view/status-pipes';
import { InvoiceStatusPipe } from './invoice-status-pipe';

/** Base of the lists of quotations and sales. Both contain orders of the user's agencies. */
@Directive()
export abstract class SaleDocumentListPage extends BackOfficeListPage<OrderRow, SaleFilterState> {
  /**
   * Has to stay above `groupLabels`, whose initializer uses this same pipe.
   */
  private readonly status = new SalesStatusPipe();

  protected readonly model = 'sale.order';
  protected readonly fields = OdooFieldLists.SALE_ORDER_LIST_FIELDS;
  protected override readonly searchFields = ['name', 'partner_id'];
  override readonly sums: ListSum[] = [{ field: 'amount_total', label: 'COMUN_TOTAL', isMoney: true }];
  /**
   * The keys are the two grouping fields that hold codes, so that a group can be headed by a label
   * instead of a value such as `to invoice`.
   */
  protected override readonly groupLabels = { state: this.status, invoice_status: new InvoiceStatusPipe() };

  /** The domain of the list when it isn't opened for a product, a client or an opportunity. */
  protected abstract readonly kind: Domain;
  /** The filters that differ between the two lists. */
  protected abstract readonly ownFilters: ListFilterOption[];

  /**
   * The first match wins: product, then client, then opportunity, and `kind` only if none is
   * given. Client 7 and user 3 give `[['partner_id', 'child_of', 7], ['agency_id.agency_user_ids',
   * 'in', 3]]`, where `child_of` also takes in the contacts below the client. `kind` is set by the
   * subclass after this class's own fields, so read it in methods and not in an initializer here.
   */
  protected domain(uid: number): Domain {
    const { product, client, opportunity } = this.state ?? {};
    const chosen: Domain | undefined =
      product ??
      (client
        ? [['partner_id', 'child_of', client]]
        : opportunity
          ? [['opportunity_id', '=', opportunity]]
          : undefined);
    // Odoo joins neighbouring conditions with "and", so the agency limit applies to whatever
    // domain comes before it. That domain has to be complete in itself: a leading `|` without its
    // two operands would swallow the limit.
    return [...(chosen ?? this.kind), ['agency_id.agency_user_ids', 'in', uid]];
  }

  card(order: OrderRow): RecordCardData {
    return orderCard(order, this.status, showMoney(order.amount_total));
  }

  protected override orders() {
    return [
      ...byDate('date_order'),
      ...this.fromAToZ('CRM_COMUN_NAME', 'name'),
      ...this.fromAToZ('CRM_COMUN_CLIENT', 'partner_id'),
      ...this.byTotal('amount_total'),
    ];
  }

  /**
   * The order of the array is the order handed to the toolbar: recent dates first, the subclass's
   * filters in the middle, and the further dates at the end.
   */
  protected override filters(uid: number): ListFilterOption[] {
    return [
      ...dateFilters('date_order', ...recentDays),
      { name: 'CRM_MYORDERS', domain: [['user_id', '=', uid]] },
      ...this.ownFilters,
      { name: 'CRM_QUOTATIONS_PROVISIONED', domain: [['purchase_ordered', '=', true]] },
      { name: 'CRM_QUOTATIONS_PENDING_TO_PROVISIONED', domain: [['purchase_ordered', '=', false]] },
      { name: 'CRM_QUOTATIONS_ONLINE', domain: [['online_sale', '=', true]] },
      { name: 'CRM_QUOTATIONS_OFFLINE', domain: [['online_sale', '=', false]] },
      { name: 'CRM_UNREADMESSAGES', domain: [['message_needaction', '=', true]] },
      { name: 'CRM_QUOTATIONS_FROM_WEBSITE', domain: [['team_id.website_ids', '!=', false]] },
      ...dateFilters('date_order', ...furtherDays),
    ];
  }

  protected override groups(): ListGroupOption[] {
    return [
      groupBy('CRM_COMUN_SALEPERSON', 'user_id'),
      groupBy('CRM_COMUN_CLIENT', 'partner_id'),
      groupBy('CRM_SALETEAM', 'team_id'),
      groupBy('PELARIN_AGENCIES_TYPE_agency', 'agency_id'),
      groupBy('COMUN_STATUS', 'state'),
      groupBy('CRM_INVOICE_STATUS', 'invoice_status'),
      groupBy('CRM_COMUN_ORDER_MONTH', 'date_order'),
    ];
  }
}

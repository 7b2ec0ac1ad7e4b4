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
  private readonly status = new SalesStatusPipe();

  protected readonly model = 'sale.order';
  protected readonly fields = OdooFieldLists.SALE_ORDER_LIST_FIELDS;
  protected override readonly searchFields = ['name', 'partner_id'];
  override readonly sums: ListSum[] = [{ field: 'amount_total', label: 'COMUN_TOTAL', isMoney: true }];
  protected override readonly groupLabels = { state: this.status, invoice_status: new InvoiceStatusPipe() };

  /** The domain of the list when it isn't opened for a product, a client or an opportunity. */
  protected abstract readonly kind: Domain;
  /** The filters 7 to 9, which differ between the two lists. */
  protected abstract readonly ownFilters: ListFilterOption[];

  protected domain(uid: number): Domain {
    const { product, client, opportunity } = this.state ?? {};
    const chosen: Domain | undefined =
      product ??
      (client
        ? [['partner_id', 'child_of', client]]
        : opportunity
          ? [['opportunity_id', '=', opportunity]]
          : undefined);
    return [...(chosen ?? this.kind), ['agency_id.agency_user_ids', 'in', uid]];
  }

  card(order: OrderRow): RecordCardData {
    return orderCard(order, this.status, showMoney(order.amount_total));
  }

  protected override orders() {
    return [
      ...byDate('date_order'),
      ...this.fromAToZ(3, 'CRM_COMUN_NAME', 'name'),
      ...this.fromAToZ(5, 'CRM_COMUN_CLIENT', 'partner_id'),
      ...this.byTotal(7, 'amount_total'),
    ];
  }

  protected override filters(uid: number): ListFilterOption[] {
    return [
      ...dateFilters(2, 'date_order', ...recentDays),
      { value: 6, name: 'CRM_MYORDERS', domain: [['user_id', '=', uid]] },
      ...this.ownFilters,
      { value: 10, name: 'CRM_QUOTATIONS_PROVISIONED', domain: [['purchase_ordered', '=', true]] },
      { value: 11, name: 'CRM_QUOTATIONS_PENDING_TO_PROVISIONED', domain: [['purchase_ordered', '=', false]] },
      { value: 12, name: 'CRM_QUOTATIONS_ONLINE', domain: [['online_sale', '=', true]] },
      { value: 13, name: 'CRM_QUOTATIONS_OFFLINE', domain: [['online_sale', '=', false]] },
      { value: 14, name: 'CRM_UNREADMESSAGES', domain: [['message_needaction', '=', true]] },
      { value: 15, name: 'CRM_QUOTATIONS_FROM_WEBSITE', domain: [['team_id.website_ids', '!=', false]] },
      ...dateFilters(20, 'date_order', ...furtherDays),
    ];
  }

  protected override groups(): ListGroupOption[] {
    return [
      groupBy(2, 'CRM_COMUN_SALEPERSON', 'user_id'),
      groupBy(3, 'CRM_COMUN_CLIENT', 'partner_id'),
      groupBy(4, 'CRM_SALETEAM', 'team_id'),
      groupBy(5, 'PELARIN_AGENCIES_TYPE_agency', 'agency_id'),
      groupBy(6, 'COMUN_STATUS', 'state'),
      groupBy(7, 'CRM_INVOICE_STATUS', 'invoice_status'),
      groupBy(8, 'CRM_COMUN_ORDER_MONTH', 'date_order'),
    ];
  }
}

import { Directive } from '@angular/core';
import { SaleFilterState } from '../../core/navigation/navigation-states';
import { Domain, Many2onePair } from '../../core/server/records';
import { DateMultiFormatPipe } from '../../shared/date-multi-format-pipe';
import { ListFilterOption, ListGroupOption } from '../../shared/list-toolbar-component';
import { BackOfficeListPage } from '../common/back-office-list-page';
import { byDate, dateFilters, furtherDays, groupBy, recentDays } from '../common/list-options';
import { ListSum, showFigure } from '../common/list-sums';
import { OdooFieldLists } from '../common/odoo-field-lists';
import { RecordCardData } from '../common/record-card';
import { stateBadge } from '../common/state-badge';
import { SalesStatusPipe } from '../common/status-pipes';

interface SaleRow {
  id: number;
  name: string;
  date_order: string | false;
  partner_id: Many2onePair | false;
  amount_total: number;
  state: string | false;
}

const total: ListSum = { field: 'amount_total', label: 'COMUN_TOTAL', isMoney: true };

/** What the lists of quotations and of sales have in common: both hold orders of the user's agencies. */
@Directive()
export abstract class SaleDocumentListPage extends BackOfficeListPage<SaleRow, SaleFilterState> {
  private readonly dates = new DateMultiFormatPipe();
  private readonly status = new SalesStatusPipe();

  protected readonly model = 'sale.order';
  protected readonly fields = OdooFieldLists.SALE_ORDER_LIST_FIELDS;
  override readonly sums = [total];
  protected override readonly groupLabels = { state: this.status };

  /** Which orders the list is about unless it was opened for some. */
  protected abstract readonly kind: Domain;
  /** The three filters that only this list has. */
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

  card(order: SaleRow): RecordCardData {
    return {
      title: order.name,
      subtitle: order.partner_id && order.partner_id[1],
      badge: stateBadge(order.state, this.status),
      facts: [
        {
          icon: 'calendar-outline',
          value: order.date_order && this.dates.transform(order.date_order, 'DD/MM/YYYY HH:mm:ss'),
        },
        { icon: 'logo-usd', value: showFigure(total, order.amount_total) },
      ],
    };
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

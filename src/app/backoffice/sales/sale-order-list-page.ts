/*
 * Sets up the common sales list for orders by giving it a fixed domain, the filters on offer and
 * the route of the detail page. The template hands the page itself to the list component, which
 * takes its settings from there.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Domain } from '../../core/server/records';
import { ListFilterOption } from '../../shared/toolbars/list-toolbar-component';
import { BackOfficeList } from '../common/list/back-office-list';
import { SaleDocumentListPage } from './sale-document-list-page';

/** Confirmed orders of clients. */
@Component({
  selector: 'app-order-list',
  imports: [BackOfficeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-list [page]="this" />',
})
export class SaleOrderListPage extends SaleDocumentListPage {
  readonly title = 'SALES_DASHBOARD_SALE_ORDERS';
  protected readonly viewRoute = '/app/sales/order-view';
  /**
   * Names the states to leave out, so one that isn't listed here counts as an order. The quotation
   * list selects exactly these three, so both must change together.
   */
  protected readonly kind: Domain = [['state', 'not in', ['draft', 'sent', 'cancel']]];
  protected readonly ownFilters: ListFilterOption[] = [
    { name: 'CRM_SALES', domain: [['state', 'in', ['sale', 'done']]] },
    { name: 'CRM_SALESTOINVOICE', domain: [['invoice_status', '=', 'to invoice']] },
    { name: 'CRM_SALESUNSELLING', domain: [['invoice_status', '=', 'upselling']] },
  ];
}

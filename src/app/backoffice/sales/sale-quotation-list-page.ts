/*
 * Sets up the common sales list for quotations: the domain fixes which documents belong here, the
 * filters offer narrower choices, and the route leads to the quotation's detail page. The shared
 * list component receives the page itself.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Domain } from '../../core/server/records';
import { ListFilterOption } from '../../shared/toolbars/list-toolbar-component';
import { BackOfficeList } from '../common/list/back-office-list';
import { SaleDocumentListPage } from './sale-document-list-page';

/** Quotations that are open or cancelled. */
@Component({
  selector: 'app-quotation-list',
  imports: [BackOfficeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-list [page]="this" />',
})
export class SaleQuotationListPage extends SaleDocumentListPage {
  readonly title = 'SALES_DASHBOARD_QUOTATIONS';
  protected readonly viewRoute = '/app/sales/quotation-view';
  /**
   * Lists the accepted states, so an unknown one stays out of this list and appears among the
   * orders, whose domain excludes the same three.
   */
  protected readonly kind: Domain = [['state', 'in', ['draft', 'sent', 'cancel']]];
  protected readonly ownFilters: ListFilterOption[] = [
    { name: 'CRM_SALE_STATUS_QUOTE', domain: [['state', '=', 'draft']] },
    { name: 'CRM_SALE_STATUS_QUOTE_SENT', domain: [['state', '=', 'sent']] },
    { name: 'CRM_SALES', domain: [['state', 'in', ['sale', 'done']]] },
  ];
}

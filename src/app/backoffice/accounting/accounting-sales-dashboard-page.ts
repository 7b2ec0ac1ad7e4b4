/*
 * Supplies BackOfficeDashboard with a heading, a back button and a fixed set of cards.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BackOfficeDashboard, DashboardCard } from '../common/dashboard/back-office-dashboard';

/** Links to the sales pages that accountants need. */
@Component({
  selector: 'app-accounting-sales-dashboard',
  imports: [BackOfficeDashboard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-dashboard heading="MENU_ITEM_SALES" [cards]="cards" [have_backButton]="true" />',
})
export class AccountingSalesDashboardPage {
  /**
   * The paths all lie under /app/sales, outside the accounting section, so a change to the routes
   * there must be repeated here. accountingRoutes holds only the dashboard that shows these cards.
   */
  protected readonly cards: DashboardCard[] = [
    { label: 'SALES_DASHBOARD_INVOICES_CLIENT', icon: 'receipt-outline', path: '/app/sales/invoices' },
    { label: 'SALES_DASHBOARD_SALE_PAYMENTS', icon: 'cash-outline', path: '/app/sales/payments' },
    { label: 'SALES_DASHBOARD_CUSTOMERS', icon: 'people-outline', path: '/app/sales/clients' },
    { label: 'CRM_PRODUCTS_SALABLE', icon: 'basket-outline', path: '/app/sales/products' },
  ];
}

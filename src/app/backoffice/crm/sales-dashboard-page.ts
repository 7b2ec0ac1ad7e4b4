/*
 * Shows the sales dashboard: a fixed set of cards with routes, passed to the shared dashboard
 * component together with the options for the back button and accounting.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BackOfficeDashboard, DashboardCard } from '../common/dashboard/back-office-dashboard';
import { injectDashboardOpening } from '../common/dashboard/dashboard-opening';

@Component({
  selector: 'app-sales-dashboard',
  imports: [BackOfficeDashboard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-back-office-dashboard
      heading="MENU_ITEM_SALES"
      [cards]="cards"
      [have_backButton]="opening.have_backButton()"
      [showAccounting]="opening.showAccounting()"
    />
  `,
})
export class SalesDashboardPage {
  /**
   * Has to be created in a field initialiser or constructor if it injects services, since Angular
   * allows that just while the object is being built.
   */
  protected readonly opening = injectDashboardOpening();

  /**
   * Payments carry forAccounting, the mark that belongs to the showAccounting input in the
   * template.
   */
  protected readonly cards: DashboardCard[] = [
    { label: 'SALES_DASHBOARD_LEADS', icon: 'bulb-outline', path: '/app/sales/leads' },
    { label: 'SALES_DASHBOARD_OPPORTUNITYS', icon: 'star-outline', path: '/app/sales/opportunitys' },
    { label: 'SALES_DASHBOARD_QUOTATIONS', icon: 'podium-outline', path: '/app/sales/quotations' },
    { label: 'SALES_DASHBOARD_INVOICES_CLIENT', icon: 'receipt-outline', path: '/app/sales/invoices' },
    { label: 'SALES_DASHBOARD_SALE_PAYMENTS', icon: 'cash-outline', path: '/app/sales/payments', forAccounting: true },
    { label: 'SALES_DASHBOARD_CUSTOMERS', icon: 'people-outline', path: '/app/sales/clients' },
  ];
}

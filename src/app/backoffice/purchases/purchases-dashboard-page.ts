/*
 * Shows the start page of the purchases area as a set of cards, each with a label key, an icon and
 * a route. The shared dashboard component draws them; this class only supplies the cards and
 * passes on two settings from the dashboard opening.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BackOfficeDashboard, DashboardCard } from '../common/dashboard/back-office-dashboard';
import { injectDashboardOpening } from '../common/dashboard/dashboard-opening';

@Component({
  selector: 'app-purchases-dashboard',
  imports: [BackOfficeDashboard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-back-office-dashboard
      heading="PURCHASES_TITLE"
      [cards]="cards"
      [have_backButton]="opening.have_backButton()"
      [showAccounting]="opening.showAccounting()"
    />
  `,
})
export class PurchasesDashboardPage {
  /**
   * Called in a field initializer because Angular permits injection only while the instance is
   * being built.
   */
  protected readonly opening = injectDashboardOpening();

  /**
   * The payments card alone is marked `forAccounting`, the counterpart of the `showAccounting`
   * input in the template. The vendors card leads to the partner list under the sales routes, so a
   * change to that route affects this page too.
   */
  protected readonly cards: DashboardCard[] = [
    { label: 'PURCHASES_DASHBOARD_QUOTATIONS_TITLE', icon: 'podium-outline', path: '/app/purchases/quotations' },
    { label: 'PURCHASES_DASHBOARD_ORDERS_TITLE', icon: 'cart-outline', path: '/app/purchases/orders' },
    { label: 'SALES_DASHBOARD_INVOICES_PROVIDER', icon: 'receipt-outline', path: '/app/purchases/invoices' },
    {
      label: 'SALES_DASHBOARD_PURCHASE_PAYMENTS',
      icon: 'cash-outline',
      path: '/app/purchases/payments',
      forAccounting: true,
    },
    { label: 'CRM_PRODUCTS', icon: 'basket-outline', path: '/app/purchases/products' },
    { label: 'CRM_VENDORS', icon: 'people-outline', path: '/app/sales/partners' },
  ];
}

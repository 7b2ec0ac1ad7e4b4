/*
 * Hands a fixed set of cards to BackOfficeDashboard and, unlike the main accounting dashboard,
 * turns on its back button.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BackOfficeDashboard, DashboardCard } from '../common/dashboard/back-office-dashboard';

/** Links to the purchase pages that accountants need. */
@Component({
  selector: 'app-accounting-purchases-dashboard',
  imports: [BackOfficeDashboard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-dashboard heading="MENU_ITEM_PURCHASES" [cards]="cards" [have_backButton]="true" />',
})
export class AccountingPurchasesDashboardPage {
  /**
   * These paths leave the accounting section, so accountingRoutes does not cover them. The vendors
   * card points to a page under /app/sales, while the others stay under /app/purchases.
   */
  protected readonly cards: DashboardCard[] = [
    { label: 'SALES_DASHBOARD_INVOICES_PROVIDER', icon: 'receipt-outline', path: '/app/purchases/invoices' },
    { label: 'SALES_DASHBOARD_PURCHASE_PAYMENTS', icon: 'cash-outline', path: '/app/purchases/payments' },
    { label: 'CRM_VENDORS', icon: 'people-outline', path: '/app/sales/partners' },
    { label: 'CRM_PRODUCTS_SHOPPING', icon: 'basket-outline', path: '/app/purchases/products' },
  ];
}

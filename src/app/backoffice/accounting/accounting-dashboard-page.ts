/*
 * Gives BackOfficeDashboard a heading and a fixed set of cards, the entry points to the accounting
 * section.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BackOfficeDashboard, DashboardCard } from '../common/dashboard/back-office-dashboard';

@Component({
  selector: 'app-accounting-dashboard',
  imports: [BackOfficeDashboard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-dashboard heading="MENU_ITEM_ACCOUNTING" [cards]="cards" />',
})
export class AccountingDashboardPage {
  /**
   * Labels are translation keys. The last part of each path must match a route in
   * accountingRoutes, or the card leads nowhere.
   */
  protected readonly cards: DashboardCard[] = [
    { label: 'MENU_ITEM_SALES', icon: 'card-outline', path: '/app/accounting/sales' },
    { label: 'MENU_ITEM_PURCHASES', icon: 'cart-outline', path: '/app/accounting/purchases' },
    { label: 'CRM_ACCOUNTING_REPORTS', icon: 'bar-chart-outline', path: '/app/accounting/reports' },
    { label: 'CRM_ACCOUNTING_ENTRIES', icon: 'book-outline', path: '/app/accounting/entries' },
  ];
}

/*
 * Builds the cards for the accounting reports with a small helper and lets BackOfficeDashboard
 * display them with a back button.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BackOfficeDashboard, DashboardCard } from '../common/dashboard/back-office-dashboard';

/**
 * Adds the common icon and path prefix: 'trial-balance' becomes
 * /app/accounting/report-trial-balance. The suffix must match a "report-" route in
 * accountingRoutes.
 */
const report = (label: string, path: string): DashboardCard => ({
  label,
  icon: 'newspaper-outline',
  path: `/app/accounting/report-${path}`,
});

@Component({
  selector: 'app-accounting-reports-dashboard',
  imports: [BackOfficeDashboard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template:
    '<app-back-office-dashboard heading="CRM_ACCOUNTING_RPT_REPORTS" [cards]="cards" [have_backButton]="true" />',
})
export class AccountingReportsDashboardPage {
  protected readonly cards: DashboardCard[] = [
    report('CRM_ACCOUNTING_RPT_GENERAL_LEDGER', 'general-ledger'),
    report('CRM_ACCOUNTING_RPT_TRIAL_BALANCE', 'trial-balance'),
    report('CRM_ACCOUNTING_RPT_BALANCE_SHEET', 'balance-sheet'),
    report('CRM_ACCOUNTING_RPT_PROFIT_AND_LOSS', 'profit-and-loss'),
    report('CRM_ACCOUNTING_RPT_FINANCIAL', 'financial'),
  ];
}

/*
 * Maps the accounting paths to their pages, each imported when its route is first opened, so that
 * none of them adds to the initial bundle. The dashboards link to these paths under
 * /app/accounting.
 */
import { Routes } from '@angular/router';

/**
 * The redirect needs pathMatch 'full': an empty path is a prefix of every URL and would otherwise
 * also catch "sales" or "entries". Renaming a path means changing the dashboard cards too, and for
 * entries-view the viewRoute of EntriesListPage.
 */
export const accountingRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'dashboard' },
  {
    path: 'dashboard',
    loadComponent: () => import('./accounting-dashboard-page').then((m) => m.AccountingDashboardPage),
  },
  {
    path: 'sales',
    loadComponent: () => import('./accounting-sales-dashboard-page').then((m) => m.AccountingSalesDashboardPage),
  },
  {
    path: 'purchases',
    loadComponent: () =>
      import('./accounting-purchases-dashboard-page').then((m) => m.AccountingPurchasesDashboardPage),
  },
  { path: 'entries', loadComponent: () => import('./entries-list-page').then((m) => m.EntriesListPage) },
  { path: 'entries-view/:id', loadComponent: () => import('./entries-view-page').then((m) => m.EntriesViewPage) },
  {
    path: 'reports',
    loadComponent: () => import('./accounting-reports-dashboard-page').then((m) => m.AccountingReportsDashboardPage),
  },
  {
    path: 'report-general-ledger',
    loadComponent: () => import('./report-general-ledger-page').then((m) => m.ReportGeneralLedgerPage),
  },
  {
    path: 'report-trial-balance',
    loadComponent: () => import('./report-trial-balance-page').then((m) => m.ReportTrialBalancePage),
  },
  {
    path: 'report-balance-sheet',
    loadComponent: () => import('./report-balance-sheet-page').then((m) => m.ReportBalanceSheetPage),
  },
  {
    path: 'report-profit-and-loss',
    loadComponent: () => import('./report-profit-and-loss-page').then((m) => m.ReportProfitAndLossPage),
  },
  {
    path: 'report-financial',
    loadComponent: () => import('./report-financial-page').then((m) => m.ReportFinancialPage),
  },
];

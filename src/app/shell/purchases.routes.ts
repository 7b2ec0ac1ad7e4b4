import { Routes } from '@angular/router';
import { productRoutes } from './product.routes';
import { toCome } from './to-come';

/** Where the agencies' staff buys: the pages of several areas. */
export const purchasesRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'dashboard' },
  {
    path: 'dashboard',
    loadComponent: () =>
      import('../backoffice/purchases/purchases-dashboard-page').then((m) => m.PurchasesDashboardPage),
  },
  ...productRoutes,
  ...toCome('PURCHASES_TITLE', {
    quotations: 'PURCHASES_DASHBOARD_QUOTATIONS_TITLE',
    orders: 'PURCHASES_DASHBOARD_ORDERS_TITLE',
    invoices: 'SALES_DASHBOARD_INVOICES_PROVIDER',
    payments: 'SALES_DASHBOARD_PURCHASE_PAYMENTS',
  }),
];

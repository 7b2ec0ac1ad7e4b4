import { Routes } from '@angular/router';
import { productRoutes } from './product.routes';
import { toCome } from './to-come';

const openPaymentForm = () =>
  import('../backoffice/invoicing/vendor-payment-edit-page').then((m) => m.VendorPaymentEditPage);

/** Where the agencies' staff buys: the pages of several areas. */
export const purchasesRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'dashboard' },
  {
    path: 'dashboard',
    loadComponent: () =>
      import('../backoffice/purchases/purchases-dashboard-page').then((m) => m.PurchasesDashboardPage),
  },
  {
    path: 'payments',
    loadComponent: () =>
      import('../backoffice/invoicing/vendor-payment-list-page').then((m) => m.VendorPaymentListPage),
  },
  {
    path: 'payment-view/:id',
    loadComponent: () =>
      import('../backoffice/invoicing/vendor-payment-view-page').then((m) => m.VendorPaymentViewPage),
  },
  { path: 'payment-add', loadComponent: openPaymentForm },
  { path: 'payment-edit/:id', loadComponent: openPaymentForm },
  {
    path: 'invoices',
    loadComponent: () =>
      import('../backoffice/invoicing/vendor-invoice-list-page').then((m) => m.VendorInvoiceListPage),
  },
  {
    path: 'invoice-view/:id',
    loadComponent: () =>
      import('../backoffice/invoicing/vendor-invoice-view-page').then((m) => m.VendorInvoiceViewPage),
  },
  ...productRoutes,
  ...toCome('PURCHASES_TITLE', {
    quotations: 'PURCHASES_DASHBOARD_QUOTATIONS_TITLE',
    orders: 'PURCHASES_DASHBOARD_ORDERS_TITLE',
  }),
];

/*
 * Maps the addresses below `/app/purchases` to the dashboard and to the pages for vendor payments,
 * vendor invoices, quotations and orders, followed by the shared product pages. Lists have a
 * plural path, and single records have `-view/:id`. The parent route sets `needLogin`, which these
 * routes inherit, so none of them repeats it.
 */
import { Routes } from '@angular/router';
import { productRoutes } from './product.routes';

/**
 * Adding and editing open the same form. Only the edit address has an `id`: `payment-edit/12`
 * passes the string "12", `payment-add` passes none.
 */
const openPaymentForm = () =>
  import('../backoffice/invoicing/vendor-payment-edit-page').then((m) => m.VendorPaymentEditPage);
const openQuotationForm = () =>
  import('../backoffice/purchases/purchase-quotation-edit-page').then((m) => m.PurchaseQuotationEditPage);
const openOrderForm = () =>
  import('../backoffice/purchases/purchase-order-edit-page').then((m) => m.PurchaseOrderEditPage);

/** The agency staff's pages for purchases, from several folders of the back office. */
export const purchasesRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'dashboard' },
  {
    path: 'dashboard',
    // The empty address leads here. Its redirect needs `pathMatch: 'full'`, because an empty
    // prefix would match every address in this section.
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
    // Unlike the other records, vendor invoices have no routes for adding or editing in this
    // table.
    loadComponent: () =>
      import('../backoffice/invoicing/vendor-invoice-view-page').then((m) => m.VendorInvoiceViewPage),
  },
  {
    path: 'quotations',
    loadComponent: () =>
      import('../backoffice/purchases/purchase-quotation-list-page').then((m) => m.PurchaseQuotationListPage),
  },
  {
    path: 'quotation-view/:id',
    loadComponent: () =>
      import('../backoffice/purchases/purchase-quotation-view-page').then((m) => m.PurchaseQuotationViewPage),
  },
  { path: 'quotation-add', loadComponent: openQuotationForm },
  { path: 'quotation-edit/:id', loadComponent: openQuotationForm },
  {
    path: 'orders',
    loadComponent: () =>
      import('../backoffice/purchases/purchase-order-list-page').then((m) => m.PurchaseOrderListPage),
  },
  {
    path: 'order-view/:id',
    loadComponent: () =>
      import('../backoffice/purchases/purchase-order-view-page').then((m) => m.PurchaseOrderViewPage),
  },
  { path: 'order-add', loadComponent: openOrderForm },
  { path: 'order-edit/:id', loadComponent: openOrderForm },
  ...productRoutes,
];

/*
 * Maps the addresses of the sales area to pages of the back office. The router calls a route's
 * loader when the route is first opened, so a page's code is fetched only when it is needed. Where
 * adding and editing use the same form, two routes share one loader constant. The router takes the
 * first route that matches, so an entry written out here wins over one with the same path in
 * `productRoutes`, which is spread in last.
 */
import { Routes } from '@angular/router';
import { productRoutes } from './product.routes';

/**
 * Shared by two routes: `lead-add` gives the page no `id`, while `lead-edit/7` gives it the string
 * "7". The opportunity, meeting, quotation and payment forms below follow the same pattern.
 */
const openLeadForm = () => import('../backoffice/crm/lead-edit-page').then((m) => m.LeadEditPage);
const openOpportunityForm = () => import('../backoffice/crm/opportunity-edit-page').then((m) => m.OpportunityEditPage);
const openMeetingForm = () => import('../backoffice/crm/meeting-edit-page').then((m) => m.MeetingEditPage);
/**
 * Used for `clients` and `partners`, two routes that differ in nothing but their path: neither
 * carries data or a parameter.
 */
const openClients = () => import('../backoffice/crm/client-list-page').then((m) => m.ClientListPage);
/**
 * `client-view/5` and `partner-view/5` both open this page with the `id` "5".
 */
const openClient = () => import('../backoffice/crm/client-view-page').then((m) => m.ClientViewPage);
const openQuotationForm = () =>
  import('../backoffice/sales/sale-quotation-edit-page').then((m) => m.SaleQuotationEditPage);
const openPaymentForm = () =>
  import('../backoffice/invoicing/customer-payment-edit-page').then((m) => m.CustomerPaymentEditPage);

/** The agency staff's pages for sales, from several folders of the back office. */
export const salesRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'dashboard' },
  {
    path: 'dashboard',
    // The empty address redirects to this path, so the two must change together. The redirect
    // needs `pathMatch: 'full'`, because an empty path is a prefix of every address and would
    // otherwise match them all.
    loadComponent: () => import('../backoffice/crm/sales-dashboard-page').then((m) => m.SalesDashboardPage),
  },
  { path: 'leads', loadComponent: () => import('../backoffice/crm/lead-list-page').then((m) => m.LeadListPage) },
  { path: 'lead-add', loadComponent: openLeadForm },
  { path: 'lead-edit/:id', loadComponent: openLeadForm },
  {
    path: 'opportunitys',
    loadComponent: () => import('../backoffice/crm/opportunity-list-page').then((m) => m.OpportunityListPage),
  },
  { path: 'opportunity-add', loadComponent: openOpportunityForm },
  { path: 'opportunity-edit/:id', loadComponent: openOpportunityForm },
  {
    path: 'opportunity-view/:id',
    loadComponent: () => import('../backoffice/crm/opportunity-view-page').then((m) => m.OpportunityViewPage),
  },
  { path: 'clients', loadComponent: openClients },
  { path: 'partners', loadComponent: openClients },
  { path: 'client-view/:id', loadComponent: openClient },
  { path: 'partner-view/:id', loadComponent: openClient },
  {
    path: 'lead-view/:id',
    loadComponent: () => import('../backoffice/crm/lead-view-page').then((m) => m.LeadViewPage),
  },
  {
    path: 'meetings',
    loadComponent: () => import('../backoffice/crm/meeting-list-page').then((m) => m.MeetingListPage),
  },
  {
    path: 'meeting-view/:id',
    loadComponent: () => import('../backoffice/crm/meeting-view-page').then((m) => m.MeetingViewPage),
  },
  { path: 'meeting-add', loadComponent: openMeetingForm },
  { path: 'meeting-edit/:id', loadComponent: openMeetingForm },
  {
    path: 'quotations',
    loadComponent: () => import('../backoffice/sales/sale-quotation-list-page').then((m) => m.SaleQuotationListPage),
  },
  {
    path: 'quotation-view/:id',
    // The `id` is a required segment: `quotation-view/12` matches, but `quotation-view` alone
    // doesn't.
    loadComponent: () => import('../backoffice/sales/sale-quotation-view-page').then((m) => m.SaleQuotationViewPage),
  },
  { path: 'quotation-add', loadComponent: openQuotationForm },
  { path: 'quotation-edit/:id', loadComponent: openQuotationForm },
  {
    path: 'orders',
    loadComponent: () => import('../backoffice/sales/sale-order-list-page').then((m) => m.SaleOrderListPage),
  },
  {
    path: 'order-view/:id',
    // Unlike quotations and payments, orders have just a list and a view among the routes written
    // out here, with no form to add or edit one.
    loadComponent: () => import('../backoffice/sales/sale-order-view-page').then((m) => m.SaleOrderViewPage),
  },
  {
    path: 'payments',
    loadComponent: () =>
      import('../backoffice/invoicing/customer-payment-list-page').then((m) => m.CustomerPaymentListPage),
  },
  {
    path: 'payment-view/:id',
    loadComponent: () =>
      import('../backoffice/invoicing/customer-payment-view-page').then((m) => m.CustomerPaymentViewPage),
  },
  { path: 'payment-add', loadComponent: openPaymentForm },
  { path: 'payment-edit/:id', loadComponent: openPaymentForm },
  {
    path: 'payment-transactions',
    loadComponent: () =>
      import('../backoffice/invoicing/payment-transaction-list-page').then((m) => m.PaymentTransactionListPage),
  },
  {
    path: 'payment-transaction-view/:id',
    loadComponent: () =>
      import('../backoffice/invoicing/payment-transaction-view-page').then((m) => m.PaymentTransactionViewPage),
  },
  {
    path: 'invoices',
    loadComponent: () =>
      import('../backoffice/invoicing/customer-invoice-list-page').then((m) => m.CustomerInvoiceListPage),
  },
  {
    path: 'invoice-view/:id',
    loadComponent: () =>
      import('../backoffice/invoicing/customer-invoice-view-page').then((m) => m.CustomerInvoiceViewPage),
  },
  {
    // The parameter has no effect; the navigation state selects the reservations.
    path: 'reservations/:all',
    // The segment must still be there for the route to match: `reservations/x` opens the list,
    // `reservations` alone doesn't match this entry.
    loadComponent: () => import('../backoffice/reservations/reservation-list-page').then((m) => m.ReservationListPage),
  },
  {
    path: 'reservation-view/:id',
    loadComponent: () => import('../backoffice/reservations/reservation-view-page').then((m) => m.ReservationViewPage),
  },
  ...productRoutes,
];

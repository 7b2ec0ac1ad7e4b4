import { Routes } from '@angular/router';
import { toCome } from './to-come';

const openClients = () => import('../backoffice/crm/client-list-page').then((m) => m.ClientListPage);

/** Where the agencies' staff sells: the pages of several areas. */
export const salesRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'dashboard' },
  {
    path: 'dashboard',
    loadComponent: () => import('../backoffice/crm/sales-dashboard-page').then((m) => m.SalesDashboardPage),
  },
  { path: 'leads', loadComponent: () => import('../backoffice/crm/lead-list-page').then((m) => m.LeadListPage) },
  {
    path: 'opportunitys',
    loadComponent: () => import('../backoffice/crm/opportunity-list-page').then((m) => m.OpportunityListPage),
  },
  { path: 'clients', loadComponent: openClients },
  { path: 'partners', loadComponent: openClients },
  ...toCome('SALES_TITLE', {
    quotations: 'SALES_DASHBOARD_QUOTATIONS',
    orders: 'SALES_DASHBOARD_SALE_ORDERS',
    'payment-transactions': 'CRM_PAYMENT_TRANSACTIONS',
    payments: 'SALES_DASHBOARD_SALE_PAYMENTS',
    invoices: 'SALES_DASHBOARD_INVOICES_CLIENT',
    'reservations/:all': 'CRM_RESERVATIONS',
  }),
];

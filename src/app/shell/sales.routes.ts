import { Routes } from '@angular/router';
import { toCome } from './to-come';

/** Where the agencies' staff sells: the pages of several areas. */
export const salesRoutes: Routes = toCome('SALES_TITLE', {
  leads: 'SALES_DASHBOARD_LEADS',
  opportunitys: 'SALES_DASHBOARD_OPPORTUNITYS',
  quotations: 'SALES_DASHBOARD_QUOTATIONS',
  orders: 'SALES_DASHBOARD_SALE_ORDERS',
  'payment-transactions': 'CRM_PAYMENT_TRANSACTIONS',
  invoices: 'SALES_DASHBOARD_INVOICES_CLIENT',
  'reservations/:all': 'CRM_RESERVATIONS',
  clients: 'SALES_DASHBOARD_CUSTOMERS',
});

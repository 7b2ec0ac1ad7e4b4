export interface ManagementEntry {
  /** A translation key. */
  title: string;
  url: string;
  /** The name of a custom icon ("…-custom"), or of an Ionic icon without its suffix ("-outline", "-sharp"). */
  icon: string;
}

/** The lists that agency staff open from the menu and from their account. */
export const managementEntries: ManagementEntry[] = [
  { title: 'SALES_DASHBOARD_LEADS', url: '/app/sales/leads', icon: 'bulb' },
  { title: 'SALES_DASHBOARD_OPPORTUNITYS', url: '/app/sales/opportunitys', icon: 'star' },
  { title: 'SALES_DASHBOARD_QUOTATIONS', url: '/app/sales/quotations', icon: 'podium' },
  { title: 'SALES_DASHBOARD_SALE_ORDERS', url: '/app/sales/orders', icon: 'cart' },
  { title: 'CRM_PAYMENT_TRANSACTIONS', url: '/app/sales/payment-transactions', icon: 'card' },
  { title: 'SALES_DASHBOARD_INVOICES_CLIENT', url: '/app/sales/invoices', icon: 'receipt' },
  { title: 'CRM_RESERVATIONS', url: '/app/sales/reservations/true', icon: 'reservation-custom' },
  { title: 'SALES_DASHBOARD_CUSTOMERS', url: '/app/sales/clients', icon: 'people' },
];

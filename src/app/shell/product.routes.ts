import { Routes } from '@angular/router';

/** The product pages, which belong to both sales and purchases. */
export const productRoutes: Routes = [
  {
    path: 'products',
    loadComponent: () =>
      import('../backoffice/sales/product-template-list-page').then((m) => m.ProductTemplateListPage),
  },
  {
    path: 'product-view/:id',
    loadComponent: () =>
      import('../backoffice/sales/product-template-view-page').then((m) => m.ProductTemplateViewPage),
  },
];

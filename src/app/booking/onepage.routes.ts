import { Routes } from '@angular/router';

export const onepageRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'onepage' },
  { path: 'onepage', loadComponent: () => import('./onepage-page').then((m) => m.OnepagePage) },
  {
    path: 'onepage-confirmation',
    loadComponent: () => import('./onepage-confirmation-page').then((m) => m.OnepageConfirmationPage),
  },
];

/*
 * Makes the list the default page and imports the list and the view separately, on first visit.
 */
import { Routes } from '@angular/router';

export const excursionRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'excursion' },
  { path: 'excursion', loadComponent: () => import('./excursion-list-page').then((m) => m.ExcursionListPage) },
  { path: 'excursion-view/:id', loadComponent: () => import('./excursion-view-page').then((m) => m.ExcursionViewPage) },
];

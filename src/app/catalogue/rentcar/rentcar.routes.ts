import { Routes } from '@angular/router';

const list = { path: 'rentcar', loadComponent: () => import('./rentcar-list-page').then((m) => m.RentcarListPage) };

/** Used below the route "transport". */
export const rentcarPages: Routes = [
  list,
  { path: 'rentcar-view/:id', loadComponent: () => import('./rentcar-view-page').then((m) => m.RentcarViewPage) },
];

/** The list also has a route of its own. */
export const rentcarRoutes: Routes = [{ path: '', pathMatch: 'full', redirectTo: 'rentcar' }, list];

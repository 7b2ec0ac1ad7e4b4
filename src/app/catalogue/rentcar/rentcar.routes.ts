import { Routes } from '@angular/router';

const list = { path: 'rentcar', loadComponent: () => import('./rentcar-list-page').then((m) => m.RentcarListPage) };

/** They are found below transport. */
export const rentcarPages: Routes = [
  list,
  { path: 'rentcar-view/:id', loadComponent: () => import('./rentcar-view-page').then((m) => m.RentcarViewPage) },
];

/** The list has an address of its own too. */
export const rentcarRoutes: Routes = [{ path: '', pathMatch: 'full', redirectTo: 'rentcar' }, list];

/*
 * Maps the agency paths to pages whose code is loaded on demand; the empty path leads to the list.
 */
import { Routes } from '@angular/router';

export const agencyRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'agency' },
  { path: 'agency', loadComponent: () => import('./agency-list-page').then((m) => m.AgencyListPage) },
  { path: 'agency-view/:id', loadComponent: () => import('./agency-view-page').then((m) => m.AgencyViewPage) },
];

/*
 * Opens the list by default and loads each page's code only when its route is first visited.
 */
import { Routes } from '@angular/router';

export const destinyRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'destiny' },
  { path: 'destiny', loadComponent: () => import('./destiny-list-page').then((m) => m.DestinyListPage) },
  { path: 'destiny-view/:id', loadComponent: () => import('./destiny-view-page').then((m) => m.DestinyViewPage) },
];

/*
 * Loads the list and the view of a place on demand; the empty path leads to the list.
 */
import { Routes } from '@angular/router';

export const placeRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'place' },
  { path: 'place', loadComponent: () => import('./place-list-page').then((m) => m.PlaceListPage) },
  { path: 'place-view/:id', loadComponent: () => import('./place-view-page').then((m) => m.PlaceViewPage) },
];

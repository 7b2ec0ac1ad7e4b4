/*
 * Loads the list, the lodging and the room page separately, each when its route is first opened;
 * the empty path leads to the list.
 */
import { Routes } from '@angular/router';

export const lodgingRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'lodging' },
  { path: 'lodging', loadComponent: () => import('./lodging-list-page').then((m) => m.LodgingListPage) },
  { path: 'lodging-view/:id', loadComponent: () => import('./lodging-view-page').then((m) => m.LodgingViewPage) },
  {
    path: 'lodging-variant-view/:id',
    loadComponent: () => import('./lodging-variant-view-page').then((m) => m.LodgingVariantViewPage),
  },
];

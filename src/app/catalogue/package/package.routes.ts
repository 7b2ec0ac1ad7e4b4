/*
 * Loads the list, the package and the stage page separately, each when its route is first opened;
 * the empty path leads to the list.
 */
import { Routes } from '@angular/router';

export const packageRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'package' },
  { path: 'package', loadComponent: () => import('./package-list-page').then((m) => m.PackageListPage) },
  { path: 'package-view/:id', loadComponent: () => import('./package-view-page').then((m) => m.PackageViewPage) },
  {
    path: 'package-stage-view/:id',
    loadComponent: () => import('./package-stage-view-page').then((m) => m.PackageStageViewPage),
  },
];

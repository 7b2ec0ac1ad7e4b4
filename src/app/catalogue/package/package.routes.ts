import { Routes } from '@angular/router';

export const packageRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'package' },
  { path: 'package', loadComponent: () => import('./package-list-page').then((m) => m.PackageListPage) },
];

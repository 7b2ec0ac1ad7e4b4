/*
 * Loads the list and the view of houses on demand; the empty path leads to the list.
 */
import { Routes } from '@angular/router';

export const renthouseRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'renthouse' },
  { path: 'renthouse', loadComponent: () => import('./renthouse-list-page').then((m) => m.RenthouseListPage) },
  { path: 'renthouse-view/:id', loadComponent: () => import('./renthouse-view-page').then((m) => m.RenthouseViewPage) },
];

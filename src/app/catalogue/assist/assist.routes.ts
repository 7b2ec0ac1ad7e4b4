/*
 * Maps the assistance paths to pages whose code is loaded on demand; the empty path leads to the
 * list.
 */
import { Routes } from '@angular/router';

export const assistRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'assist' },
  { path: 'assist', loadComponent: () => import('./assist-list-page').then((m) => m.AssistListPage) },
  { path: 'assist-view/:id', loadComponent: () => import('./assist-view-page').then((m) => m.AssistViewPage) },
];

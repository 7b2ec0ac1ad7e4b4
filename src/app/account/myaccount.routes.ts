/*
 * Loads the code of a page when its route is first opened, and marks the order view with
 * `needLogin`.
 */
import { Routes } from '@angular/router';

/**
 * The empty path needs `pathMatch: 'full'`, because as a prefix it would match longer paths too.
 */
export const myaccountRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'myaccount' },
  { path: 'myaccount', loadComponent: () => import('./myaccount-page').then((m) => m.MyaccountPage) },
  {
    path: 'myprocedures-view/:id',
    data: { needLogin: true },
    loadComponent: () => import('./myprocedures-view-page').then((m) => m.MyproceduresViewPage),
  },
];

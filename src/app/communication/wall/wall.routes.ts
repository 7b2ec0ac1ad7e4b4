/*
 * Maps the paths of the wall to pages whose code is loaded on demand. Publishing and commenting
 * carry `needLogin` in their route data; the list does not.
 */
import { Routes } from '@angular/router';

const needLogin = true;

export const wallRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'wall-list' },
  { path: 'wall-list', loadComponent: () => import('./wall-list-page').then((m) => m.WallListPage) },
  {
    path: 'publish',
    data: { needLogin },
    loadComponent: () => import('./wall-publish-page').then((m) => m.WallPublishPage),
  },
  {
    path: 'comment',
    data: { needLogin },
    loadComponent: () => import('./wall-comment-page').then((m) => m.WallCommentPage),
  },
];

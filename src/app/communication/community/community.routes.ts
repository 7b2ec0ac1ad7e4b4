/*
 * Redirects the empty path, matched in full because it is a prefix of every URL, and imports both
 * pages lazily.
 */
import { Routes } from '@angular/router';

export const communityRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'community' },
  { path: 'community', loadComponent: () => import('./community-list-page').then((m) => m.CommunityListPage) },
  { path: 'community-view/:id', loadComponent: () => import('./community-view-page').then((m) => m.CommunityViewPage) },
];

/*
 * Sends the empty path to the profile view and loads the code of each page when its route is
 * opened.
 */
import { Routes } from '@angular/router';

export const profileRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'profile-view' },
  { path: 'profile-view', loadComponent: () => import('./profile-view-page').then((m) => m.ProfileViewPage) },
  { path: 'profile-edit/:id', loadComponent: () => import('./profile-edit-page').then((m) => m.ProfileEditPage) },
];

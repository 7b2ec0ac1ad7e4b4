/*
 * Lazy routes for the activity list and for one activity by its `id`; the empty path leads to the
 * list.
 */
import { Routes } from '@angular/router';

export const activityRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'activity' },
  { path: 'activity', loadComponent: () => import('./activity-list-page').then((m) => m.ActivityListPage) },
  { path: 'activity-view/:id', loadComponent: () => import('./activity-view-page').then((m) => m.ActivityViewPage) },
];

/*
 * Maps the paths below the chat to its pages, each loaded through its own dynamic import once its
 * path is visited; the empty path leads to the messenger.
 */
import { Routes } from '@angular/router';

/** Below "/app/chat". */
export const communicationRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'communication-messenger' },
  { path: 'communication-messenger', loadComponent: () => import('./messenger-page').then((m) => m.MessengerPage) },
  {
    path: 'communication-messenger-view/:id',
    loadComponent: () => import('./messenger-view-page').then((m) => m.MessengerViewPage),
  },
  {
    path: 'communication-messenger-add',
    data: { needLogin: true },
    loadComponent: () => import('./messenger-add-page').then((m) => m.MessengerAddPage),
  },
];

/*
 * Maps the addresses of transport to pages that load on first use. Shared and private transfers
 * use one page, told apart by the route's data.
 */
import { Routes } from '@angular/router';

const openTransfers = () => import('./transfer-list-page').then((m) => m.TransferListPage);

/**
 * The redirect needs `full`, because an empty path would otherwise match the beginning of every
 * address here.
 */
export const transportRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'transfer' },
  { path: 'transfer', loadComponent: openTransfers },
  { path: 'transfer-private', data: { isPrivate: true }, loadComponent: openTransfers },
  { path: 'transfer-view/:id', loadComponent: () => import('./transfer-view-page').then((m) => m.TransferViewPage) },
  { path: 'transport-view/:id', loadComponent: () => import('./transport-view-page').then((m) => m.TransportViewPage) },
  { path: 'regular', loadComponent: () => import('./regular-list-page').then((m) => m.RegularListPage) },
  { path: 'regular-view/:id', loadComponent: () => import('./regular-view-page').then((m) => m.RegularViewPage) },
];

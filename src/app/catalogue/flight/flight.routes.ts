/*
 * Loads the code of a flight page only when its route is opened, and leads the empty path to the
 * list.
 */
import { Routes } from '@angular/router';

/** Also used below the route "transport". */
export const flightPages: Routes = [
  { path: 'flight', loadComponent: () => import('./flight-list-page').then((m) => m.FlightListPage) },
  { path: 'flight-view/:id', loadComponent: () => import('./flight-view-page').then((m) => m.FlightViewPage) },
];

export const flightRoutes: Routes = [{ path: '', pathMatch: 'full', redirectTo: 'flight' }, ...flightPages];

/*
 * Lazy routes for the checkout page and its confirmation page, with guards that keep the position
 * for reopening the app.
 */
import { inject } from '@angular/core';
import { CanActivateFn, CanDeactivateFn, Routes } from '@angular/router';
import { RecoveryPositionService } from '../catalogue/services/recovery-position-service';

/** If the app is closed during the checkout, it reopens there. */
const enter: CanActivateFn = () => {
  inject(RecoveryPositionService).setPosition({ isDirectPage: true, pageName: '/app/onepage' });
  return true;
};

const leave: CanDeactivateFn<unknown> = () => {
  inject(RecoveryPositionService).removePosition();
  return true;
};

/**
 * Angular runs `canDeactivate` before `canActivate`. From checkout to confirmation, `leave` thus
 * removes the position and `enter` sets it again, still with '/app/onepage'.
 */
export const onepageRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'onepage' },
  {
    path: 'onepage',
    canActivate: [enter],
    canDeactivate: [leave],
    loadComponent: () => import('./onepage-page').then((m) => m.OnepagePage),
  },
  {
    path: 'onepage-confirmation',
    canActivate: [enter],
    canDeactivate: [leave],
    loadComponent: () => import('./onepage-confirmation-page').then((m) => m.OnepageConfirmationPage),
  },
];

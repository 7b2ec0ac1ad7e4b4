import { Routes } from '@angular/router';

export const routes: Routes = [
  { path: 'app/home', loadComponent: () => import('../home/home-page').then((m) => m.HomePage) },
  { path: '**', redirectTo: 'app/home' },
];

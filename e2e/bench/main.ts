import { ChangeDetectionStrategy, Component, inject, mergeApplicationConfig } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { Router, ROUTES, Routes } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavigationHistoryService } from '../../src/app/core/navigation/navigation-history-service';
import { onBack } from '../../src/app/core/navigation/on-back';
import { OdooService } from '../../src/app/core/server/odoo-service';
import { CommunicationService } from '../../src/app/core/session/communication-service';
import { UserService } from '../../src/app/core/session/user-service';
import { LocalConfigService } from '../../src/app/core/settings/local-config-service';
import { appConfig } from '../../src/app/shell/app-config';

const services = {
  odoo: OdooService,
  users: UserService,
  communication: CommunicationService,
  localConfig: LocalConfigService,
};

export type Services = { [name in keyof typeof services]: InstanceType<(typeof services)[name]> };

/** Sample pages with shared widgets, for the walks. */
const samples: Routes = [
  { path: 'advanced/:criteria', loadComponent: () => import('./advanced-sample').then((m) => m.AdvancedSample) },
  { path: 'boxes', loadComponent: () => import('./boxes-sample').then((m) => m.BoxesSample) },
  { path: 'calendar', loadComponent: () => import('./calendar-sample').then((m) => m.CalendarSample) },
  { path: 'cards', loadComponent: () => import('./cards-sample').then((m) => m.CardsSample) },
  { path: 'filter/:kind', loadComponent: () => import('./filter-sample').then((m) => m.FilterSample) },
  { path: 'form/:id', loadComponent: () => import('./form-sample').then((m) => m.FormSample) },
  { path: 'office', loadComponent: () => import('./office-sample').then((m) => m.OfficeSample) },
  { path: 'pictures', loadComponent: () => import('./pictures-sample').then((m) => m.PicturesSample) },
  { path: 'select', loadComponent: () => import('./select-sample').then((m) => m.SelectSample) },
  { path: 'travellers', loadComponent: () => import('./travellers-sample').then((m) => m.TravellersSample) },
];

@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<ion-app><ion-router-outlet /></ion-app>',
})
class Bench {
  constructor() {
    const nav = inject(NavigationHistoryService);
    onBack(() => nav.onClick_BeforePage());
  }
}

/**
 * Starts the app without `AppComponent`, so that URLs open their page directly. Walks call the services through
 * `globalThis.services`.
 */
void bootstrapApplication(
  Bench,
  mergeApplicationConfig(appConfig, {
    providers: [{ provide: ROUTES, multi: true, useValue: [{ path: 'bench', children: samples }] }],
  }),
).then(async ({ injector }) => {
  const instances = Object.entries(services).map(([name, type]) => [name, injector.get<unknown>(type)]);
  Object.assign(globalThis, { services: Object.fromEntries(instances) });
  // In the app, the side menu does this.
  const users = injector.get(UserService);
  if (users.isLogin()) await users.initializeUser();
  if (location.pathname !== '/') await injector.get(Router).navigateByUrl(location.pathname);
});

import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import { IonTabs } from '@ionic/angular/ion-tabs';
import { NavController } from '@ionic/angular/nav-controller';
import { onPageOpened } from '../../src/app/core/navigation/on-page-opened';

/** Tells how often it was opened, and what with. */
@Component({
  selector: 'app-opened-page',
  imports: [IonButton, IonContent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <h1>{{ address }}</h1>
      <output>{{ openings().join(' ') }}</output>
      <ion-button (click)="open('one/item')">item from {{ address }}</ion-button>
      <ion-button (click)="back()">back</ion-button>
    </ion-content>
  `,
})
export class OpenedPage {
  private readonly navController = inject(NavController);
  protected readonly address = String(inject(Router).currentNavigation()?.finalUrl);
  protected readonly openings = signal<string[]>([]);

  constructor() {
    onPageOpened<{ from: string }>((state) =>
      this.openings.update((openings) => [...openings, state?.from ?? 'nowhere']),
    );
  }

  protected open(path: string): void {
    void this.navController.navigateForward(`/bench/openings/${path}`, { state: { from: this.address.slice(-3) } });
  }

  protected back(): void {
    void this.navController.navigateBack('/bench/openings/one');
  }
}

@Component({
  selector: 'app-openings-sample',
  imports: [IonLabel, IonTabBar, IonTabButton, IonTabs],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-tabs>
      <ion-tab-bar slot="bottom">
        <ion-tab-button tab="one"><ion-label>tab one</ion-label></ion-tab-button>
        <ion-tab-button tab="two"><ion-label>tab two</ion-label></ion-tab-button>
      </ion-tab-bar>
    </ion-tabs>
  `,
})
export class OpeningsSample {}

export const openingsRoutes: Routes = [
  {
    path: '',
    component: OpeningsSample,
    children: ['one', 'one/item', 'two'].map((path) => ({ path, component: OpenedPage })),
  },
];

import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonApp, IonRouterOutlet, NavController } from '@ionic/angular';
import { environment } from '../../environments/environment';
import { recordNavigation } from '../core/navigation/record-navigation';

@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-app>
      <ion-router-outlet id="main-content" />
    </ion-app>
  `,
})
export class AppComponent {
  constructor() {
    recordNavigation();
    void inject(NavController).navigateRoot(environment.homeRoute);
  }
}

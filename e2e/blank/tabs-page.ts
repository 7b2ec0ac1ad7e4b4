import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import { IonTabs } from '@ionic/angular/ion-tabs';
import { addIcons } from 'ionicons';
import { ellipse, square, triangle } from 'ionicons/icons';

addIcons({ ellipse, square, triangle });

@Component({
  selector: 'app-tabs',
  imports: [IonIcon, IonLabel, IonTabBar, IonTabButton, IonTabs],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-tabs>
      <ion-tab-bar slot="bottom">
        <ion-tab-button tab="first">
          <ion-icon name="triangle" aria-hidden="true" />
          <ion-label>First</ion-label>
        </ion-tab-button>
        <ion-tab-button tab="second">
          <ion-icon name="ellipse" aria-hidden="true" />
          <ion-label>Second</ion-label>
        </ion-tab-button>
        <ion-tab-button tab="third">
          <ion-icon name="square" aria-hidden="true" />
          <ion-label>Third</ion-label>
        </ion-tab-button>
      </ion-tab-bar>
    </ion-tabs>
  `,
})
export class TabsPage {}

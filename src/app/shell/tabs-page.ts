import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonTabs } from '@ionic/angular/ion-tabs';

/** The tab bar around every page of the app but the first ones. */
@Component({
  selector: 'app-tabs',
  imports: [IonTabs],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<ion-tabs />',
})
export class TabsPage {}

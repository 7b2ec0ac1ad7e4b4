import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonMenu } from '@ionic/angular/ion-menu';

/** The way to all areas, over the page on show. */
@Component({
  selector: 'app-side-menu',
  imports: [IonMenu],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<ion-menu menuId="mainmnu" contentId="main-content" />',
})
export class SideMenu {}

import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonMenuButton } from '@ionic/angular/ion-menu-button';
import { TranslatePipe } from '@ngx-translate/core';

/** The button that opens the side menu, at the start of a page's title bar. */
@Component({
  selector: 'app-menu-btn',
  imports: [IonMenuButton, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ion-menu-button [autoHide]="false" [attr.aria-label]="'COMUN_LABEL_MENU' | translate" />`,
})
export class MenuBtnComponent {}

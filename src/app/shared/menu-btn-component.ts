import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { IonMenuButton } from '@ionic/angular/ion-menu-button';
import { TranslatePipe } from '@ngx-translate/core';

/** Lets the menu open after a tap at startup, when it has not loaded yet. */
export const menuWasTapped = signal(false);

/** The button that opens the side menu, at the start of a page's title bar. */
@Component({
  selector: 'app-menu-btn',
  imports: [IonMenuButton, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-menu-button
      [autoHide]="false"
      [attr.aria-label]="'COMUN_LABEL_MENU' | translate"
      (click)="menuWasTapped.set(true)"
    />
  `,
  styles: `
    ion-menu-button {
      display: block;
      width: 44px;
      height: 44px;
    }
  `,
})
export class MenuBtnComponent {
  protected readonly menuWasTapped = menuWasTapped;
}

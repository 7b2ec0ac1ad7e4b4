import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonMenuButton } from '@ionic/angular/ion-menu-button';
import { Platform } from '@ionic/angular/platform';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '../../../environments/environment';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { BackBtnComponent } from './back-btn-component';

/** Lets the menu open after a tap at startup, when it has not loaded yet. */
export const menuWasTapped = signal(false);

/** Set by the home page. Lets the menu load, which would delay the first offers. */
export const homeHasLoaded = signal(false);

/** The button that opens the side menu, at the start of a page's title bar. */
@Component({
  selector: 'app-menu-btn',
  imports: [BackBtnComponent, IonMenuButton, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-menu-button
      [autoHide]="false"
      [attr.aria-label]="'COMUN_LABEL_MENU' | translate"
      (click)="menuWasTapped.set(true)"
    />
    @if (needsArrow()) {
      <app-back-btn />
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
    }

    ion-menu-button {
      display: block;
      width: 44px;
      height: 44px;
    }
  `,
})
export class MenuBtnComponent {
  private readonly nav = inject(NavigationHistoryService);
  private readonly isIPhone = inject(Platform).is('ios');

  protected readonly menuWasTapped = menuWasTapped;
  /** An iPhone has no Back button of its own. Without the arrow, the pages below a tab's first page couldn't be reached. */
  protected readonly needsArrow = computed(() => this.isIPhone && this.nav.getDefaultHref() !== environment.homeRoute);
}

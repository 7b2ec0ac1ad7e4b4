import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';

/** The back arrow at the start of a page's title bar. */
@Component({
  selector: 'app-back-btn',
  imports: [IonButton, IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-button
      fill="clear"
      [color]="color()"
      [attr.aria-label]="'COMUN_BACK' | translate"
      (click)="onClick_BackButton()"
    >
      <ion-icon slot="icon-only" name="arrow-back" aria-hidden="true" />
    </ion-button>
  `,
})
export class BackBtnComponent {
  private readonly nav = inject(NavigationHistoryService);
  private readonly router = inject(Router);
  /** The address of the arrow's page. Undefined until the first tap. */
  private page?: string;

  readonly color = input<string>();

  protected onClick_BackButton(): void {
    const { url } = this.router;
    this.page ??= url;
    // Otherwise the page has closed already: on a busy phone, the second tap of a double tap may still hit its arrow.
    if (url === this.page) this.nav.onClick_BeforePage();
  }
}

/** The back arrow of the visible page, if it has one. */
export function getBackArrow(): HTMLElement | undefined {
  const arrows = document.querySelectorAll<HTMLElement>('#main-content app-back-btn ion-button');
  return [...arrows].filter(({ offsetWidth }) => offsetWidth).at(-1);
}

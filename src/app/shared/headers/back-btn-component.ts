import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { MovingControls } from '../../core/navigation/ignore-double-taps';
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
  private readonly pages = new MovingControls();

  readonly color = input<string>();

  protected async onClick_BackButton(): Promise<void> {
    if (this.pages.haveJustMoved()) return;
    // A busy phone handles a second tap late, perhaps when the page has closed. It would close the next page, too.
    if (await this.nav.onClick_BeforePage()) this.pages.move();
  }
}

/** The back arrow of the visible page, if it has one. */
export function getBackArrow(): HTMLElement | undefined {
  const arrows = document.querySelectorAll<HTMLElement>('#main-content app-back-btn ion-button');
  return [...arrows].filter(({ offsetWidth }) => offsetWidth).at(-1);
}

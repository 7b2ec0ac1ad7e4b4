/*
 * Draws a transparent toolbar with a translated OK button that closes the popover through Ionic's
 * controller. The component has no inputs and keeps no state, so any popover content can include
 * it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { PopoverController } from '@ionic/angular/popover-controller';
import { TranslatePipe } from '@ngx-translate/core';

/** Ends a popover, which then answers true. */
@Component({
  selector: 'app-popover-ok',
  imports: [IonButton, IonIcon, IonToolbar, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-toolbar>
      <ion-button slot="end" fill="clear" (click)="onClick_Back()">
        <ion-icon slot="start" name="checkmark-circle" aria-hidden="true" />
        {{ 'COMUN_BTN_OK' | translate }}
      </ion-button>
    </ion-toolbar>
  `,
  styles: `
    ion-toolbar {
      --background: transparent;
    }
  `,
})
export class PopoverOk {
  private readonly popovers = inject(PopoverController);

  protected onClick_Back(): void {
    // Without an id, Ionic dismisses the topmost popover. Its opener finds `true` as the `data` of
    // the dismissal, which tells this button from a tap on the backdrop.
    void this.popovers.dismiss(true);
  }
}

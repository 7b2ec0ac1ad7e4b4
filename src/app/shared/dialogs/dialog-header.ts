/*
 * Draws a toolbar with a translated heading and a close button at its end. The button shows only
 * an icon, so its translated label is what screen readers announce. A tap is only reported;
 * closing the dialog is up to the parent.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';

/** The title of a dialog, with a button to close it. */
@Component({
  selector: 'app-dialog-header',
  imports: [IonButton, IonButtons, IonHeader, IonIcon, IonTitle, IonToolbar, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header class="ion-no-border">
      <ion-toolbar>
        <ion-title>{{ heading() | translate }}</ion-title>
        <ion-buttons slot="end">
          <ion-button [attr.aria-label]="'COMUN_LABEL_CLOSE' | translate" (click)="closeClicked.emit()">
            <ion-icon slot="icon-only" name="close" aria-hidden="true" />
          </ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class DialogHeader {
  /** A translation key. */
  readonly heading = input.required<string>();
  /**
   * Must be handled by the parent, or the button has no effect. `QrViewComponent`, for example,
   * dismisses its modal in response.
   */
  readonly closeClicked = output<void>();
}

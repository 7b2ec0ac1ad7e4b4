/*
 * Draws a toolbar with a confirming button at its end and, if `undo` has a text, a second button
 * at its start. It only passes taps on: the parent listens to `done` and `undone`, and decides
 * what they do and whether the dialog closes.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';

/** The buttons that end a dialog: the one that goes on with it and, if it has a text, the one that takes all back. */
@Component({
  selector: 'app-dialog-footer',
  imports: [IonButton, IonButtons, IonFooter, IonIcon, IonToolbar, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-footer class="ion-no-border">
      <ion-toolbar>
        @if (undo(); as undo) {
          <ion-buttons slot="start">
            <ion-button (click)="undone.emit()">
              <ion-icon slot="start" name="backspace-outline" aria-hidden="true" />
              {{ undo | translate }}
            </ion-button>
          </ion-buttons>
        }
        <ion-buttons slot="end">
          <ion-button color="primary" [disabled]="disabled()" (click)="done.emit()">
            <ion-icon slot="start" name="checkmark-circle-outline" aria-hidden="true" />
            {{ ok() | translate }}
          </ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-footer>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class DialogFooter {
  /** Translation keys. */
  readonly ok = input('COMUN_BTN_OK');
  /**
   * Undefined or empty leaves out the start button, which is the default.
   */
  readonly undo = input<string>();
  /**
   * Affects only the confirming button; the other one can still be tapped.
   */
  readonly disabled = input(false);
  /**
   * Carries no value, so the parent must hold whatever the dialog results in.
   */
  readonly done = output<void>();
  readonly undone = output<void>();
}

/*
 * Draws up to two buttons below a dialog and passes their taps to the parent, which does the work
 * and closes the dialog. The styles let a disabled button receive taps, so a tap on the accepting
 * button goes through `finish`, which decides whether it counts.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';

/** The buttons at the end of a dialog: `ok` accepts, `undo` cancels or clears. A button without a text is hidden. */
@Component({
  selector: 'app-dialog-footer',
  imports: [IonButton, IonFooter, IonToolbar, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-footer class="ion-no-border">
      <ion-toolbar>
        @if (undo(); as undo) {
          <ion-button slot="start" fill="clear" (click)="undone.emit()">{{ undo | translate }}</ion-button>
        }
        @if (ok(); as ok) {
          <ion-button slot="end" [disabled]="disabled()" (click)="finish()">{{ ok | translate }}</ion-button>
        }
      </ion-toolbar>
    </ion-footer>
  `,
  styles: `
    :host {
      display: contents;
    }

    ion-button {
      min-height: 44px;
      margin: 8px 12px 12px;
    }

    .button-disabled {
      /* Ionic lets taps through a disabled button. On iPhones, a tap that just makes it active would be lost. */
      pointer-events: auto;
      /* A disabled button doesn't look pressed. */
      --background-activated-opacity: 0;
      --ripple-color: transparent;
    }

    /* This part would swallow the end of such a tap. */
    .button-disabled::part(native) {
      pointer-events: none;
    }

    [slot='end'] {
      min-width: 88px;
    }
  `,
})
export class DialogFooter {
  /** Translation keys. */
  readonly ok = input<string | false>('COMUN_BTN_OK');
  /**
   * Undefined by default, so a footer without inputs shows only the accepting button, as in
   * `PopoverOk`.
   */
  readonly undo = input<string | false>();
  /**
   * Applies only to the accepting button. Both the template and `finish` read it.
   */
  readonly disabled = input(false);
  readonly done = output<void>();
  readonly undone = output<void>();

  protected finish(): void {
    // A click can arrive while the button is disabled, as its style sets `pointer-events: auto`.
    // Without this check, the parent would accept a value that it has ruled out.
    if (!this.disabled()) this.done.emit();
  }
}

/*
 * Binds an Ionic input to a control that the parent's form owns, so value and validity stay with
 * the parent and just the visibility of the password is kept here. `clearOnEdit` is off because
 * Ionic otherwise empties a password input when the user edits it again after a change of focus.
 */
import { ChangeDetectionStrategy, Component, input, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { TranslatePipe } from '@ngx-translate/core';

/** A password input with a button that shows the password. */
@Component({
  selector: 'app-password-field',
  imports: [IonButton, IonIcon, IonInput, ReactiveFormsModule, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-input
      labelPlacement="floating"
      [formControl]="control()"
      [type]="isShown() ? 'text' : 'password'"
      [autocomplete]="autocomplete()"
      [clearOnEdit]="false"
      [label]="label()"
      [errorText]="errorText()"
    >
      <ion-icon slot="start" name="key-outline" aria-hidden="true" />
      <ion-button
        slot="end"
        fill="clear"
        color="medium"
        [attr.aria-label]="(isShown() ? 'COMUN_LABEL_HIDE_PASS' : 'COMUN_LABEL_SHOW_PASS') | translate"
        (click)="hideShowPassword()"
      >
        <ion-icon slot="icon-only" [name]="isShown() ? 'eye' : 'eye-off'" aria-hidden="true" />
      </ion-button>
    </ion-input>
  `,
})
export class PasswordField {
  readonly control = input.required<FormControl<string>>();
  readonly label = input.required<string>();
  /**
   * Tells password managers whether to fill in a stored password or to suggest a new one.
   */
  readonly autocomplete = input.required<'current-password' | 'new-password'>();
  readonly errorText = input<string>();

  /**
   * Each field has its own flag, so showing one password leaves a second field on the page hidden.
   */
  protected readonly isShown = signal(false);

  protected hideShowPassword(): void {
    this.isShown.update((isShown) => !isShown);
  }
}

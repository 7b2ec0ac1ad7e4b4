/*
 * Toggles a single private flag, from which the icon, the label for screen readers and the public
 * `passwordType` follow. The component doesn't touch the input itself: whoever owns the input
 * binds its type to `passwordType`.
 */
import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';

/** The eye at the end of a password field, which takes its type from here. */
@Component({
  selector: 'app-password-eye',
  imports: [IonButton, IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-button
      fill="clear"
      color="medium"
      [attr.aria-label]="(isShown() ? 'COMUN_LABEL_HIDE_PASS' : 'COMUN_LABEL_SHOW_PASS') | translate"
      (click)="hideShowPassword()"
    >
      <ion-icon slot="icon-only" [name]="isShown() ? 'eye' : 'eye-off'" aria-hidden="true" />
    </ion-button>
  `,
})
export class PasswordEye {
  protected readonly isShown = signal(false);
  /**
   * Starts as 'password', turns to 'text' with the first click and back with the second.
   */
  readonly passwordType = computed(() => (this.isShown() ? 'text' : 'password'));

  protected hideShowPassword(): void {
    this.isShown.update((isShown) => !isShown);
  }
}

/*
 * Sends the typed login to the server and lets `PasswordReset` show the progress and the outcome.
 * An answer of 1 means success, and another answer is the server's reason as text. Whether it
 * worked goes to `leaveAfter`, around which the whole request runs.
 */
import { ChangeDetectionStrategy, Component, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { oneAtATime } from '../core/async/one-at-a-time';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { unlessRefused } from '../core/server/server-error';
import { UserService } from '../core/session/user-service';
import { emailRules } from '../shared/fields/email-rules';
import { BackBtnComponent } from '../shared/headers/back-btn-component';
import { PasswordReset } from './password-reset';

/** Requests a mail with a link for a new password. */
@Component({
  selector: 'app-recovery-password',
  imports: [
    BackBtnComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonInput,
    IonToolbar,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  encapsulation: ViewEncapsulation.None,
  host: { class: 'auth-page' },
  templateUrl: './recovery-password-page.html',
  styleUrl: './auth-page.css',
})
export class RecoveryPasswordPage {
  private readonly users = inject(UserService);
  private readonly nav = inject(NavigationHistoryService);
  private readonly reset = inject(PasswordReset);

  protected readonly resetPasswordForm = inject(NonNullableFormBuilder).group({ login: ['', emailRules] });
  protected readonly status = toSignal(this.resetPasswordForm.statusChanges);

  protected readonly onClick_DoResetPassword = oneAtATime(() =>
    this.nav.leaveAfter(() => this.reset.showResult(this.requestMail(), 'LOGIN_REGISTER_RESETPASS_MSG')),
  );

  /** If the server doesn't know the address, asks once more in small letters, in which accounts are created. */
  private async requestMail(): Promise<1 | string> {
    const { login } = this.resetPasswordForm.getRawValue();
    const small = login.toLowerCase();
    // Keeps the promise rather than its result, so that it can be returned below with its original
    // text or error.
    const answer = this.users.getResetPass(login);
    // A name already in small letters isn't sent twice. For 'Ana', the second request with 'ana'
    // follows only if the first didn't yield 1.
    if (small === login || Number(await unlessRefused(answer)) === 1) return answer;
    // A failed second try counts as 0, so it can't hide the answer to what the user typed.
    const second = await this.users.getResetPass(small).catch(() => 0);
    // Success of either request is a success. Otherwise the user sees the outcome of the first
    // one.
    return Number(second) === 1 ? 1 : answer;
  }
}

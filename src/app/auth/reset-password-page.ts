/*
 * Sets a new password with the token that the navigation to this page carries in its state. A
 * submit looks up the login name, sends the new password, shows the outcome and, on success, goes
 * to the login page with that name, in this order. After a refusal or an error the page stays, so
 * the user can try again.
 */
import { ChangeDetectionStrategy, Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl, NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { oneAtATime } from '../core/async/one-at-a-time';
import { LoginState, ResetTokenState } from '../core/navigation/navigation-states';
import { UserService } from '../core/session/user-service';
import { ResetLinks } from '../core/settings/reset-links';
import { BackBtnComponent } from '../shared/headers/back-btn-component';
import { InfoBoxComponent } from '../shared/loading/info-box-component';
import { PasswordField } from './password-field';
import { PasswordReset } from './password-reset';

/**
 * Accepts two empty fields as equal, and leaves it to `Validators.required` to refuse the empty
 * password. While Angular creates the control it has no parent yet, so the comparison is then with
 * ''.
 */
const sameAsPassword = ({ value, parent }: AbstractControl) =>
  value === (parent?.get('password')?.value ?? '') ? null : { different: true };

/** The form for a new password, opened by the link of a reset mail. */
@Component({
  selector: 'app-reset-password',
  imports: [
    BackBtnComponent,
    InfoBoxComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonToolbar,
    PasswordField,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  encapsulation: ViewEncapsulation.None,
  host: { class: 'auth-page' },
  templateUrl: './reset-password-page.html',
  styleUrl: './auth-page.css',
})
export class ResetPasswordPage {
  private readonly users = inject(UserService);
  private readonly reset = inject(PasswordReset);
  private readonly links = inject(ResetLinks);
  private readonly router = inject(Router);

  /** Changes when the link of a newer mail is opened while the page is visible. */
  protected readonly token = computed(() => {
    // Reading the router's signal makes `computed` follow later navigations. The token is
    // undefined if the navigation had no state.
    const state = this.router.lastSuccessfulNavigation()?.extras.state as ResetTokenState | undefined;
    return state?.token;
  });
  protected readonly passwordForm = inject(NonNullableFormBuilder).group({
    password: ['', Validators.required],
    repeated: ['', sameAsPassword],
  });
  protected readonly status = toSignal(this.passwordForm.statusChanges);

  constructor() {
    const { password, repeated } = this.passwordForm.controls;
    // Angular checks a control again when its own value changes, not when a sibling's does. After
    // 'abc' in both fields, changing the password to 'abcd' would otherwise leave the repetition
    // valid.
    password.valueChanges.subscribe(() => repeated.updateValueAndValidity());
  }

  protected readonly onClick_DoResetPassword = oneAtATime(async () => {
    // Read once, so that the name and the reset belong to the same mail even if another link is
    // opened meanwhile.
    const token = this.token()!;
    // Before the reset, which makes the token invalid.
    const login = this.getLogin(token);
    // The promise covers both steps, so the loading dialog is already visible during the lookup.
    // `getLogin` turns a failed lookup into `undefined`, so the reset goes on without a name.
    const request = login.then(() => this.setPassword(token));
    if (!(await this.reset.showResult(request, 'LOGIN_RESETPASS_DONE'))) return;
    // Already resolved here. If it is undefined, the login page falls back to the stored user.
    const state: LoginState = { login: await login };
    // Otherwise the app would sign in again with the old password.
    await this.users.goToLogin({ logout: true, state });
  });

  /** The login name of the account: the address that has got the mail may be a newer one. */
  private async getLogin(token: string): Promise<string | undefined> {
    const info = await this.users.getTokenInfo(token).catch(() => undefined);
    // `Object` turns null and undefined into an empty object, which can be destructured without an
    // error. Values that aren't text, such as `false`, count as no name.
    const { login } = Object(info) as { login?: unknown };
    return typeof login === 'string' ? login : undefined;
  }

  private async setPassword(token: string): Promise<1 | string> {
    const { password, repeated } = this.passwordForm.getRawValue();
    const answer = await this.users.resetPass(password, repeated, token);
    // Happens on success alone: after a refused password, the same link is still needed for the
    // next try.
    if (Number(answer) === 1) this.links.close();
    return answer;
  }
}

/*
 * Collects a typed name and password, or an account from the provider buttons, and hands either to
 * `SignIn`, which does the actual login. The state passed on opening the page can prefill the name
 * and carries a recovery position, which goes along with a login and on to the sign-up page. The
 * provider buttons don't load by themselves: this page tells them to whenever it is entered.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '../../environments/environment';
import { LoginState, RecoveryState } from '../core/navigation/navigation-states';
import { injectOpeningState } from '../core/navigation/opening-state';
import { LocalConfigService } from '../core/settings/local-config-service';
import { PasswordField } from './password-field';
import { ProviderButtons } from './provider-buttons';
import { Account, SignIn } from './sign-in';

@Component({
  selector: 'app-login',
  imports: [
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    IonInput,
    IonToolbar,
    PasswordField,
    ProviderButtons,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  encapsulation: ViewEncapsulation.None,
  host: { class: 'auth-page' },
  templateUrl: './login-page.html',
  styleUrls: ['./auth-page.css', './login-page.css'],
})
export class LoginPage implements ViewWillEnter {
  private readonly signIn = inject(SignIn);
  private readonly navController = inject(NavController);
  private readonly providers = viewChild.required(ProviderButtons);
  private readonly openingState = injectOpeningState<LoginState>();
  private readonly recoveryPosition = this.openingState?.recoveryPosition;

  protected readonly editionName = environment.editionName;
  /**
   * A login name passed on opening wins over the stored user. Because of `||`, an empty name also
   * falls back to the stored one.
   */
  protected readonly loginForm = inject(NonNullableFormBuilder).group({
    username: [this.openingState?.login || inject(LocalConfigService).getUser(), Validators.required],
    password: ['', Validators.required],
  });
  /**
   * Lets the template follow the form's status as a signal. It is undefined until the first
   * change, because `statusChanges` doesn't emit on subscription.
   */
  protected readonly status = toSignal(this.loginForm.statusChanges);

  /**
   * Ionic keeps pages alive in its stack, so a constructor wouldn't run again when the user comes
   * back.
   */
  ionViewWillEnter(): void {
    void this.providers().getLoginNetworks();
  }

  protected onClick_LogIn(): void {
    // Just the name is trimmed, so 'ana ' becomes 'ana'. Blanks in a password may belong to it.
    const { username, password } = this.loginForm.getRawValue();
    // Keyboards add a blank after a suggested word.
    this.logIn({ login: username.trim(), password }, true);
  }

  protected logIn(account: Account, isTyped = false): void {
    void this.signIn.logIn(account, { recoveryPosition: this.recoveryPosition, isTyped });
  }

  protected onClick_RecoveryPassword(): void {
    void this.navController.navigateForward('/recovery-password');
  }

  protected onClick_SignUp(): void {
    const state: RecoveryState = { recoveryPosition: this.recoveryPosition };
    void this.navController.navigateForward('/sign-up', { state });
  }

  protected onClick_Guest(): void {
    void this.signIn.openHome();
  }
}

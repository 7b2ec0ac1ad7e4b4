/*
 * Collects a name, password, e-mail address and consent in a reactive form, creates the account
 * through UserService, and then hands the credentials to SignIn, which opens the home page.
 * Registration therefore takes two server steps, and the second one settles whether the first
 * succeeded. Accounts that arrive through logIn skip the registration and go straight to SignIn.
 * Both ways pass on the recoveryPosition with which the page was opened.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { environment } from '../../environments/environment';
import { oneAtATime } from '../core/async/one-at-a-time';
import { LoadingService } from '../core/dialogs/loading-service';
import { UserText } from '../core/dialogs/user-text';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { RecoveryState } from '../core/navigation/navigation-states';
import { injectOpeningState } from '../core/navigation/opening-state';
import { UserService } from '../core/session/user-service';
import { emailRules } from '../shared/fields/email-rules';
import { BackBtnComponent } from '../shared/headers/back-btn-component';
import { PasswordField } from './password-field';
import { ProviderButtons } from './provider-buttons';
import { Account, SignIn } from './sign-in';

/** Registers a new customer and signs them in. */
@Component({
  selector: 'app-signup',
  imports: [
    BackBtnComponent,
    IonButton,
    IonButtons,
    IonCheckbox,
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
  templateUrl: './signup-page.html',
  styleUrls: ['./auth-page.css', './signup-page.css'],
})
export class SignupPage implements ViewWillEnter {
  private readonly users = inject(UserService);
  private readonly loading = inject(LoadingService);
  private readonly translate = inject(TranslateService);
  private readonly navController = inject(NavController);
  private readonly nav = inject(NavigationHistoryService);
  private readonly signIn = inject(SignIn);
  private readonly providers = viewChild.required(ProviderButtons);
  /**
   * Read once, while the page is constructed. It stays undefined when the page was opened without
   * a state, and SignIn then sets no position.
   */
  private readonly recoveryPosition = injectOpeningState<RecoveryState>()?.recoveryPosition;

  /**
   * Validators.required accepts a name of blanks such as "   ", so the pattern also demands one
   * visible character. The checkbox needs requiredTrue to insist on a tick.
   */
  protected readonly registerForm = inject(NonNullableFormBuilder).group({
    user: ['', [Validators.required, Validators.pattern(/\S/)]],
    password: ['', Validators.required],
    mail: ['', emailRules],
    term: [false, Validators.requiredTrue],
  });
  /**
   * Undefined until the form's status is first emitted, because statusChanges does not replay the
   * initial status. As a signal, it refreshes this OnPush page wherever the template reads it.
   */
  protected readonly status = toSignal(this.registerForm.statusChanges);

  /**
   * Ionic calls this on each entry, also when it returns to a page kept in its stack, where
   * ngOnInit would not run again.
   */
  ionViewWillEnter(): void {
    void this.providers().getLoginNetworks();
  }

  protected readonly onClick_DoRegister = oneAtATime(async () => {
    const { mail, user, password } = this.registerForm.getRawValue();
    // The server takes the same name with capitals for another account.
    const login = mail.toLowerCase();
    // The answer is wrapped in an array so that an empty answer, [undefined], still differs from
    // no reply at all. The first leads to an error message, the second ends the registration
    // silently.
    const register = async () => {
      try {
        return [await this.users.registerPassword(login, user, password)];
      } catch {
        throw new UserText('LOGIN_MSG_ERROR_DB');
      }
    };
    const message = this.translate.instant('LOGIN_MSG_LOADINGREGISTER');
    const reply = await this.nav.whileHere(() => this.loading.during(register, { message, backdropDismiss: false }));
    if (!reply) return;
    const [answer] = reply;
    // An empty answer stops here, before any sign-in is tried.
    if (!answer) return this.loading.showError('LOGIN_MSG_ERROR');
    // A text can report success or failure; only the login shows whether the account exists.
    const refusal = typeof answer === 'string' ? answer : undefined;
    await this.signIn.logIn({ login, password }, { recoveryPosition: this.recoveryPosition, refusal, isLocked: true });
  });

  /**
   * Leaves out isTyped and isLocked, so a refused login is not retried in small letters and the
   * loading overlay can be dismissed.
   */
  protected logIn(account: Account): void {
    void this.signIn.logIn(account, { recoveryPosition: this.recoveryPosition });
  }

  protected onClick_LogIn(): void {
    void this.navController.navigateBack(environment.loginRoute);
  }

  protected onClick_Term(): void {
    void this.navController.navigateForward('/term');
  }
}

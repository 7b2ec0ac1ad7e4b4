import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import { environment } from '../../environments/environment';
import { RecoveryPositionService } from '../catalogue/services/recovery-position-service';
import { LoadingService } from '../core/dialogs/loading-service';
import { oneAtATime } from '../core/lists/one-at-a-time';
import { PositionRecord, ServerError } from '../core/server/records';
import { UserService } from '../core/session/user-service';
import { LocalConfigService } from '../core/settings/local-config-service';

export interface Account {
  login: string;
  /** The password, or the token that replaces it after a sign-in with an external provider. */
  password: string;
}

export interface SignInOptions {
  /** The page to reopen afterwards. */
  recoveryPosition?: PositionRecord;
  /** Replaces the usual message when the server refuses the account. */
  refusal?: string;
}

/** Signs a user in and opens the home page. */
@Injectable({ providedIn: 'root' })
export class SignIn {
  private readonly users = inject(UserService);
  private readonly localConfig = inject(LocalConfigService);
  private readonly loading = inject(LoadingService);
  private readonly recoveryPositionAfterLogin = inject(RecoveryPositionService);
  private readonly translate = inject(TranslateService);
  private readonly navController = inject(NavController);

  readonly logIn = oneAtATime(
    async ({ login, password }: Account, { recoveryPosition, refusal }: SignInOptions = {}) => {
      void this.loading.show();
      try {
        await this.users.login(this.localConfig.getServer(), login, password, environment.appVersion);
      } catch (error) {
        return this.loading.showError(this.getReason(error as ServerError, refusal));
      }
      this.localConfig.setUser(login);
      this.localConfig.setPass(password);
      void this.loading.hide();
      if (recoveryPosition) this.recoveryPositionAfterLogin.setPosition(recoveryPosition);
      await this.openHome();
    },
  );

  async openHome(): Promise<void> {
    await this.navController.navigateRoot(environment.homeRoute);
  }

  private getReason({ title, statusText }: ServerError, refusal?: string): string {
    if (title === 'wrong_login') return refusal ?? this.translate.instant('LOGIN_MSG_ERROR_USER');
    const isServerDown = statusText === 'Internal Server Error';
    return this.translate.instant(isServerDown ? 'LOGIN_MSG_ERROR_CNX' : 'LOGIN_MSG_ERROR');
  }
}

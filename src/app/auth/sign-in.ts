import { inject, Injectable } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import { catchError, filter, firstValueFrom, from, map, race } from 'rxjs';
import { environment } from '../../environments/environment';
import { RecoveryPositionService } from '../catalogue/services/recovery-position-service';
import { oneAtATime } from '../core/async/one-at-a-time';
import { LoadingService } from '../core/dialogs/loading-service';
import { OdooService } from '../core/server/odoo-service';
import { PositionRecord } from '../core/server/records';
import { isRolledBack, ServerError } from '../core/server/server-error';
import { isOldVersion, UserService } from '../core/session/user-service';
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
  /** Whether the user has typed the login name. If the server refuses it, it is tried once more in small letters. */
  isTyped?: boolean;
  /** Keeps the user from changing the form meanwhile. */
  isLocked?: boolean;
}

const isWrongLogin = (error: unknown) => (error as ServerError).title === 'wrong_login';

/** Signs a user in and opens the home page. */
@Injectable({ providedIn: 'root' })
export class SignIn {
  private readonly odoo = inject(OdooService);
  private readonly users = inject(UserService);
  private readonly localConfig = inject(LocalConfigService);
  private readonly loading = inject(LoadingService);
  private readonly recoveryPositionAfterLogin = inject(RecoveryPositionService);
  private readonly translate = inject(TranslateService);
  private readonly navController = inject(NavController);
  private readonly router = inject(Router);

  /** Signs out again if the user leaves the page before the server responds. */
  readonly logIn = oneAtATime(
    async ({ login, password }: Account, { recoveryPosition, refusal, isTyped, isLocked }: SignInOptions = {}) => {
      void this.loading.show({ backdropDismiss: !isLocked });
      // Signs out before the next page sends requests: requests from before a logout never resolve.
      const exit = this.router.events.pipe(
        filter((event) => event instanceof NavigationStart),
        map(() => void this.users.logout(this.odoo)),
      );
      const enter = (name: string) => {
        const answer = this.users.login(this.localConfig.getServer(), name, password, environment.appVersion);
        return from(answer).pipe(map(() => name));
      };
      // Some accounts have capitals, and the server tells them apart.
      const enterInAnyCase = enter(login).pipe(
        catchError((error) => {
          const small = login.toLowerCase();
          if (!isTyped || small === login || !isWrongLogin(error)) throw error;
          return enter(small);
        }),
      );
      let accepted: string | void;
      try {
        accepted = await firstValueFrom(race(enterInAnyCase, exit));
        if (!accepted) return await this.loading.hide(isLocked);
      } catch (error) {
        await this.loading.hide(isLocked);
        if (!isOldVersion(error as ServerError)) {
          return this.loading.showError(this.getReason(error, refusal));
        }
        return this.users.showDialogWronVersion(environment.iosStoreLink, environment.androidStoreLink);
      }
      this.localConfig.setUser(accepted);
      this.localConfig.setPass(password);
      void this.loading.hide(isLocked);
      if (recoveryPosition) this.recoveryPositionAfterLogin.setPosition(recoveryPosition);
      await this.openHome();
    },
  );

  async openHome(): Promise<void> {
    await this.navController.navigateRoot(environment.homeRoute);
  }

  private getReason(error: unknown, refusal?: string): string {
    if (isWrongLogin(error)) return refusal ?? this.translate.instant('LOGIN_MSG_ERROR_USER');
    // Also after a page with status 500, which may not come from Odoo.
    const isUnreachable = error instanceof ServerError && !isRolledBack(error);
    return this.translate.instant(isUnreachable ? 'LOGIN_MSG_ERROR_CNX' : 'LOGIN_MSG_ERROR');
  }
}

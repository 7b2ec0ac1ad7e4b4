import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivateChild, NavigationCancel, Router } from '@angular/router';
import { filter, take } from 'rxjs';
import { RecoveryState } from '../core/navigation/navigation-states';
import { UserService } from '../core/session/user-service';

/** Redirects guests to the login page from routes with `needLogin` in their data. */
@Injectable({ providedIn: 'root' })
export class LoginGuard implements CanActivateChild {
  private readonly users = inject(UserService);
  private readonly router = inject(Router);

  canActivateChild({ data }: ActivatedRouteSnapshot): boolean {
    if (!data['needLogin'] || this.users.isLogin()) return true;
    const { extras, finalUrl } = this.router.currentNavigation()!;
    // A page that needs a navigation state isn't reopened after the login: it would be empty without the state.
    const state: RecoveryState = extras.state
      ? {}
      : { recoveryPosition: { isDirectPage: true, pageName: String(finalUrl) } };
    // Wait until this navigation is cancelled. Interrupting it would keep pages open below the login page.
    const isCancelled = filter((event: unknown) => event instanceof NavigationCancel);
    this.router.events.pipe(isCancelled, take(1)).subscribe(() => void this.users.goToLogin({ state }));
    return false;
  }
}

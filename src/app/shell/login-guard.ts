import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivateChild, NavigationCancel, Router } from '@angular/router';
import { filter, take } from 'rxjs';
import { RecoveryState } from '../core/navigation/navigation-states';
import { UserService } from '../core/session/user-service';

/** Sends guests to the login page from every route whose data say `needLogin`. */
@Injectable({ providedIn: 'root' })
export class LoginGuard implements CanActivateChild {
  private readonly users = inject(UserService);
  private readonly router = inject(Router);

  canActivateChild({ data }: ActivatedRouteSnapshot): boolean {
    if (!data['needLogin'] || this.users.isLogin()) return true;
    const { extras, finalUrl } = this.router.currentNavigation()!;
    // Without what it was to be opened with, a page would be empty after the login.
    const state: RecoveryState = extras.state
      ? {}
      : { recoveryPosition: { isDirectPage: true, pageName: String(finalUrl) } };
    // Only then: a navigation that takes the place of this one would keep the pages below the login page.
    const isCancelled = filter((event: unknown) => event instanceof NavigationCancel);
    this.router.events.pipe(isCancelled, take(1)).subscribe(() => void this.users.goToLogin({ state }));
    return false;
  }
}

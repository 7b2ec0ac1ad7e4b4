import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivateChild, RedirectCommand, Router } from '@angular/router';
import { environment } from '../../environments/environment';
import { UserService } from '../core/session/user-service';

/** Sends guests to the login page from every route whose data say `needLogin`. */
@Injectable({ providedIn: 'root' })
export class LoginGuard implements CanActivateChild {
  private readonly users = inject(UserService);
  private readonly router = inject(Router);

  canActivateChild({ data }: ActivatedRouteSnapshot): boolean | RedirectCommand {
    if (!data['needLogin'] || this.users.isLogin()) return true;
    return new RedirectCommand(this.router.parseUrl(environment.loginRoute));
  }
}

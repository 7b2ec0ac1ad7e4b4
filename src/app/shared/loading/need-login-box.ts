/*
 * Asks a guest to log in and hands on the place to return to. The info box draws the notice, and a
 * tap on its button runs `onClick_LogIn`, which wraps the position in a state object for the user
 * service.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RecoveryState } from '../../core/navigation/navigation-states';
import { PositionRecord } from '../../core/server/records';
import { UserService } from '../../core/session/user-service';
import { InfoBoxComponent } from './info-box-component';

/** A notice for guests in place of a page that requires a login. */
@Component({
  selector: 'need-login',
  imports: [InfoBoxComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-info-box
      iconName="person-circle-outline"
      [msgText]="'COMUN_USER_GUEST_NEEDLOGIN' | translate"
      [btnText]="'PELARIN_LOGIN_BUTTON1_LABEL' | translate"
      [hideBtn]="false"
      (btnClicked)="onClick_LogIn()"
    />
  `,
})
export class NeedLoginBox {
  private readonly users = inject(UserService);

  /** The page to open after the login. */
  readonly recoveryPosition = input<PositionRecord>();

  protected onClick_LogIn(): void {
    // Read at the tap, so a position that the parent sets late still counts. If it sets none, the
    // state holds undefined.
    const state: RecoveryState = { recoveryPosition: this.recoveryPosition() };
    void this.users.goToLogin({ state });
  }
}

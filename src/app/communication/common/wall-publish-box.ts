/*
 * Shows a button that looks like an input field, with the user's picture, a prompt and two icons.
 * Nothing can be typed here: a tap anywhere on it opens the publish page and hands over the user.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { LocalUser } from '../../core/database/local-user';
import { PresenceAvatar } from './presence-avatar';
import { PublishState } from './wall-records';

/** The box above a list of news that opens the page to publish some. */
@Component({
  selector: 'app-wall-publish-box',
  imports: [PresenceAvatar, IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button type="button" class="pressable ion-activatable" (click)="onClick_publish()">
      <app-presence-avatar [image]="user().image" />
      <span>{{ 'WALL_PUBLISH_PH' | translate }}</span>
      <ion-icon name="camera-outline" aria-hidden="true" />
      <ion-icon name="image-outline" aria-hidden="true" />
    </button>
  `,
  styles: `
    button {
      display: flex;
      gap: 12px;
      align-items: center;
      width: 100%;
      padding: 12px 16px;
      border: 0;
      border-radius: var(--app-radius);
      background: var(--ion-card-background);
      box-shadow: var(--app-shadow);
      color: var(--app-muted);
      font: 1rem var(--ion-font-family);
      text-align: start;
    }

    span {
      flex: 1;
    }

    app-presence-avatar {
      font-size: 42px;
    }

    ion-icon {
      color: var(--ion-color-primary);
      font-size: 24px;
    }
  `,
})
export class WallPublishBox {
  private readonly navController = inject(NavController);

  /**
   * Needed twice: for the picture in the button and for the page that it opens. The avatar gets no
   * partner, so a user without an image is shown with the placeholder picture.
   */
  readonly user = input.required<LocalUser>();

  protected onClick_publish(): void {
    // Built on each tap, so the page gets the user that is set at that moment. The type keeps the
    // state in line with what the publish page expects.
    const state: PublishState = { user: this.user() };
    void this.navController.navigateForward('/app/wall/publish', { state });
  }
}

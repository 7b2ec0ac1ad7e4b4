/*
 * Draws up to two buttons, each behind an input that is off by default. The wall button only
 * navigates. The scan button checks for a camera, scans, and hands the text with the id resolved
 * from it to ClickToolService. Independently of the buttons, creating the component for a
 * logged-in user subscribes to the user's state and reloads the user on each truthy value, until
 * the component is destroyed.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { hasCamera, isCameraRefused, scanCode } from '../../core/device/scanner';
import { LoadingService } from '../../core/dialogs/loading-service';
import { UserService } from '../../core/session/user-service';
import { ClickToolService } from '../services/click-tool-service';

/** Buttons of a title bar: one opens the wall, the other scans a QR code and opens the record that it names. */
@Component({
  selector: 'app-header-buttons',
  imports: [IonButton, IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (showWall()) {
      <ion-button fill="clear" [color]="color()" [attr.aria-label]="'WALL_TITLE' | translate" (click)="onClick_Wall()">
        <ion-icon slot="icon-only" name="wall-custom" aria-hidden="true" />
      </ion-button>
    }
    @if (showQRScan()) {
      <ion-button
        fill="clear"
        [color]="color()"
        [attr.aria-label]="'COMUN_LABEL_SCAN' | translate"
        (click)="onClick_QRScan()"
      >
        <ion-icon slot="icon-only" name="qr-custom" aria-hidden="true" />
      </ion-button>
    }
  `,
})
export class HeaderButtonsComponent {
  private readonly navController = inject(NavController);
  private readonly clicks = inject(ClickToolService);
  private readonly loading = inject(LoadingService);
  private readonly translate = inject(TranslateService);

  readonly showWall = input(false);
  readonly showQRScan = input(false);
  /** The name of an Ionic colour, such as "primary". */
  readonly color = input<string>();

  /**
   * The subscription is made here because takeUntilDestroyed() without an argument needs an
   * injection context. Login is checked once, at creation, so guests get no subscription from this
   * instance even if they log in later.
   */
  constructor() {
    const users = inject(UserService);
    if (!users.isLogin()) return;
    // Every sixth call reloads the user's record from the server.
    users
      .getUserState()
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(() => users.getUser().catch(() => undefined));
  }

  protected onClick_Wall(): void {
    void this.navController.navigateForward('/app/wall/wall-list');
  }

  protected async onClick_QRScan(): Promise<void> {
    if (!(await hasCamera())) return this.loading.showText(this.translate.instant('COMUN_NO_CAMERA'));
    // A failed scan does not reject: it yields a text as well, and only a refused camera is
    // reported to the user. Either way the code goes on, so resolveId and resolveModel have to
    // cope with a text that names no record.
    const text = await scanCode().catch((error) => {
      if (isCameraRefused(error)) void this.loading.showError('PICTURE_REFUSED');
      return '';
    });
    this.clicks.resolveModel(text, this.clicks.resolveId(text));
  }
}

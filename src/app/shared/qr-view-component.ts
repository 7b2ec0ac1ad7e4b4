/*
 * Shows a QR code, drawn by the server, in a modal with a close button. `openQrView` passes the
 * path of a record to the component, which puts the server's address before it and the size after
 * it to get the image's address. If the image can't be loaded, an error box takes its place.
 */
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogService } from '../core/dialogs/dialog-service';
import { LocalConfigService } from '../core/settings/local-config-service';
import { LoadErrorBox } from './load-error-box';

/** Shows the QR code of a record, named by its path on the server's picture route: "/web/image/<model>/<id>". */
export async function openQrView(dialogs: DialogService, uri: string): Promise<void> {
  // The key of `uri` must match the name of the component's input. The label is a translation key,
  // the same one that the title uses.
  await dialogs.ask(QrViewComponent, { uri }, { label: 'COMUN_QR_CODE', cssClass: 'customAlertQr' });
}

@Component({
  selector: 'app-qr-view',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonTitle, IonToolbar, LoadErrorBox, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header class="ion-no-border">
      <ion-toolbar>
        <ion-title>{{ 'COMUN_QR_CODE' | translate }}</ion-title>
        <ion-buttons slot="end">
          <ion-button [attr.aria-label]="'COMUN_LABEL_CLOSE' | translate" (click)="onClick_BackButton()">
            <ion-icon slot="icon-only" name="close-circle-outline" aria-hidden="true" />
          </ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @if (failed()) {
        <app-load-error-box [canReload]="false" />
      } @else {
        <img [src]="getImgQR(250, 250)" [alt]="'COMUN_QR_CODE' | translate" (error)="failed.set(true)" />
      }
    </ion-content>
  `,
  styles: `
    /* On iOS the kit keeps room for wide buttons on both sides. */
    ion-title {
      padding-inline: 20px;
    }

    /* Scanners need a white ground, in the dark theme too. */
    img {
      display: block;
      width: calc(100% - 32px);
      margin: 0 auto;
      border-radius: 12px;
      background: white;
      aspect-ratio: 1;
    }
  `,
})
export class QrViewComponent {
  private readonly modals = inject(ModalController);
  private readonly localConfig = inject(LocalConfigService);

  readonly uri = input.required<string>();

  /**
   * Set by the image's `error` event. Nothing here sets it back, so the error box stays until the
   * modal is opened anew.
   */
  protected readonly failed = signal(false);

  protected getImgQR(width: number, height: number): string {
    // The path must begin with a slash and end without one: `/web/image/res.partner/7` at 250 by
    // 250 becomes the server's address followed by `/web/image/res.partner/7/qr_code/250x250`. The
    // size sets the pixels requested, while the stylesheet sets the width on the screen.
    return `${this.localConfig.getServer()}${this.uri()}/qr_code/${width}x${height}`;
  }

  protected onClick_BackButton(): void {
    void this.modals.dismiss();
  }
}

/*
 * Opens a dialog that shows a QR code as a picture from the server. The record's path becomes a
 * full address in `getImgQR`, which `SessionPictures` turns into a source for the image. If the
 * image fails to load, an error box takes its place.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogService } from '../../core/dialogs/dialog-service';
import { SessionPictures } from '../../core/session/session-pictures';
import { LocalConfigService } from '../../core/settings/local-config-service';
import { LoadErrorBox } from '../loading/load-error-box';
import { DialogHeader } from './dialog-header';

/** Shows the QR code of a record, named by its path on the server's picture route: "/web/image/<model>/<id>". */
export async function openQrView(dialogs: DialogService, uri: string): Promise<void> {
  // The result is ignored, as the dialog closes without a value.
  await dialogs.ask(QrViewComponent, { uri }, { label: 'COMUN_QR_CODE', cssClass: 'customAlertQr' });
}

@Component({
  selector: 'app-qr-view',
  imports: [DialogHeader, IonContent, LoadErrorBox, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-dialog-header heading="COMUN_QR_CODE" (closeClicked)="onClick_BackButton()" />
    <ion-content>
      @if (failed()) {
        <app-load-error-box [canReload]="false" />
      } @else if (url()(); as src) {
        <img [src]="src" [alt]="'COMUN_QR_CODE' | translate" (error)="failed.set(true)" />
      }
    </ion-content>
  `,
  styles: `
    /* Scanners need a white background, in the dark theme too. */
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
  private readonly pictures = inject(SessionPictures);

  readonly uri = input.required<string>();

  /**
   * The template calls this twice, as `url()()`: the first call gives what `getURL` returned for
   * the address, the second its current source. While that is empty, no image is drawn.
   */
  protected readonly url = computed(() => this.pictures.getURL(this.getImgQR(250, 250)));
  /**
   * Set by the image's error event and not set back, so the error box stays until the dialog
   * closes.
   */
  protected readonly failed = signal(false);

  protected getImgQR(width: number, height: number): string {
    // Adds no slash between server and path. The path "/web/image/x/7" at 250 by 250 ends up as
    // "/web/image/x/7/qr_code/250x250" after the server.
    return `${this.localConfig.getServer()}${this.uri()}/qr_code/${width}x${height}`;
  }

  protected onClick_BackButton(): void {
    void this.modals.dismiss();
  }
}

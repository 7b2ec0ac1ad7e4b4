import { inject, Injectable, Type } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslateService } from '@ngx-translate/core';

export interface DialogOptions {
  /** What screen readers call the dialog: a translation key, or the name of a record. */
  label: string;
  cssClass: string;
}

/** Opens the app's own dialogs, and asks before something happens. A double tap opens one, not a second one below it. */
@Injectable({ providedIn: 'root' })
export class DialogService {
  private readonly modals = inject(ModalController);
  private readonly alerts = inject(AlertController);
  private readonly translate = inject(TranslateService);
  private isOpening = false;

  /** Answers what the dialog is closed with; nothing when it is left. */
  async ask<Answer>(component: Type<unknown>, inputs: object, options: DialogOptions): Promise<Answer | undefined> {
    if (this.isOpening) return undefined;
    this.isOpening = true;
    const modal = await this.open(component, inputs, options).finally(() => (this.isOpening = false));
    return (await modal.onWillDismiss<Answer>()).data;
  }

  /** Whether the user agrees; both are texts or the keys of texts. */
  async confirm(header: string, message: string): Promise<boolean> {
    const alert = await this.alerts.create({
      header: this.translate.instant(header),
      message: this.translate.instant(message),
      buttons: [
        { text: this.translate.instant('COMUN_BTN_CANCEL'), role: 'cancel' },
        { text: this.translate.instant('COMUN_BTN_OK'), role: 'confirm' },
      ],
    });
    await alert.present();
    return (await alert.onWillDismiss()).role === 'confirm';
  }

  private async open(component: Type<unknown>, componentProps: object, { label, cssClass }: DialogOptions) {
    const htmlAttributes = { 'aria-label': label && this.translate.instant(label) };
    const modal = await this.modals.create({ component, componentProps, cssClass, htmlAttributes });
    await modal.present();
    return modal;
  }
}

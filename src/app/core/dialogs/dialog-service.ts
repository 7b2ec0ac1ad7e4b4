import { inject, Injectable, Type } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslateService } from '@ngx-translate/core';

export interface DialogOptions {
  /** What screen readers call the dialog: a translation key, or the name of a record. */
  label: string;
  cssClass: string;
}

/** Opens the app's own dialogs. A double tap opens one, not a second one below it. */
@Injectable({ providedIn: 'root' })
export class DialogService {
  private readonly modals = inject(ModalController);
  private readonly translate = inject(TranslateService);
  private isOpening = false;

  /** Answers what the dialog is closed with; nothing when it is left. */
  async ask<Answer>(component: Type<unknown>, inputs: object, options: DialogOptions): Promise<Answer | undefined> {
    if (this.isOpening) return undefined;
    this.isOpening = true;
    const modal = await this.open(component, inputs, options).finally(() => (this.isOpening = false));
    return (await modal.onWillDismiss<Answer>()).data;
  }

  private async open(component: Type<unknown>, componentProps: object, { label, cssClass }: DialogOptions) {
    const htmlAttributes = { 'aria-label': label && this.translate.instant(label) };
    const modal = await this.modals.create({ component, componentProps, cssClass, htmlAttributes });
    await modal.present();
    return modal;
  }
}

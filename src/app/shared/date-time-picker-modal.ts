import { inject, Injectable, Type } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslateService } from '@ngx-translate/core';

/** The years that both pickers offer. */
export const firstYear = 1970;
export const lastYear = 2070;

/** Opens the dialogs of both pickers, one at a time: a double tap must not leave a second one below. */
@Injectable({ providedIn: 'root' })
export class DateTimePickerModal {
  private readonly modals = inject(ModalController);
  private readonly translate = inject(TranslateService);
  private isOpen = false;

  async ask<Answer>(component: Type<unknown>, request: object, cssClass: string): Promise<Answer | undefined> {
    if (this.isOpen) return undefined;
    this.isOpen = true;
    try {
      const modal = await this.modals.create({
        component,
        componentProps: { request },
        cssClass,
        htmlAttributes: { 'aria-label': this.translate.instant('COMUN_DATE') },
      });
      await modal.present();
      return (await modal.onWillDismiss<Answer>()).data;
    } finally {
      this.isOpen = false;
    }
  }
}

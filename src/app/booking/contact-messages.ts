import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { TranslateService } from '@ngx-translate/core';
import { LoadingService } from '../core/dialogs/loading-service';
import { untilClosed } from '../core/dialogs/open-dialog';

/** Sends what somebody writes to the business. */
@Injectable({ providedIn: 'root' })
export class ContactMessages {
  private readonly loading = inject(LoadingService);
  private readonly alerts = inject(AlertController);
  private readonly translate = inject(TranslateService);

  /** Answers whether the message has gone, once somebody has read so. */
  async send(request: () => Promise<unknown>): Promise<boolean> {
    const isSent = await this.loading.during(() => request().then(() => true));
    if (!isSent) return false;
    const header = this.translate.instant('CONTACT_INFORMATION_COMMENT_SENDOK');
    await untilClosed(() => this.alerts.create({ header, buttons: ['OK'] }));
    return true;
  }
}

import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { TranslateService } from '@ngx-translate/core';
import { LoadingService } from '../core/dialogs/loading-service';
import { untilClosed } from '../core/dialogs/open-dialog';

/** Sends messages to the business. */
@Injectable({ providedIn: 'root' })
export class ContactMessages {
  private readonly loading = inject(LoadingService);
  private readonly alerts = inject(AlertController);
  private readonly translate = inject(TranslateService);

  /** Resolves with true when the message is sent and the user has closed the confirmation, else with false. */
  async send(request: () => Promise<unknown>): Promise<boolean> {
    const isSent = await this.loading.during(() => request().then(() => true));
    if (!isSent) return false;
    const header = this.translate.instant('CONTACT_INFORMATION_COMMENT_SENDOK');
    await untilClosed(() => this.alerts.create({ header, buttons: ['OK'] }));
    return true;
  }
}

import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { TranslateService } from '@ngx-translate/core';
import { LoadingService } from '../core/dialogs/loading-service';
import { openDialog } from '../core/dialogs/open-dialog';
import { oneAtATime } from '../core/lists/one-at-a-time';

/** Sends what somebody writes to the business. Each page has its own: none waits for what one before has sent. */
@Injectable()
export class ContactMessages {
  private readonly loading = inject(LoadingService);
  private readonly alerts = inject(AlertController);
  private readonly translate = inject(TranslateService);

  /** Tells what became of it; `handler` follows the OK to a message that has gone. */
  readonly send = oneAtATime(async (request: () => Promise<unknown>, handler?: () => void) => {
    const isSent = await this.loading.during(async () => {
      await request();
      return true;
    });
    if (!isSent) return;
    const header = this.translate.instant('CONTACT_INFORMATION_COMMENT_SENDOK');
    await openDialog(() => this.alerts.create({ header, buttons: [{ text: 'OK', handler }] }));
  });
}

import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { TranslateService } from '@ngx-translate/core';
import { DialogService } from '../core/dialogs/dialog-service';
import { LoadingService } from '../core/dialogs/loading-service';
import { untilClosed } from '../core/dialogs/open-dialog';
import { StoreAttempts } from '../core/dialogs/store-attempts';

/** Sends the messages of a form to the business. Each form provides its own. */
@Injectable()
export class ContactMessages {
  private readonly loading = inject(LoadingService);
  private readonly alerts = inject(AlertController);
  private readonly translate = inject(TranslateService);
  private readonly attempts = new StoreAttempts(inject(DialogService));

  /** Resolves with true when the message is sent and the user has closed the confirmation, else with false. */
  async send(request: () => Promise<unknown>): Promise<boolean> {
    if (!(await this.attempts.mayStart())) return false;
    if (!(await this.loading.succeeds(() => this.attempts.run(request)))) return false;
    const header = this.translate.instant('CONTACT_INFORMATION_COMMENT_SENDOK');
    await untilClosed(() => this.alerts.create({ header, buttons: ['OK'] }));
    return true;
  }
}

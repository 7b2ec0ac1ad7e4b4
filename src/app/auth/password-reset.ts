import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { LoadingService } from '../core/dialogs/loading-service';

/** Dialogs for both steps of a password reset. */
@Injectable({ providedIn: 'root' })
export class PasswordReset {
  private readonly loading = inject(LoadingService);
  private readonly translate = inject(TranslateService);

  /**
   * Shows the text of the translation key `done` on success, else the server's reason. Resolves with the success when
   * the user has closed the text.
   */
  async showResult(request: Promise<1 | string>, done: string): Promise<boolean> {
    const message = this.translate.instant('LOGIN_RESETPASS_LOADDING');
    void this.loading.show({ message, backdropDismiss: false });
    try {
      const answer = await request;
      const isDone = Number(answer) === 1;
      await this.loading.tell(isDone ? this.translate.instant(done) : String(answer));
      return isDone;
    } catch {
      await this.loading.hide(true);
      await this.loading.showError(this.translate.instant('LOGIN_MSG_ERROR_DB'));
      return false;
    }
  }
}

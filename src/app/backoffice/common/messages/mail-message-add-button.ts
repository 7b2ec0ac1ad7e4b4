/*
 * Links a record's page to the form for writing a message about it. A tap passes the record and
 * its model to `MailMessageAddPage` in a dialog, and the output fires once that dialog has been
 * answered.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { oneAtATime } from '../../../core/async/one-at-a-time';
import { DialogService } from '../../../core/dialogs/dialog-service';
import { MailMessageAddPage, MailRecord } from './mail-message-add-page';

/** Floats over a page's content and opens the form for a new message on its record. */
@Component({
  selector: 'base-mail-message-add',
  imports: [IonFabButton, IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { slot: 'fixed' },
  template: `
    <ion-fab-button [attr.aria-label]="'MAIL_MESSAGE_NEW' | translate" (click)="onClick_NewMessage()">
      <ion-icon name="mail-open-outline" aria-hidden="true" />
    </ion-fab-button>
  `,
  styles: `
    :host {
      inset-block-end: 16px;
      inset-inline-end: 16px;
    }
  `,
})
export class MailMessageAddButton {
  private readonly dialogs = inject(DialogService);

  readonly data = input.required<MailRecord>();
  /**
   * The form sends this to the server together with the id in `data`, so it must be the model
   * which that record belongs to.
   */
  readonly model = input.required<string>();
  /** The form has closed, whether or not a message was sent. */
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onDidDismissUpdateMethod = output<void>();

  protected readonly onClick_NewMessage = oneAtATime(async () => {
    // The keys must match the input names of `MailMessageAddPage`. Both values are read at the
    // tap, so a record bound later is used too.
    const inputs = { data: this.data(), main_model: this.model() };
    await this.dialogs.ask(MailMessageAddPage, inputs, { label: 'MAIL_MESSAGE_NEW', cssClass: 'form-page' });
    // Carries no result, so a parent that shows messages has to reload them to learn of a new one.
    this.onDidDismissUpdateMethod.emit();
  });
}

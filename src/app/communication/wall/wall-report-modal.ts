/*
 * Lets the user choose reasons and write a comment, and sends both for the item given by `dataid`.
 * The constructor starts loading the reasons, while the choice and the text live in signals that
 * are read when the report is sent. A successful sending closes the dialog with true, and
 * `dismiss` closes it with false.
 */
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { IonChip } from '@ionic/angular/ion-chip';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { oneAtATime } from '../../core/async/one-at-a-time';
import { LoadingService } from '../../core/dialogs/loading-service';
import { ArrayUtils } from '../../core/lists/array-utils';
import { OdooService } from '../../core/server/odoo-service';
import { DialogFooter } from '../../shared/dialogs/dialog-footer';
import { WallService } from '../common/wall-service';

interface WallReportReason {
  id: number;
  name: string;
}

/** A dialog to report a piece of news. Closes with true after sending. */
@Component({
  selector: 'app-wall-options-report',
  imports: [DialogFooter, IonChip, IonContent, IonHeader, IonIcon, IonTextarea, IonTitle, IonToolbar, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './wall-report-modal.html',
  styleUrl: './wall-report-modal.css',
})
export class WallReportModal {
  private readonly wall = inject(WallService);
  private readonly loading = inject(LoadingService);
  private readonly modals = inject(ModalController);

  /**
   * Angular sets inputs after the constructor has run, so reading this there would throw. The
   * class reads it only when sending.
   */
  readonly dataid = input.required<number>();

  protected readonly reasons = signal<readonly WallReportReason[]>([]);
  /** Ids in the order in which they were chosen. */
  protected readonly reasonsSelect = signal<readonly number[]>([]);
  protected readonly comment = signal('');

  constructor() {
    // If the reasons can't be loaded, the user can still write a comment.
    inject(OdooService)
      .searchRead<WallReportReason>('denounce.reason', [], ['name', 'id'], 0)
      .then(
        ({ records }) => this.reasons.set(records),
        () => undefined,
      );
  }

  /**
   * Adds a reason, or takes it out if it is chosen already: 4 and then 9 gives [4, 9], and another
   * 4 removes the first. An added id goes into a new array, since a signal that gets the same
   * array back would not notify its readers.
   */
  protected onSelectReasons({ id }: WallReportReason): void {
    this.reasonsSelect.update((ids) => (ids.includes(id) ? ArrayUtils.removeItem(ids, id) : [...ids, id]));
  }

  /**
   * A second tap during the sending gets the promise of the first, so the report is not sent
   * twice.
   */
  protected readonly onClick_Comments = oneAtATime(async () => {
    const send = () => this.wall.setComments(this.dataid(), this.reasonsSelect(), this.comment());
    // If sending did not succeed, the dialog stays open and keeps the choice and the text.
    if (await this.loading.succeeds(send)) await this.modals.dismiss(true);
  });

  protected dismiss(): void {
    void this.modals.dismiss(false);
  }
}

/*
 * Offers the actions for a piece of news in a popover, with different entries for its author and
 * for other users. The entries are data: each carries the function that runs it, and onClick()
 * treats them alike, from the question to the closing of the popover. Reporting by a comment needs
 * a dialog of its own and therefore has a separate handler. Both handlers tell the opener through
 * onAction, which is a function inside an input and so is called with two pairs of parentheses.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { PopoverController } from '@ionic/angular/popover-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { oneAtATime } from '../../core/async/one-at-a-time';
import { DialogService } from '../../core/dialogs/dialog-service';
import { LoadingService } from '../../core/dialogs/loading-service';
import { WallService } from '../common/wall-service';
import { WallReportModal } from './wall-report-modal';

/**
 * The label also serves as the key in the template's loop and as the text for the confirmation, so
 * it must be unique within a menu.
 */
interface MenuEntry {
  /** A translation key. */
  label: string;
  icon: string;
  /** Whether the user must confirm the action. */
  ask?: boolean;
  /** Runs the action for the news with this id. */
  run: (id: number) => Promise<unknown>;
}

/** The menu of a piece of news. */
@Component({
  selector: 'app-wall-item-menu',
  imports: [IonIcon, IonItem, IonLabel, IonList, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-list lines="none">
      @for (entry of entries(); track entry.label) {
        <ion-item button [detail]="false" (click)="onClick(entry)">
          <ion-icon slot="start" [name]="entry.icon" aria-hidden="true" />
          <ion-label>{{ entry.label | translate }}</ion-label>
        </ion-item>
      }
      @if (!iamAutor()) {
        <ion-item button [detail]="false" (click)="onClick_Comments()">
          <ion-icon slot="start" name="chatbox-outline" aria-hidden="true" />
          <ion-label>{{ 'WALL_OPTIONS_COMMENTS' | translate }}</ion-label>
        </ion-item>
      }
    </ion-list>
  `,
})
export class WallItemMenu {
  private readonly wall = inject(WallService);
  private readonly loading = inject(LoadingService);
  private readonly dialogs = inject(DialogService);
  private readonly popovers = inject(PopoverController);

  readonly dataId = input.required<number>();
  readonly iamAutor = input.required<boolean>();
  /** Called after each action. The server may have done a failed one too, if only its response was lost. */
  readonly onAction = input.required<() => void>();

  /**
   * Only deleting asks first. The functions get the id as a parameter when they run, so the list
   * depends on iamAutor alone.
   */
  protected readonly entries = computed((): MenuEntry[] =>
    this.iamAutor()
      ? [
          { label: 'WALL_OPTIONS_PRIVATE', icon: 'eye-off-outline', run: (id) => this.wall.setPrivate(id) },
          { label: 'WALL_OPTIONS_DELETE', icon: 'trash-outline', ask: true, run: (id) => this.wall.setDelete(id) },
        ]
      : [
          { label: 'WALL_OPTIONS_HIDE', icon: 'eye-off-outline', run: (id) => this.wall.setHide(id) },
          { label: 'WALL_OPTIONS_FOLLOW', icon: 'link-outline', run: (id) => this.wall.setToggleFollow(id) },
        ],
  );

  protected readonly onClick = oneAtATime(async ({ label, ask, run }: MenuEntry) => {
    // If the user declines, the menu closes without a request and without a call of onAction.
    if (ask && !(await this.dialogs.confirmAction(label))) return void (await this.popovers.dismiss());
    // Gives whether the action succeeded instead of throwing, so the lines below run after a
    // failure too.
    const isDone = await this.loading.succeeds(() => run(this.dataId()));
    this.onAction()();
    // After a failure the menu stays open, so the user can try again or choose another entry.
    if (isDone) await this.popovers.dismiss();
  });

  /**
   * The dialog opens while the menu is still there. The menu closes whatever the answer is, but
   * onAction is called only if something was sent.
   */
  protected readonly onClick_Comments = oneAtATime(async () => {
    const options = { label: 'WALL_OPTIONS_COMMENTS', cssClass: 'customAlertBig' };
    const isSent = await this.dialogs.ask<boolean>(WallReportModal, { dataid: this.dataId() }, options);
    if (isSent) this.onAction()();
    await this.popovers.dismiss();
  });
}

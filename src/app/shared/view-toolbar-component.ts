/*
 * Draws the actions of a record as a row of buttons that scrolls sideways when they don't fit. A
 * tap first asks the user if the action wants that, then marks the bar busy, runs the action and
 * frees the bar again. The busy flag is shared by all buttons, so one running action disables
 * every one of them.
 */
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogService } from '../core/dialogs/dialog-service';
import { oneAtATime } from '../core/lists/one-at-a-time';

export interface ViewToolbarButton {
  /** A text, or the key of one. */
  label: string;
  /**
   * Without it the button shows its label alone.
   */
  icon?: string;
  /** Whether the user is asked first. */
  ask: boolean;
  /** Ends when the action has; until then no other can start. */
  handler: () => Promise<unknown>;
}

/** What can be done with the record on show; the bar keeps its room while there is nothing. */
@Component({
  selector: 'app-view-toolbar',
  imports: [IonButton, IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (button of buttons(); track $index) {
      <ion-button fill="clear" size="small" [disabled]="isBusy()" (click)="onClickButton(button)">
        @if (button.icon) {
          <ion-icon slot="start" [name]="button.icon" aria-hidden="true" />
        }
        {{ button.label | translate }}
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      overflow-x: auto;
      min-height: 48px;
      padding: 0 8px;
      border-top: 1px solid var(--app-line);
      background: var(--ion-toolbar-background);
      scrollbar-width: none;
    }

    ion-button {
      --padding-start: 12px;
      --padding-end: 12px;
      flex: none;
      min-height: 44px;
      margin: 0;
      font-size: 14px;
    }

    ion-button + ion-button {
      border-inline-start: 1px solid var(--app-line);
    }

    /* In the middle, as long as they fit. */
    ion-button:first-of-type {
      margin-inline-start: auto;
    }

    ion-button:last-of-type {
      margin-inline-end: auto;
    }
  `,
})
export class ViewToolbarComponent {
  private readonly dialogs = inject(DialogService);
  private readonly translate = inject(TranslateService);

  readonly buttons = input.required<readonly ViewToolbarButton[]>();

  protected readonly isBusy = signal(false);

  protected readonly onClickButton = oneAtATime(async ({ label, ask, handler }: ViewToolbarButton) => {
    // The dialog gets a finished string, so the label is translated here instead of by the
    // template's pipe: a label that translates to "Send" asks "Send?". Declining returns before
    // the bar becomes busy.
    if (ask && !(await this.dialogs.confirm('COMUN_BTN_CONFIRM', `${this.translate.instant(label)}?`))) return;
    this.isBusy.set(true);
    // Runs on failure too, so that a rejected action doesn't leave the bar disabled; the rejection
    // is still passed on.
    await handler().finally(() => this.isBusy.set(false));
  });
}

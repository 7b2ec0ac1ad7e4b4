/*
 * Lays out the actions of a record in pairs and runs the one that is tapped, after a confirmation
 * if it asks for one. The pairs and the emphasised button are derived from the input, so they
 * follow each new list. Running an action sets a busy flag that disables the whole bar, next to
 * the lock that the page controls and the state of the single button.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { oneAtATime } from '../../core/async/one-at-a-time';
import { DialogService } from '../../core/dialogs/dialog-service';

/**
 * The label is more than text: it identifies the button within its pair, decides whether the
 * action counts as cancelling, and is passed to the confirmation. Two buttons of a pair therefore
 * need different labels.
 */
export interface ViewToolbarButton {
  /** A text, or the key of one. */
  label: string;
  icon?: string;
  /** Whether the user must confirm the action. */
  ask: boolean;
  /**
   * Concerns this button only; when left out, just the busy flag and the page's lock disable it.
   */
  disabled?: boolean;
  /** Runs the action. All buttons are disabled until it ends. */
  handler: () => Promise<unknown>;
}

/** Labels of the actions that cancel something: they are never emphasised. */
const cancelling = [
  'COMUN_BTN_CANCEL',
  'CRM_CANCEL',
  'CRM_JOURNALENTRIES_CANCEL',
  'CRM_MARK_LOST',
  'CRM_PAYMENT_TRANSACTION_EMPTY',
  'CRM_SALE_INVOICE_CANCEL',
];

/** The actions of a record. The first one that doesn't cancel anything is emphasised. */
@Component({
  selector: 'app-view-toolbar',
  imports: [IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (pair of pairs(); track $index) {
      <div [style.flex-grow]="pair.length">
        <!-- Not by its place: the focus would stay on the next action. -->
        @for (button of pair; track button.label) {
          <button
            type="button"
            [class.main]="button === main()"
            [class.cancels]="cancels(button)"
            [disabled]="isBusy() || isLocked() || button.disabled"
            (click)="onClickButton(button)"
          >
            @if (button.icon) {
              <ion-icon [name]="button.icon" aria-hidden="true" />
            }
            {{ button.label | translate }}
          </button>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      min-height: 48px;
      border-top: 1px solid var(--app-line);
      background: var(--ion-toolbar-background);
    }

    div {
      display: flex;
    }

    /* All buttons are in one row if their longest words fit, otherwise in rows of two. */
    div,
    button {
      flex: 1 0 0;
      min-width: min-content;
    }

    button {
      display: flex;
      gap: 6px;
      align-items: center;
      justify-content: center;
      min-height: 48px;
      padding: 6px;
      border: 0;
      background: none;
      box-shadow: 0 0 0 0.5px var(--app-line);
      color: var(--ion-color-primary);
      font: inherit;
      font-size: 0.8125rem;
      font-weight: 600;
      line-height: 1.2;
    }

    .main {
      position: relative;
      z-index: 0;
      color: var(--ion-color-primary-contrast);

      &::before {
        content: '';
        position: absolute;
        inset: 4px 3px;
        z-index: -1;
        border-radius: 12px;
        background: var(--ion-color-primary);
      }
    }

    /* Aligned with the content of the page. */
    div:only-child > .main:only-child {
      padding-inline: 22px;

      &::before {
        inset-inline: 16px;
      }
    }

    .cancels {
      color: inherit;
      font-weight: 400;
    }

    button:disabled {
      color: var(--app-muted);

      &::before {
        background: var(--ion-background-color-step-100);
      }
    }

    ion-icon {
      flex: none;
      font-size: 20px;
    }
  `,
})
export class ViewToolbarComponent {
  private readonly dialogs = inject(DialogService);

  readonly buttons = input.required<readonly ViewToolbarButton[]>();
  /** Whether the record is already being changed from elsewhere on the page, or the page shows old values. */
  readonly isLocked = input(false);

  protected readonly pairs = computed(() => {
    const buttons = this.buttons();
    // Each even index starts a slice of up to two, and odd indexes add nothing because flatMap
    // drops their empty arrays. Five buttons give [0, 1], [2, 3] and [4]; the template lets each
    // group grow by its length, so the lone fifth gets one share where a pair gets two.
    return buttons.flatMap((_, index) => (index % 2 ? [] : [buttons.slice(index, index + 2)]));
  });
  /**
   * Compares the untranslated label, so only an exact key from the list above matches.
   */
  protected readonly cancels = ({ label }: ViewToolbarButton) => cancelling.includes(label);
  /**
   * Undefined if all actions cancel something, and then none is emphasised. A disabled button can
   * still be the main one.
   */
  protected readonly main = computed(() => this.buttons().find((button) => !this.cancels(button)));
  protected readonly isBusy = signal(false);

  protected readonly onClickButton = oneAtATime(async ({ label, ask, handler }: ViewToolbarButton) => {
    // Declining ends here, before the bar is marked busy.
    if (ask && !(await this.dialogs.confirmAction(label))) return;
    this.isBusy.set(true);
    // The flag is cleared whether the action succeeds or fails; otherwise a failed one would leave
    // all buttons disabled. The failure itself still reaches the caller.
    await handler().finally(() => this.isBusy.set(false));
  });
}

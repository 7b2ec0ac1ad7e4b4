/*
 * Lays out a grid of buttons that lead to the records related to the one in view. The caller
 * builds the `RecordAction` objects; the component keeps no state, reads them and calls `open` on
 * a tap. The total decides what a button shows: a skeleton for null, dashes for false, otherwise
 * the number or the amount.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { TranslatePipe } from '@ngx-translate/core';
import { showMoney } from '../../../core/language/show-money';

/** A button that opens related records. */
export interface RecordAction {
  /**
   * The name of an Ionic icon. Screen readers skip it, so the label must say enough alone.
   */
  icon: string;
  /** A translation key. */
  label: string;
  /**
   * The number of related records, or their amount: null while it loads, false if it can't be read. Only a total above 0
   * enables the button.
   */
  total: number | null | false;
  /**
   * Has no effect while `total` is null or false, since neither reaches the formatting.
   */
  isMoney?: boolean;
  /** Keeps the button enabled at 0: the list has records that are not counted, or the user can add the first one. */
  opensEmpty?: boolean;
  /**
   * The result is ignored, so an async function may be passed, but it has to handle its own
   * errors.
   */
  open: () => unknown;
}

/**
 * The label is also the tracking key, so the labels within one list must differ. For the enabled
 * state, null and false count as 0: a total of 3 enables the button, while 0, null or false need
 * `opensEmpty`. The heading is the first child of the grid, so with three actions the last button
 * is the fourth child, matches `:nth-child(even)` and fills its row; with four actions it is the
 * fifth and keeps to one column.
 */
@Component({
  selector: 'app-record-actions',
  imports: [IonIcon, IonSkeletonText, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2>{{ 'CRM_COMUN_ACTIONS' | translate }}</h2>
    @for (action of actions(); track action.label) {
      <button type="button" [disabled]="!((action.total || 0) > 0 || action.opensEmpty)" (click)="action.open()">
        <span>{{ action.label | translate }}</span>
        <ion-icon [name]="action.icon" aria-hidden="true" />
        @if (action.total === null) {
          <ion-skeleton-text animated aria-hidden="true" />
        } @else if (action.total === false) {
          <strong>--</strong>
        } @else {
          <strong>{{ action.isMoney ? showMoney(action.total) : action.total }}</strong>
        }
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: 8px;
      padding: 8px 16px;
    }

    h2 {
      grid-column: 1 / -1;
      margin: 0;
      color: var(--app-muted);
      font-size: 0.8125rem;
      font-weight: 400;
    }

    button {
      display: grid;
      grid-template-columns: auto 1fr;
      gap: 2px 8px;
      align-items: center;
      min-height: 48px;
      padding: 6px 12px;
      border: 0;
      border-radius: 12px;
      background: var(--ion-card-background);
      box-shadow: var(--app-shadow);
      color: inherit;
      font: inherit;
      text-align: start;
    }

    button:last-child:nth-child(even) {
      grid-column: 1 / -1;
    }

    span {
      grid-column: 1 / -1;
      font-size: 0.8125rem;
      line-height: 1.2;
      overflow-wrap: anywhere;
    }

    ion-icon {
      color: var(--ion-color-primary);
      font-size: 1.125rem;
    }

    strong {
      font-size: 0.9375rem;
      font-variant-numeric: tabular-nums;
      line-height: 1.2;
    }

    /* As wide as most amounts. */
    ion-skeleton-text {
      min-width: 5.75rem;
      height: 0.75rem;
      margin: 0;
      border-radius: 6px;
    }

    button:disabled {
      box-shadow: none;
      color: var(--app-muted);

      ion-icon {
        color: inherit;
      }
    }
  `,
})
export class RecordActions {
  /**
   * The order of the array is the order of the buttons.
   */
  readonly actions = input.required<readonly RecordAction[]>();

  /**
   * A field, because a template can't reach an imported function directly.
   */
  protected readonly showMoney = showMoney;
}

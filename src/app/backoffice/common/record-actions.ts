/*
 * Shows a card of buttons that lead from one record to those related to it, with their number or
 * amount. The parent builds the actions and passes them in; the component keeps no state of its
 * own and answers a tap by calling `open` of that action. A button stays disabled while its total
 * is not above zero, unless the action may open an empty list.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { showMoney } from './show-money';

/** Leads from a record to others that belong to it. */
export interface RecordAction {
  icon: string;
  /** A translation key. */
  label: string;
  /** How many there are, or what they amount to; where there is nothing, there is nothing to open. */
  total: number;
  /**
   * Affects only the text. The raw number still decides whether the button is enabled, so 0 or -20
   * disables it in either format.
   */
  isMoney?: boolean;
  /** The first one is added there. */
  opensEmpty?: boolean;
  open: () => unknown;
}

@Component({
  selector: 'app-record-actions',
  imports: [IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2>{{ 'CRM_COMUN_ACTIONS' | translate }}</h2>
    @for (action of actions(); track action.label) {
      <button type="button" [disabled]="!(action.total > 0 || action.opensEmpty)" (click)="action.open()">
        <ion-icon [name]="action.icon" aria-hidden="true" />
        <span>{{ action.label | translate }}</span>
        <strong>{{ action.isMoney ? showMoney(action.total) : action.total }}</strong>
        <ion-icon name="open-outline" aria-hidden="true" />
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
      margin: 16px 16px 4px;
      padding: 12px 16px 4px;
      border-radius: 16px;
      background: var(--ion-card-background);
      box-shadow: var(--app-shadow);
    }

    h2 {
      margin: 0;
      color: var(--app-muted);
      font-size: 13px;
      font-weight: 400;
    }

    button {
      display: flex;
      gap: 12px;
      align-items: center;
      width: 100%;
      min-height: 48px;
      padding: 0;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      text-align: start;
    }

    button + button {
      border-top: 1px solid var(--app-line);
    }

    ion-icon {
      flex: none;
      color: var(--ion-color-primary);
      font-size: 20px;
    }

    span {
      flex: 1;
      min-width: 0;
      overflow-wrap: anywhere;
    }

    strong {
      font-variant-numeric: tabular-nums;
    }

    button:disabled {
      color: var(--app-muted);

      ion-icon {
        color: inherit;
      }

      ion-icon:last-child {
        visibility: hidden;
      }
    }
  `,
})
export class RecordActions {
  /**
   * Labels must differ within the list, because the template tracks the buttons by them. Pass a
   * new array to change the buttons: a signal input does not notice an array changed in place.
   */
  readonly actions = input.required<readonly RecordAction[]>();

  /**
   * Templates reach only members of their class, so the imported function needs this field.
   */
  protected readonly showMoney = showMoney;
}

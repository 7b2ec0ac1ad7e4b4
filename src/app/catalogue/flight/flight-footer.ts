/*
 * Shows a price with its message next to a button, and leaves every decision to the parent. The
 * reply comes in through one input and the button's state through another; a click goes out as an
 * event without data. Nothing is stored or requested here, so a new reply object from the parent
 * is what changes the text.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonFooter } from '@ionic/angular/ion-footer';
import { TranslatePipe } from '@ngx-translate/core';
import { showMoney } from '../../core/language/show-money';
import { FlightPriceReply } from './flight-price';

/** The price of the chosen flights, and the button that buys them. */
@Component({
  selector: 'app-flight-footer',
  imports: [IonButton, IonFooter, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let amount = price().price;
    <ion-footer class="ion-no-border">
      <p aria-live="polite">
        <strong>{{ amount ? showMoney(amount) : '--' }}</strong>
        <small>{{ price().msg }}</small>
      </p>
      <ion-button [disabled]="disabled()" (click)="buy.emit()">{{ 'COMUN_BUY' | translate }}</ion-button>
    </ion-footer>
  `,
  styles: `
    :host {
      display: contents;
    }

    ion-footer {
      display: flex;
      align-items: center;
      gap: 12px;
      padding: 6px 16px;
      border-top: 1px solid var(--app-line);
      background: var(--ion-toolbar-background);
    }

    p {
      display: grid;
      flex: 1;
      min-width: 0;
      margin: 0;
      overflow-wrap: anywhere;
    }

    strong {
      font-size: 1.125rem;
      font-variant-numeric: tabular-nums;
    }

    /* Reserves the line while the text is empty. */
    small {
      min-height: 1.4em;
      color: var(--app-muted);
    }

    ion-button {
      flex: none;
      min-width: 40%;
      min-height: 48px;
    }
  `,
})
export class FlightFooter {
  /**
   * A missing price and a price of 0 both show "--", because the template tests whether the amount
   * is truthy.
   */
  readonly price = input.required<FlightPriceReply>();
  readonly disabled = input(false);
  readonly buy = output<void>();
  /**
   * Templates reach only members of the class, so the imported function needs this field.
   */
  protected readonly showMoney = showMoney;
}

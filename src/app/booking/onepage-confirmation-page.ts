/*
 * Shows the order that the checkout passed along when it opened this page, and completes it with
 * data from the server. The order itself is available at once, while its number and further texts
 * about the payment are requested in the constructor and appear when they arrive, since the rows
 * are computed from signals. The two requests are independent, so one can fail without affecting
 * the other. If there is no order to show, entering the page leads on to the checkout instead.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import {
  ConfirmationState,
  ConfirmedOrder,
  firstOf,
  OnepageDataService,
} from '../catalogue/checkout/onepage-data-service';
import { hasText } from '../core/html/has-text';
import { showNumber } from '../core/language/show-number';
import { AccountTabState } from '../core/navigation/navigation-states';
import { injectOpeningState } from '../core/navigation/opening-state';
import { keepAsking } from '../core/server/wait-to-retry';
import { BackBtnComponent } from '../shared/headers/back-btn-component';
import { RecordRow, RecordRows } from '../shared/records/record-rows';
import { OutsideHtml } from '../shared/texts/outside-html';
import { amountRows } from './amount-rows';

/** Confirms a paid order, with its details and a link to the user's trips. */
@Component({
  selector: 'app-onepage-confirmation',
  imports: [
    BackBtnComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    OutsideHtml,
    RecordRows,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './onepage-confirmation-page.html',
  styleUrls: ['./booking.css', './onepage-confirmation-page.css'],
})
export class OnepageConfirmationPage {
  private readonly GetDataOnepage = inject(OnepageDataService);
  private readonly navController = inject(NavController);
  /**
   * Missing if the page was opened without a state, so each use below has to allow for that.
   */
  private readonly state = injectOpeningState<ConfirmationState>();

  protected readonly order = signal(firstOf(this.state?.data.order));
  private readonly number = signal<string | undefined>(undefined);
  /** HTML about the payment method. */
  protected readonly messages = signal([this.state?.acquirer.pre_msg].filter(hasText));

  /**
   * Computed again when the number arrives. Until then its row has an undefined value, while the
   * other rows are already complete.
   */
  protected readonly details = computed((): RecordRow[] => {
    const order = this.order();
    if (!order) return [];
    const { product_id, cart_quantity } = order;
    return [
      { label: 'ONEPAGE_CONFIRMATION_LABEL_NUMBER', value: this.number() },
      { label: 'SALE_VIEW_LABEL_ORDENLINE_NAME', value: product_id && product_id[1] },
      { label: 'SALE_VIEW_LABEL_ORDENLINE_QTY', value: cart_quantity ? String(cart_quantity) : false },
      { label: 'SALE_VIEW_LABEL_ORDENLINE_PRICEUNIT', value: getUnitPrice(order) },
      ...amountRows(order),
    ];
  });
  /**
   * The last of the amount rows is repeated beside the payment method. Without any amount rows,
   * `at(-1)` gives undefined and only the method remains.
   */
  protected readonly payment = computed((): RecordRow[] => {
    const acquirer = this.order()?.payment_acquirer_id;
    const total = amountRows(this.order()).at(-1);
    return [{ label: 'ONEPAGE_PAYMENT_LABEL_PAYMENT', value: acquirer && acquirer[1] }, ...(total ? [total] : [])];
  });

  constructor() {
    if (!this.state) return;
    const { order, acquirer } = this.state;
    // The payment has succeeded, so an error message about these details would only alarm the user.
    const { GetDataOnepage } = this;
    // A failure is only logged, and the number stays undefined.
    keepAsking(() => GetDataOnepage.getOrderNumber(order)).then((number) => this.number.set(number), console.error);
    // The opening state may already have supplied one of these texts, and the set keeps it from
    // appearing twice: known [A] and loaded [A, B] give [A, B], in that order.
    keepAsking(() => GetDataOnepage.getPaymentTexts(acquirer.id)).then(
      (texts) => this.messages.update((known) => [...new Set([...known, ...texts])]),
      console.error,
    );
  }

  /** Without an order, for example after a reload, opens the checkout, which shows the state of the last order. */
  ionViewWillEnter(): void {
    // Replaces the URL, so that going back doesn't return to a confirmation with nothing to
    // confirm.
    if (!this.order()) void this.navController.navigateForward('/app/onepage', { replaceUrl: true });
  }

  protected onclick_MyAccount(): void {
    const state: AccountTabState = { tabs: 'trips' };
    void this.navController.navigateForward('/app/myaccount/myaccount', { state });
  }
}

/** A number without currency, rounded to two decimals when it is divided by a quantity. */
function getUnitPrice({ amount_untaxed, cart_quantity }: ConfirmedOrder): string | false {
  // An amount of 0 or false gives no price. Otherwise 100 for 3 pieces gives 33.33, while a
  // quantity of 1 or less shows the amount undivided, which also rules out a division by zero.
  if (!amount_untaxed) return false;
  return cart_quantity > 1 ? (amount_untaxed / cart_quantity).toFixed(2) : showNumber(Number(amount_untaxed));
}

import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { timeLimit } from '../../core/async/with-timeout';
import { DialogService } from '../../core/dialogs/dialog-service';
import { LoadingService } from '../../core/dialogs/loading-service';
import { UserText } from '../../core/dialogs/user-text';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { OdooService } from '../../core/server/odoo-service';
import { toList } from '../../core/server/read-answer';
import { ServerFault } from '../../core/server/records';
import {
  getServerText,
  isAnswered,
  isRefusal,
  isUnreadable,
  unlessRefused,
  unreadable,
} from '../../core/server/server-error';
import { LocalConfigService } from '../../core/settings/local-config-service';
import {
  CartOrder,
  firstOf,
  OnepageCheckoutData,
  OnepageConfirmationData,
  OnepageDataService,
} from './onepage-data-service';
import { OrderNoteService } from './order-note-service';

/*
 * When a payment gets no response, `leaveOpen` warns the user that the order may be paid. It stays in the cart until the
 * server is asked to confirm it: the user could pay twice, or lose it to the next reservation. So the phone stores the
 * state of the last payment:
 *
 * | State | Its order                                 | When the user pays or reserves again                               |
 * | ----- | ----------------------------------------- | ------------------------------------------------------------------ |
 * | none  | is unknown, or another one is in the cart | nothing to check                                                   |
 * | open  | is in the cart, and may be paid           | `settle` the payment; if it stays open, ask the user               |
 * | gone  | has left the cart, which is empty since   | nothing, unless it has returned; if it was paid, the trips show it |
 *
 * `settle` asks the server to confirm the order of an open payment, then looks whether it has left the cart. The app also
 * does this when the user opens the checkout or the trips.
 *
 * Where a comment says what "some servers" do, it isn't known yet whether the business's server does so: see
 * `demo/odoo.md`.
 */
interface Payment {
  /** The id of the order. */
  id: number;
  isOpen: boolean;
}

const none: Payment = { id: 0, isOpen: false };
const open = (id: number): Payment => ({ id, isOpen: true });
const gone = (id: number): Payment => ({ id, isOpen: false });

/** Pays for the order in the cart. The public methods are in the order of a booking. */
@Injectable({ providedIn: 'root' })
export class PaymentService {
  private readonly odoo = inject(OdooService);
  private readonly GetDataOnepage = inject(OnepageDataService);
  private readonly notes = inject(OrderNoteService);
  private readonly localConfig = inject(LocalConfigService);
  private readonly translate = inject(TranslateService);
  private readonly loading = inject(LoadingService);
  private readonly dialogs = inject(DialogService);
  private readonly nav = inject(NavigationHistoryService);

  private settling?: Promise<unknown>;
  /** Counts the payments whose order has left the cart since the app was started. */
  confirmed = 0;

  /** Stored for each user, since the app may be closed while it pays. */
  private get lastPayment(): Payment {
    return this.localConfig.getObject(keyOf(this.odoo.getContext().uid)) ?? none;
  }

  private set lastPayment(payment: Payment) {
    this.localConfig.setObject(keyOf(this.odoo.getContext().uid), payment);
  }

  get isOpen(): boolean {
    return this.lastPayment.isOpen;
  }

  get isGone(): boolean {
    return this.lastPayment.id > 0 && !this.isOpen;
  }

  /**
   * Call before a reservation or payment. Settles an open payment; if it stays open, asks whether to go on. "settled"
   * means that its order has left the cart, as the user has been told.
   */
  async mayGoOn(): Promise<'yes' | 'no' | 'settled'> {
    if (!this.isOpen) return 'yes';
    // After a refusal, the payment stays open. Without a response, the user sees an error instead of the question.
    const settle = () => this.settle().catch((error) => isAnswered(error) || Promise.reject(error));
    const response = await this.nav.whileHere(async () => {
      const response = await this.loading.during(settle, { backdropDismiss: false });
      if (!this.isOpen) await this.showOrderGone();
      return response;
    });
    const ask = () => this.dialogs.confirm('ONEPAGE_PAYMENT_AGAIN_TITLE', 'ONEPAGE_PAYMENT_AGAIN');
    if (response && this.isOpen && (await ask())) return 'yes';
    return this.isOpen ? 'no' : 'settled';
  }

  /** Call before a reservation, which some servers add to what is in the cart. */
  async emptyCart(): Promise<void> {
    // `mayGoOn` has asked about an open payment, but its order may also have returned to the cart since.
    const hasAgreed = this.isOpen;
    let cart = await (hasAgreed ? unlessRefused(this.getOwnCart()) : this.getOwnCart(true));
    if (this.isOpen) {
      // Rejects without a response: the server may still confirm the order, with everything that is in it by then.
      await unlessRefused(this.confirm());
      cart = await this.getCart(true);
      if (this.isOpen && !hasAgreed) throw new UserText('ONEPAGE_PAYMENT_AGAIN');
    }
    for (const line of firstOf(cart?.website_sale_order)?.website_order_line || []) {
      // Some servers can't remove lines. The checkout names those that stay.
      await unlessRefused(this.GetDataOnepage.removeLine(line));
    }
  }

  /** Reads the cart, and from it the state of the last payment. */
  async getCart(isProbablyEmpty = false): Promise<OnepageCheckoutData> {
    const cart = await this.GetDataOnepage.getOnepagePayment(isProbablyEmpty);
    const { id, isOpen: wasOpen } = this.lastPayment;
    if (!id) return cart;
    // An order may return to the cart: a server in trouble may have called the cart empty.
    this.lastPayment = isIn(cart, id) ? open(id) : firstOf(cart.website_sale_order) ? none : gone(id);
    if (wasOpen && !this.isOpen) {
      this.confirmed++;
      this.notes.send(id).catch(console.error);
    }
    return cart;
  }

  /** Reads the cart. If a payment is open, lets the server confirm the order and reads the cart again. */
  async settle(): Promise<OnepageCheckoutData> {
    // Some servers refuse to read an empty cart.
    const cart = await (this.isOpen ? unlessRefused(this.getOwnCart()) : this.getOwnCart());
    if (cart && !this.isOpen) return cart;
    // At most 10 seconds, because the user waits. After a failure, the cart shows whether the order is confirmed.
    const isProbablyEmpty = await this.confirm(10_000).then(() => true, isUnreadable);
    return this.getCart(isProbablyEmpty);
  }

  /** Resolves with the confirmed order. If the cart has changed, pays nothing and resolves with the new cart. */
  async pay(order: CartOrder, acquirer: number): Promise<OnepageConfirmationData | OnepageCheckoutData> {
    const isOther = (cart: OnepageCheckoutData) => contentOf(firstOf(cart.website_sale_order)) !== contentOf(order);
    const { isOpen } = this;
    const cart = await this.getOwnCart();
    // The payment is open again if its order has returned to the cart. The user must be asked before paying once more.
    if (isOther(cart) || this.isOpen !== isOpen) return cart;
    const form = readPaymentForm(await this.GetDataOnepage.setOnepagePaymentPay(acquirer, { tx_type: 'form' }));
    // Without a reference, the form leads to the acquirer's own website, such as PayPal's.
    if (!form['reference']) throw new UserText('ONEPAGE_PAYMENT_UNSUPPORTED');
    // The form pays for whatever is in the cart, which the user may have changed meanwhile on another device.
    const cartNow = await this.getCart();
    if (isOther(cartNow)) return cartNow;
    await this.send(order.id, form);
    return this.getConfirmation(order.id);
  }

  /**
   * Call before the user's trips are read: a paid order is missing there until the server has confirmed it. Resolves with
   * true if the order of an open payment has left the cart.
   */
  async settleIfOpen(): Promise<boolean> {
    if (!this.isOpen) return false;
    // Simultaneous calls share one request.
    this.settling ??= this.settle().catch(console.error);
    await Promise.race([this.settling, timeLimit(10_000)]);
    // After a sign-out, `settle` never ends.
    this.settling = undefined;
    return !this.isOpen;
  }

  /** Says that the order has left the cart. It may be paid, or lost with the session. */
  showOrderGone(): Promise<void> {
    return this.loading.showText(this.translate.instant('ONEPAGE_PAYMENT_GONE'));
  }

  /** Renews an expired session before it reads the cart, which would be empty for a guest. */
  private async getOwnCart(isProbablyEmpty = false): Promise<OnepageCheckoutData> {
    await this.odoo.checkSession();
    return this.getCart(isProbablyEmpty);
  }

  /** Sends the payment, which stays open unless the server clearly refuses it. */
  private async send(id: number, form: Record<string, string>): Promise<void> {
    const before = this.lastPayment;
    this.lastPayment = open(id);
    try {
      await this.odoo.sendRequestNormal('/app/payment/transfer/feedback', form, { page: true });
    } catch (error) {
      if (!isRefusal(error)) throw this.leaveOpen(id, error);
      // A refused payment has no effect, but an earlier one may still be open.
      this.lastPayment = before;
      throw error;
    }
  }

  private async getConfirmation(id: number): Promise<OnepageConfirmationData> {
    try {
      // Some servers respond with a page or with nothing. The order is confirmed if it has left the cart.
      await this.confirm().catch(async (error) => {
        const cart = await this.GetDataOnepage.getOnepagePayment(isUnreadable(error)).catch(() => undefined);
        if (!cart || isIn(cart, id)) throw error;
      });
      const confirmation = await this.GetDataOnepage.setOnepagePaymentConfirmation();
      const confirmed = firstOf(confirmation.order);
      if (!confirmed || (confirmed.id ?? id) !== id) throw new Error('Another order is confirmed.');
      this.lastPayment = gone(id);
      this.confirmed++;
      this.notes.send(id).catch(() => this.loading.showError(this.translate.instant('ONEPAGE_PAYMENT_NOTE_FAILED')));
      return confirmation;
    } catch (error) {
      throw this.leaveOpen(id, error);
    }
  }

  /** Asks the server to confirm the order in the cart. Rejects a page, `false` and `{}`, which leave the result open. */
  private async confirm(timeout?: number): Promise<void> {
    const answer = await this.odoo.sendRequestGetNormal('/app/shop/payment/validate', false, timeout);
    if (answer !== true && !Object.keys(Object(answer)).length) throw unreadable('result');
  }

  /** Returns a warning that the order may be paid. Sends the note, as the user may never return to the checkout. */
  private leaveOpen(order: number, error: unknown): UserText {
    this.notes.send(order).catch(console.error);
    const reason = getServerText((error as { fullTrace?: ServerFault }).fullTrace);
    return new UserText(this.translate.instant('ONEPAGE_PAYMENT_UNSURE') + (reason ? ` (${reason})` : ''));
  }
}

const keyOf = (uid = 0) => `objectsentorder${uid}`;

const isIn = ({ website_sale_order }: OnepageCheckoutData, order: number) =>
  toList<CartOrder>(website_sale_order).some(({ id }) => id === order);

/** What the user agrees to by paying: the names of fields of the order, its lines, their products and rooms. */
const contentFields = [
  ...['id', 'amount_total', 'website_order_line', 'product_id', 'product_tmpl_id', 'req_date', 'end_date'],
  ...['adult_count', 'child_count', 'baby_count', 'reservation_accommodation_ids'],
  ...['name', 'adults', 'children', 'babies'],
];

const contentOf = (order?: CartOrder) => JSON.stringify(order, contentFields);

/** The fields that the acquirer's form would submit. */
function readPaymentForm(html: string): Record<string, string> {
  const form = new DOMParser().parseFromString(html, 'text/html').querySelector('form');
  if (!form) throw new Error('No payment form.');
  const data = new FormData(form);
  const names = ['csrf_token', 'return_url', 'reference', 'amount', 'currency'].filter((name) => data.has(name));
  return Object.fromEntries(names.map((name) => [name, String(data.get(name))]));
}

import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { DialogService } from '../../core/dialogs/dialog-service';
import { LoadingService } from '../../core/dialogs/loading-service';
import { UserText } from '../../core/dialogs/user-text';
import { timeLimit } from '../../core/lists/with-timeout';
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

/** The order whose payment was sent last. The id is 0 if there is none, or once the cart contains another order. */
interface SentOrder {
  id: number;
  /** Whether it is still unknown if the payment has succeeded. */
  isOpen: boolean;
}

/** Pays for the order in the cart. While the result of a payment is open, asks before another one starts. */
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

  /** Stored on the phone for each user, since the app may be closed while it pays. */
  private get sent(): SentOrder {
    return this.localConfig.getObject(keyOf(this.odoo.getContext().uid)) ?? { id: 0, isOpen: false };
  }

  private set sent(order: SentOrder) {
    this.localConfig.setObject(keyOf(this.odoo.getContext().uid), order);
  }

  /** Whether the last payment is open: the order may already be paid. */
  get isOpen(): boolean {
    return this.sent.isOpen;
  }

  /** Whether the order of the last payment has left the cart, and the cart has been empty since. */
  get isGone(): boolean {
    const { id, isOpen } = this.sent;
    return id > 0 && !isOpen;
  }

  /** Resolves with the confirmed order. If the cart has changed, pays nothing and resolves with the new cart. */
  async pay(order: CartOrder, acquirer: number): Promise<OnepageConfirmationData | OnepageCheckoutData> {
    const isOther = (cart: OnepageCheckoutData) => contentOf(firstOf(cart.website_sale_order)) !== contentOf(order);
    const { isOpen } = this;
    const cart = await this.readOwnCart();
    // The payment is open again if its order has returned to the cart. The user must be asked before paying once more.
    if (isOther(cart) || this.isOpen !== isOpen) return cart;
    const form = readPaymentForm(await this.GetDataOnepage.setOnepagePaymentPay(acquirer, { tx_type: 'form' }));
    // Without a reference, the form leads to the acquirer's own website, such as PayPal's.
    if (!form['reference']) throw new UserText('ONEPAGE_PAYMENT_UNSUPPORTED');
    // The form pays for whatever is in the cart, which the user may have changed meanwhile on another device.
    const cartNow = await this.readCart();
    if (isOther(cartNow)) return cartNow;
    await this.send(order, form);
    return this.confirm(order);
  }

  /** Whether the user may pay or reserve something. Checks an open payment first; if it stays open, asks the user. */
  async mayGoOn(): Promise<boolean> {
    if (!this.isOpen) return true;
    const isChecked = await this.nav.whileHere(async () => {
      const isChecked = await this.loading.during(() => this.check(), { backdropDismiss: false });
      if (!this.isOpen) await this.showOrderGone();
      return isChecked;
    });
    if (!isChecked || !this.isOpen) return false;
    return this.dialogs.confirm('ONEPAGE_PAYMENT_AGAIN_TITLE', 'ONEPAGE_PAYMENT_AGAIN');
  }

  /**
   * Call before a reservation, which some servers add to what is in the cart. The user may have paid for that order on
   * another phone, which got no response: it would be lost unless the server confirms it first.
   */
  async emptyCart(): Promise<void> {
    // With an expired session, the server would look at the cart of a guest.
    await this.odoo.checkSession();
    const cart = await this.GetDataOnepage.getOnepagePayment(true);
    const order = firstOf(cart.website_sale_order);
    // The server would also confirm an order that costs nothing, to which the user has not agreed.
    if (order?.amount_total) {
      const check = this.validate().then(
        () => true,
        (error) => isUnreadable(error) || Promise.reject(error),
      );
      // The order may be paid. `isOpen` means that the user has agreed to lose it.
      if (!(await unlessRefused(check, false)) && !this.isOpen) return;
    }
    for (const line of order?.website_order_line || []) {
      // Some servers can't remove lines. The checkout names those that stay.
      await this.GetDataOnepage.removeLine(line, 10_000).catch(() => undefined);
    }
  }

  /**
   * Call before the user's trips are read: a paid order is missing there until the server has confirmed it. Resolves with
   * true if the order of an open payment has left the cart.
   */
  async settleIfOpen(): Promise<boolean> {
    if (!this.isOpen) return false;
    // Simultaneous calls share one check.
    this.settling ??= this.settle().catch(console.error);
    await Promise.race([this.settling, timeLimit(10_000)]);
    // After a sign-out, the check never ends.
    this.settling = undefined;
    return !this.isOpen;
  }

  /** Says that the order has left the cart. It may be paid, or lost with the session. */
  showOrderGone(): Promise<void> {
    return this.loading.showText(this.translate.instant('ONEPAGE_PAYMENT_GONE'));
  }

  /** Checks an open payment. If the server refuses that, the payment stays open. Rejects without a response. */
  private async check(): Promise<true> {
    await this.settle().catch((error) => {
      if (!isAnswered(error)) throw error;
    });
    return true;
  }

  /** Reads the cart. If a payment is open, first asks the server to confirm the order, which fails if it isn't paid. */
  async settle(): Promise<OnepageCheckoutData> {
    const { isOpen } = this;
    const reading = this.readOwnCart();
    // Some servers refuse to read an empty cart. `validate` then shows whether the order is confirmed.
    const cart = await (isOpen ? unlessRefused(reading) : reading);
    if (cart && !this.isOpen) return cart;
    // At most 10 seconds, because the user waits. After a failure, the cart shows whether the order is confirmed.
    const isProbablyConfirmed = await this.validate(10_000).then(() => true, isUnreadable);
    return this.readCart(isProbablyConfirmed);
  }

  /** Reads the cart. The last payment is open as long as its order is in the cart. */
  async readCart(isProbablyEmpty = false): Promise<OnepageCheckoutData> {
    const cart = await this.GetDataOnepage.getOnepagePayment(isProbablyEmpty);
    const { id, isOpen: wasOpen } = this.sent;
    if (!id) return cart;
    // An order may return to the cart: a server in trouble may have called the cart empty.
    const isOpen = isIn(cart, id);
    this.sent = { id: isOpen || !firstOf(cart.website_sale_order) ? id : 0, isOpen };
    if (wasOpen && !isOpen) {
      this.confirmed++;
      this.notes.send(id).catch(console.error);
    }
    return cart;
  }

  /** Renews an expired session before it reads the cart, which would be empty for a guest. */
  private async readOwnCart(): Promise<OnepageCheckoutData> {
    await this.odoo.checkSession();
    return this.readCart();
  }

  private async send({ id }: CartOrder, form: Record<string, string>): Promise<void> {
    const before = this.sent;
    this.sent = { id, isOpen: true };
    try {
      await this.odoo.sendRequestNormal('/app/payment/transfer/feedback', form, { page: true });
    } catch (error) {
      if (!isRefusal(error)) throw this.leaveOpen(id, error);
      // A refused payment has no effect, but an earlier one may still be open.
      this.sent = before;
      throw error;
    }
  }

  private async confirm({ id }: CartOrder): Promise<OnepageConfirmationData> {
    try {
      // Some servers respond with a page or with nothing. The order is confirmed if it has left the cart.
      await this.validate().catch(async (error) => {
        const cart = await this.GetDataOnepage.getOnepagePayment(isUnreadable(error)).catch(() => undefined);
        if (!cart || isIn(cart, id)) throw error;
      });
      const confirmation = await this.GetDataOnepage.setOnepagePaymentConfirmation();
      const confirmed = firstOf(confirmation.order);
      if (!confirmed || (confirmed.id ?? id) !== id) throw new Error('Another order is confirmed.');
      this.sent = { id, isOpen: false };
      this.confirmed++;
      this.notes.send(id).catch(() => this.loading.showError(this.translate.instant('ONEPAGE_PAYMENT_NOTE_FAILED')));
      return confirmation;
    } catch (error) {
      throw this.leaveOpen(id, error);
    }
  }

  /** Asks the server to confirm the order in the cart. Rejects a page, `false` and `{}`, which leave the result open. */
  private async validate(timeout?: number): Promise<void> {
    const answer = await this.odoo.sendRequestGetNormal(validateRoute, false, timeout);
    if (answer !== true && !Object.keys(Object(answer)).length) throw unreadable('result');
  }

  /**
   * Returns a warning that the order may be paid: a user who believes that the payment failed would pay twice. Also sends
   * the note, because the user may never return to the checkout.
   */
  private leaveOpen(order: number, error: unknown): UserText {
    this.notes.send(order).catch(console.error);
    const reason = getServerText((error as { fullTrace?: ServerFault }).fullTrace);
    return new UserText(this.translate.instant('ONEPAGE_PAYMENT_UNSURE') + (reason ? ` (${reason})` : ''));
  }
}

const validateRoute = '/app/shop/payment/validate';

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

import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { DialogService } from '../../core/dialogs/dialog-service';
import { LoadingService } from '../../core/dialogs/loading-service';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { OdooService } from '../../core/server/odoo-service';
import { toList } from '../../core/server/read-answer';
import { ServerFault } from '../../core/server/records';
import { isRefusal } from '../../core/server/server-error';
import { LocalConfigService } from '../../core/settings/local-config-service';
import {
  BookedLine,
  CartOrder,
  firstOf,
  OnepageCheckoutData,
  OnepageConfirmationData,
  OnepageDataService,
} from './onepage-data-service';
import { OrderNoteService } from './order-note-service';

/** The order whose payment was sent last. Its id is 0 when there is none, or when the cart holds another order since. */
interface SentOrder {
  id: number;
  /** Whether the server has yet to tell what became of the payment. */
  isOpen: boolean;
}

/** Pays for the order in the cart. While a payment is open, the user is asked before anything else is paid or reserved. */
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

  /** Stored on the phone for each user, since the app may be closed while it pays. */
  private get sent(): SentOrder {
    return this.localConfig.getObject(keyOf(this.odoo.getContext().uid)) ?? { id: 0, isOpen: false };
  }

  private set sent(order: SentOrder) {
    this.localConfig.setObject(keyOf(this.odoo.getContext().uid), order);
  }

  /** Whether the order sent last may be paid already. */
  get isOpen(): boolean {
    return this.sent.isOpen;
  }

  /** Whether the order sent last has left the cart, and the cart has been empty since. */
  get isGone(): boolean {
    const { id, isOpen } = this.sent;
    return id > 0 && !isOpen;
  }

  /** Answers the confirmed order; or the cart, if that holds something else by now: then nothing is paid. */
  async pay(order: CartOrder, acquirer: number): Promise<OnepageConfirmationData | OnepageCheckoutData> {
    const isOther = (cart: OnepageCheckoutData) => contentOf(firstOf(cart.website_sale_order)) !== contentOf(order);
    const cart = await this.readOwnCart();
    if (isOther(cart)) return cart;
    const form = readPaymentForm(await this.GetDataOnepage.setOnepagePaymentPay(acquirer, { tx_type: 'form' }));
    // The form is for whatever is in the cart, which another phone may have filled meanwhile.
    const cartNow = await this.readCart();
    if (isOther(cartNow)) return cartNow;
    await this.send(order, form);
    return this.confirm(order);
  }

  /** Whether something else may be paid or reserved. While a payment is open, the user decides, or hears of its end. */
  async mayGoOn(): Promise<boolean> {
    if (!this.isOpen) return true;
    const cart = await this.nav.whileHere(async () => {
      const cart = await this.loading.during(() => this.settle(), { backdropDismiss: false });
      if (!this.isOpen) await this.tellGone();
      return cart;
    });
    if (!cart || !this.isOpen) return false;
    return this.dialogs.confirm('ONEPAGE_PAYMENT_AGAIN_TITLE', 'ONEPAGE_PAYMENT_AGAIN');
  }

  /** An order that has left the cart may be paid, or lost with the session. */
  tellGone(): Promise<void> {
    return this.loading.showText(this.translate.instant('ONEPAGE_PAYMENT_GONE'));
  }

  /** Reads the cart. If a payment is open, asks the server first to close its order, which needs the payment. */
  async settle(): Promise<OnepageCheckoutData> {
    const cart = await this.readOwnCart();
    if (!this.isOpen) return cart;
    // The user waits for this no longer than 10 seconds: the cart tells what became of the payment, not the answer.
    const answer = this.validate().catch(() => undefined);
    await Promise.race([answer, new Promise((resolve) => setTimeout(resolve, 10_000))]);
    return this.readCart();
  }

  /** Reads the cart, and notices when the order sent last has left it. */
  async readCart(): Promise<OnepageCheckoutData> {
    const cart = await this.GetDataOnepage.getOnepagePayment();
    const { id, isOpen } = this.sent;
    if (!id || isIn(cart, id)) return cart;
    this.sent = { id: firstOf(cart.website_sale_order) ? 0 : id, isOpen: false };
    if (isOpen) this.notes.send(id).catch(console.error);
    return cart;
  }

  /** Renews a session that has ended before it reads the cart: to a guest every cart is empty. */
  private async readOwnCart(): Promise<OnepageCheckoutData> {
    await this.odoo.getSessionInfo();
    return this.readCart();
  }

  private async send({ id }: CartOrder, form: Record<string, string>): Promise<void> {
    const before = this.sent;
    this.sent = { id, isOpen: true };
    try {
      await this.odoo.sendRequestNormal('/app/payment/transfer/feedback', form, { page: true });
    } catch (error) {
      if (!isRefusal(error)) throw this.warn(error);
      // What is refused is not paid. That tells nothing of a payment before this one.
      this.sent = before;
      throw error;
    }
  }

  private async confirm({ id }: CartOrder): Promise<OnepageConfirmationData> {
    try {
      // Some servers answer with a page. What counts is whether the order has left the cart.
      await this.validate().catch(async (error) => {
        const cart = await this.GetDataOnepage.getOnepagePayment().catch(() => undefined);
        if (!cart || isIn(cart, id)) throw error;
      });
      const confirmation = await this.GetDataOnepage.setOnepagePaymentConfirmation();
      const confirmed = firstOf(confirmation.order);
      if (!confirmed || (confirmed.id ?? id) !== id) throw new Error('Another order is confirmed.');
      this.sent = { id, isOpen: false };
      this.notes.send(id).catch(() => this.loading.showError(this.translate.instant('ONEPAGE_PAYMENT_NOTE_FAILED')));
      return confirmation;
    } catch (error) {
      throw this.warn(error);
    }
  }

  private validate(): Promise<unknown> {
    return this.odoo.sendRequestGetNormal('/app/shop/payment/validate');
  }

  /** Whoever believes that nothing was paid reserves once more, and pays twice. */
  private warn(error: unknown): string {
    const reason = (error as { fullTrace?: ServerFault }).fullTrace?.data?.message;
    return this.translate.instant('ONEPAGE_PAYMENT_UNSURE') + (reason ? ` (${reason})` : '');
  }
}

const keyOf = (uid = 0) => `objectsentorder${uid}`;

const isIn = ({ website_sale_order }: OnepageCheckoutData, order: number) =>
  toList<CartOrder>(website_sale_order).some(({ id }) => id === order);

/** What somebody agrees to who pays for an order. */
function contentOf(order?: CartOrder): string {
  const { product_tmpl_id, req_date, end_date }: Partial<BookedLine> = firstOf(order?.website_order_line) ?? {};
  return JSON.stringify([order?.id, order?.amount_total, product_tmpl_id, req_date, end_date]);
}

/** What the acquirer's form would send. */
function readPaymentForm(html: string): Record<string, string> {
  const form = new DOMParser().parseFromString(html, 'text/html').querySelector('form');
  const data = new FormData(form ?? undefined);
  const names = ['csrf_token', 'return_url', 'reference', 'amount', 'currency'].filter((name) => data.has(name));
  if (!data.get('reference')) throw new Error('No payment form.');
  return Object.fromEntries(names.map((name) => [name, String(data.get(name))]));
}

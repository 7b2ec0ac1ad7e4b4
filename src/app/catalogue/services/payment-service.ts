import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { DialogService } from '../../core/dialogs/dialog-service';
import { LoadingService } from '../../core/dialogs/loading-service';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { inTime } from '../../core/server/in-time';
import { OdooService } from '../../core/server/odoo-service';
import { toList } from '../../core/server/read-answer';
import { ServerError, ServerFault } from '../../core/server/records';
import { isRefusal } from '../../core/server/server-error';
import { waitToRetry } from '../../core/server/wait-to-retry';
import { LocalConfigService } from '../../core/settings/local-config-service';
import {
  BookedLine,
  CartOrder,
  firstOf,
  OnepageCheckoutData,
  OnepageConfirmationData,
  OnepageDataService,
} from './onepage-data-service';

/** The order that a user has in the checkout, or had there last. */
interface KeptOrder {
  id: number;
  /** The offer that it reserves. */
  template?: number;
  /** What the user wishes for it. */
  note: string;
  /**
   * Open from the moment when a payment is sent off until the server has told what became of it; gone once the order has
   * left the cart.
   */
  state: 'unpaid' | 'open' | 'gone';
}

/** Pays for the order in the cart. Where nobody knows what became of a payment, there is no other one unasked. */
@Injectable({ providedIn: 'root' })
export class PaymentService {
  private readonly odoo = inject(OdooService);
  private readonly GetDataOnepage = inject(OnepageDataService);
  private readonly localConfig = inject(LocalConfigService);
  private readonly translate = inject(TranslateService);
  private readonly loading = inject(LoadingService);
  private readonly dialogs = inject(DialogService);
  private readonly nav = inject(NavigationHistoryService);

  constructor() {
    this.adoptOlder();
  }

  /** Kept on the phone, since the app may be closed while it pays, and apart for each user. */
  private get kept(): KeptOrder | null {
    return this.localConfig.getObject(keyOf(this.odoo.getContext().uid));
  }

  private set kept(order: KeptOrder) {
    this.localConfig.setObject(keyOf(this.odoo.getContext().uid), order);
  }

  /** Whether the order may be paid already. */
  get isOpen(): boolean {
    return this.kept?.state === 'open';
  }

  /** Whether the order that was paid for has left the cart. */
  get isGone(): boolean {
    return this.kept?.state === 'gone';
  }

  /** The order in the cart comes to the checkout. Whoever has chosen the same offer anew finds the note again. */
  begin({ id, website_order_line }: CartOrder): KeptOrder {
    const { kept } = this;
    const { product_tmpl_id }: Partial<BookedLine> = firstOf(website_order_line) ?? {};
    const template = product_tmpl_id ? product_tmpl_id[0] : undefined;
    const note = kept && (kept.template ?? template) === template ? kept.note : '';
    const isSame = kept?.id === id;
    // The other one has left the cart.
    if (!isSame) this.end().catch(console.error);
    return (this.kept = { id, template, note, state: isSame ? kept.state : 'unpaid' });
  }

  keepNote(note: string): void {
    if (this.kept) this.kept = { ...this.kept, note };
  }

  /** Whether something may be paid or reserved, as far as an open payment goes. Tells what became of that, or asks. */
  async mayGoOn(): Promise<boolean> {
    if (!this.isOpen) return true;
    const cart = await this.nav.whileHere(async () => {
      const cart = await this.loading.during(() => this.settle(), { backdropDismiss: false });
      if (this.isGone) await this.tellGone();
      return cart;
    });
    if (!cart || this.isGone) return false;
    return this.dialogs.confirm('ONEPAGE_PAYMENT_AGAIN_TITLE', 'ONEPAGE_PAYMENT_AGAIN');
  }

  /** What has left the cart may be paid, or lost with the session. */
  tellGone(): Promise<void> {
    return this.loading.showText(this.translate.instant('ONEPAGE_PAYMENT_GONE'));
  }

  /** Reads the cart. Has the server close an order in it before whose payment is open, if it has got that. */
  async settle(): Promise<OnepageCheckoutData> {
    const cart = await this.readCart();
    if (!this.isOpen) return cart;
    // Whatever it answers, if it does, the cart tells.
    await inTime(this.validate(), 10_000).catch(() => undefined);
    return this.readCart();
  }

  /** Answers the confirmed order; or the cart, if that holds something else by now: then nothing is paid. */
  async pay(order: CartOrder, acquirer: number): Promise<OnepageConfirmationData | OnepageCheckoutData> {
    const isOther = (cart: OnepageCheckoutData) => contentOf(firstOf(cart.website_sale_order)) !== contentOf(order);
    const cart = await this.readCart();
    if (isOther(cart)) return cart;
    const form = readPaymentForm(await this.GetDataOnepage.setOnepagePaymentPay(acquirer, { tx_type: 'form' }));
    // The form is for whatever is in the cart, which another phone may have filled meanwhile.
    const cartNow = await this.readCart();
    if (isOther(cartNow)) return cartNow;
    const before = this.begin(order);
    this.kept = { ...before, state: 'open' };
    await this.send(form).catch((error: unknown) => {
      if (!isRefusal(error)) throw this.warn(error);
      // Refused is not paid. Of a payment before this one it tells nothing.
      this.kept = before;
      throw error;
    });
    try {
      // Some servers answer with a page. What counts is whether the order has gone.
      await this.validate().catch(async (error) => {
        const cart = await this.GetDataOnepage.getOnepagePayment().catch(() => undefined);
        if (!cart || isIn(cart, order.id)) throw error;
      });
      const confirmation = await this.GetDataOnepage.setOnepagePaymentConfirmation();
      const confirmed = firstOf(confirmation.order);
      if (!confirmed || (confirmed.id ?? order.id) !== order.id) throw new Error('Another order is confirmed.');
      this.end(true).catch(() => this.loading.showError(this.translate.instant('ONEPAGE_PAYMENT_NOTE_FAILED')));
      return confirmation;
    } catch (error) {
      throw this.warn(error);
    }
  }

  /** Whoever believes that nothing was paid reserves once more, and pays twice. */
  private warn(error: unknown): string {
    const reason = (error as { fullTrace?: ServerFault }).fullTrace?.data?.message;
    return this.translate.instant('ONEPAGE_PAYMENT_UNSURE') + (reason ? ` (${reason})` : '');
  }

  private send(form: Record<string, string>): Promise<unknown> {
    return inTime(this.odoo.sendRequestNormal('/app/payment/transfer/feedback', form, { page: true }));
  }

  private validate(): Promise<unknown> {
    return inTime(this.odoo.sendRequestGetNormal('/app/shop/payment/validate'));
  }

  /** What is paid leaves the cart. */
  private async readCart(): Promise<OnepageCheckoutData> {
    // To a guest every cart is empty: this renews a session that has ended.
    if (this.isOpen) await inTime(this.odoo.getSessionInfo());
    const cart = await this.GetDataOnepage.getOnepagePayment();
    if (this.kept && !isIn(cart, this.kept.id)) this.end().catch(console.error);
    return cart;
  }

  /**
   * What was paid for has left the cart, and takes its note along. The note stays here until it has arrived, and for the
   * next order where this one may never have been made.
   */
  private async end(isMade = false): Promise<void> {
    const { kept } = this;
    if (!kept?.id || kept.state === 'unpaid') return;
    this.kept = { ...kept, state: 'gone' };
    const { id: order_id, note } = kept;
    if (!note) return;
    await this.sendNote({ note, order_id });
    if (this.kept?.id === order_id) this.kept = isMade ? { ...this.kept, note: '' } : { ...this.kept, id: 0 };
  }

  /** A moment without a connection is no reason to lose it, but somebody else may be signed in by the next try. */
  private async sendNote(params: { note: string; order_id: number }, failures = 0): Promise<void> {
    const { uid } = this.odoo.getContext();
    try {
      await this.GetDataOnepage.setOnepageObservation(params);
    } catch (error) {
      if ((error as ServerError).fullTrace || failures === 3) throw error;
      await waitToRetry(failures);
      if (this.odoo.getContext().uid === uid) await this.sendNote(params, failures + 1);
    }
  }

  /** Earlier versions kept one order for all users, and the note apart. */
  private adoptOlder(): void {
    const [orderKey, noteKey] = ['objectsentorder', 'objectordernote'];
    const note = this.localConfig.getObject<string>(noteKey);
    if (note === null) return;
    const order = this.localConfig.getObject<{ id: number; uid?: number; isOpen: boolean }>(orderKey);
    const { id = 0, uid = this.odoo.getContext().uid, isOpen } = order ?? {};
    const state = isOpen ? 'open' : 'unpaid';
    this.localConfig.setObject(keyOf(uid), { id, note, state } satisfies KeptOrder);
    [orderKey, noteKey].forEach((key) => this.localConfig.removeObject(key));
  }
}

const keyOf = (uid = 0) => `objectcheckout${uid}`;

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

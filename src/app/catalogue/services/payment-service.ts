import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { DialogService } from '../../core/dialogs/dialog-service';
import { LoadingService } from '../../core/dialogs/loading-service';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { OdooService } from '../../core/server/odoo-service';
import { toList } from '../../core/server/read-answer';
import { ServerError } from '../../core/server/records';
import { LocalConfigService } from '../../core/settings/local-config-service';
import {
  BookedLine,
  CartOrder,
  firstOf,
  OnepageCheckoutData,
  OnepageConfirmationData,
  OnepageDataService,
} from './onepage-data-service';

/** The order whose payment was last sent off. */
interface SentOrder {
  id: number;
  /** Whose it is: others may use the phone meanwhile. */
  uid?: number;
  /** The server has neither confirmed nor refused it. */
  isOpen: boolean;
}

const storageKey = 'objectsentorder';
const noteKey = 'objectordernote';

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

  /** Kept on the phone: the app may be closed while it pays. */
  get sent(): SentOrder | null {
    const order = this.localConfig.getObject<SentOrder>(storageKey);
    return order?.uid === this.odoo.getContext().uid ? order : null;
  }

  /** What the user wishes for the order in the cart. */
  get note(): string {
    return this.localConfig.getObject(noteKey) ?? '';
  }

  set note(text: string) {
    this.localConfig.setObject(noteKey, text);
  }

  /** Forgets the payment of any other order: it tells nothing of this one. */
  begin(order: number): void {
    if (this.sent && order !== this.sent.id) this.localConfig.removeObject(storageKey);
  }

  /** Whether something may be paid or reserved, as far as an open payment goes. Tells what became of that, or asks. */
  async mayGoOn(): Promise<boolean> {
    if (!this.sent?.isOpen) return true;
    const isClosed = await this.nav.whileHere(async () => {
      const isClosed = await this.loading.during(() => this.settle(), { backdropDismiss: false });
      if (isClosed) await this.tellGone();
      return isClosed;
    });
    if (isClosed !== false) return false;
    return this.dialogs.confirm('ONEPAGE_PAYMENT_AGAIN_TITLE', 'ONEPAGE_PAYMENT_AGAIN');
  }

  /** What has left the cart may be paid, or lost with the session. */
  tellGone(): Promise<void> {
    return this.loading.showText(this.translate.instant('ONEPAGE_PAYMENT_GONE'));
  }

  /** Has the server close the order of an open payment, if it has that. Answers whether the order has left the cart. */
  async settle(): Promise<boolean> {
    if (!this.sent?.isOpen) return false;
    const { id } = this.sent;
    // To a guest every cart is empty: this renews a session that has ended.
    await this.odoo.getSessionInfo();
    if (await this.isInCart(id)) {
      // Whatever it answers, if it does, the cart tells.
      const patience = new Promise((resolve) => setTimeout(resolve, 10_000));
      await Promise.race([this.validate().catch(() => undefined), patience]);
      if (await this.isInCart(id)) return false;
    }
    // If it isn't made, there is nothing to note.
    await this.end(id).catch(console.error);
    return true;
  }

  /** Answers the confirmed order; or the cart, if that holds something else by now: then nothing is paid. */
  async pay(order: CartOrder, acquirer: number): Promise<OnepageConfirmationData | OnepageCheckoutData> {
    const cart = await this.GetDataOnepage.getOnepagePayment();
    if (contentOf(firstOf(cart.website_sale_order)) !== contentOf(order)) return cart;
    const form = readPaymentForm(await this.GetDataOnepage.setOnepagePaymentPay(acquirer, { tx_type: 'form' }));
    this.remember(order.id, true);
    try {
      await this.send(form);
      // Some servers answer with a page. What counts is whether the order has gone.
      await this.validate().catch(async (error) => {
        if (await this.isInCart(order.id).catch(() => true)) throw error;
      });
      const confirmation = await this.GetDataOnepage.setOnepagePaymentConfirmation();
      const confirmed = firstOf(confirmation.order);
      if (!confirmed || (confirmed.id ?? order.id) !== order.id) throw new Error('Another order is confirmed.');
      this.end(order.id).catch(() => this.loading.showError(this.translate.instant('ONEPAGE_PAYMENT_NOTE_FAILED')));
      return confirmation;
    } catch (error) {
      // Whoever believes that nothing was paid reserves once more, and pays twice.
      throw (error as ServerError).fullTrace ? error : this.translate.instant('ONEPAGE_PAYMENT_UNSURE');
    }
  }

  private remember(id: number, isOpen: boolean): void {
    const { uid } = this.odoo.getContext();
    this.localConfig.setObject(storageKey, { id, uid, isOpen } satisfies SentOrder);
  }

  private async send(form: Record<string, string>): Promise<void> {
    try {
      await this.odoo.sendRequestNormal('/app/payment/transfer/feedback', form, { page: true });
    } catch (error) {
      // Refused is not paid.
      if ((error as ServerError).fullTrace) this.localConfig.removeObject(storageKey);
      throw error;
    }
  }

  private validate(): Promise<unknown> {
    return this.odoo.sendRequestGetNormal('/app/shop/payment/validate');
  }

  /** What is paid leaves the cart. */
  private async isInCart(order: number): Promise<boolean> {
    const { website_sale_order } = await this.GetDataOnepage.getOnepagePayment();
    return toList<CartOrder>(website_sale_order).some(({ id }) => id === order);
  }

  /** The note goes with the order that it was written for. */
  private async end(order_id: number): Promise<void> {
    this.remember(order_id, false);
    const { note } = this;
    this.note = '';
    if (note) await this.GetDataOnepage.setOnepageObservation({ note, order_id });
  }
}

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

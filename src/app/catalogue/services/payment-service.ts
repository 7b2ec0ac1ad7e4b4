import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { OdooService } from '../../core/server/odoo-service';
import { toList } from '../../core/server/read-answer';
import { ServerError } from '../../core/server/records';
import { noJson } from '../../core/server/server-error';
import { LocalConfigService } from '../../core/settings/local-config-service';
import {
  BookedLine,
  CartOrder,
  firstOf,
  OnepageCheckoutData,
  OnepageConfirmationData,
  OnepageDataService,
} from './onepage-data-service';

const storageKey = 'objectsentorder';

/** Pays for the order in the cart, and never twice. */
@Injectable({ providedIn: 'root' })
export class PaymentService {
  private readonly odoo = inject(OdooService);
  private readonly GetDataOnepage = inject(OnepageDataService);
  private readonly localConfig = inject(LocalConfigService);
  private readonly translate = inject(TranslateService);

  /** The order whose payment was last sent off. It may be paid, whatever became of the answers, or of the app. */
  get sentOrder(): number | null {
    return this.localConfig.getObject(storageKey);
  }

  /** Forgets the payment of any other order: it tells nothing of this one. */
  begin(order: number): void {
    if (order !== this.sentOrder) this.localConfig.removeObject(storageKey);
  }

  /**
   * Has the order closed whose payment was sent, if the server has got that. Answers false when the server says that it
   * has not, and rejects when nobody can tell.
   */
  private async settle(): Promise<boolean> {
    const order = this.sentOrder;
    if (!order) return false;
    // To a guest every cart is empty: this renews a session that has ended.
    await this.odoo.getSessionInfo();
    if (!(await this.isInCart(order))) return true;
    const close = () => this.close(order);
    const isPage = ({ title }: ServerError) => title === noJson;
    return close()
      .catch((error) => (isPage(error) ? close() : Promise.reject(error)))
      .then(
        () => true,
        (error: ServerError) => {
          // Many servers send whoever has not paid to a page of the shop; a hotel's Wi-Fi would not do so twice.
          if (error.fullTrace || isPage(error)) return false;
          throw error;
        },
      );
  }

  /** Closes what was paid. A server that answers, but cannot tell, keeps nobody from going on. */
  async tidy(): Promise<void> {
    await this.settle().catch((error: ServerError) => {
      if (!error.title) throw error;
    });
  }

  /** Answers the confirmed order; or the cart, if that holds something else by now: then nothing is paid. */
  async pay(order: CartOrder, acquirer: number): Promise<OnepageConfirmationData | OnepageCheckoutData> {
    let mayBePaid = order.id === this.sentOrder;
    try {
      if (!mayBePaid || !(await this.settle())) {
        mayBePaid = false;
        const form = readPaymentForm(await this.GetDataOnepage.setOnepagePaymentPay(acquirer, { tx_type: 'form' }));
        // The form is for whatever is in the cart, which another phone may have filled.
        const cart = await this.GetDataOnepage.getOnepagePayment();
        if (contentOf(firstOf(cart.website_sale_order)) !== contentOf(order)) return cart;
        this.localConfig.setObject(storageKey, order.id);
        mayBePaid = true;
        await this.send(form);
        await this.close(order.id);
      }
      const confirmation = await this.GetDataOnepage.setOnepagePaymentConfirmation();
      const confirmed = firstOf(confirmation.order);
      const isThisOne = confirmed && (confirmed.id ?? order.id) === order.id;
      return isThisOne ? confirmation : await this.GetDataOnepage.getOnepagePayment();
    } catch (error) {
      // Whoever believes that nothing was paid reserves once more, and pays twice.
      if (mayBePaid && !(error as ServerError).fullTrace) throw this.translate.instant('ONEPAGE_PAYMENT_UNSURE');
      throw error;
    }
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

  /** Some servers answer with a page. What counts is whether the order has gone. */
  private async close(order: number): Promise<void> {
    await this.odoo.sendRequestGetNormal('/app/shop/payment/validate').catch(async (error) => {
      if (await this.isInCart(order).catch(() => true)) throw error;
    });
  }

  /** What is paid leaves the cart. */
  private async isInCart(order: number): Promise<boolean> {
    const { website_sale_order } = await this.GetDataOnepage.getOnepagePayment();
    return toList<CartOrder>(website_sale_order).some(({ id }) => id === order);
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

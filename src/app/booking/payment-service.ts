import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import {
  CartOrder,
  firstOf,
  OnepageConfirmationData,
  OnepageDataService,
} from '../catalogue/services/onepage-data-service';
import { OdooService } from '../core/server/odoo-service';
import { toList } from '../core/server/read-answer';
import { ServerError } from '../core/server/records';
import { LocalConfigService } from '../core/settings/local-config-service';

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

  /** Answers the confirmed order; rejects unless the server has confirmed one. */
  async pay(order: number, acquirer: number): Promise<OnepageConfirmationData> {
    let mayBePaid = order === this.sentOrder;
    try {
      if (!mayBePaid || (await this.isInCart(order))) {
        mayBePaid = false;
        const form = readPaymentForm(await this.GetDataOnepage.setOnepagePaymentPay(acquirer, { tx_type: 'form' }));
        this.localConfig.setObject(storageKey, order);
        mayBePaid = true;
        await this.odoo.sendRequestNormal('/app/payment/transfer/feedback', form, { page: true });
        // Some servers answer with a page. What counts is whether the order has gone.
        await this.odoo.sendRequestGetNormal('/app/shop/payment/validate').catch(async (error) => {
          if (await this.isInCart(order)) throw error;
        });
      }
      const confirmation = await this.GetDataOnepage.setOnepagePaymentConfirmation();
      if (!firstOf(confirmation.order)) throw new Error('No order is confirmed.');
      return confirmation;
    } catch (error) {
      // Whoever believes that nothing was paid reserves once more, and pays twice.
      if (mayBePaid && !(error as ServerError).fullTrace) throw this.translate.instant('ONEPAGE_PAYMENT_UNSURE');
      throw error;
    }
  }

  /** What is paid leaves the cart. */
  private async isInCart(order: number): Promise<boolean> {
    const { website_sale_order } = await this.GetDataOnepage.getOnepagePayment();
    return toList<CartOrder>(website_sale_order).some(({ id }) => id === order);
  }
}

/** What the acquirer's form would send. */
function readPaymentForm(html: string): Record<string, string> {
  const form = new DOMParser().parseFromString(html, 'text/html').querySelector('form');
  const data = new FormData(form ?? undefined);
  const names = ['csrf_token', 'return_url', 'reference', 'amount', 'currency'].filter((name) => data.has(name));
  if (!data.get('reference')) throw new Error('No payment form.');
  return Object.fromEntries(names.map((name) => [name, String(data.get(name))]));
}

import { inject, Injectable } from '@angular/core';
import { hasText } from '../../core/html/has-text';
import { RecordState } from '../../core/navigation/navigation-states';
import { OdooService } from '../../core/server/odoo-service';
import { toList } from '../../core/server/read-answer';
import { Many2onePair } from '../../core/server/records';
import { isAnswered, isUnreadable } from '../../core/server/server-error';
import { LocalConfigService } from '../../core/settings/local-config-service';
import { encodeQuery, toPagedResult } from '../services/catalogue-query';
import { SellerRecord } from '../services/catalogue-records';

/** A list of which only the first element is used. The server may send false for an empty one. */
type First<T> = T[] | false;

export const firstOf = <T>(list?: First<T>): T | undefined => (Array.isArray(list) ? list[0] : undefined);

export interface AcquirerRecord {
  id: number;
  name: string;
  provider: string;
  /** HTML with information about this payment method, for customers who haven't paid yet. */
  pre_msg: string | false;
}

/** In US dollars. */
export interface OrderAmounts {
  amount_untaxed: number;
  amount_tax: number;
  amount_service_commission: number;
  amount_total: number;
}

export interface BookedLine {
  id: number;
  req_date: string | false;
  end_date: string | false;
  nights: number | false;
  adult_count: number | false;
  child_count: number | false;
  baby_count: number | false;
  reservation_accommodation_ids: First<{ name: string; adults: number; children: number; babies: number }>;
  product_id: First<{ id: number; agency_id: First<SellerRecord> }>;
  product_tmpl_id: Many2onePair | false;
}

export interface CartOrder extends OrderAmounts {
  id: number;
  website_order_line: First<BookedLine>;
}

/** The cart with the customer's contact data and the available payment methods. */
export interface OnepageCheckoutData {
  contact: First<{ display_name: string | false; contact_address: string | false }>;
  acquirers: First<AcquirerRecord[]>;
  website_sale_order: First<CartOrder>;
}

export interface ConfirmedOrder extends OrderAmounts {
  id?: number;
  product_id: Many2onePair | false;
  cart_quantity: number;
  payment_acquirer_id: Many2onePair | false;
}

export interface OnepageConfirmationData {
  order: First<ConfirmedOrder>;
}

/** State of the checkout when a reservation opens it. */
export interface CheckoutState extends RecordState<OnepageCheckoutData> {
  /** What the order's note begins with. */
  facts: string;
}

/** State of the confirmation page. */
export interface ConfirmationState extends RecordState<OnepageConfirmationData> {
  /** The id of the order. */
  order: number;
  acquirer: AcquirerRecord;
}

/** An order stays in the cart when its lines are removed. One that costs something counts even if its lines are missing. */
const hasContent = ({ website_order_line, amount_total }: CartOrder): boolean =>
  !!firstOf(website_order_line) || amount_total > 0;

/** The setting that says whether the server refuses to read an empty cart. */
const refusesEmptyCart = 'refusesemptycart';

/** The server's routes for the checkout. The cart belongs to the session on the server. */
@Injectable({ providedIn: 'root' })
export class OnepageDataService {
  private readonly odoo = inject(OdooService);
  private readonly localConfig = inject(LocalConfigService);

  /**
   * Some servers refuse to read an empty cart. A refusal rejects, because it may have any reason, until the server has
   * twice refused a cart that `isProbablyEmpty`. From then on, each refused cart counts as empty, until the server
   * responds differently to an empty one.
   */
  async getOnepagePayment(isProbablyEmpty = false): Promise<OnepageCheckoutData> {
    let cart = await this.requestCart(isProbablyEmpty);
    if (!cart) {
      // The response may also come from a public Wi-Fi, or stand for the empty cart of a guest whose session has expired.
      await this.odoo.checkSession();
      cart = await this.requestCart(isProbablyEmpty, true);
    }
    return cart ?? { contact: [], acquirers: [], website_sale_order: [] };
  }

  /** Resolves with undefined if the response is a web page, `false` or `{}`, which some servers send for an empty cart. */
  private async requestCart(isProbablyEmpty: boolean, isRepeated = false): Promise<OnepageCheckoutData | undefined> {
    try {
      const cart = await this.odoo.sendRequestGetNormal<OnepageCheckoutData>('/app/shop/payment');
      const orders = toList<CartOrder>(cart.website_sale_order);
      if (!orders.length) this.localConfig.setFlag(refusesEmptyCart, false);
      return { ...cart, website_sale_order: orders.filter(hasContent) };
    } catch (error) {
      const isRefused = !isUnreadable(error);
      const mayBeEmpty = isProbablyEmpty || this.localConfig.getFlag(refusesEmptyCart);
      if (isRefused && !(isAnswered(error) && mayBeEmpty)) throw error;
      if (isRepeated && isProbablyEmpty) this.localConfig.setFlag(refusesEmptyCart, isRefused);
      return undefined;
    }
  }

  removeLine({ id, product_id }: BookedLine): Promise<unknown> {
    const params = { line_id: id, product_id: firstOf(product_id)?.id, set_qty: 0 };
    return this.odoo.sendRequest('/shop/cart/update_json', params);
  }

  /** Starts a payment and resolves with the HTML form of the acquirer. */
  setOnepagePaymentPay(acquirer: number, params: { tx_type: 'form' }): Promise<string> {
    return this.odoo.sendRequest(`/shop/payment/transaction/${acquirer}`, params);
  }

  /** Reads the order that was paid last; despite the name, it sets nothing. */
  setOnepagePaymentConfirmation(): Promise<OnepageConfirmationData> {
    return this.odoo.sendRequestGetNormal('/app/shop/confirmation');
  }

  /** The number of one of the customer's orders, which is missing in the confirmation. */
  async getOrderNumber(id: number): Promise<string | undefined> {
    const query = { fields: { items: ['name'], pager: [] }, id };
    const answer = await this.odoo.sendRequestNormal('/app/user/procedures', encodeQuery(query));
    return toPagedResult<{ name: string }>(answer, query).items[0]?.name;
  }

  /**
   * HTML with information about a payment method, for customers who have ordered. Either text may contain the account for
   * a bank transfer, and both may be equal.
   */
  async getPaymentTexts(acquirer: number): Promise<string[]> {
    const args = [[acquirer], ['pre_msg', 'post_msg']];
    type Texts = { pre_msg: string | false; post_msg: string | false };
    // Without this limit, users would wait for a minute before a lost request is repeated.
    const [texts] = await this.odoo.callList<Texts>('payment.acquirer', 'read', args, {}, true, 15_000);
    return [...new Set([texts?.pre_msg, texts?.post_msg].filter(hasText))];
  }

  setOnepageObservation(params: { note: string; order_id: number }): Promise<unknown> {
    return this.odoo.sendRequest('/app/shop/order/observation', params);
  }
}

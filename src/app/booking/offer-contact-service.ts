import { inject, Injectable } from '@angular/core';
import { OdooService } from '../core/server/odoo-service';

/** The price of a booking; `msg` is the reason if it can't be booked. */
export interface OfferPrice {
  price: number;
  msg: string | false;
}

/** The agency's current price in a negotiation. `so` is the id of its sale order, 0 if there is no negotiation. */
export interface RunningOffer {
  so: number;
  state: string;
  note: string | false;
  author_last_note: string | false;
  product_quantity: number;
  product_subtotal: number;
  currency: string;
}

/** The server's routes for prices, the cart and negotiations with an agency. */
@Injectable({ providedIn: 'root' })
export class OfferContactService {
  private readonly odoo = inject(OdooService);

  onchangePrice(body: object): Promise<OfferPrice> {
    return this.odoo.sendRequest('/view/price', body);
  }

  /** Puts a booking into the cart, or sends the customer's counter-offer to the agency. */
  setOfferParams(body: object): Promise<unknown> {
    return this.odoo.sendRequest('/shop/agency/checkout', body);
  }

  getOfferSaleOrder(product_id: number): Promise<RunningOffer> {
    return this.odoo.sendRequest('/website_social_crm/app/crm/offer/data', { product_id });
  }

  /** Accepts the agency's offer. */
  setOffer(product_id: number, comment: string, amount: number | null, product_qty: number): Promise<unknown> {
    return this.odoo.sendRequest('/website_social_crm/crm/offer', { amount, comment, product_id, product_qty });
  }
}

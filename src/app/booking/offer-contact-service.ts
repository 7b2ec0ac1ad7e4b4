import { inject, Injectable } from '@angular/core';
import { OdooService } from '../core/server/odoo-service';

/** What a booking costs, and what speaks against it. */
export interface OfferPrice {
  price: number;
  msg: string | false;
}

/** What customer and agency have come to so far; `so` is 0 while nobody has made an offer. */
export interface RunningOffer {
  so: number;
  state: string;
  note: string | false;
  author_last_note: string | false;
  product_quantity: number;
  product_subtotal: number;
  currency: string;
}

/** Prices bookings, puts them into the cart and answers offers. */
@Injectable({ providedIn: 'root' })
export class OfferContactService {
  private readonly odoo = inject(OdooService);

  onchangePrice(body: object): Promise<OfferPrice> {
    return this.odoo.sendRequest('/view/price', body);
  }

  setOfferParams(body: object): Promise<unknown> {
    return this.odoo.sendRequest('/shop/agency/checkout', body);
  }

  getOfferSaleOrder(product_id: number): Promise<RunningOffer> {
    return this.odoo.sendRequest('/website_social_crm/app/crm/offer/data', { product_id });
  }

  setOffer(product_id: number, comment: string, amount: number | null, product_qty: number): Promise<unknown> {
    return this.odoo.sendRequest('/website_social_crm/crm/offer', { amount, comment, product_id, product_qty });
  }
}

import { Values } from '../orm/types';
import { routes } from './flights';
import { lodgings } from './lodgings';
import { Offer } from './offers';
import { saleOrders } from './sales';
import { stockOf } from './stock';
import { tours } from './tours';
import { transports } from './transport';
import { addDays, cents, daysFromNow, hoursFromNow, take, variantOf } from './values';

/** Ids of the taxes on purchases. The second is included in the price. */
export const PURCHASE_TAXES = [3, 4];

/** Offers by the partner id of their provider: an agent of hotels, guides, drivers and airlines. */
const providers = new Map<number, Offer[]>([
  [986, lodgings],
  [991, tours],
  [981, transports],
  [901, routes.slice(0, 2)],
  [902, routes.slice(2)],
]);
const REFUNDS = 903;

/** False for offers that the agencies provide themselves. */
const isBought = (offer: Offer): boolean => stockOf(offer).purchase_ok;

const providerOf = new Map(
  [...providers].flatMap(([id, offers]) => offers.filter(isBought).map((offer) => [variantOf(offer.id), id])),
);

export const purchaseName = (id: number): string => `PO${String(id).padStart(5, '0')}`;

/** The provider's price for an offer that is sold at `price`. */
export const costOf = (price: unknown): number => cents(Number(price) * 0.8);

const lineOf = ({ id, name, website_price }: Offer, product_qty: number, date_planned: unknown): Values => ({
  name,
  date_planned,
  product_id: variantOf(id),
  product_qty,
  price_unit: costOf(website_price),
  taxes_id: PURCHASE_TAXES.slice(0, 1 + (id % 2)),
});

/** Creates the purchases for a sale, one for each provider of its lines. */
export function purchasesFor(sale: Values, lines: Values[]): Values[] {
  // The ids of a hotel's rooms follow the id of the hotel, a multiple of 10.
  const providerOfLine = ({ product_id }: Values): number =>
    providerOf.get(Math.floor(Number([product_id].flat()[0]) / 10) * 10) ?? 0;
  const bought = lines.filter(providerOfLine);
  return [...new Set(bought.map(providerOfLine))].map((partner_id) => ({
    partner_id,
    origin: sale['name'],
    origin_sale_id: sale['id'],
    order_line: bought
      .filter((line) => providerOfLine(line) === partner_id)
      .map(({ name, product_id, product_uom_qty, price_unit }) => [
        0,
        false,
        {
          name,
          date_planned: `${daysFromNow(14)} 15:00:00`,
          product_id,
          product_qty: product_uom_qty ?? 1,
          price_unit: costOf(price_unit),
          taxes_id: PURCHASE_TAXES.slice(0, 1),
        },
      ]),
  }));
}

/** Creates the provider's bill for a purchase. */
export const billOf = ({ name, partner_id, partner_ref }: Values, lines: Values[]): Values => ({
  type: 'in_invoice',
  origin: name,
  partner_id,
  reference: partner_ref,
  user_id: 7,
  invoice_line_ids: lines.map(({ name, product_id, product_qty, price_unit, discount, taxes_id }) => [
    0,
    false,
    {
      name,
      product_id,
      quantity: product_qty,
      price_unit,
      discount,
      account_id: 5,
      uom_id: 1,
      invoice_line_tax_ids: taxes_id,
    },
  ]),
});

const requestStates = ['draft', 'sent', 'draft', 'cancel', 'draft', 'sent', 'draft'];
const orderStates = ['purchase', 'purchase', 'done', 'purchase', 'to approve', 'purchase', 'done'];

/** Requests and orders in turn, newest first, with one to three lines. */
const purchases = Array.from({ length: 108 }, (_, index): Values => {
  const step = Math.floor(index / 2);
  const isOrder = index % 2 === 1;
  const [partner_id, offers] = [...providers][(index + step) % providers.size];
  const date_order = hoursFromNow(-5 - index ** 1.8);
  // Some requests have no date yet.
  const date_planned = (isOrder || index % 8 !== 4) && `${addDays(date_order.slice(0, 10), 12 + (index % 9))} 15:00:00`;
  return {
    partner_id,
    partner_ref: index % 3 === 0 && `COT-${4120 - index}`,
    date_order,
    state: isOrder ? orderStates[step % orderStates.length] : requestStates[step % requestStates.length],
    order_line: take(offers.filter(isBought), index, 1 + (index % 3)).map((offer, line) => [
      0,
      false,
      lineOf(offer, 1 + ((index + line) % 4), date_planned),
    ]),
  };
});

/** An airline's refund for a cancelled flight. */
const refund: Values = {
  partner_id: REFUNDS,
  partner_ref: 'NC-0087',
  date_order: hoursFromNow(-30),
  state: 'purchase',
  order_line: [
    [
      0,
      false,
      {
        name: 'Reembolso del vuelo cancelado',
        date_planned: `${daysFromNow(6)} 15:00:00`,
        product_qty: 2,
        price_unit: -188.8,
        taxes_id: [3],
      },
    ],
  ],
};

/** Completed purchases for the oldest sales. */
const ofSales = saleOrders
  .filter(({ state }) => state === 'sale')
  .slice(-2)
  .flatMap((sale) => {
    const lines = (sale['order_line'] as [number, boolean, Values][]).map(([, , line]) => line);
    return purchasesFor(sale, lines).map((order) => ({ ...order, date_order: sale['date_order'], state: 'done' }));
  });

export const purchaseOrders = [...purchases, refund, ...ofSales].map((order, index, { length }): Values => {
  const id = length - index;
  const isBilled = order['state'] === 'done';
  const isOrdered = isBilled || order['state'] === 'purchase';
  return {
    ...order,
    id,
    name: purchaseName(id),
    invoice_status: isBilled ? 'invoiced' : isOrdered ? 'to invoice' : 'no',
    ...(isOrdered && { date_approve: String(order['date_order']).slice(0, 10) }),
  };
});

/** Bills of the invoiced purchases. Some providers send one for each line. */
export const purchaseBills = purchaseOrders
  .filter(({ invoice_status }) => invoice_status === 'invoiced')
  .flatMap((order, index): Values[] => {
    const lines = (order['order_line'] as [number, boolean, Values][]).map(([, , line]) => line);
    const date_invoice = [addDays(String(order['date_order']).slice(0, 10), 3), daysFromNow(0)].sort()[0];
    const common = { date_invoice, date_due: addDays(date_invoice, 30), state: 'open' };
    return (index % 4 ? [lines] : lines.map((line) => [line])).map((part) => ({ ...billOf(order, part), ...common }));
  });

import { Values } from '../orm/types';
import { routes } from './flights';
import { lodgings } from './lodgings';
import { Offer } from './offers';
import { cents } from './order-lines';
import { saleOrders } from './sales';
import { stockOf } from './stock';
import { tours } from './tours';
import { transports } from './transport';
import { addDays, daysFromNow, hoursFromNow, take, variantOf } from './values';

/** Two taxes of purchases; the second is part of the price. */
export const PURCHASE_TAXES = [3, 4];

/** Who provides what: hotel, guides, drivers and airlines. */
const providers = new Map<number, Offer[]>([
  [986, lodgings],
  [991, tours],
  [981, transports],
  [901, routes.slice(0, 2)],
  [902, routes.slice(2)],
]);
const REFUNDS = 903;

/** Some offers are the agencies' own. */
const isBought = (offer: Offer): boolean => stockOf(offer).purchase_ok;

const providerOf = new Map(
  [...providers].flatMap(([id, offers]) => offers.filter(isBought).map((offer) => [variantOf(offer.id), id])),
);

export const purchaseName = (id: number): string => `PO${String(id).padStart(5, '0')}`;

/** What a provider asks for something that is sold at this price. */
export const costOf = (price: unknown): number => cents(Number(price) * 0.8);

const lineOf = ({ id, name, website_price }: Offer, product_qty: number): Values => ({
  name,
  product_id: variantOf(id),
  product_qty,
  price_unit: costOf(website_price),
  taxes_id: PURCHASE_TAXES.slice(0, 1 + (id % 2)),
});

/** What has to be ordered for a sale: one purchase from each of those who provide its lines. */
export function purchasesFor(sale: Values, lines: Values[]): Values[] {
  // Rooms have ids of their own behind that of their hotel.
  const providerOfLine = ({ product_id }: Values): number =>
    providerOf.get(Math.floor(Number([product_id].flat()[0]) / 10) * 10) ?? 0;
  const bought = lines.filter(providerOfLine);
  return [...new Set(bought.map(providerOfLine))].map((partner_id) => ({
    partner_id,
    origin: sale['name'],
    origin_sale_id: sale['id'],
    date_planned: `${daysFromNow(14)} 15:00:00`,
    order_line: bought
      .filter((line) => providerOfLine(line) === partner_id)
      .map(({ name, product_id, product_uom_qty, price_unit }) => [
        0,
        false,
        {
          name,
          product_id,
          product_qty: product_uom_qty ?? 1,
          price_unit: costOf(price_unit),
          taxes_id: PURCHASE_TAXES.slice(0, 1),
        },
      ]),
  }));
}

/** What the provider of a purchase sends in the end. */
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

/** Requests and orders by turns, the newest first. Each has one line to three. */
const purchases = Array.from({ length: 108 }, (_, index): Values => {
  const step = Math.floor(index / 2);
  const isOrder = index % 2 === 1;
  const [partner_id, offers] = [...providers][(index + step) % providers.size];
  const date_order = hoursFromNow(-5 - index ** 1.8);
  return {
    partner_id,
    partner_ref: index % 3 === 0 && `COT-${4120 - index}`,
    date_order,
    // Nobody has agreed on a day yet.
    date_planned: (isOrder || index % 8 !== 0) && `${addDays(date_order.slice(0, 10), 12 + (index % 9))} 15:00:00`,
    state: isOrder ? orderStates[step % orderStates.length] : requestStates[step % requestStates.length],
    order_line: take(offers.filter(isBought), index, 1 + (index % 3)).map((offer, line) => [
      0,
      false,
      lineOf(offer, 1 + ((index + line) % 4)),
    ]),
  };
});

/** An airline gives back what a cancelled flight has cost. */
const refund: Values = {
  partner_id: REFUNDS,
  partner_ref: 'NC-0087',
  date_order: hoursFromNow(-30),
  date_planned: `${daysFromNow(6)} 15:00:00`,
  state: 'purchase',
  order_line: [
    [0, false, { name: 'Reembolso del vuelo cancelado', product_qty: 2, price_unit: -188.8, taxes_id: [3] }],
  ],
};

/** What was sold long enough ago has been ordered and billed. */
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

/** Some providers send a bill for each line. */
export const purchaseBills = purchaseOrders
  .filter(({ invoice_status }) => invoice_status === 'invoiced')
  .flatMap((order, index): Values[] => {
    const lines = (order['order_line'] as [number, boolean, Values][]).map(([, , line]) => line);
    const date_invoice = [addDays(String(order['date_order']).slice(0, 10), 3), daysFromNow(0)].sort()[0];
    const common = { date_invoice, date_due: addDays(date_invoice, 30), state: 'open' };
    return (index % 4 ? [lines] : lines.map((line) => [line])).map((part) => ({ ...billOf(order, part), ...common }));
  });

/*
 * Creates past and current bookings of one customer, one per entry in states. Position decides
 * nearly everything else: age, offers, taxes, salesperson and optional notes. Ids continue after
 * saleOrders, so both lists can be joined.
 */
import { Values } from '../orm/types';
import { lodgings } from './lodgings';
import { offerLines, orderName, saleOrders } from './sales';
import { tours } from './tours';
import { addDays, hoursFromNow, take } from './values';

const ANA = 9;

/** Sales on the website belong to the brand's agency and to its first team. */
export const webSale = { agency_id: 8, team_id: 1, user_id: 7, online_sale: true };

/** Newest first. There are no drafts, because a draft is a cart and no trip. */
const states = [
  ...['sale', 'sent', 'offer', 'sale', 'cancel', 'done', 'offer_confirm', 'done', 'done', 'cancel', 'done', 'sent'],
  ...['done', 'done', 'cancel', 'done', 'done', 'done', 'cancel', 'done', 'done', 'done', 'done'],
];

/** Ana's bookings, for herself and for her company. */
export const trips = states.map((state, index): Values => {
  const id = saleOrders.length + index + 1;
  // The gaps grow with the index: the first trip is 30 hours old, the second about 15 days and the
  // third about 33.
  const date = hoursFromNow(-30 - 24 * (index * 9) ** 1.2);
  const isSold = ['sale', 'done', 'offer_confirm'].includes(state);
  // Steps of seven reach different kinds of offers, one or two per trip.
  const offers = take([...tours, ...lodgings], index * 7, 1 + (index % 2));
  const lines = offerLines(offers, 1 + (index % 3), isSold ? undefined : 15 + index).map((line) => ({
    ...line,
    price_increase: index % 4 === 1 ? 5 : 0,
    tax_id: [1, 2].slice(0, 1 + (index % 2)),
  }));
  // Replaces the lines of the fifth trip, a cancelled one, with a line that has no offer. The
  // triple starting with 0 is Odoo's command to create a line.
  const visa = { name: 'Gestión del visado', product_uom_qty: 1, price_unit: 85, tax_id: [] };
  return {
    ...webSale,
    id,
    name: orderName(id),
    state,
    date_order: date,
    validity_date: index % 5 !== 3 && addDays(date.slice(0, 10), 30),
    partner_id: ANA,
    partner_invoice_id: index % 3 === 1 ? 951 : ANA,
    partner_shipping_id: ANA,
    client_order_ref: index % 4 === 0 && `AR-${2040 - index}`,
    user_id: [7, 12, false][index % 3],
    payment_term_id: index % 2 === 0 && 1,
    note: index % 3 === 0 && 'Llegamos en el vuelo de la tarde.\nUna persona no come gluten.',
    ...(isSold && { confirmation_date: date, invoice_status: state === 'done' ? 'invoiced' : 'to invoice' }),
    order_line: (index === 4 ? [visa] : lines).map((line) => [0, false, line]),
  };
});

/*
 * Creates the demo quotations and sales, and defines how the amounts of an order are computed and
 * which actions change its state. Amounts are worked out from the order lines when they are
 * needed, while the actions write the order and then, for some of them, its reservations. The
 * generated orders stand in one list whose position decides their kind, state, age and content.
 * Only the sales have a confirmation date, which is what the demo reservations look for.
 */
import { Database, Field, MethodCall, ModelDefinition, Row, Values } from '../orm/types';
import { contacts } from './clients';
import { entrances } from './events';
import { opportunities } from './leads';
import { lodgings } from './lodgings';
import { named } from './models';
import { Offer } from './offers';
import { changeReservations, orderedRooms, priceOfUnit, reserveOrder } from './order-lines';
import { rentHouses } from './rent-houses';
import { goods } from './stock';
import { tours } from './tours';
import { transports } from './transport';
import { cents, daysFromNow, hoursFromNow, take, variantOf } from './values';

/** Numbers of orders: quotations of Valeria's agency, quotations of another agency, and sales. */
const OWN = 42;
/**
 * With 42 quotations before them, these take the positions 42 to 46, which are the ids 43 to 47.
 */
const FOREIGN = 5;
/**
 * Two offers are taken for each sale, so ten sales use the twenty entries of `soldOffers` exactly
 * once.
 */
const SOLD = 10;

/** Shares of the price that are added to it. */
export const TAX = 0.12;
export const COMMISSION = 0.03;

/**
 * Goes through the database for the ids of the lines and again for their subtotals, so it needs
 * nothing but the id of the order it is given.
 */
const linesOf = ({ id }: Row, db: Database): Row[] => {
  const [{ order_line }] = db.model('sale.order').read([id], ['order_line']);
  return db.model('sale.order.line').read(order_line as number[], ['price_subtotal']);
};
/**
 * An order without lines gives 0, the starting value of the sum.
 */
const untaxed: NonNullable<Field['compute']> = (order, db) =>
  cents(linesOf(order, db).reduce((sum, { price_subtotal }) => sum + Number(price_subtotal), 0));
const share = (rate: number): Field => ({
  type: 'number',
  // Both shares are taken from the untaxed amount and not from each other: 200 gives a tax of 24
  // and a commission of 6.
  compute: (order, db) => cents(Number(untaxed(order, db)) * rate),
});

/** The amounts of an order. */
export const amounts: Record<string, Field> = {
  amount_untaxed: { type: 'number', compute: untaxed },
  amount_tax: share(TAX),
  amount_service_commission: share(COMMISSION),
  amount_total: {
    type: 'number',
    // Reads the other amounts as fields, so each is rounded before it is added: 200 + 24 + 6 is
    // 230 without a fee. `amount_total` must stay out of `parts`, or it would ask for itself
    // without end.
    compute: ({ id }, db) => {
      const parts = ['amount_untaxed', 'amount_tax', 'amount_service_commission', 'amount_handling_fee'];
      const [order] = db.model('sale.order').read([id], parts);
      return cents(parts.reduce((sum, part) => sum + Number(order[part]), 0));
    },
  },
  amount_handling_fee: { type: 'number' },
};

/** A method that changes orders, and the state of their reservations if `reserved` is given. */
const change =
  (values: () => Values, reserved?: string) =>
  ({ db, args: [ids] }: MethodCall) => {
    // `values` is a function so that it runs at each call. A plain object would keep the time at
    // which the program started as the confirmation date.
    db.model('sale.order').write(ids as number[], values());
    if (reserved) changeReservations(db, ids as number[], { state: reserved });
    return true;
  };

/**
 * No state for reservations is given here, because `action_confirm` deals with them through
 * `reserveOrder`.
 */
const confirm = change(() => ({
  state: 'sale',
  invoice_status: 'to invoice',
  confirmation_date: hoursFromNow(0),
}));

export const saleMethods = {
  /** For orders with tickets, returns the form for their participants. Odoo reserves the seats when it is applied. */
  action_confirm: (call: MethodCall) => {
    // Conditions without an operator must all hold, so this finds the lines of these orders that
    // have an event.
    const tickets = [
      ['order_id', 'in', call.args[0]],
      ['event_id', '!=', false],
    ];
    const hasTickets = call.db.model('sale.order.line').count(tickets) > 0;
    for (const id of call.args[0] as number[]) reserveOrder(call.db, id);
    // `confirm` returns true, so the result is what follows: true for orders without tickets,
    // otherwise the window to open.
    return confirm(call) && (!hasTickets || { type: 'ir.actions.act_window', res_model: 'registration.editor' });
  },
  action_draft: change(() => ({ state: 'draft' }), 'pre-reserved'),
  action_cancel: change(() => ({ state: 'cancel', invoice_status: 'no' }), 'cancel'),
  action_done: change(() => ({ state: 'done' })),
};

export const saleModels: ModelDefinition[] = [
  {
    name: 'account.tax',
    translated: ['name'],
    records: ['IVA 12%', 'Tasa turística', 'IVA de compras', 'Tasa local'].map((name, index) => ({
      name,
      type_tax_use: index < 2 ? 'sale' : 'purchase',
      company_id: 1,
    })),
  },
  named('product.uom', ['Unidad(es)', 'Noche(s)'], 'public'),
];

/**
 * Pads to five digits, so 48 becomes S00048. `saleOrders` uses it with the same id that it stores.
 */
export const orderName = (id: number): string => `S${String(id).padStart(5, '0')}`;

/**
 * One adult in a single room. It serves both as the counts of the line and as the input for its
 * list of rooms, which keeps the two in agreement.
 */
const oneRoom = { adult_count: 1, single_count: 1, total_count: 1 };

/** Creates order lines for the offers, with a discount on all but the first. Sales have a reservation in place of a day. */
export const offerLines = (offers: Offer[], product_uom_qty: number, inDays?: number): Values[] =>
  offers.map(({ id, name, website_price }, line) => ({
    name,
    product_id: variantOf(id),
    product_uom_qty,
    price_unit: website_price,
    discount: line ? 10 : 0,
    tax_id: [1],
    // Entrances have the ids 801 to 810, for the events 1 to 10.
    event_id: id > 800 && id < 811 && id - 800,
    ...(inDays && {
      ...oneRoom,
      req_date: daysFromNow(inDays),
      reservation_accommodation_ids: orderedRooms(oneRoom),
    }),
  }));

/** Each sale has two of these, so that there are reservations of every kind. */
const soldOffers = [
  ...[rentHouses[0], transports[27], entrances[0], lodgings[1], tours[2], rentHouses[3], transports[29], tours[14]],
  ...[lodgings[4], goods[0], transports[2], tours[24], rentHouses[6], entrances[1], lodgings[6], tours[34]],
  ...[transports[31], tours[44], tours[8], lodgings[9]],
];

const [hotel] = lodgings;
/**
 * From day 20 to day 23 are three nights, which `hotelLine` repeats as a number. Change both
 * together, as well as `total_count` if the number of double rooms changes.
 */
const stay = {
  req_date: daysFromNow(20),
  end_date: daysFromNow(23),
  double_count: 2,
  service_regime_fee: 'service_regime_map',
};
const hotelLine = {
  name: hotel['name'],
  product_id: variantOf(hotel.id),
  ...stay,
  nights: 3,
  total_count: 2,
  product_uom_qty: 1,
  price_unit: priceOfUnit(stay, hotel),
  tax_id: [1],
  reservation_accommodation_ids: orderedRooms(stay),
};

const stateOf = (index: number): string => {
  // The first sale is at position 47, and 47 % 4 is 3, so the states begin with the last of the
  // list and go on with two sales and a completed one.
  if (index >= OWN + FOREIGN) return ['sale', 'sale', 'done', 'offer_confirm'][index % 4];
  // Positions 4, 14 and 24 are cancelled, 1, 6 and 11 are sent, and those that match neither are
  // drafts.
  return index % 10 === 4 ? 'cancel' : index % 5 === 1 ? 'sent' : 'draft';
};

export const saleOrders = Array.from({ length: OWN + FOREIGN + SOLD }, (_, index): Values => {
  const isForeign = index >= OWN && index < OWN + FOREIGN;
  // The test for multiples of three also makes `index / 3` a whole number. After seven
  // opportunities it starts again, so positions 0 and 21 share the first. Its customer then
  // replaces the one chosen by position.
  const opportunity = !isForeign && index % 3 === 0 ? opportunities[(index / 3) % 7] : undefined;
  const state = stateOf(index);
  // Sales have their own calendar, one each week from position 47, so position 50 is three weeks
  // old. Quotations grow older faster and faster: position 10 is about 25 days old.
  const isSold = index >= OWN + FOREIGN;
  // The newest quotation and the newest sale are from today at any hour.
  const date = hoursFromNow(-24 * (isSold ? 7 * (index - OWN - FOREIGN) : index ** 1.4));
  // Lines are wrapped as [0, false, values], the way Odoo is told to create them, and the demo
  // reservations read the third element. Position 1 holds the hotel stay, so that one quotation
  // has rooms, nights and a regime.
  return {
    id: index + 1,
    name: orderName(index + 1),
    state,
    date_order: date,
    partner_id: opportunity?.['partner_id'] ?? contacts[index % contacts.length].id,
    opportunity_id: opportunity?.['id'],
    pricelist_id: 1,
    agency_id: isForeign ? 5 : 8,
    user_id: isForeign ? 8 : [7, 12, 7][index % 3],
    team_id: index % 12 === 5 ? false : 2 + (index % 2),
    tag_ids: take([1, 2, 3, 4, 5, 6, 7, 8], index, index % 4),
    online_sale: index % 4 === 0,
    ...(isSold && {
      confirmation_date: date,
      invoice_status: state !== 'done' ? 'to invoice' : index % 8 === 6 ? 'upselling' : 'invoiced',
    }),
    order_line:
      index === 1
        ? [[0, false, hotelLine]]
        : offerLines(
            isSold ? take(soldOffers, (index - OWN - FOREIGN) * 2, 2) : take(tours, index, 1 + (index % 2)),
            1 + (index % 3),
            isSold ? undefined : 15 + index,
          ).map((line) => [0, false, line]),
  };
});

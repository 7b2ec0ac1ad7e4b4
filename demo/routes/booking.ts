/*
 * Takes a booking from its price to a paid order. The session holds a small cart that points to a
 * draft order; reserving adds lines to it, and the checkout reads it back. Payment runs in three
 * steps that share this cart: opening a transaction stores a reference and token, the feedback
 * checks them and marks the cart as accepted, and the validation closes the order and empties the
 * cart. The confirmation then reads the last closed order from the session.
 */
import { randomUUID } from 'node:crypto';
import { partnerOf } from '../data/mail';
import { changeReservations, reserveOrder } from '../data/order-lines';
import { CARD, CARD_LIMIT } from '../data/orders';
import { tellAgency } from '../data/post-message';
import { webSale } from '../data/trips';
import { hoursFromNow } from '../data/values';
import { Database, FieldList, Row, Session, Values } from '../orm/types';
import { Download, OdooFault, RouteCall, Routes } from '../server/types';
import { Booking, priceOf, readBooking, refusalOf } from './price';
import { page } from './shop';

/** The cart as the session stores it. */
interface Purchase {
  /**
   * The id of the draft order. The lines themselves are in the database, not in the session.
   */
  order: number;
  /** The id of the newest payment attempt. Each attempt has its own transaction, reference and form token. */
  transaction?: number;
  /**
   * Set together with the token when a transaction opens. The payment must send both back.
   */
  reference?: string;
  token?: string;
  acquirer?: number;
  /**
   * Set once the payment is accepted, and read when the order is closed.
   */
  isAccepted?: boolean;
}

/** Two customers can have the same seat in their carts. The first one who pays gets it. */
export const SEAT_SOLD = 'Uno de los asientos ya no está libre. Elija otro.';

const amounts = ['amount_untaxed', 'amount_tax', 'amount_service_commission', 'amount_total'];

/**
 * Returns the session's own object, not a copy, so callers can store payment data by changing it.
 */
const cartOf = ({ data }: Session): Purchase => {
  const cart = data['cart'] as Purchase | undefined;
  if (!cart) throw new OdooFault('Su carrito está vacío. Vuelva a reservar.');
  return cart;
};

function checkedBooking({ db, params }: RouteCall): Booking {
  const booking = readBooking(db, params);
  if (!booking) throw new OdooFault('Esta oferta ya no existe.', 'missing_error');
  return booking;
}

/** Adds a booking to the cart. Its dates may have a time. As in Odoo's own shop, unpaid bookings stay in the cart. */
export function fillCart({ db, session }: RouteCall, line: Values): void {
  // The text after the day, from position 11 to 16, is the hour: 09:00 if the date has a time,
  // otherwise an empty text.
  const orders = db.model('sale.order');
  // The line stores only the days of its dates.
  const [start_hour, end_hour] = [line['req_date'], line['end_date']].map((date) => String(date).slice(11, 16));
  // The triple that starts with 0 is Odoo's command for creating a linked record. The line is
  // spread last, so its own values win over the defaults.
  const booking = { order_line: [[0, 0, { product_uom_qty: 1, start_hour, end_hour, ...line }]] };
  const cart = session.data['cart'] as Purchase | undefined;
  // A session keeps one draft order, and further bookings become more lines of it.
  if (cart) {
    orders.write([cart.order], booking);
    return;
  }
  const partner_id = partnerOf(db, session.uid);
  const order = orders.create({ ...webSale, partner_id, state: 'draft', date_order: hoursFromNow(0), ...booking });
  session.data['cart'] = { order } satisfies Purchase;
}

/**
 * Removes a line if its new quantity is 0. The app changes no other quantity. As in Odoo's own shop, an order without
 * lines stays in the cart.
 */
function updateCart({ db, session, params: { line_id, set_qty } }: RouteCall): Values {
  const cart = session.data['cart'] as Purchase | undefined;
  const lines = db.model('sale.order.line');
  // Both conditions must hold, so an id from another order matches nothing. Without a cart, the
  // order id is 0.
  const line = [
    ['order_id', '=', cart?.order ?? 0],
    ['id', '=', line_id],
  ];
  if (set_qty === 0) lines.unlink(lines.search(line));
  return {};
}

function reserve(call: RouteCall): Values {
  const { db, params } = call;
  const booking = checkedBooking(call);
  const refusal = refusalOf(booking);
  // Stops before any record is created, so a refused booking leaves no rooms behind.
  if (refusal) throw new OdooFault(refusal);
  const { product, start, end, nights, travellers, rooms, houseRooms } = booking;
  const price = priceOf(db, booking);
  /** Only rental cars have one. */
  const timeOf = (end: 'req' | 'end') =>
    params[`${end}_hour`] ? ` ${params[`${end}_hour`]}:${params[`${end}_minute`]}` : '';
  // The rooms are created first because the order line refers to them by id. They are numbered
  // from 1.
  const accommodations = rooms.map((room, index) =>
    db.model('reservation.accommodation').create({ ...room, name: `Habitación ${index + 1}` }),
  );
  fillCart(call, {
    name: product['name'],
    product_id: product.id,
    price_unit: price,
    req_date: start + timeOf('req'),
    end_date: end && end + timeOf('end'),
    nights,
    adult_count: travellers.adults,
    child_count: travellers.children,
    baby_count: travellers.babies,
    reservation_accommodation_ids: accommodations,
    rent_room_ids: houseRooms,
  });
  return { product_id: product.id };
}

/**
 * The nested lists ask for fields of the linked records, so one read fetches the rooms, the
 * product and its agency along with the line.
 */
const lineFields: FieldList = [
  ...['req_date', 'end_date', 'nights', 'adult_count', 'child_count', 'baby_count'],
  { reservation_accommodation_ids: ['name', 'adults', 'children', 'babies'] },
  { product_id: ['product_tmpl_id', { agency_id: [{ admin_user_agency_id: ['partner_id'] }] }] },
];

/**
 * The address has four lines even if parts are missing, because an empty value becomes an empty
 * line. The second line is blank for everyone.
 */
function getContact(db: Database, partner: number): Values {
  const [contact] = db.model('res.partner').read([partner], ['display_name', 'street', 'city', 'country_id']);
  const { display_name, street, city, country_id } = contact;
  const country = country_id && (country_id as [number, string])[1];
  return {
    id: partner,
    display_name,
    contact_address: [street, '', city, country].map((line) => line || '').join('\n'),
  };
}

/** Like Odoo's own shop, sends a page if the cart is empty. */
function getCheckout({ db, session }: RouteCall): Values | Download {
  const cart = session.data['cart'] as Purchase | undefined;
  if (!cart) return page;
  // The app expects the lines under another name, so order_line is taken out and returned as
  // website_order_line.
  const orders = db
    .model('sale.order')
    .read([cart.order], [...amounts, { order_line: lineFields }])
    .map(({ order_line, ...order }) => ({
      ...order,
      website_order_line: (order_line as Row[]).map((line) => {
        // A nested read gives a list even for a single linked record, so the product is its first
        // item. Its template is copied up to the line.
        const [product] = line['product_id'] as Row[];
        return { ...line, product_tmpl_id: product['product_tmpl_id'] };
      }),
    }));
  // The contact stays empty for a visitor who has not signed in. The list of acquirers is wrapped
  // in a second list.
  return {
    contact: session.uid ? [getContact(db, partnerOf(db, session.uid))] : [],
    acquirers: [db.model('payment.acquirer').searchRead([], ['name', 'provider', 'pre_msg'])],
    website_sale_order: orders,
  };
}

function openTransaction({ db, session, path }: RouteCall): string {
  const cart = cartOf(session);
  // Counts the cart's lines whose seats have been sold since they were added. This check comes
  // before the transaction is created, so a refusal leaves no attempt behind.
  const soldSeats = [
    ['order_id', '=', cart.order],
    ['booking_ids.sold', '=', true],
  ];
  if (db.model('sale.order.line').count(soldSeats)) throw new OdooFault(SEAT_SOLD);
  const [{ name, amount_total, partner_id }] = db
    .model('sale.order')
    .read([cart.order], ['name', 'amount_total', 'partner_id']);
  const transactions = db.model('payment.transaction');
  // Counted before the new transaction exists. For an order named S7, the first attempt is S7, the
  // second S7-1 and the third S7-2.
  const attempts = transactions.count([['sale_order_id', '=', cart.order]]);
  const reference = attempts ? `${name}-${attempts}` : String(name);
  const token = randomUUID();
  const acquirer = Number(path['id']);
  const transaction = transactions.create({
    reference,
    partner_id,
    sale_order_id: cart.order,
    acquirer_id: acquirer,
    amount: amount_total,
  });
  // Replaces the data of the previous attempt, so a form from that attempt no longer matches and
  // is refused.
  Object.assign(cart, { transaction, reference, token, acquirer });
  const fields = {
    csrf_token: token,
    return_url: '/shop/payment/validate',
    reference: cart.reference,
    amount: amount_total,
    currency: 'USD',
  };
  const inputs = Object.entries(fields).map(([name, value]) => `<input type="hidden" name="${name}" value="${value}">`);
  return `<form action="/payment/transfer/feedback" method="post">${inputs.join('')}<button>Pagar</button></form>`;
}

function takePayment({ db, session, params }: RouteCall): string {
  const cart = cartOf(session);
  // The first check matters before any transaction is opened: the cart then has no reference, and
  // a request without one would otherwise match it.
  if (!cart.reference || params['reference'] !== cart.reference || params['csrf_token'] !== cart.token) {
    throw new OdooFault('Este pago no existe.');
  }
  // The cart has a transaction whenever it has a reference, because both are stored in one step.
  // The check above therefore justifies the assertion.
  const end = (values: Values) => db.model('payment.transaction').write([cart.transaction!], values);
  if (cart.acquirer === CARD && Number(params['amount']) > CARD_LIMIT) {
    // The failure is recorded before the fault ends the request. The cart stays, so the customer
    // can open another attempt.
    end({ state: 'error', state_message: 'El banco ha rechazado la tarjeta.' });
    throw new OdooFault('Su banco ha rechazado el pago. Elija otro método.');
  }
  // A card payment is complete at once, while any other method stays pending. Both let the order
  // be closed.
  end(cart.acquirer === CARD ? { state: 'done', date_validate: hoursFromNow(0) } : { state: 'pending' });
  cart.isAccepted = true;
  return '<!doctype html><title>Gracias</title>';
}

/**
 * Moves an order from the cart to the customer's trips if it is paid, or if it costs nothing, as Odoo's own shop does.
 * Its offers are then reserved.
 */
function closeOrder({ db, session }: RouteCall): Download {
  // Reads the cart directly because an empty one is no fault here. A repeated call finds no cart
  // and only sends the page.
  const cart = session.data['cart'] as Purchase | undefined;
  const orders = db.model('sale.order');
  const isFree = cart && orders.read([cart.order], ['amount_total']).some(({ amount_total }) => !amount_total);
  if (cart && (cart.isAccepted || isFree)) {
    // A free order may never have had a transaction, so its acquirer can be missing and is stored
    // as false.
    orders.write([cart.order], { state: 'sent', payment_acquirer_id: cart.acquirer ?? false });
    reserveOrder(db, cart.order);
    // Only a card counts as paid at this point. Orders with a pending or no payment are reserved
    // but not marked as paid.
    changeReservations(db, [cart.order], { paid_customer: cart.acquirer === CARD });
    // Kept for the confirmation page, since the cart is removed next.
    session.data['lastOrder'] = cart.order;
    delete session.data['cart'];
    tellAgency(db, cart.order, 'Nuevo pedido');
  }
  return page;
}

function getConfirmation({ db, session }: RouteCall): Values {
  const { lastOrder } = session.data;
  const fields = [...amounts, 'payment_acquirer_id', { order_line: ['product_id', 'product_uom_qty'] }];
  const order = db
    .model('sale.order')
    .read(lastOrder ? [lastOrder as number] : [], fields)
    .map(({ order_line, ...order }) => {
      // The confirmation shows the product and quantity of the first line only.
      const [{ product_id, product_uom_qty }] = order_line as Row[];
      return { ...order, product_id, cart_quantity: product_uom_qty };
    });
  return { order };
}

/** Stores the customer's note on one of their own orders. The app may send it twice, but the agency gets it once. */
function saveNote({ db, session, params: { order_id, note } }: RouteCall): boolean {
  const own = [
    ['id', '=', order_id],
    ['partner_id', '=', partnerOf(db, session.uid)],
  ];
  // Reads the old note before the write, as the comparison below needs it.
  const [order] = db.model('sale.order').searchRead(own, ['note']);
  if (!order) throw new OdooFault('Este pedido no es suyo.', 'access_error');
  db.model('sale.order').write([order.id], { note });
  if (note && note !== order['note']) tellAgency(db, order.id, String(note));
  return true;
}

export function bookingRoutes(routes: Routes): void {
  // Unlike reserve, this returns a refusal as a message next to the price instead of throwing it.
  routes.rpc('/view/price', (call) => {
    const booking = checkedBooking(call);
    const refusal = refusalOf(booking);
    return { price: priceOf(call.db, booking), msg: refusal && call.db.translate(refusal) };
  });
  routes.rpc('/shop/agency/checkout', reserve);
  routes.rpc('/shop/cart/update_json', updateCart);
  // No offer is ever being negotiated.
  routes.rpc('/website_social_crm/app/crm/offer/data', () => ({ so: 0 }));
  routes.rpc('/website_social_crm/crm/offer', () => true);

  routes.get('/app/shop/payment', getCheckout);
  // The id in this path is that of the payment acquirer, not of a transaction.
  routes.rpc('/shop/payment/transaction/:id', openTransaction);
  routes.form('/app/payment/transfer/feedback', takePayment);
  routes.get('/app/shop/payment/validate', closeOrder);
  routes.get('/app/shop/confirmation', getConfirmation);
  routes.rpc('/app/shop/order/observation', saveNote);
}

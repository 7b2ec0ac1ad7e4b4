/*
 * Defines the sale order and gathers the models that it needs, such as its lines, payment terms
 * and ways to pay. The order combines amounts, actions and records from other modules with fields
 * computed from its reservations and lines. A new order starts with `defaults`, and `onWrite` then
 * fills in what was left empty. The links between the models are names, so the related models have
 * to be registered along with it.
 */
import { ModelDefinition, Row } from '../orm/types';
import { withMessages } from './discussions';
import { invoiceCount, viewInvoices } from './invoices';
import { countOf, many, named, one } from './models';
import { orderLine, roomModels } from './order-lines';
import { action_view_purchases, salePurchases } from './purchases';
import { amounts, orderName, saleMethods, saleModels, saleOrders } from './sales';
import { trips } from './trips';
import { escape, hoursFromNow } from './values';

/**
 * The id of the card's record in `payment.acquirer` below, shared so that other code need not
 * repeat the number.
 */
export const CARD = 2;
/** Card payments above this amount in dollars are declined. */
export const CARD_LIMIT = 1500;

const order: ModelDefinition = {
  name: 'sale.order',
  order: 'date_order desc',
  fields: {
    ...amounts,
    date_order: { type: 'datetime' },
    confirmation_date: { type: 'datetime' },
    invoice_count: invoiceCount,
    ...salePurchases,
    reservation_ids: { type: 'one2many', model: 'travel.tour.reservation', inverse: 'sale_order_id' },
    // The reserved offers with their days.
    reservations_info: {
      type: 'value',
      // Makes one paragraph for each reservation that is not cancelled, in the order of their
      // start. An order without such reservations gives an empty text.
      compute: ({ id }, db) =>
        db
          .model('travel.tour.reservation')
          .searchRead([['sale_order_id', '=', id]], ['state', 'product_tmpl_id', 'req_date', 'end_date'], {
            order: 'req_date',
          })
          .filter(({ state }) => state !== 'cancel')
          .map(({ product_tmpl_id, req_date, end_date }) => {
            // Cuts off the time and turns year-month-day into day/month/year.
            const days = [req_date, end_date].map((day) => String(day).slice(0, 10).split('-').reverse().join('/'));
            // The set drops a repeated day, so a reservation that starts and ends on the same day
            // shows it once instead of as a range. The name is escaped because the result is HTML.
            return `<p><b>${escape((product_tmpl_id as [number, string])[1])}</b><br>${[...new Set(days)].join(' – ')}</p>`;
          })
          .join(''),
    },
    invoice_status: { type: 'value', default: 'no' },
    reservation_count: countOf('travel.tour.reservation', (id) => [['sale_order_id', '=', id]]),
    agency_id: one('travel.agency'),
    pricelist_id: one('product.pricelist'),
    tag_ids: many('crm.lead.tag'),
    partner_id: one('res.partner'),
    partner_invoice_id: one('res.partner'),
    partner_shipping_id: one('res.partner'),
    payment_term_id: one('account.payment.term'),
    validity_date: { type: 'date' },
    // The products of all lines.
    product_id: {
      ...many('product.product'),
      // The empty field list asks for product records instead of pairs, which makes `product_id` a
      // list that can be flattened. A line without a product then adds nothing if its list is
      // empty, and a product in two lines appears twice.
      compute: ({ id }, db) =>
        db
          .model('sale.order.line')
          .searchRead([['order_id', '=', id]], [{ product_id: [] }])
          .flatMap(({ product_id }) => (product_id as Row[]).map((product) => product.id)),
    },
    opportunity_id: one('crm.lead'),
    team_id: one('crm.team'),
    user_id: one('res.users'),
    order_line: { type: 'one2many', model: 'sale.order.line', inverse: 'order_id' },
    payment_acquirer_id: one('payment.acquirer'),
  },
  // The order belongs to the user of the session and to that user's agency. The user must exist,
  // as the first record is unpacked without a check.
  defaults: ({ db, session }) => {
    const [{ agency_id }] = db.model('res.users').read([session.uid], ['agency_id']);
    return { state: 'draft', date_order: hoursFromNow(0), user_id: session.uid, agency_id, pricelist_id: 4 };
  },
  // Fills gaps only: a name or address that is already there stays. Both addresses fall back to
  // the customer, and the number is derived from how many orders there are.
  onWrite: ({ name, partner_id, partner_invoice_id, partner_shipping_id }, _, db) => ({
    name: name || orderName(db.model('sale.order').count()),
    partner_invoice_id: partner_invoice_id || partner_id,
    partner_shipping_id: partner_shipping_id || partner_id,
  }),
  methods: { ...saleMethods, action_view_purchases, action_view_invoice: viewInvoices('sale.order') },
  records: [...saleOrders, ...trips],
  idsFromClock: true,
};

/**
 * `order_line` and the rooms in a line refer to their models by name, which is why `orderLine` and
 * `roomModels` are part of this list.
 */
export const orderModels: ModelDefinition[] = [
  ...saleModels,
  withMessages(order, 'partner_id'),
  orderLine,
  ...roomModels,
  named('account.payment.term', ['Pago inmediato', '30 días'], 'staff'),
  {
    name: 'payment.acquirer',
    translated: ['name', 'pre_msg', 'post_msg'],
    access: 'public',
    records: [
      {
        id: 1,
        name: 'Transferencia bancaria',
        provider: 'transfer',
        pre_msg:
          '<p>Haga la transferencia en <b>tres días</b> a la cuenta 0100 2345 6789 de Vostrel Viajes. Escriba en ella el número de su pedido.</p>',
        post_msg: '<p>Cuenta para su transferencia: <b>0100 2345 6789</b>, Vostrel Viajes.</p>',
      },
      { id: CARD, name: 'Tarjeta de crédito', provider: 'card', pre_msg: false, post_msg: false },
    ],
  },
];

/*
 * Lets signed-in users list, count, open and print their own orders. Each of these queries starts
 * from the same domain, which ties it to the user's partner and to a set of order states. An id
 * from the request is added to that domain as a further condition, so it can narrow the result but
 * not reach another customer's order.
 */
import { partnerOf } from '../data/mail';
import { Domain, FieldList, Row, Values } from '../orm/types';
import { Download, OdooFault, RouteCall, Routes } from '../server/types';
import { writePdf } from './pdf';
import { ListQuery, readPage } from './lists';

/**
 * Maps the filter of the list to order states. The state draft appears in none of them, and that
 * is what keeps the cart out.
 */
const states: Record<string, string[]> = {
  all: ['sent', 'offer', 'offer_confirm', 'sale', 'done', 'cancel'],
  sent: ['sent', 'offer', 'offer_confirm'],
  sale: ['sale', 'done'],
  cancel: ['cancel'],
};

/** The signed-in user's orders, without the cart. */
function ownOrders({ db, session }: RouteCall, filter = 'all'): Domain {
  // Comes before the partner lookup, which needs a user id.
  if (!session.uid) throw new OdooFault('', 'session_expired');
  // A filter of sale gives sale and done. An unknown filter gives the same states as all.
  return [
    ['partner_id', '=', partnerOf(db, session.uid)],
    ['state', 'in', states[filter] ?? states['all']],
  ];
}

function getProcedures(call: RouteCall): unknown {
  // Takes id and filter out, so that only the paging and sorting options go on to readPage.
  const { id, filter, ...query } = call.params as ListQuery & { id?: number; filter?: string };
  const domain = ownOrders(call, filter);
  // Without an id, or with 0, the whole list is returned.
  return readPage(call, 'sale.order', id ? [...domain, ['id', '=', Number(id)]] : domain, query);
}

/**
 * Turns 12.5 into $12.50. A null amount becomes $0.00.
 */
const dollars = (amount: unknown): string => `$${Number(amount).toFixed(2)}`;

/** Odoo prints reports only for the staff. */
function printReport(call: RouteCall): Download {
  // Users marked as share are refused. The others still go through printOrder, so they too can
  // print only their own orders.
  const [{ share }] = call.db.model('res.users').read([call.session.uid], ['share']);
  if (share) throw new OdooFault('No tiene permiso.', 'access_error');
  return printOrder(call);
}

function printOrder(call: RouteCall): Download {
  const { db, path } = call;
  const fields: FieldList = [
    ...['name', 'partner_id', 'date_order', 'client_order_ref'],
    ...['amount_untaxed', 'amount_tax', 'amount_service_commission', 'amount_total'],
    { order_line: ['name', 'product_uom_qty', 'price_unit', 'price_subtotal'] },
  ];
  // The id is text from the path, hence the conversion. An unknown id, a cart and another
  // customer's order all end in the same fault.
  const [order] = db.model('sale.order').searchRead([...ownOrders(call), ['id', '=', Number(path['id'])]], fields);
  if (!order) throw new OdooFault('Este pedido no es suyo.', 'missing_error');
  // A partner is an id and name pair, of which only the name is printed. The date is cut to its
  // first ten characters, which drops the time. The customer's reference gets a line only if there
  // is one.
  const content = writePdf([
    { text: 'Vostrel Viajes', size: 20 },
    { text: `Pedido ${order['name']}`, size: 15 },
    { text: `${(order['partner_id'] as [number, string])[1]} · ${String(order['date_order']).slice(0, 10)}` },
    ...(order['client_order_ref'] ? [{ text: `Su referencia: ${order['client_order_ref']}` }] : []),
    { text: '' },
    ...(order['order_line'] as Row[]).map(({ name, product_uom_qty, price_unit, price_subtotal }) => ({
      text: `${product_uom_qty} × ${name} a ${dollars(price_unit)}`,
      amount: dollars(price_subtotal),
    })),
    { text: '' },
    { text: 'Base imponible', amount: dollars(order['amount_untaxed']) },
    { text: 'Impuestos', amount: dollars(order['amount_tax']) },
    { text: 'Comisión de servicio', amount: dollars(order['amount_service_commission']) },
    { text: 'Total', amount: dollars(order['amount_total']), size: 14 },
  ]);
  return { type: 'application/pdf', content };
}

/** The orders on a customer's account page. */
export function accountRoutes(routes: Routes): void {
  routes.form('/app/user/procedures', getProcedures);
  routes.get('/report/pdf/sale.report_saleorder/:id', printReport);
  routes.get('/my/orders/pdf/:id', printOrder);
  routes.rpc('/app/my/home', (call) => ({ order_count: call.db.model('sale.order').count(ownOrders(call)) }));
  // The field list arrives as JSON text, and the answer is JSON text too. If no order matches, the
  // answer is the text false.
  routes.rpc('/app/my/details', (call) => {
    const { model, id, fields } = call.params as Values & { model: string; id: number; fields: string };
    // The domain of ownOrders names fields of orders, so it fits no other model.
    if (model !== 'sale.order') throw new OdooFault('Aquí solo hay pedidos.', 'access_error');
    const [order] = call.db.model(model).searchRead([...ownOrders(call), ['id', '=', id]], JSON.parse(fields));
    return JSON.stringify(order ?? false);
  });
}

/*
 * Defines purchase orders, their lines and the wizard that turns sales into purchases, plus the
 * fields and the action through which a sale shows its purchases. Amounts, products and
 * reservations are worked out from the order's lines. The state buttons share one function, which
 * can run a further step for each order: confirming creates the provider's bill, cancelling also
 * cancels the bills. An order finds its bills by its name, which they carry as origin, so
 * `onWrite` has to name an order before it is confirmed. Purchases point to their sale through
 * origin_sale_id.
 */
import { Database, Domain, Field, MethodCall, ModelDefinition, Row, Values } from '../orm/types';
import { OdooFault } from '../server/types';
import { withMessages } from './discussions';
import { FOREIGN, invoiceCount, viewInvoices } from './invoices';
import { countOf, done, many, one } from './models';
import { billOf, costOf, PURCHASE_TAXES, purchaseName, purchaseOrders, purchasesFor } from './purchase-orders';
import { TAX } from './sales';
import { cents, hoursFromNow } from './values';

const number: Field = { type: 'number' };

/**
 * A quantity of 4 at 50 with a discount of 10 gives 4 * 50 * 0.9 = 180. A missing discount counts
 * as 0, and a refund with a negative price gives a negative subtotal.
 */
const subtotalOf = ({ product_qty, price_unit, discount }: Values): number =>
  cents(Number(product_qty) * Number(price_unit) * (1 - Number(discount || 0) / 100));

/**
 * Covers what the amounts need and what `bill` passes on to billOf. A field missing here would be
 * missing on the bill too.
 */
const lineFields = ['name', 'product_id', 'product_qty', 'price_unit', 'discount', 'taxes_id'];
const linesOf = ({ id }: Row, db: Database): Row[] =>
  db.model('purchase.order.line').searchRead([['order_id', '=', id]], lineFields);

/** The reservations of a sale for the purchased products. */
const reservationsOf = (sale: unknown, products: unknown, db: Database): number[] =>
  sale
    ? db.model('travel.tour.reservation').search([
        ['sale_order_id', '=', sale],
        ['product_id', 'in', products],
      ])
    : [];

/**
 * Lines without a product, such as a refund, are skipped. A product on two lines appears twice.
 */
const productsOf = (order: Row, db: Database): number[] =>
  linesOf(order, db).flatMap(({ product_id }) => (product_id ? [(product_id as [number])[0]] : []));

/**
 * Adds subtotals that are already rounded, so the total agrees with the lines. The second rounding
 * removes the floating-point remainder of the sum.
 */
const untaxed = (lines: Row[]): number => cents(lines.reduce((sum, line) => sum + subtotalOf(line), 0));
/**
 * Asks whether a line has taxes, not how many. The second purchase tax is included in the price,
 * so a line with both is charged like a line with the first alone.
 */
const tax = (lines: Row[]): number =>
  cents(untaxed(lines.filter(({ taxes_id }) => (taxes_id as number[]).length)) * TAX);

const amount = (amountOf: (lines: Row[]) => number): Field => ({
  ...number,
  compute: (order, db) => amountOf(linesOf(order, db)),
});

/** A method that changes the state of purchases. Like Odoo, it doesn't ask whether that still makes sense. */
const changeState =
  (state: string, values: (order: Row, db: Database) => Values = () => ({})) =>
  ({ db, args: [ids] }: MethodCall): boolean => {
    const model = db.model('purchase.order');
    // `values` runs before the order is written. If it throws, as cancelBills can, this order
    // keeps its state and the ones after it aren't reached.
    for (const order of model.read(ids as number[])) model.write([order.id], { state, ...values(order, db) });
    return true;
  };

/**
 * `bill` can be used above its definition because function declarations are hoisted. button_unlock
 * also leads to "purchase", but without this step, so unlocking creates no second bill.
 */
const confirm = changeState('purchase', bill);

/** Creates the provider's bill as soon as an order is confirmed. */
function bill(order: Row, db: Database): Values {
  const [partner_id] = order['partner_id'] as [number, string];
  // The lines hold the product as a pair of id and name, while a new bill line needs the id alone.
  // A line without a product keeps its false.
  const lines = linesOf(order, db).map((line) => ({ ...line, product_id: [line['product_id']].flat()[0] }));
  db.model('account.invoice').create(billOf({ ...order, partner_id }, lines));
  return { date_approve: hoursFromNow(0).slice(0, 10), invoice_status: 'invoiced' };
}

/** Cancels the provider's bills. Throws when one is already validated. */
function cancelBills({ name }: Row, db: Database): Values {
  const invoices = db.model('account.invoice');
  const bills = invoices.searchRead([['origin', '=', name]], ['state']);
  // One bill in another state, such as "open", stops the cancellation before any bill is changed.
  // An order without bills passes.
  if (bills.some(({ state }) => !['draft', 'cancel'].includes(String(state)))) {
    throw new OdooFault('Primero hay que cancelar las facturas del proveedor.');
  }
  invoices.write(
    bills.map(({ id }) => id),
    { state: 'cancel' },
  );
  return { invoice_status: 'no' };
}

/** Like Odoo, takes the planned date of a new order, or of one whose lines are written, from the earliest line. */
function takeDate({ id, name }: Row, commands: unknown, db: Database): Values {
  // An order has no name until `onWrite` has run for the first time, which marks it as new. A
  // later write without line commands, such as a change of state, leaves the planned date alone.
  if (name && !(commands as unknown[] | undefined)?.length) return {};
  const lines = db.model('purchase.order.line').searchRead([['order_id', '=', id]], ['date_planned']);
  const dates = lines.flatMap(({ date_planned }) => date_planned || []);
  // The dates are text in one format with the largest unit first, so sorting them as text puts the
  // earliest in front. Without any date the field becomes false.
  return { date_planned: dates.sort()[0] ?? false };
}

/** Like Odoo, refuses to delete a line of a placed order. */
function write({ db, args }: MethodCall): boolean {
  const [ids, values] = args as [number[], Values];
  const model = db.model('purchase.order');
  // One placed order among the ids is enough to refuse the deletion for the whole call. An order
  // in state "to approve" doesn't count as placed.
  const isPlaced = model.read(ids, ['state']).some(({ state }) => ['purchase', 'done'].includes(String(state)));
  // Line commands are arrays that start with a code, and 2 deletes the line. Adding or changing
  // lines of a placed order remains possible.
  if (isPlaced && ((values['order_line'] || []) as unknown[][]).some(([code]) => code === 2)) {
    throw new OdooFault('No se puede eliminar una línea de un pedido de compra confirmado.');
  }
  model.write(ids, values);
  return true;
}

const order: ModelDefinition = {
  name: 'purchase.order',
  order: 'date_order desc, id desc',
  fields: {
    state: { type: 'value', default: 'draft' },
    invoice_status: { type: 'value', default: 'no' },
    date_order: { type: 'datetime', default: () => hoursFromNow(0) },
    date_planned: { type: 'datetime' },
    date_approve: { type: 'date' },
    amount_untaxed: amount(untaxed),
    amount_tax: amount(tax),
    amount_total: amount((lines) => cents(untaxed(lines) + tax(lines))),
    invoice_count: invoiceCount,
    partner_id: one('res.partner'),
    company_id: { ...one('res.company'), default: 1 },
    currency_id: { ...one('res.currency'), default: 3 },
    payment_term_id: one('account.payment.term'),
    origin_sale_id: one('sale.order'),
    customer_id: {
      ...one('res.partner'),
      // An order that comes from no sale finds nothing here and has no customer.
      compute: ({ origin_sale_id }, db) => {
        const [sale] = db.model('sale.order').read([origin_sale_id as number], ['partner_id']);
        return sale ? (sale['partner_id'] as [number])[0] : false;
      },
    },
    create_uid: { ...one('res.users'), default: 7 },
    order_line: { type: 'one2many', model: 'purchase.order.line', inverse: 'order_id' },
    // The products of all lines.
    product_id: { ...many('product.product'), compute: productsOf },
    reservation_name: {
      type: 'value',
      compute: (row, db) => {
        const reservations = reservationsOf(row['origin_sale_id'], productsOf(row, db), db);
        const names = db.model('travel.tour.reservation').nameGet(reservations);
        // An empty text becomes false, the value for an unset field.
        return names.map(([, name]) => name).join(', ') || false;
      },
    },
  },
  defaults: ({ session }) => ({ create_uid: session.uid }),
  // The name needs the id, so it can't be a plain default: id 12 becomes "PO00012". takeDate still
  // sees the row without the new name and so recognizes a new order.
  onWrite: (row, { order_line }, db) => ({
    ...(!row['name'] && { name: purchaseName(row.id) }),
    ...takeDate(row, order_line, db),
  }),
  methods: {
    write,
    /** Skips all but requests for quotation. */
    button_confirm: (call) => {
      // An order that is already confirmed drops out here, so a repeated click creates no second
      // bill.
      const open = [
        ['id', 'in', call.args[0]],
        ['state', 'in', ['draft', 'sent']],
      ];
      return confirm({ ...call, args: [call.db.model('purchase.order').search(open)] });
    },
    button_cancel: changeState('cancel', cancelBills),
    button_draft: changeState('draft'),
    button_done: changeState('done'),
    button_unlock: changeState('purchase'),
    action_view_invoice: viewInvoices('purchase.order', true),
  },
  records: purchaseOrders,
};

/** The quantity from which vendors lower their prices. */
const MANY = 10;

/** Returns the price for a new quantity, or the values that a line takes over from a new product. */
function onchange({ db, args: [, values, field] }: MethodCall): Values {
  const { product_id, product_qty, order_id } = values as Values;
  const [product] = db.model('product.product').read([product_id as number], ['name', 'website_price', 'uom_id']);
  // Without a product there is nothing to derive, so the form keeps its values.
  if (!product) return {};
  const price_unit = costOf(product['website_price']);
  if (field === 'product_qty') {
    // For a product sold at 100 the cost is 80. A quantity of 9 keeps 80, and 10 lowers it to 64.
    // The price starts from the product again, so going back below 10 restores it.
    return { value: { price_unit: Number(product_qty) < MANY ? price_unit : cents(price_unit * 0.8) } };
  }
  // Foreign vendors charge no taxes.
  const isForeign = (order_id as Values)['fiscal_position_id'] === FOREIGN;
  // The command 5 first removes the taxes of the former product, then 4 links each purchase tax. A
  // foreign vendor's line is left with none.
  const taxes_id = [[5], ...(isForeign ? [] : PURCHASE_TAXES.map((id) => [4, id]))];
  const { name, uom_id: product_uom } = product;
  return { value: { name, price_unit, price_subtotal: price_unit, taxes_id, product_uom } };
}

export const purchaseModels: ModelDefinition[] = [
  withMessages(order, 'partner_id'),
  {
    name: 'purchase.order.line',
    fields: {
      order_id: one('purchase.order'),
      product_id: one('product.product'),
      reservation_id: {
        ...one('travel.tour.reservation'),
        compute: ({ order_id, product_id }, db) => {
          const [order] = db.model('purchase.order').read([order_id as number], ['origin_sale_id']);
          const sale = order?.['origin_sale_id'] as [number] | false;
          // Takes the first match when a sale has several reservations for the product. Without a
          // sale the search is skipped and the result is false.
          return reservationsOf(sale && sale[0], [product_id], db)[0] ?? false;
        },
      },
      date_planned: { type: 'datetime' },
      taxes_id: many('account.tax'),
      product_qty: { ...number, default: 1 },
      price_unit: number,
      discount: number,
      price_subtotal: { ...number, compute: subtotalOf },
    },
    methods: { onchange },
  },
  {
    name: 'purchase.wizard',
    // Fills the dialog with one entry for each line of the sale it was opened from. The code 0 in
    // a command creates a record.
    defaults: ({ db, context }) => ({
      line_ids: db
        .model('sale.order.line')
        .search([['order_id', '=', context['active_id']]])
        .map((sale_line_id) => [0, false, { sale_line_id }]),
    }),
    methods: {
      action_apply: ({ db, kwargs }) => {
        for (const sale of db.model('sale.order').read(kwargs.context['active_ids'] as number[])) {
          const lines = db.model('sale.order.line').read(sale['order_line'] as number[]);
          const purchases = purchasesFor(sale, lines);
          // purchasesFor leaves out lines that no provider supplies. A sale made up of such lines
          // alone gives an empty list, which is reported instead of closing the dialog without a
          // result.
          if (!purchases.length) throw new OdooFault('Nada de lo que se ha vendido se compra a un proveedor.');
          for (const values of purchases) db.model('purchase.order').create(values);
        }
        return done;
      },
    },
  },
];

/** The purchases for a sale. */
const ofSale = (id: number): Domain => [
  ['origin_sale_id', '=', id],
  ['state', '!=', 'cancel'],
];

/** Fields of a sale about its purchases. */
export const salePurchases: Record<string, Field> = {
  purchase_count: countOf('purchase.order', ofSale),
  purchase_ordered: { type: 'value', compute: ({ id }, db) => db.model('purchase.order').count(ofSale(id)) > 0 },
};

/** Like the real server, returns the domain as Python text. */
export const action_view_purchases = ({ db, args: [ids] }: MethodCall): Values => {
  // Looks at the first sale alone. Purchases 12 and 15 give "[('id', 'in', [12, 15]), ('state',
  // '!=', 'cancel')]", and a sale without purchases gives an empty id list, which matches nothing.
  const found = db.model('purchase.order').search(ofSale((ids as number[])[0]));
  return { domain: `[('id', 'in', [${found.join(', ')}]), ('state', '!=', 'cancel')]` };
};

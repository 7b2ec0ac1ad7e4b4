/*
 * Creates the demo's customer and vendor invoices and defines how the invoice models behave.
 * Generated invoices, those of completed orders and vendor bills are sorted by date and given ids
 * in `records`. The paid ones are exported with number and amount for the payments, while the
 * model stores them as open. When an invoice is written, the model keeps its state as `step`,
 * completes dates and number on validation and adds up the lines; reading `state` then compares
 * the total with the posted payments. Orders and invoices are linked by name: an invoice's
 * `origin` is the name of its order.
 */
import { Database, Field, MethodCall, ModelDefinition, Row, Values } from '../orm/types';
import { OdooFault } from '../server/types';
import { clients, suppliers } from './clients';
import { withMessages } from './discussions';
import { BILLS, SALES } from './journals';
import { countOf, done, forBilling, many, named, one } from './models';
import { purchaseBills } from './purchase-orders';
import { COMMISSION, offerLines, saleOrders, TAX } from './sales';
import { tours } from './tours';
import { transactions } from './transactions';
import { trips } from './trips';
import { addDays, cents, daysFromNow, take } from './values';

const sum = <Entry>(entries: Entry[], amountOf: (entry: Entry) => number): number =>
  cents(entries.reduce((total, entry) => total + amountOf(entry), 0));

/**
 * The discount is a percentage, and a missing or false one counts as 0: 2 × 86.5 with 5 % off is
 * 164.35. Quantity and price must be present, or the result is NaN.
 */
const subtotalOf = ({ quantity, price_unit, discount }: Values): number =>
  cents(Number(quantity) * Number(price_unit) * (1 - Number(discount || 0) / 100));

/** A line without tax. */
const extra = (name: string, price_unit: number): Values => ({ name, quantity: 1, price_unit, account_id: 4 });

/** Creates invoice lines with the same total as the sold order. */
function invoiceLines(sold: Values[], handlingFee: unknown): unknown[] {
  // The quantity has to come after `extra`, which sets it to 1. `??` keeps a quantity of 0 and
  // replaces only a missing one. The tax ids make amountsOf count the line as taxed.
  const lines = sold.map(({ name, product_id, product_uom_qty, price_unit, discount }) => ({
    ...extra(String(name), Number(price_unit)),
    product_id,
    quantity: product_uom_qty ?? 1,
    discount,
    uom_id: 1,
    invoice_line_tax_ids: [1],
  }));
  // False, undefined or text that isn't a number becomes 0, and then no fee line is added.
  const fee = Number(handlingFee) || 0;
  // The commission is taken from the discounted lines, without the handling fee. Neither extra
  // line has tax ids, so amountsOf leaves them untaxed. [0, false, line] is Odoo's command to
  // create a linked record.
  return [
    ...lines,
    extra('Comisión de servicio', cents(sum(lines, subtotalOf) * COMMISSION)),
    ...(fee ? [{ ...extra('Gastos de gestión', fee), is_handling_fee: true }] : []),
  ].map((line) => [0, false, line]);
}

/**
 * Shared by the sample invoices, those of completed orders and create_invoices. It sets neither id
 * nor state, so an invoice created from it alone starts with the default 'draft'. `lines` are
 * plain values, not Odoo commands.
 */
const invoiceOf = (order: Values, lines: Values[]): Values => ({
  type: 'out_invoice',
  origin: order['name'],
  name: order['client_order_ref'],
  partner_id: order['partner_id'],
  user_id: order['user_id'],
  team_id: order['team_id'],
  agency_id: order['agency_id'],
  payment_term_id: order['payment_term_id'],
  invoice_line_ids: invoiceLines(lines, order['amount_handling_fee']),
});

const states = ['draft', 'open', 'open', 'paid', 'open', 'paid', 'proforma2', 'paid', 'paid', 'open', 'cancel', 'paid'];
const occasions = [
  'Viaje de fin de curso',
  'Congreso de otoño',
  false,
  'Visita a la feria',
  'Escapada de la plantilla',
];

/**
 * The 30 days are the same as in onWrite, which sets a due date only when there is none.
 */
const datesFrom = (date_invoice: string): Values => ({ date_invoice, date_due: addDays(date_invoice, 30) });
/** From today to more than a year ago. */
const datesOf = (index: number): Values => datesFrom(daysFromNow(-Math.round(index ** 1.45)));

const buyers = clients.filter(({ customer, active }) => customer && active);

/** Every sixth invoice belongs to another agency. */
const invoices = Array.from({ length: 66 }, (_, index): Values => {
  const isForeign = index % 6 === 5;
  // Indexes 8, 19, 30 and so on, six in all. A refund keeps only the first sold line.
  const isRefund = index % 11 === 8;
  const sold = offerLines(take(tours, index * 3, 1 + (index % 3)), 1 + (index % 4));
  // The order of the spreads matters, since out_refund must replace the type set by invoiceOf.
  // Fields written with && become false, Odoo's empty value, when their condition fails: index 4
  // has no team, index 2 no payment term.
  return {
    ...invoiceOf(
      {
        partner_id: buyers[index % buyers.length].id,
        client_order_ref: occasions[index % occasions.length],
        user_id: isForeign ? 8 : [7, 12, 7][index % 3],
        team_id: index % 13 !== 4 && 2 + (index % 2),
        agency_id: isForeign ? 5 : 8,
        payment_term_id: index % 4 !== 2 && 2,
        amount_handling_fee: index % 3 === 0 && 25,
      },
      isRefund ? sold.slice(0, 1) : sold,
    ),
    ...(isRefund && { type: 'out_refund' }),
    state: states[index % states.length],
    ...datesOf(index),
  };
});

/** Invoices of completed orders, which were paid on the website. */
const orderInvoices = [...saleOrders, ...trips]
  .filter(({ state }) => state === 'done')
  .map((order): Values => {
    // The order holds its lines as commands of three parts; only the values at the end are needed.
    const lines = (order['order_line'] as [number, boolean, Values][]).map(([, , line]) => line);
    const dates = datesFrom(String(order['date_order']).slice(0, 10));
    return { ...invoiceOf(order, lines), state: 'paid', ...dates };
  });

const vendors = suppliers.filter(({ is_company }) => is_company);
const services: [name: string, price: number][] = [
  ['Traslado entre el aeropuerto y el hotel', 42],
  ['Noche en habitación doble con desayuno', 86.5],
  ['Guía por un día, en español o en inglés', 120],
  ['Almuerzo para grupos', 14.75],
];
const proofs = ['invoice', 'sales_note', 'invoice_ext', 'gasto_deducble', 'debit_note'];
const billStates = ['draft', 'open', 'paid', 'open', 'proforma2', 'paid', 'cancel'];

/**
 * Seven states and five proofs over 35 bills give each pair once, except where a refund replaces
 * the proof. References fall from 4210 to 3632 as the dates go back, so newer bills have higher
 * references.
 */
const bills = Array.from({ length: 35 }, (_, index): Values => {
  const isRefund = index % 9 === 7;
  const state = billStates[index % billStates.length];
  return {
    type: isRefund ? 'in_refund' : 'in_invoice',
    tipo_factura: isRefund ? 'invoice_refund' : proofs[index % proofs.length],
    reference: `001-002-${String(4210 - index * 17).padStart(9, '0')}`,
    partner_id: vendors[index % vendors.length].id,
    user_id: [7, 12][index % 2],
    team_id: 2,
    payment_term_id: 1 + (index % 2),
    fiscal_position_id: index % 4 !== 3 && 1 + (index % 2),
    auth_inv_id: index % 5 !== 4 && 1,
    ebi_state: ['draft', 'cancel'].includes(state) ? state : take(['send', 'auth', 'auth', 'noauth'], index, 1)[0],
    has_outstanding_advance: index % 10 === 3,
    state,
    ...datesOf(index * 2),
    invoice_line_ids: take(services, index, 1 + (index % 3)).map(([name, price_unit], line) => [
      0,
      false,
      {
        name,
        price_unit,
        quantity: 1 + ((index + line) % 6),
        discount: line === 1 ? 5 : 0,
        account_id: 5,
        uom_id: 1,
        invoice_line_tax_ids: [1],
      },
    ]),
  };
});

/**
 * Needs an entry for each invoice type: numberOf reads the prefix and display_name the title, and
 * an unknown type would throw.
 */
const names: Record<string, [title: string, prefix: string]> = {
  out_invoice: ['Factura', 'FAC'],
  out_refund: ['Nota de crédito', 'NC'],
  in_invoice: ['Factura de proveedor', 'PROV'],
  in_refund: ['Nota de crédito de proveedor', 'NCP'],
};

/**
 * Take a taxed line of 2 × 100 with 10 % off and a handling fee of 25: subtotal 225, discount 20,
 * untaxed 180, fee 25, and a total of 205 plus the tax on 180. The untaxed amount leaves out the
 * handling fee, but the total includes it.
 */
function amountsOf(lines: Values[]): Values {
  const amount_handling_fee = sum(
    lines.filter(({ is_handling_fee }) => is_handling_fee),
    subtotalOf,
  );
  const net = sum(lines, subtotalOf);
  const taxed = lines.filter(({ invoice_line_tax_ids }) => (invoice_line_tax_ids as number[] | undefined)?.length);
  const amount_tax = cents(sum(taxed, subtotalOf) * TAX);
  const amount_subtotal = sum(lines, ({ quantity, price_unit }) => Number(quantity) * Number(price_unit));
  return {
    amount_untaxed: cents(net - amount_handling_fee),
    amount_tax,
    amount_handling_fee,
    amount_subtotal,
    amount_discount: cents(amount_subtotal - net),
    amount_total: cents(net + amount_tax),
  };
}

/**
 * Id 12 of type out_invoice gives FAC, the year of date_invoice and 0012, joined by slashes. Ids
 * above 9999 keep all their digits.
 */
const numberOf = ({ id, type, date_invoice }: Values): string =>
  `${names[String(type)][1]}/${String(date_invoice).slice(0, 4)}/${String(id).padStart(4, '0')}`;

/** Gives the newest invoice the highest id, and so the highest number. */
const inOrder = (firstId: number, invoices: Values[]): Values[] =>
  invoices
    .sort((a, b) => String(a['date_invoice']).localeCompare(String(b['date_invoice'])))
    .map((invoice, index) => ({ ...invoice, id: firstId + index }));

/**
 * Vendor bills start at 201, so more than 200 customer invoices would make ids collide. The
 * spreads make new arrays, which inOrder can sort without reordering the sources.
 */
const records = [...inOrder(1, [...invoices, ...orderInvoices]), ...inOrder(201, [...bills, ...purchaseBills])];

/** Invoices that are paid from the start. They are stored as open; the payments made from this list settle them. */
export const paidInvoices = records
  .filter(({ state }) => state === 'paid')
  .map((invoice) => {
    const lines = (invoice['invoice_line_ids'] as [number, boolean, Values][]).map(([, , line]) => line);
    // Number and amount come from the same functions that onWrite uses, so that payments and
    // stored invoices agree. `transaction` counts from 1 and is 0 when no transaction has the
    // invoice's origin as its reference.
    return {
      ...invoice,
      number: numberOf(invoice),
      amount: amountsOf(lines)['amount_total'],
      // The payment of the order on the website.
      transaction: transactions.findIndex(({ reference }) => reference === invoice['origin']) + 1,
    } as Values;
  });

/** The amount left to pay. Only validated invoices have one. */
function residualOf({ id, step, amount_total }: Row, db: Database): number {
  // Tests `step`, the stored state. Reading `state` here would go round in circles, because its
  // compute calls this function.
  if (step !== 'open') return 0;
  const payments = db.model('account.payment').searchRead(
    [
      ['invoice_ids', 'in', [id]],
      ['state', '=', 'posted'],
    ],
    ['posted_amount'],
  );
  // With a total of 205 and posted payments of 100 and 50, 55 is left. Paying too much leaves 0,
  // not a negative amount.
  return Math.max(0, cents(Number(amount_total) - sum(payments, ({ posted_amount }) => Number(posted_amount))));
}

const signed = (amount: (invoice: Row, db: Database) => number): Field => ({
  type: 'number',
  // Both refund types end in 'refund', so an open refund with 80 left counts as -80.
  compute: (invoice, db) => amount(invoice, db) * (String(invoice['type']).endsWith('refund') ? -1 : 1),
});

/** Like the real server, returns some domains as Python text. */
const toDomainText = (ids: number[]) => (ids.length ? { domain: `[('id', 'in', [${ids.join(', ')}])]` } : {});

/** A method that changes the state of invoices. Throws when one is in none of the states `from`. */
const changeState =
  (state: string, ...from: string[]) =>
  ({ db, args: [ids] }: MethodCall) => {
    const invoices = db.model('account.invoice');
    // Checks all invoices before writing, so one in the wrong state stops the change for the
    // others too. `state` is the computed one: an open invoice that payments have settled reads
    // 'paid' and can't be cancelled.
    if (invoices.read(ids as number[], ['state']).some((invoice) => !from.includes(String(invoice['state'])))) {
      throw new OdooFault('La factura ya no está en un estado que permita esta operación.');
    }
    invoices.write(ids as number[], { state });
    return true;
  };

/** The reservations of the order that an invoice comes from. */
const reservationsOf = (origin: unknown, db: Database): number[] =>
  db
    .model('sale.order')
    .searchRead(origin ? [['name', '=', origin]] : [['id', '=', 0]], ['reservation_ids'])
    .flatMap(({ reservation_ids }) => (reservation_ids || []) as number[]);

/**
 * Reads just the fields that amountsOf uses; if it starts to use another, that one must be added
 * here too.
 */
const linesOf = (id: number, db: Database): Row[] =>
  db
    .model('account.invoice.line')
    .searchRead(
      [['invoice_id', '=', id]],
      ['quantity', 'price_unit', 'discount', 'invoice_line_tax_ids', 'is_handling_fee'],
    );

const invoice: ModelDefinition = {
  name: 'account.invoice',
  order: 'date_invoice desc, id desc',
  fields: {
    display_name: {
      type: 'value',
      compute: ({ number, type, name }, db) =>
        [number || db.translate(names[String(type)][0]), name].filter((part) => part).join(' · '),
    },
    type: { type: 'value', default: 'out_invoice' },
    tipo_factura: { type: 'value', default: 'invoice' },
    state: {
      type: 'value',
      default: 'draft',
      // An open invoice with nothing left to pay reads 'paid', even one whose total is 0. Other
      // steps are returned as stored.
      compute: (row, db) => (row['step'] === 'open' && !residualOf(row, db) ? 'paid' : row['step']),
    },
    date_invoice: { type: 'date' },
    date_due: { type: 'date' },
    amount_total: { type: 'number' },
    amount_total_signed: signed(({ amount_total }) => Number(amount_total)),
    residual: { type: 'number', compute: residualOf },
    residual_signed: signed(residualOf),
    payments_widget: forBilling({ type: 'value' }),
    outstanding_credits_debits_widget: forBilling({ type: 'value' }),
    has_outstanding: forBilling({ type: 'value' }),
    payment_count: countOf('account.payment', (id) => [['invoice_ids', 'in', [id]]]),
    reservation_count: { type: 'number', compute: ({ origin }, db) => reservationsOf(origin, db).length },
    partner_id: one('res.partner'),
    commercial_partner_id: {
      ...one('res.partner'),
      // The parent can be a plain id or a pair of id and name; flat()[0] takes the id from either.
      // A partner without a parent is its own commercial partner.
      compute: ({ partner_id }, db) =>
        [db.model('res.partner').read([partner_id as number], ['parent_id'])[0]?.['parent_id']].flat()[0] || partner_id,
    },
    user_id: one('res.users'),
    team_id: one('crm.team'),
    agency_id: one('travel.agency'),
    company_id: { ...one('res.company'), default: 1 },
    currency_id: { ...one('res.currency'), default: 3 },
    payment_term_id: one('account.payment.term'),
    fiscal_position_id: one('account.fiscal.position'),
    auth_inv_id: one('account.authorisation'),
    journal_id: {
      ...one('account.journal'),
      compute: ({ type }) => (String(type).startsWith('out') ? SALES : BILLS),
    },
    invoice_line_ids: { type: 'one2many', model: 'account.invoice.line', inverse: 'invoice_id' },
  },
  /** Stores the state as `step`, because payments can turn an open invoice into a paid one. */
  onWrite: (row, written, db) => {
    const { state, invoice_line_ids } = written;
    const date_invoice = row['date_invoice'] || daysFromNow(0);
    const isValidated = ['open', 'paid'].includes(String(state));
    // Opening a draft without dates sets today, a due date 30 days later and a number. Values that
    // are already there stay, so an invoice that is cancelled, reset to draft and opened again
    // keeps its number. Totals are worked out again only when the write contains lines, which must
    // be stored by then for linesOf to find them.
    return {
      ...(state ? { step: state } : {}),
      ...(isValidated && {
        date_invoice,
        date_due: row['date_due'] || addDays(String(date_invoice), 30),
        number: row['number'] || numberOf({ ...row, date_invoice }),
      }),
      ...(invoice_line_ids ? amountsOf(linesOf(row.id, db)) : {}),
    };
  },
  methods: {
    action_invoice_open: changeState('open', 'draft', 'proforma2'),
    budget_invoice_open: changeState('open', 'draft', 'proforma2'),
    action_invoice_cancel: changeState('cancel', 'draft', 'proforma2', 'open'),
    action_invoice_draft: changeState('draft', 'cancel'),
    action_view_payments: ({ db, args: [ids] }) =>
      toDomainText(db.model('account.payment').search([['invoice_ids', 'in', ids]])),
    action_view_reservations: ({ db, args: [ids] }) => {
      const [{ origin }] = db.model('account.invoice').read(ids as number[], ['origin']);
      // Without an origin, reservationsOf searches for id 0 and finds nothing, and the result is
      // then an object without a domain.
      return toDomainText(reservationsOf(origin, db));
    },
  },
  records: records.map((record) => (record['state'] === 'paid' ? { ...record, state: 'open' } : record)),
};

const number: Field = { type: 'number' };

export const invoiceModels: ModelDefinition[] = [
  withMessages(invoice, 'partner_id'),
  {
    name: 'account.invoice.line',
    fields: {
      invoice_id: one('account.invoice'),
      product_id: one('product.product'),
      uom_id: one('product.uom'),
      account_id: one('account.account'),
      invoice_line_tax_ids: many('account.tax'),
      quantity: number,
      price_unit: number,
      discount: number,
      price_subtotal: { ...number, compute: subtotalOf },
    },
  },
  {
    name: 'sale.advance.payment.inv',
    methods: {
      create_invoices: ({ db, kwargs }) => {
        const orders = db.model('sale.order');
        const ids = kwargs.context['active_ids'] as number[];
        for (const order of orders.read(ids)) {
          // order_line holds ids here, so the lines are read first; invoiceOf needs their values.
          const lines = db.model('sale.order.line').read(order['order_line'] as number[]);
          db.model('account.invoice').create(invoiceOf(order, lines));
        }
        // Comes after the loop, so that an invoice that fails leaves the orders unmarked.
        orders.write(ids, { invoice_status: 'invoiced' });
        return done;
      },
    },
  },
  named('account.fiscal.position', ['Régimen general', 'Proveedor del extranjero'], 'staff'),
  named('account.authorisation', ['1124578963'], 'staff'),
];

/** The fiscal position of foreign vendors. */
export const FOREIGN = 2;

/** The number of an order's invoices. */
export const invoiceCount: Field = {
  type: 'number',
  compute: ({ name }, db) => db.model('account.invoice').count([['origin', '=', name]]),
};

/** Opens an order's invoices: a single one by its id, several by a domain, which is a text for purchases. */
export const viewInvoices =
  (model: string, isText = false) =>
  ({ db, args: [ids] }: MethodCall): Values => {
    const [{ name }] = db.model(model).read(ids as number[], ['name']);
    const found = db.model('account.invoice').search([['origin', '=', name]]);
    if (found.length === 1) return { res_id: found[0] };
    // When no invoice is found, the text form has no domain at all, while the other form asks for
    // an empty list of ids.
    return isText ? toDomainText(found) : { domain: [['id', 'in', found]] };
  };

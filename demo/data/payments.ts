/*
 * Provides the payments with their records and actions. The records come from paid invoices,
 * generated advances and one returned cheque, which are joined, sorted by date and then numbered.
 * A new payment starts as a draft, filled in from an invoice if it was opened there. `post`
 * confirms drafts and marks the reservations of orders whose invoice is then paid, and `cancel`
 * makes a payment a draft again.
 */
import { MethodCall, ModelDefinition, Row, Values } from '../orm/types';
import { OdooFault } from '../server/types';
import { clients, suppliers } from './clients';
import { paidInvoices } from './invoices';
import { BANK, CASH, USD } from './journals';
import { many, named, one } from './models';
import { changeReservations } from './order-lines';
import { transactionModels } from './transactions';
import { daysFromNow, take } from './values';

/**
 * Stays in Spanish here and is translated where it is used, so that the default name and the
 * computed name of a draft agree.
 */
const DRAFT = 'Borrador de pago';

const CHEQUES = 11;
const ONLINE = 14;

/** The payments use these journals in turn. */
const journals = [BANK, CASH, ONLINE, 15, BANK, CHEQUES];

/**
 * The number joins the side, the year of the payment and the id: a customer's payment with id 7
 * ends in '/0007'. It needs the final id and a date, so it is made after both are known.
 */
const nameOf = ({ id, partner_type, payment_date }: Values): string =>
  `${partner_type === 'supplier' ? 'PROV' : 'CLI'}/${String(payment_date).slice(0, 4)}/${String(id).padStart(4, '0')}`;

/** The kind of partner and the direction of the money. */
const sideOf = (isSupplier: boolean, isRefund = false): Values => ({
  partner_type: isSupplier ? 'supplier' : 'customer',
  payment_type: isSupplier === isRefund ? 'inbound' : 'outbound',
});

/**
 * The invoice's type tells both sides: a start of 'in' means a supplier, an end of 'refund'
 * reverses the direction. A customer's invoice and a supplier's refund bring money in, the other
 * two send it out. An undefined journal is left for the numbering step to choose.
 */
const settled = paidInvoices.map((invoice): Values => ({
  ...sideOf(String(invoice['type']).startsWith('in'), String(invoice['type']).endsWith('refund')),
  state: 'posted',
  invoice_ids: [invoice['id']],
  partner_id: invoice['partner_id'],
  payment_date: invoice['date_invoice'],
  amount: invoice['amount'],
  communication: invoice['number'],
  payment_transaction_id: invoice['transaction'] || false,
  journal_id: invoice['transaction'] ? ONLINE : undefined,
}));

const customers = clients.filter(({ customer, active }) => customer && active);
const occasions = ['Anticipo del viaje', 'Reserva de plazas', false, 'Segundo plazo', 'Depósito'];

/** Payments without an invoice. */
const advances = Array.from({ length: 32 }, (_, index): Values => {
  // The indexes 3, 7, 11 and so on are suppliers, which makes 8 of the 32.
  const isSupplier = index % 4 === 3;
  const [partner] = take(isSupplier ? suppliers : customers, index * 5, 1);
  // Holds for the indexes 4, 11, 18 and 25. Of these only 11 is a supplier, so it gets account 2
  // and the others get 3.
  const isAdvance = index % 7 === 4;
  // The values depend on the index alone, so they are the same on each start apart from the dates.
  // The dates lie further apart as the index grows: 10 is 6 days ago and 31 is 40 days ago.
  // Amounts run from 45 to below 1945, and index 17 has no partner.
  return {
    ...sideOf(isSupplier),
    state: ['draft', 'posted', 'reconciled', 'posted', 'sent'][index % 5],
    partner_id: index !== 17 && partner.id,
    payment_date: daysFromNow(-Math.floor(index ** 1.6 / 6)),
    amount: 45 + ((index * 137.25) % 1900),
    communication: occasions[index % occasions.length],
    advance_ok: isAdvance,
    advance_account_id: isAdvance && (isSupplier ? 2 : 3),
    observation: index % 6 === 2 && '<p>Pagado en <b>dos veces</b>, con recibo.</p>',
  };
});

const returned: Values = {
  ...sideOf(false),
  state: 'posted',
  partner_id: customers[0].id,
  payment_date: daysFromNow(-9),
  amount: -180,
  communication: 'Cheque sin fondos',
  journal_id: CHEQUES,
};

/**
 * Sorting comes before numbering, so that ids and numbers rise with the dates.
 */
const payments = [...settled, ...advances, returned]
  .sort((a, b) => String(a['payment_date']).localeCompare(String(b['payment_date'])))
  .map((values, index): Values => {
    // A journal that is already set is kept. The others get one in turn by their position after
    // sorting, except the one at index 22, which has none if it did not bring its own.
    const journal_id = values['journal_id'] ?? (index !== 22 && take(journals, index, 1)[0]);
    // Journal 11 goes with method 1, 'Cheque', and the others with method 2, 'Manual'. The id is
    // set after the spread and before `nameOf`, which uses it.
    const payment = { ...values, id: index + 1, journal_id, payment_method_id: journal_id === CHEQUES ? 1 : 2 };
    return { ...payment, number: values['state'] !== 'draft' && nameOf(payment) };
  });

/** The initial values of a payment for an invoice. */
function paymentOf(invoice: Row): Values {
  // Proposes what is still owed, not the invoice's total, so a second payment covers just the
  // rest.
  return {
    partner_id: invoice['partner_id'],
    amount: invoice['residual'],
    communication: invoice['number'],
    ...sideOf(false),
  };
}

/**
 * Both checks come before the first write, so one payment that cannot be posted leaves the whole
 * selection unchanged.
 */
function post({ db, args: [ids] }: MethodCall): boolean {
  const model = db.model('account.payment');
  const drafts = model.read(ids as number[]);
  if (drafts.some(({ state }) => state !== 'draft')) {
    throw new OdooFault('Solo se puede confirmar un pago que esté en borrador.');
  }
  const invoices = drafts.flatMap(({ invoice_ids }) => invoice_ids as number[]);
  if (
    db.model('account.invoice').count([
      ['id', 'in', invoices],
      ['state', '!=', 'open'],
    ])
  ) {
    throw new OdooFault('No se puede procesar el pago porque la factura no está abierta.');
  }
  for (const payment of drafts) model.write([payment.id], { state: 'posted', number: nameOf(payment) });
  // The invoices are read after the payments were written. The check above let only open ones
  // pass, so a state of 'paid' here results from this posting.
  for (const { origin, state } of db.model('account.invoice').read(invoices, ['origin', 'state'])) {
    // The invoice's origin is the name of its order. An invoice that is paid only in part gives no
    // orders, and its reservations stay as they are.
    const orders = state === 'paid' ? db.model('sale.order').search([['name', '=', origin]]) : [];
    changeReservations(db, orders, { paid_customer: true });
  }
  return true;
}

/** Proposes the currency of a new journal. */
function onchange({ db, args: [, values] }: MethodCall): Values {
  // A journal without its own currency, or no journal at all, leads to dollars.
  const [journal] = db.model('account.journal').read([(values as Values)['journal_id'] as number], ['currency_id']);
  const currency = journal?.['currency_id'] || db.model('res.currency').nameGet([USD])[0];
  return { value: { currency_id: currency } };
}

export const paymentModels: ModelDefinition[] = [
  ...transactionModels,
  named('account.payment.method', ['Cheque', 'Manual'], 'staff'),
  {
    name: 'account.payment',
    order: 'payment_date desc, name desc',
    fields: {
      name: { type: 'value', compute: ({ number }, db) => number || db.translate(DRAFT) },
      partner_id: one('res.partner'),
      journal_id: one('account.journal'),
      payment_method_id: { ...one('account.payment.method'), default: false },
      payment_transaction_id: one('payment.transaction'),
      advance_account_id: one('account.account'),
      company_id: { ...one('res.company'), default: 1 },
      currency_id: { ...one('res.currency'), default: USD },
      invoice_ids: many('account.invoice'),
      payment_date: { type: 'date' },
      amount: { type: 'number' },
    },
    // The values from the invoice come last and add to the general ones. They are used only if the
    // form was opened from an invoice, whose id is then in the context.
    defaults: ({ db, context }) => ({
      name: db.translate(DRAFT),
      state: 'draft',
      payment_date: daysFromNow(0),
      ...(context['active_model'] === 'account.invoice' &&
        paymentOf(db.model('account.invoice').read([context['active_id'] as number])[0])),
    }),
    // An amount of 0 is accepted. Date and method are compared with false, so only an emptied
    // field is refused. The default of false for the method makes a new payment fail here until
    // one is chosen.
    check: ({ amount, payment_date, payment_method_id }) => {
      if (Number(amount) < 0) {
        throw new OdooFault('El importe del pago no puede ser negativo.', 'validation_error');
      }
      if (payment_date === false) throw new OdooFault('El pago necesita una fecha.');
      if (payment_method_id === false) throw new OdooFault('El pago necesita un método.', 'validation_error');
    },
    // Like in Odoo, the invoice keeps this amount when that of the posted payment changes.
    onWrite: ({ amount }, { state }) => (state === 'posted' ? { posted_amount: amount } : {}),
    methods: {
      onchange,
      post,
      // A payment goes back to 'draft' and not to a state of its own, because `post` accepts only
      // drafts. It can thus be corrected and confirmed again.
      cancel: ({ db, args: [ids] }) => {
        db.model('account.payment').write(ids as number[], { state: 'draft' });
        return true;
      },
    },
    records: payments,
  },
];

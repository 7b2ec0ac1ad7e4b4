import { MethodCall, ModelDefinition, Row, Values } from '../orm/types';
import { OdooFault } from '../server/types';
import { contacts } from './clients';
import { BANK, CASH } from './journals';
import { many, named, one } from './models';
import { transactionModels } from './transactions';
import { daysFromNow } from './values';

const DRAFT = 'Borrador de pago';

const nameOf = ({ id, partner_type, payment_date }: Values): string =>
  `${partner_type === 'supplier' ? 'PROV' : 'COBRO'}/${String(payment_date).slice(0, 4)}/${String(id).padStart(4, '0')}`;

const concepts = ['Anticipo del viaje', 'Saldo del grupo', false, 'Segundo plazo', 'Excursiones en destino'];

/** What customers have paid ahead, and what suppliers were paid; one payment was taken back. */
const payments = Array.from({ length: 56 }, (_, index): Values => {
  const isSupplier = index % 4 === 3;
  const state = ['posted', 'draft', 'posted', 'posted', 'reconciled', 'posted', 'sent', 'posted'][index % 8];
  const isAdvance = index % 5 === 0;
  const payment = {
    id: index + 1,
    state,
    partner_type: isSupplier ? 'supplier' : 'customer',
    payment_type: isSupplier ? 'outbound' : 'inbound',
    partner_id: index === 17 ? false : contacts[(index * 5) % contacts.length].id,
    journal_id: index === 22 ? false : [BANK, CASH, 14, 15, BANK, 11][index % 6],
    payment_date: daysFromNow(-Math.round(index ** 1.6 / 2)),
    amount: index === 12 ? -180 : 45 + ((index * 137.25) % 1900),
    communication: concepts[index % concepts.length],
    advance_ok: isAdvance,
    advance_account_id: isAdvance && 3,
    observation: index % 6 === 2 && '<p>Pagado en <b>dos veces</b>, con recibo.</p>',
  };
  return { ...payment, name: state === 'draft' ? DRAFT : nameOf(payment) };
});

/** What a new payment of an invoice begins with. */
function paymentOf(invoice: Row): Values {
  return {
    partner_id: invoice['partner_id'],
    amount: invoice['residual'],
    communication: invoice['number'],
    partner_type: 'customer',
    payment_type: 'inbound',
  };
}

function post({ db, args: [ids] }: MethodCall): boolean {
  const model = db.model('account.payment');
  const drafts = model.read(ids as number[]);
  if (drafts.some(({ state }) => state !== 'draft')) {
    throw new OdooFault('Solo se puede confirmar un pago que esté en borrador.');
  }
  for (const payment of drafts) model.write([payment.id], { state: 'posted', name: nameOf(payment) });
  return true;
}

export const paymentModels: ModelDefinition[] = [
  ...transactionModels,
  named('account.payment.method', ['Cheque', 'Manual'], 'staff'),
  {
    name: 'account.payment',
    order: 'payment_date desc, name desc',
    fields: {
      partner_id: one('res.partner'),
      journal_id: one('account.journal'),
      payment_method_id: { ...one('account.payment.method'), default: 2 },
      payment_transaction_id: one('payment.transaction'),
      advance_account_id: one('account.account'),
      company_id: { ...one('res.company'), default: 1 },
      invoice_ids: many('account.invoice'),
      payment_date: { type: 'date' },
      amount: { type: 'number' },
    },
    defaults: ({ db, context }) => ({
      name: DRAFT,
      state: 'draft',
      payment_date: daysFromNow(0),
      ...(context['active_model'] === 'account.invoice' &&
        paymentOf(db.model('account.invoice').read([context['active_id'] as number])[0])),
    }),
    check: ({ amount, payment_date }) => {
      if (Number(amount) < 0) throw new OdooFault('El importe del pago no puede ser negativo.');
      if (payment_date === false) throw new OdooFault('El pago necesita una fecha.');
    },
    methods: {
      post,
      cancel: ({ db, args: [ids] }) => {
        db.model('account.payment').write(ids as number[], { state: 'draft' });
        return true;
      },
    },
    records: payments,
  },
];

/*
 * Derives one payment from each sale order or trip that is no draft, and defines the payment
 * models with their rules. The order's state and its position in the list decide the payment's
 * state, which in turn decides the acquirer and the validation data. The onWrite hook works out
 * amounts and fees from the linked order, and two methods built by decide move authorized payments
 * on.
 */
import { MethodCall, ModelDefinition, Values } from '../orm/types';
import { OdooFault } from '../server/types';
import { named, one } from './models';
import { saleOrders } from './sales';
import { trips } from './trips';
import { hoursFromNow } from './values';

/**
 * Acquirer ids. Only payments by CARD get a fee and an acquirer_reference in onWrite.
 */
const TRANSFER = 1;
const CARD = 2;

/** The states of payments by the state of their order, used in turn. */
const outcomes: Record<string, string[]> = {
  sent: ['pending', 'draft'],
  sale: ['authorized'],
  offer: ['pending'],
  offer_confirm: ['authorized'],
  done: ['done'],
  cancel: ['cancel', 'error'],
};

/** Payments on the website, also failed ones. */
export const transactions = [...saleOrders, ...trips]
  .filter(({ state }) => state !== 'draft')
  .map(({ id, name, state, partner_id, date_order }, index): Values => {
    // An order state without an entry in outcomes would fail on the next line, so a new state
    // needs one there.
    const states = outcomes[state as string];
    const outcome = states[index % states.length];
    // Spreading false adds no keys, so only done payments have a date and a token.
    return {
      reference: name,
      sale_order_id: id,
      partner_id,
      create_date: date_order,
      acquirer_id: ['pending', 'draft'].includes(outcome) ? TRANSFER : CARD,
      state: outcome,
      state_message: outcome === 'error' && '<p>El banco ha <b>rechazado</b> la tarjeta.</p>',
      ...(outcome === 'done' && { date_validate: date_order, payment_token_id: 1 + (index % 2) }),
    };
  });

/** A method to capture or cancel transactions, which must be authorized. */
const decide =
  (values: () => Values) =>
  ({ db, args: [ids] }: MethodCall): boolean => {
    // All states are checked before the write, so one unsuitable id leaves the whole batch
    // unchanged.
    const model = db.model('payment.transaction');
    if (model.read(ids as number[], ['state']).some(({ state }) => state !== 'authorized')) {
      throw new OdooFault('Solo se puede capturar o anular una transacción autorizada.');
    }
    // Calling values here dates a capture at the moment it happens, not when the module was
    // loaded.
    model.write(ids as number[], values());
    return true;
  };

export const transactionModels: ModelDefinition[] = [
  named('payment.token', ['Tarjeta terminada en 4417', 'Tarjeta terminada en 0932'], 'staff'),
  {
    name: 'payment.transaction',
    translated: ['state_message'],
    order: 'id desc',
    fields: {
      display_name: { type: 'value', compute: ({ reference }) => reference },
      create_date: { type: 'datetime', default: () => hoursFromNow(0) },
      date_validate: { type: 'datetime' },
      state: { type: 'value', default: 'draft' },
      amount: { type: 'number' },
      fees: { type: 'number' },
      acquirer_id: one('payment.acquirer'),
      currency_id: { ...one('res.currency'), default: 3 },
      partner_id: one('res.partner'),
      sale_order_id: one('sale.order'),
      payment_token_id: one('payment.token'),
    },
    // Writes without an order, such as a capture, return no changes and leave the amount alone.
    onWrite: ({ id, amount, acquirer_id, sale_order_id }, { sale_order_id: isNew }, db) => {
      if (!isNew) return {};
      const [order] = db.model('sale.order').read([sale_order_id as number], ['amount_total']);
      const paid = Number(amount || order['amount_total']);
      // Rounds 2.9 percent to cents: 640 gives 1856, then 18.56.
      return {
        amount: paid,
        fees: acquirer_id === CARD ? Math.round(paid * 2.9) / 100 : 0,
        acquirer_reference: acquirer_id === CARD && `AUT-${834100 + id * 37}`,
      };
    },
    methods: {
      action_capture: decide(() => ({ state: 'done', date_validate: hoursFromNow(0) })),
      action_void: decide(() => ({ state: 'cancel' })),
    },
    records: transactions,
  },
];

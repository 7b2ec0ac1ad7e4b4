/*
 * Generates the demo's journal entries when the module loads and defines the models that serve
 * them. Each entry takes its journal, labels, accounts and partners from kinds by turn, may refer
 * to a confirmed sale order, and carries lines whose debits equal its credits. The amount of a
 * move is summed from those lines by a compute function, and its two buttons switch it between
 * draft and posted. The report wizards share one factory: their button checks the options, creates
 * a base.file.report record and returns an action with its id.
 */
import { MethodCall, ModelDefinition, Values } from '../orm/types';
import { OdooFault } from '../server/types';
import { Client, contacts, suppliers } from './clients';
import { BANK, BILLS, CASH, GENERAL, SALES } from './journals';
import { many, one, oneOf } from './models';
import { saleOrders } from './sales';
import { daysFromNow, take } from './values';

/** Ids of accounts. */
const [CUSTOMERS, SUPPLIERS, ADVANCES, INCOME, COSTS, MONEY, COINS] = [1, 2, 3, 4, 5, 6, 7];

/** The kinds of entries, used in turn: journal, prefix, voucher, label, accounts for debit and credit, partners. */
const kinds: [number, string, string, string, number, number, Client[]][] = [
  [SALES, 'FAC', 'Factura', 'Servicios de viaje', CUSTOMERS, INCOME, contacts],
  [BILLS, 'PROV', 'Factura de proveedor', 'Alojamiento y traslados', COSTS, SUPPLIERS, suppliers],
  [BANK, 'BCO', 'Recibo', 'Cobro de cliente', MONEY, CUSTOMERS, contacts],
  [CASH, 'CAJ', 'Recibo', 'Cobro de cliente', COINS, CUSTOMERS, contacts],
  [BANK, 'BCO', 'Comprobante de pago', 'Pago a proveedor', SUPPLIERS, MONEY, suppliers],
  [SALES, 'NC', 'Nota de crédito', 'Viaje anulado', INCOME, CUSTOMERS, contacts],
  [GENERAL, 'DIV', 'Comprobante de diario', 'Anticipo aplicado a la factura', ADVANCES, CUSTOMERS, contacts],
];

const sales = saleOrders.filter(({ confirmation_date }) => confirmation_date);

const entries = Array.from({ length: 42 }, (_, index): Values => {
  const [journal_id, name, voucher, label, debit, credit, partners] = kinds[index % kinds.length];
  // The gaps grow with the index, so entries get sparser with age: index 1 is 1 day back, index 10
  // is 19 and index 41 is 124.
  const date = daysFromNow(-Math.floor(index ** 1.3));
  // An entry may refer only to orders placed by its own day. The dates start with the year, so
  // they compare correctly as text.
  const placed = sales.filter(({ date_order }) => String(date_order).slice(0, 10) <= date);
  // Every third entry looks for an order, provided that its kind deals with clients. The entry
  // must then take the order's partner; otherwise ref is false and the partner comes from the
  // kind's own list.
  const order = index % 3 === 0 && partners === contacts && take(placed, index + 1, 1)[0];
  const partner_id = order ? order['partner_id'] : take(partners, index, 1)[0].id;
  // Entries run from newest to oldest, so numbers fall as the index rises: 001042 for index 0,
  // 001001 for index 41.
  const number = String(1042 - index).padStart(6, '0');
  // Index 1 gives 180 + 719 + 0.25 = 899.25. Quarters are exact in binary, so the sums of the
  // lines stay exact too.
  const total = 180 + ((index * 7919) % 2400) + (index % 4) / 4;
  // Credit notes cancel an invoice.
  const is_refund = name === 'NC';
  // The first account gets the total in one line and the second may be split by the fee. A credit
  // note swaps them, so that the client's line stays whole: entry 5 credits the client 1375.25 and
  // debits income 1255.25 and 120.
  const [whole, divided] = is_refund ? [credit, debit] : [debit, credit];
  // Must stay below the smallest total, 180, or the line for the rest would turn negative.
  const fee = journal_id === SALES ? 120 : 0;
  // Builds a one2many command: 0 creates a line with these values. Only lines on the clients' or
  // suppliers' account have a due date, which runs from 30 days ahead for index 0 to 11 days ago
  // for index 41.
  const line = (account_id: number, label: string, amount: number, isDebit: boolean): unknown[] => [
    0,
    false,
    {
      ...{ account_id, name: label, partner_id, [isDebit ? 'debit' : 'credit']: amount },
      date_maturity: [CUSTOMERS, SUPPLIERS].includes(account_id) && daysFromNow(30 - index),
    },
  ];
  // Indexes 1, 6, 11 and 16 are the drafts.
  return {
    id: index + 1,
    name: `${name}/${date.slice(0, 4)}/${number}`,
    date,
    journal_id,
    partner_id,
    ref: order && `Pedido ${order['name']}`,
    tipo_comprobante: voucher,
    no_comp: `001-${number}`,
    // Some of the newest are still drafts.
    state: index % 5 === 1 && index < 20 ? 'draft' : 'posted',
    its_template: index === 12,
    other_info: index % 4 === 0 && '<p>Revisado con el <b>extracto del banco</b>.</p>',
    is_refund,
    line_ids: [
      line(whole, label, total, !is_refund),
      line(divided, label, total - fee, is_refund),
      ...(fee ? [line(divided, 'Gastos de gestión', fee, is_refund)] : []),
    ],
  };
});

/**
 * Makes a button's method that moves entries from one state to another. It checks all the ids
 * before it writes, so one entry in the wrong state leaves the whole selection unchanged.
 */
const change =
  (from: string, to: string, refusal: string) =>
  ({ db, args }: MethodCall) => {
    const moves = db.model('account.move');
    const ids = args[0] as number[];
    if (moves.read(ids, ['state']).some(({ state }) => state !== from)) throw new OdooFault(refusal);
    moves.write(ids, { state: to });
    return true;
  };

/** A wizard whose button creates a report. The file's content is computed when it is downloaded. */
const reportWizard = (name: string, filename: (wizard: Values, call: MethodCall) => string): ModelDefinition => ({
  name,
  fields: {
    target_move: oneOf('posted', 'all'),
    display_account: oneOf('all', 'movement', 'not_zero'),
    sortby: oneOf('sort_date', 'sort_journal_partner'),
    date_from: { type: 'date' },
    date_to: { type: 'date' },
    journal_ids: many('account.journal'),
    account_report_id: one('account.financial.report'),
  },
  // Command 6 replaces the whole list, so a new wizard starts with these five journals selected.
  defaults: () => ({ journal_ids: [[6, false, [SALES, BILLS, GENERAL, CASH, BANK]]] }),
  methods: {
    check_report: (call) => {
      const [wizard] = call.db.model(name).read(call.args[0] as number[]);
      if (!(wizard['journal_ids'] as number[]).length) throw new OdooFault('Elija al menos un diario.');
      // Equal dates pass, which allows a report on a single day.
      if (wizard['date_from'] && String(wizard['date_from']) > String(wizard['date_to'])) {
        throw new OdooFault('La fecha de inicio es posterior a la de finalización.');
      }
      // The file's name is settled now, from the wizard's current values, while the model and id
      // of the wizard are kept to find its options later.
      const values = { filename: filename(wizard, call), wizard: name, wizard_id: wizard.id };
      return { type: 'ir.actions.act_window', res_id: call.db.model('base.file.report').create(values) };
    },
  },
});

const yearOf = ({ date_to }: Values) => String(date_to).slice(0, 4);

export const accountingModels: ModelDefinition[] = [
  {
    name: 'account.move',
    translated: ['tipo_comprobante'],
    order: 'date desc, id desc',
    fields: {
      date: { type: 'date' },
      journal_id: one('account.journal'),
      partner_id: one('res.partner'),
      company_id: { ...one('res.company'), default: 1 },
      state: { type: 'value', default: 'draft' },
      its_template: { type: 'value', default: false },
      line_ids: { type: 'one2many', model: 'account.move.line', inverse: 'move_id' },
      amount: {
        type: 'number',
        // The debits alone give the total because the lines balance. Credit notes count as
        // negative: entry 5 yields -1375.25.
        compute: ({ id, is_refund }, db) => {
          const lines = db.model('account.move.line').searchRead([['move_id', '=', id]], ['debit']);
          return lines.reduce((sum, { debit }) => sum + Number(debit), 0) * (is_refund ? -1 : 1);
        },
      },
    },
    methods: {
      post: change('draft', 'posted', 'Este asiento ya está contabilizado.'),
      button_cancel: change('posted', 'draft', 'Este asiento no está contabilizado.'),
    },
    records: entries,
  },
  {
    name: 'account.move.line',
    fields: {
      move_id: one('account.move'),
      account_id: one('account.account'),
      partner_id: one('res.partner'),
      date_maturity: { type: 'date' },
      debit: { type: 'number' },
      credit: { type: 'number' },
    },
  },
  {
    name: 'account.financial.report',
    translated: ['name'],
    fields: { parent_id: one('account.financial.report') },
    records: [
      { id: 1, name: 'Ganancias y pérdidas', have_menu: true, accounts: ['4', '5'] },
      { id: 4, name: 'Balance de situación', have_menu: true, accounts: ['1', '2'] },
      { id: 5, name: 'Cuentas por cobrar y por pagar', accounts: ['1101', '2101'] },
      { id: 6, name: 'Movimientos de bancos', accounts: ['1002'] },
    ],
  },
  reportWizard('account.report.general.ledger', (wizard) => `Libro mayor ${yearOf(wizard)}.xlsx`),
  reportWizard('account.balance.report', (wizard) => `Balance de comprobación ${yearOf(wizard)}.xlsx`),
  reportWizard('accounting.report', (wizard, { db }) => {
    // The wizard's report is read as a pair whose first item is the id, and nameGet returns a list
    // of such pairs, hence the nested pattern for the name.
    const [[, name]] = db.model('account.financial.report').nameGet([(wizard['account_report_id'] as [number])[0]]);
    return `${name} ${yearOf(wizard)}.pdf`;
  }),
  { name: 'base.file.report', fields: { display_name: { type: 'value', compute: ({ filename }) => filename } } },
];

import { MethodCall, ModelDefinition, Values } from '../orm/types';
import { OdooFault } from '../server/types';
import { contacts, suppliers } from './clients';
import { BANK, BILLS, CASH, GENERAL, SALES } from './journals';
import { many, one, oneOf } from './models';
import { daysFromNow, take } from './values';

/** Ids of accounts. */
const [CUSTOMERS, SUPPLIERS, ADVANCES, INCOME, COSTS, MONEY, COINS] = [1, 2, 3, 4, 5, 6, 7];

interface Kind {
  journal: number;
  name: string;
  voucher: string;
  label: string;
  debit: number;
  credit: number;
  /** Set for credit notes, which cancel an invoice. */
  isRefund?: true;
  withSuppliers?: true;
}

const kinds: Kind[] = [
  {
    journal: SALES,
    name: 'FAC',
    voucher: 'Factura',
    label: 'Servicios de viaje',
    debit: CUSTOMERS,
    credit: INCOME,
  },
  {
    journal: BILLS,
    name: 'PROV',
    voucher: 'Factura de proveedor',
    label: 'Alojamiento y traslados',
    debit: COSTS,
    credit: SUPPLIERS,
    withSuppliers: true,
  },
  { journal: BANK, name: 'BCO', voucher: 'Recibo', label: 'Cobro de cliente', debit: MONEY, credit: CUSTOMERS },
  { journal: CASH, name: 'CAJ', voucher: 'Recibo', label: 'Cobro de cliente', debit: COINS, credit: CUSTOMERS },
  {
    journal: BANK,
    name: 'BCO',
    voucher: 'Comprobante de pago',
    label: 'Pago a proveedor',
    debit: SUPPLIERS,
    credit: MONEY,
    withSuppliers: true,
  },
  {
    journal: SALES,
    name: 'NC',
    voucher: 'Nota de crédito',
    label: 'Viaje anulado',
    debit: INCOME,
    credit: CUSTOMERS,
    isRefund: true,
  },
  {
    journal: GENERAL,
    name: 'DIV',
    voucher: 'Comprobante de diario',
    label: 'Anticipo aplicado a la factura',
    debit: ADVANCES,
    credit: CUSTOMERS,
  },
];

const entries = Array.from({ length: 42 }, (_, index): Values => {
  const { journal, name, voucher, label, debit, credit, isRefund, withSuppliers } = kinds[index % kinds.length];
  const [partner] = take(withSuppliers ? suppliers : contacts, index, 1);
  const date = daysFromNow(-Math.floor(index ** 1.3));
  const number = String(1042 - index).padStart(6, '0');
  const total = 180 + ((index * 7919) % 2400) + (index % 4) / 4;
  // Invoices have two services.
  const parts: [string, number][] =
    journal === SALES
      ? [
          [label, total - 120],
          ['Gastos de gestión', 120],
        ]
      : [[label, total]];
  const line = (account_id: number, label: string, debit: number, credit: number) => [
    0,
    false,
    {
      ...{ account_id, name: label, debit, credit, partner_id: partner.id },
      date_maturity: [CUSTOMERS, SUPPLIERS].includes(account_id) && daysFromNow(30 - index),
    },
  ];
  return {
    id: index + 1,
    name: `${name}/${date.slice(0, 4)}/${number}`,
    date,
    journal_id: journal,
    partner_id: partner.id,
    ref: index % 3 === 0 && `Pedido S${String(48 + index).padStart(5, '0')}`,
    tipo_comprobante: voucher,
    no_comp: `001-${number}`,
    // Some of the newest are still drafts.
    state: index % 5 === 1 && index < 20 ? 'draft' : 'posted',
    its_template: index === 12,
    other_info: index % 4 === 0 && '<p>Revisado con el <b>extracto del banco</b>.</p>',
    is_refund: isRefund,
    line_ids: isRefund
      ? [...parts.map(([label, part]) => line(debit, label, part, 0)), line(credit, label, 0, total)]
      : [line(debit, label, total, 0), ...parts.map(([label, part]) => line(credit, label, 0, part))],
  };
});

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
  defaults: () => ({ journal_ids: [[6, false, [SALES, BILLS, GENERAL, CASH, BANK]]] }),
  methods: {
    check_report: (call) => {
      const [wizard] = call.db.model(name).read(call.args[0] as number[]);
      if (!(wizard['journal_ids'] as number[]).length) throw new OdooFault('Elija al menos un diario.');
      if (wizard['date_from'] && String(wizard['date_from']) > String(wizard['date_to'])) {
        throw new OdooFault('La fecha de inicio es posterior a la de finalización.');
      }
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
    const [[, name]] = db.model('account.financial.report').nameGet([(wizard['account_report_id'] as [number])[0]]);
    return `${name} ${yearOf(wizard)}.pdf`;
  }),
  { name: 'base.file.report', fields: { display_name: { type: 'value', compute: ({ filename }) => filename } } },
];

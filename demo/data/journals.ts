/*
 * Seeds currencies, accounting journals and accounts as model definitions. The exported constants
 * give fixed ids to records that other data can name, and the same constants are used in the
 * records here, so both stay in step when a number changes.
 */
import { ModelDefinition, Values } from '../orm/types';
import { one } from './models';

/** Ids of the journals. */
export const SALES = 1;
export const BILLS = 2;
/**
 * The same number as USD, without a clash, because journals and currencies are records of
 * different models.
 */
export const GENERAL = 3;
export const CASH = 12;
export const BANK = 13;

/** The currency of the company, and of journals without their own. */
export const USD = 3;
const EUR = 1;

/**
 * Derives the outbound flag from the type, so a "sale" journal gets false and a "cash" one true.
 * No currency is set here; journal 16 adds EUR by spreading the result.
 */
const journal = (id: number, name: string, type: string): Values => ({
  id,
  name,
  type,
  company_id: 1,
  at_least_one_outbound: ['bank', 'cash'].includes(type),
});

export const journalModels: ModelDefinition[] = [
  {
    name: 'res.currency',
    records: [
      { id: EUR, name: 'EUR' },
      { id: USD, name: 'USD' },
    ],
  },
  {
    name: 'account.journal',
    translated: ['name'],
    order: 'type, name',
    fields: { currency_id: one('res.currency') },
    records: [
      journal(SALES, 'Facturas de clientes', 'sale'),
      journal(BILLS, 'Facturas de proveedores', 'purchase'),
      journal(GENERAL, 'Operaciones varias', 'general'),
      journal(CASH, 'Caja', 'cash'),
      journal(BANK, 'Banco', 'bank'),
      journal(11, 'Cheques', 'bank'),
      journal(14, 'Pagos en línea', 'bank'),
      journal(15, 'Tarjetas de crédito', 'bank'),
      { ...journal(16, 'Transferencias del extranjero', 'bank'), currency_id: EUR },
    ],
  },
  {
    name: 'account.account',
    translated: ['name'],
    records: [
      { id: 1, name: 'Clientes', code: '110100', reconcile: true },
      { id: 2, name: 'Proveedores', code: '210100', reconcile: true },
      { id: 3, name: 'Anticipos de clientes', code: '210500', reconcile: true },
      { id: 4, name: 'Ventas de viajes', code: '410100', reconcile: false },
      { id: 5, name: 'Compras de servicios', code: '510100', reconcile: false },
      { id: 6, name: 'Banco', code: '100200', reconcile: false },
      { id: 7, name: 'Caja', code: '100100', reconcile: false },
    ],
  },
];

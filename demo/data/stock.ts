import { Field, Row } from '../orm/types';
import { countOf, one } from './models';

/** The name of a product as the staff sees it. */
export const withCode = (code: unknown, name: unknown): string => (code ? `[${code}] ${name}` : String(name));

/** A field that Odoo refuses to accountants. */
const forSales = (field: Field): Field => ({ ...field, group: 'sales_team.group_sale_manager' });

/** Fields of a product that only the back office uses. */
export const stockFields: Record<string, Field> = {
  type: { type: 'value', default: 'service' },
  display_name: { type: 'value', compute: ({ default_code, name }) => withCode(default_code, name) },
  sale_ok: { type: 'value', default: true },
  purchase_ok: { type: 'value', default: true },
  purchase_method: { type: 'value', default: 'purchase' },
  uom_id: one('product.uom'),
  company_id: one('res.company'),
  list_price: { type: 'number', compute: ({ website_price }) => website_price },
  standard_price: { type: 'number', compute: ({ website_price }) => Math.round(Number(website_price) * 80) / 100 },
  employee_commission_percent: { type: 'number', default: 2.5 },
  qty_available: { type: 'number' },
  sales_count: forSales(
    countOf('sale.order', (id) => [
      ['state', 'in', ['sale', 'done']],
      ['agency_id', '!=', false],
      ['product_id.product_tmpl_id', '=', id],
    ]),
  ),
  purchase_count: forSales(
    countOf('purchase.order', (id) => [
      ['state', 'in', ['purchase', 'done']],
      ['product_id.product_tmpl_id', '=', id],
    ]),
  ),
};

/** The agencies' own offers can't be purchased, and some offers belong to no company but to all. */
export const stockOf = ({ id }: Row) => ({
  uom_id: 1,
  company_id: id % 9 ? 1 : false,
  intercompany: id % 9 === 0,
  purchase_ok: id % 4 !== 0,
});

const goodsRows: [name: string, price: number, stock: number, type: 'product' | 'consu'][] = [
  ['Guía impresa de la costa', 12, 140, 'product'],
  ['Mochila de la agencia', 25, 0, 'product'],
  ['Botella reutilizable', 9, -6, 'product'],
  ['Etiquetas para el equipaje', 1.5, 0, 'consu'],
];

/** Goods that the agency has in stock, except for the last, which it no longer sells. Only goods have a code. */
export const goods = goodsRows.map(([name, website_price, qty_available, type], index): Row => {
  const id = 811 + index;
  const common = { service_type: false, purchase_method: 'receive', default_code: `PRD-${id}`, active: index < 3 };
  return { id, name, website_price, qty_available, type, ...common };
});

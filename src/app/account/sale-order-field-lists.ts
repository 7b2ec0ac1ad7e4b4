/*
 * Names the fields to ask the server for when orders, order lines, price list items and invoice
 * lines are read. A list mixes plain field names with objects, whose key is a relation field and
 * whose value lists the fields of the related records. `SaleDataService` reads with two of the
 * lists and depends on their content: without `tax_id` in `SaleLineFields`, it would have no ids
 * to look up the names of taxes.
 */
import { fields } from '../core/server/field-list';
import { FieldList } from '../core/server/records';

/**
 * The `Record` below ties the lists to this union: the compiler demands an entry for each name and
 * refuses keys that aren't named here, so adding or renaming a list takes a change in both places.
 */
type List =
  'ProcedureListFields' | 'ProcedureViewFields' | 'SaleLineFields' | 'PricelistItemFields' | 'InvoiceLineFields';

/** Fields to read of the customer's orders and of related records. */
export const SaleOrderFieldLists: Record<List, FieldList> = {
  ProcedureListFields: [
    { order_line: ['id', { product_id: ['id', 'product_tmpl_id'] }] },
    { product_id: ['name', 'service_type', 'product_type'] },
    ...fields(`
      id name display_name date_order validity_date amount_total state order_line partner_id user_id
    `),
  ],
  ProcedureViewFields: [
    {
      invoice_ids: fields(`
        name message_needaction date_order partner_id user_id supervisory amount_total employee_commission currency_id
        invoice_status state
      `),
    },
    {
      order_line: [
        { tax_id: ['name'] },
        ...fields(`
          sequence product_id reservation_id service_regime_fee layout_category_id qty_invoiced qty_to_invoice
          analytic_tag_ids price_unit price_increase discount price_subtotal price_total procurement_ids state
          invoice_status customer_lead currency_id name booking_id
        `),
      ],
    },
    ...fields(`
      name reservations_info reservation_ids user_id client_order_ref partner_id partner_invoice_id
      partner_shipping_id supervisory date_order company_id amount_untaxed amount_tax amount_total
      payment_acquirer_id state pricelist_id delivery_price invoice_count invoice_status validity_date
      payment_term_id note
    `),
  ],
  SaleLineFields: fields(`
    name product_id supervisory product_uom_qty qty_invoiced product_uom price_unit tax_id discount price_subtotal
  `),
  PricelistItemFields: fields('name min_quantity date_start supervisory date_end price'),
  InvoiceLineFields: fields(`
    sequence product_id layout_category_id name product_uom_qty qty_delivered qty_invoiced qty_to_invoice product_uom
    analytic_tag_ids route_id price_unit tax_id discount price_subtotal price_total employee_commission_percent
    qty_delivered_updateable procurement_ids state invoice_status customer_lead currency_id
  `),
};

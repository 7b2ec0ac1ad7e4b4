/*
 * Supplies default values for sale lines at two points. getNewLine gives the complete start of a
 * line that isn't stored yet, and fillIn adds empty values to whatever line it receives, grouped
 * by kind: an empty list, 0 or false.
 */
import { fields } from '../../core/server/field-list';
import { fillWith, Values } from '../../form/form-values';
import { SaleLine } from '../../shared/records/sale-line-facts';
import { OrderLine } from '../common/orders/line-changes';

export type SaleOrderLine = OrderLine & SaleLine;

/**
 * The caller must supply an id that is unique among the lines. The add flag marks the line as not
 * stored, which keeps the line list from reading it from the server.
 */
export const getNewLine = (id: number): SaleOrderLine => ({
  id,
  add: true,
  name: '',
  discount: 0,
  invoice_status: 'no',
  price_unit: 0,
  price_increase: 0,
  price_subtotal: 0,
  product_uom_qty: 1,
  qty_delivered_updateable: true,
  state: 'draft',
});

/** What the server expects in fields without input. */
const untouched: Values = {
  ...fillWith(
    [],
    fields(`
      rent_room_price_ids registration_ids line_ids booking_price_ids domain_out_place_ids procurement_ids purchase_ids
      reservation_accommodation_ids reservation_ids tax_id
    `),
  ),
  ...fillWith(
    0,
    fields(`
      adult_count baby_count capacities_to_reserve child_count discount double_count passengers_qty price_increase
      price_unit price_subtotal single_count total_count triple_count
    `),
  ),
  ...fillWith(
    false,
    fields(`
      airport_destination_id airport_origin_id booking_id deliver_place_id out_place_id pickup_place_id
      reservation_capacity_id reservation_id travel_destination_id travel_origin_id event_ticket_id event_id end_hour
      end_minute req_hour req_minute service_regime_fee txn_service_regime use_reservation_capacities
    `),
  ),
};

/** Sets the missing fields of a line to the values for fields without input. */
export function fillIn(line: Values): Values {
  // Null and undefined both count as missing, but false, 0 and '' stay: { discount: null,
  // price_unit: 5 } gets discount 0 and keeps price_unit 5.
  const missing = Object.entries(untouched).filter(([name]) => (line[name] ?? undefined) === undefined);
  // The defaults come last so that they replace nulls. The given line isn't changed, but the
  // default lists are shared between calls and mustn't be mutated.
  return { ...line, ...Object.fromEntries(missing) };
}

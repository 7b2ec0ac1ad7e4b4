/*
 * Describes the form of a sale line as a fixed list of rows, each with the names of the rules that
 * show or lock it. The helpers build the frequent kinds of rows, and the few others are written
 * out. The rows hold no state of the line: the editor creates them once and applies the rules to
 * the current line whenever it changes. Their order here is the order on the screen.
 */
import { FormField, ListField } from '../../form/form-field';
import { SelectList } from '../../form/select-list';
import { SaleLineLists } from './sale-line-lists';
import { readonlyField, showField } from './sale-line-rules';

/**
 * Taken from the rules themselves, so a row with a misspelt rule doesn't compile.
 */
type Shown = keyof typeof showField;
type Locked = keyof typeof readonlyField;

/** A row in the form of a line: a field, a heading, or a part that the template draws for this `key`. */
export interface SaleLineRow {
  /**
   * Equals the name of the field in rows that have one.
   */
  key: string;
  /** The rule that shows the row once a product is chosen. A row without a rule is always visible. */
  shown?: Shown;
  /**
   * The rule that disables the field. Without one, the field can be edited whenever its row is
   * visible.
   */
  locked?: Locked;
  /**
   * Missing in rows such as `age_range` or `house_rooms`, which have no simple input.
   */
  field?: FormField;
  /** A translation key. */
  heading?: string;
}

/**
 * Without `shown`, the row would be visible even before a product is chosen, which is why the
 * price uses the rule 'always' instead of none. The editor turns typed text into a number of at
 * least 0 when the user leaves the field.
 */
const count = (name: string, label: string, shown?: Shown, locked?: Locked): SaleLineRow => {
  return { key: name, shown, locked, field: { name, label, type: 'number' } };
};

/**
 * The name is also the name of the rule that shows the row, so it is limited to the two days that
 * have such a rule. `from` names another field, as 'req_date' does for the end.
 */
const day = (name: 'req_date' | 'end_date', label: string, locked?: Locked, from?: string): SaleLineRow => {
  return { key: name, shown: name, locked, field: { name, label, type: 'date', from } };
};

/**
 * Origin and destination share the rule of the origin: a line without an origin shows neither.
 * Both are only for reading.
 */
const place = (name: string, label: string, list: SelectList): SaleLineRow => {
  return { key: name, shown: 'travel_origin_id', locked: 'always', field: { name, label, list } };
};

/**
 * `shown` is separated from the other options because it belongs to the row, while the rest goes
 * into the field.
 */
const pick = (
  name: string,
  label: string,
  list: SelectList,
  { shown, ...more }: { shown?: Shown } & Partial<ListField> = {},
): SaleLineRow => {
  // The options come last, so a caller could replace `confirm`. For the taxes, the field gets
  // `confirm` and `multiple`, and the row has no rule.
  return { key: name, shown, field: { name, label, list, confirm: true, ...more } };
};

/** All rows of the form, from top to bottom. */
export const getSaleLineRows = (lists: SaleLineLists): readonly SaleLineRow[] => [
  pick('product_id', 'CRM_SALE_ORDENLINE_NAME', lists.productIds, {
    textField: 'display_name',
    searchDelay: 3000,
  }),
  count('price_unit', 'CRM_SALE_ORDENLINE_PRICEUNIT', 'always', 'always'),
  count('price_increase', 'CRM_SALE_ORDENLINE_PRICE_INCREASE', 'always'),
  pick('service_regime_fee', 'CRM_RESERVATION_REGIME_FEE', lists.service_regime_fee_ids, {
    shown: 'service_regime_fee',
  }),
  day('req_date', 'CRM_ACCOUNTING_RPT_ORDER_BY_DATE', 'req_date'),
  day('end_date', 'CRM_ACCOUNTING_RPT_END_DATE', undefined, 'req_date'),
  count('nights', 'CRM_SALE_ORDENLINE_NIGHTS', 'nights', 'always'),
  place('travel_origin_id', 'CRM_COMUN_ORIGEN', lists.noPlaces),
  place('travel_destination_id', 'CRM_COMUN_DESTINATION', lists.noPlaces),
  count('passengers_qty', 'CRM_SALE_EMPLOYEE_NUMBER_PASSENGERS', 'passengers_qty'),
  pick('out_place_id', 'CRM_SALE_ORDENLINE_OUT_PLACE', lists.outplace_ids, { shown: 'out_place_id' }),
  pick('event_id', 'CRM_RESERVATION_EVENT', lists.event_ids, { shown: 'event_id' }),
  pick('event_ticket_id', 'CRM_EVENT_REGISTRATION_TICKET', lists.event_ticket_ids, {
    shown: 'event_id',
    // The form only demands it after a change of the event.
    required: true,
  }),
  { key: 'age_range', shown: 'age_range' },
  { key: 'composition', shown: 'composition', heading: 'CRM_RESERVATION_COMPOSITION' },
  count('adult_count', 'CRM_RESERVATION_ADULTS', 'person_counters'),
  count('child_count', 'CRM_RESERVATION_CHILDREN', 'person_counters', 'children'),
  count('baby_count', 'CRM_RESERVATION_BABIES', 'person_counters', 'children'),
  count('single_count', 'CRM_SALE_ORDENLINE_NUMBER_SINGLE_ROOMS', 'rooms_counters', 'rooms_count'),
  count('double_count', 'CRM_SALE_ORDENLINE_NUMBER_DOUBLE_ROOMS', 'rooms_counters', 'rooms_count'),
  count('triple_count', 'CRM_SALE_ORDENLINE_NUMBER_TRIPLE_ROOMS', 'rooms_counters', 'rooms_count'),
  count('total_count', 'CRM_SALE_ORDENLINE_NUMBER_TOTAL_ROOMS', 'rooms_counters', 'always'),
  { key: 'reservation_accommodation_ids', shown: 'rooms_counters' },
  { key: 'house_rooms', shown: 'renthouse_rooms_counters' },
  { key: 'passengers', shown: 'passengers_list', heading: 'CRM_SALE_ORDENLINE_PASSENGER_LIST' },
  pick('line_partners', 'CRM_SALE_ORDENLINE_PASSENGER_LIST', lists.partner_ids, {
    textField: 'display_name',
    shown: 'passengers_list',
    multiple: true,
    canClear: true,
  }),
  pick('tax_id', 'CRM_SALE_ORDENLINE_TAX', lists.taxIds, { multiple: true }),
  {
    key: 'discount',
    field: { name: 'discount', label: 'CRM_SALE_ORDENLINE_DIS', unit: '%', type: 'number', max: 100 },
  },
  {
    key: 'price_subtotal',
    field: { name: 'price_subtotal', label: 'CRM_SALE_ORDENLINE_SUBTOTAL', type: 'number', money: true },
  },
];

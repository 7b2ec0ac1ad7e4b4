/*
 * Builds the request that lets the server price a sale line after a change. One table groups the
 * fields by format, and the spec, the fields to read, the fields to merge and the converters all
 * derive from it or are keyed by its groups. For a request, each field of the line passes through
 * the converter of its group, and the values of the surrounding order are added under `order_id`.
 * A new field therefore needs an entry in the table, and if it is a list, perhaps the names of its
 * records' fields as well. Nothing here keeps state between requests.
 */
import { environment } from '../../../environments/environment';
import { DateText, dayjs } from '../../core/language/dates';
import { fields } from '../../core/server/field-list';
import { fillWith, toIds, Values } from '../../form/form-values';
import { toLineCommands } from '../common/orders/line-changes';

/**
 * The fields that the server needs to price a line, grouped by their format. "*" marks fields whose change can affect
 * other fields.
 */
const kinds = {
  reference: fields(`
    *product_id airport_destination_id airport_origin_id *booking_id deliver_place_id ensurer_type_id *event_id
    *event_ticket_id *out_place_id pickup_place_id *product_tmpl_id *product_uom *reservation_capacity_id
    *reservation_id *service_regime_fee *travel_destination_id *travel_origin_id
  `),
  flag: fields(`
    *adults_only age_range event_ok is_event need_airline qty_delivered_updateable use_reservation_capacities
    with_driver
  `),
  /** Numbers that are never negative. The server misspells "available". */
  count: fields('abailable_capacities *adult_count *adult_qty'),
  number: fields(`
    *baby_count *baby_qty capacities_to_reserve car_doors car_trunk *child_count *child_qty days *discount
    *double_count minimum_reservation_days *passengers_qty *price_increase price_subtotal *price_unit *product_uom_qty
    *qty_invoiced *qty_to_invoice *single_count total_count *triple_count
  `),
  nights: fields('nights'),
  list: fields(`
    available_travel_airport_ids available_travel_place_ids *booking_price_ids domain_out_place_ids line_ids
    procurement_ids product_room_ids purchase_ids *registration_ids *rent_room_price_ids rental_car_concept_ids
    *reservation_accommodation_ids *reservation_ids
  `),
  plain: fields(`
    charge_by conditioned_air *end_date end_hour end_minute fuel_policy gearbox *req_date req_hour req_minute
    service_transport_type service_type txn_service_regime
  `),
  text: fields('*invoice_status name'),
  state: fields('*state'),
  taxes: fields('*tax_id'),
};

/** For each one-to-many field, the fields of its records. "*" has the same meaning as above. */
const listed: Record<string, string> = {
  available_travel_airport_ids: `
    *destiny_id *place_id *zone_id city code country_id name state_id street street2 zip`,
  available_travel_place_ids: `
    *destiny_id activity_count assistance_count display_name excursion_count lodging_count package_count
    resource_category_id sequence social_value transport_count zone_id zoning`,
  booking_price_ids: '*sol_id available_booking_ids booking_line_id passenger',
  domain_out_place_ids: 'destiny_id name',
  line_ids: '*pax_id age',
  procurement_ids: '*product_id date_planned location_id origin product_qty product_uom state',
  purchase_ids: `
    *company_id *origin *partner_id *state amount_total amount_untaxed currency_id customer_id date_order date_planned
    invoice_status message_unread name reservation_name`,
  registration_ids: `
    *partner_id *sale_order_line_id country_id date_closed date_open email event_id event_ticket_id name origin pax_id
    phone sale_order_id state`,
  rent_room_price_ids: `
    number price qty room_bath_ids room_bed_type_ids room_other_details_ids room_pax_id room_service_ids room_view_ids
    txn_room_type`,
  rental_car_concept_ids: 'amount concept_type name',
  reservation_accommodation_ids: '*accommodation_id *adults *babies *children *name *product_id *req_date only_adults',
  reservation_ids: `
    *adult_count *child_count *product_id *sale_order_id *state customer_id event_id number sale_order_name start`,
};

/**
 * Removes the mark, so "*nights" would become "nights". Whatever compares names or uses them as
 * keys needs this form.
 */
const bare = (names: readonly string[]) => names.map((name) => name.replace('*', ''));
/**
 * The marks are still in place here, because the spec below derives its "1" from them.
 */
const all = Object.values(kinds).flat();

/** Marks the fields that can change others with "1", as the server's `onchange` method expects. */
export const SALE_LINE_ONCHANGE_SPEC: Readonly<Record<string, '1' | ''>> = Object.fromEntries(
  [
    ...all,
    ...Object.entries(listed).flatMap(([list, names]) =>
      fields(names).map((name) => (name.startsWith('*') ? `*${list}.${name.slice(1)}` : `${list}.${name}`)),
    ),
  ]
    .map((name): [string, '1' | ''] => [name.replace('*', ''), name.startsWith('*') ? '1' : ''])
    .sort(([first], [second]) => (first < second ? -1 : 1)),
);

/**
 * The same for each request. Only the language is added later, by `getOnchangeArguments`.
 */
export const SALE_LINE_ONCHANGE_CONTEXT = {
  field_parent: 'order_id',
  form_view_ref: 'travel_agency_tools.product_template_form_view',
  partner_id: false,
  search_view_ref: 'travel_agency_tools.product_product_search_view',
  tree_view_ref: 'travel_agency_tools.sale_order_product_product_tree_view',
  pricelist: environment.newSale.pricelist_id,
  quantity: 1,
};

/** The fields that a line takes from the server's response. The product stays as the user has chosen it. */
export const SALE_LINE_ONCHANGE_MERGE_FIELDS = [...bare(all).filter((name) => name !== 'product_id'), 'order_id'];

/** The fields to read of a stored line before it is priced again. */
export const SALE_LINE_PRICED_FIELDS = bare(all.filter((name) => !kinds.list.includes(name)));

/**
 * Accepts a bare id, a pair such as [5, 'Festival'] and a record such as { id: 9 }, and gives 5 or
 * 9 for the latter two. An empty reference becomes false. A code such as 'service_regime_cp' is
 * sent only if it comes in a pair with its name, because as bare text it ends in the last line and
 * gives undefined.
 */
const toReference = (value: unknown) => {
  if (!value || Object(value) === value) return toIds(value) || false;
  // A text code isn't a valid id. Without a value, the server keeps its own.
  return Number(value) > 0 ? value : undefined;
};

/**
 * One converter for each group; the type demands another one as soon as `kinds` gets a new group.
 * A field that the line lacks arrives as undefined, so each converter also supplies the value for
 * an empty field.
 */
const toSent: Record<keyof typeof kinds, (value: unknown, name: string) => unknown> = {
  reference: toReference,
  // Not strictly a boolean: 1 stays 1, and the text of `age_range` passes unchanged. The text
  // "false" needs its own check, since it would count as true.
  flag: (value) => value !== 'false' && (value || false),
  // Text from an input becomes a number as well: '3' gives 3, while -2 and 'x' give 0.
  count: (value) => Math.max(0, Number(value) || 0),
  // Unlike `count`, this keeps a negative number, so -2 stays -2.
  number: (value) => Number(value) || 0,
  nights: (value) => value || 1,
  // The name matters because the commands differ by field: existing rooms are sent with their
  // values, existing purchases as mere links.
  list: (value, name) => toLineCommands((value || []) as unknown[], name),
  plain: (value) => value || false,
  text: (value) => value || '',
  state: (value) => value || 'draft',
  // The ids [1, 2] become the single command [6, false, [1, 2]], which replaces all taxes of the
  // line.
  taxes: (value) => ((value as unknown[])?.length ? [[6, false, toIds(value)]] : []),
};

/** The arguments of the server's `onchange` method. They include all fields, since `field` can affect any of them. */
export function getOnchangeArguments(line: Values, order: Values, field: string, lang?: string): unknown[] {
  const values: Values = { order_id: getOrderValues(order) };
  // Goes through all groups rather than through the keys of the line, so the request is complete
  // even for an empty line, and keys that the table doesn't know, such as `chosenEnd`, are not
  // sent.
  for (const kind of Object.keys(kinds) as (keyof typeof kinds)[]) {
    for (const name of bare(kinds[kind])) values[name] = toSent[kind](line[name], name);
  }
  // A new line has a negative temporary id, which the server doesn't know.
  if (Number(line['id']) > 0) values['id'] = line['id'];
  const product = values['product_id'];
  // The first argument holds the id of the product, not that of the line, and is empty until a
  // product is chosen.
  return [product ? [product] : [], values, field, SALE_LINE_ONCHANGE_SPEC, { ...SALE_LINE_ONCHANGE_CONTEXT, lang }];
}

/**
 * Grouped by where the value comes from: the first two groups are constant whatever the order
 * contains, and only `copied` reads the order.
 */
const orderValues = {
  asFalse: fields(`
    fiscal_position_id id incoterm medium_id message_follower_ids message_ids note origin origin_purchase_id
    payment_acquirer_id payment_term_id payment_tx_id project_id quote_viewed related_project_id source_id
    vendor_sale_id
  `),
  asZero: fields(`
    amount_handling_fee amount_service_commission amount_tax amount_total amount_untaxed delivery_count delivery_price
    invoice_count payment_count purchase_count require_payment reservation_count
  `),
  copied: fields(`
    campaign_id cancelated_order_id carrier_id client_order_ref confirmation_date contain_product_idea date_order name
    opportunity_id team_id user_id
  `),
};

/** The sale order that contains the line, as context for `onchange`. None of these values is stored. */
function getOrderValues(order: Values): Values {
  // Stands for the client, the invoice address and the delivery address alike. It is false as long
  // as the order has no client.
  const partner = toReference(order['partner_id']);
  const date = order['date_order'] as DateText;
  // Later entries win: `environment.newSale` replaces copied values of the same name, and the
  // entries after it replace both. The date of the order is read as UTC and turned into local time
  // before the month is added, since the local day may differ: 2023-01-31 15:00 is already 1
  // February at UTC+10, which gives 2023-03-01 instead of 2023-02-28.
  return {
    ...fillWith(false, orderValues.asFalse),
    ...fillWith(0, orderValues.asZero),
    ...Object.fromEntries(orderValues.copied.map((name) => [name, order[name] || false])),
    ...environment.newSale,
    apply_handling_fee: true,
    invoice_status: 'no',
    options: [],
    partner_id: partner,
    partner_invoice_id: partner,
    partner_shipping_id: partner,
    picking_ids: [],
    picking_policy: 'direct',
    purchase_ordered: true,
    related_product_ids: [],
    reservations_info: '',
    state: 'draft',
    tag_ids: [],
    validity_date: date ? dayjs.utc(date).local().add(1, 'month').format('YYYY-MM-DD') : false,
    website_description: '',
  };
}

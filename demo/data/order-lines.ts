/*
 * Prices the lines of a sale order, completes them while they are edited, and turns them into
 * reservations. `onchange` works on unsaved values: it finds the product, corrects dates and rooms
 * in a copy of the line, and then computes the price from that copy. `reserveOrder` works on
 * stored lines and creates or updates a reservation for those with a date. Both reach the
 * product's template through `productOf`. The table `rooms` ties the parts together, as its names
 * are fields of the line and its positions are the ids of the room kinds.
 */
import { Database, Field, FieldList, MethodCall, ModelDefinition, Row, Values } from '../orm/types';
import { many, named, one, oneOf } from './models';
import { addDays, cents } from './values';

/**
 * Turns a form value into a number that can be summed: missing, false, unreadable and negative
 * values become 0, and '2' becomes 2.
 */
const count = (value: unknown): number => Math.max(0, Number(value) || 0);

/**
 * A line without a quantity counts as one, but a quantity of 0 stays 0 and makes the line free.
 * The discount is a percentage: 2 units at 100 with a discount of 15 give 170.
 */
export const priceOfLine = ({ price_unit, discount, ...line }: Row): number =>
  cents(Number(line['product_uom_qty'] ?? 1) * Number(price_unit) * (1 - Number(discount || 0) / 100));

/**
 * Only 'rental' changes the price: `sharesOf` then charges by night, and `onchange` makes sure
 * that the end is after the start. A product type that is not listed gives false.
 */
const transportTypes: Record<string, string> = {
  transport_shared_transfer: 'transfer',
  transport_exclusive_transfer: 'transfer',
  transport_regular: 'regular',
  flight: 'regular',
  transport_rental: 'rental',
};

/** Fields that a line takes over from its product. */
const productFields = {
  service_type: (product) => product['service_type'],
  service_transport_type: ({ product_type }) => transportTypes[String(product_type)] ?? false,
  need_airline: ({ product_type }) => product_type === 'flight',
  txn_service_regime: (product) => product['txn_service_regime'],
  event_ok: (product) => product['event_ok'],
  is_event: (product) => product['is_event'],
  adults_only: (product) => product['adults_only'],
  // A relation that was read is a pair of id and name. `onchange` returns the pair as it is, while
  // `fromProduct` reduces it to the id that a stored relation has.
  travel_origin_id: (product) => product['travel_origin_id'],
  travel_destination_id: (product) => product['travel_destination_id'],
} satisfies Record<string, (product: Row) => unknown>;

/**
 * Accepts a plain id as well as a pair of id and name, since wrapping and flattening leaves the id
 * first in both cases. The variant only leads to its template, whose row is returned. The result
 * is undefined if the variant is not found.
 */
function productOf(db: Database, variant: unknown): Row | undefined {
  const [found] = db.model('product.product').read([Number([variant].flat()[0])], ['product_tmpl_id']);
  return found && db.model('product.template').read([(found['product_tmpl_id'] as number[])[0]])[0];
}

const fromProduct = (name: keyof typeof productFields): Field['compute'] => {
  return (line, db) => {
    const product = productOf(db, line['product_id']);
    return product ? [productFields[name](product)].flat()[0] : false;
  };
};

/**
 * The position plus one is the id of the room kind, in `accommodation_id` as well as in the
 * records of `roomModels`, so a new kind belongs at the end. The factor multiplies the product's
 * price: a double room costs 1.6 times a single one, not twice as much.
 */
const rooms: [count: string, name: string, adults: number, factor: number][] = [
  ['single_count', 'Sencilla', 1, 1],
  ['double_count', 'Doble', 2, 1.6],
  ['triple_count', 'Triple', 3, 2.1],
];
/**
 * These factors apply to lodgings only, and a line without a known regime uses 1. The keys are
 * also the codes that `service_regime_fee` offers.
 */
const regimes: Record<string, number> = { service_regime_cp: 1.1, service_regime_map: 1.25, service_regime_ap: 1.4 };

/** The day of a date, which may have a time. */
const dayOf = (date: unknown): number => Date.parse(String(date).slice(0, 10));

/**
 * Only the days count, not the hours: from the 9th at 22:00 to the 12th at 08:00 are 3 nights. A
 * missing date, an equal one or an end before the start gives 1, so that a price is never
 * multiplied by zero or less.
 */
const nightsOf = ({ req_date, end_date }: Values): number =>
  req_date && end_date ? Math.max(1, Math.round((dayOf(end_date) - dayOf(req_date)) / 86_400_000)) : 1;

/** The values of the rooms in a line. Only new rooms have some. */
const roomsIn = (line: Values): Values[] =>
  ((line['reservation_accommodation_ids'] || []) as [number, number, Values?][]).flatMap(([, , room]) =>
    room ? [room] : [],
  );

/** Each adult more than usual costs half a single room. */
const extraShareOf = ({ accommodation_id, adults }: Values): number => {
  // A double room with 3 adults gives (3 - 2) / 2 = 0.5. Rooms that `orderedRooms` has just made
  // hold a pair instead of an id, so no kind is found and they add 0, which fits their usual
  // number of adults.
  const kind = rooms[Number(accommodation_id) - 1];
  return kind ? Math.max(0, count(adults) - kind[2]) / 2 : 0;
};

/** The factor for the product's price, which depends on rooms, persons and nights. */
function sharesOf(line: Values, { service_type, service_transport_type }: Values): number {
  if (service_type === 'lodging' || service_type === 'package') {
    // The extra adults are the starting value of the sum over the room counts. Two double rooms
    // with one extra adult make 2 * 1.6 + 0.5 = 3.7 shares.
    const extra = roomsIn(line).reduce((sum, room) => sum + extraShareOf(room), 0);
    const shares = rooms.reduce((sum, [name, , , factor]) => sum + count(line[name]) * factor, extra);
    const regime = regimes[String(line['service_regime_fee'])] ?? 1;
    // Without rooms the price is that of one share. Nights and regime count for a lodging only, as
    // a package has one price for its whole length: 3.7 shares for 3 nights with a regime of 1.25
    // give 13.875.
    return (shares || 1) * (service_type === 'lodging' ? nightsOf(line) * regime : 1);
  }
  // This has to come before the test for transport, or a rental would be charged by passenger.
  if (service_type === 'rent_house' || service_transport_type === 'rental') return nightsOf(line);
  if (service_type === 'transport') return count(line['passengers_qty']) || 1;
  // A child counts as half an adult and babies are free. Two adults and a child give 2.5, while a
  // child alone still pays for one.
  return Math.max(1, count(line['adult_count']) + count(line['child_count']) * 0.5);
}

/**
 * The default price is used only when `price` is undefined, so a ticket with a price of 0 stays
 * free. `price_increase` is a percentage that cannot lower the price: 100 for 2.5 shares with an
 * increase of 10 gives 275.
 */
export const priceOfUnit = (line: Values, product: Values, price = product['website_price']): number =>
  cents(Number(price) * sharesOf(line, product) * (1 + count(line['price_increase']) / 100));

/** The product that shows a warning about few free rooms. */
const SCARCE = 6;

/** The rooms that a line orders, with their usual number of adults. */
export const orderedRooms = (line: Values, translate = (text: string) => text): unknown[][] =>
  rooms.flatMap(([name, text, adults], kind) =>
    Array.from({ length: count(line[name]) }, (_, index) => {
      // The numbers start again for each kind, as in 'Doble 1', 'Doble 2', 'Triple 1'. Without
      // `translate` the labels stay in Spanish.
      const label = translate(text);
      const accommodation_id = [kind + 1, label];
      return [0, 0, { name: `${label} ${index + 1}`, accommodation_id, adults, children: 0, babies: 0 }];
    }),
  );

/**
 * Answers a change of one field with the values that follow from it. `line` is a copy of the
 * request that takes the corrections, and `changes` collects what may be sent back. A correction
 * that affects the price must go into both, or the price would still be based on the old value.
 * Without a product there is nothing to derive, and the answer is empty.
 */
function onchange({ db, args }: MethodCall): Values {
  const [, values, field] = args as [unknown, Values, string];
  const product = productOf(db, values['product_id']);
  if (!product) return {};
  const facts = Object.fromEntries(Object.entries(productFields).map(([name, read]) => [name, read(product) ?? false]));
  const line = { ...values };
  const changes: Values = {};
  const lasts =
    ['lodging', 'rent_house'].includes(String(product['service_type'])) || facts['service_transport_type'] === 'rental';
  const [start, end] = [String(line['req_date'] || ''), String(line['end_date'] || '')];
  // The dates are compared as texts, which works because the year comes first. A missing end is an
  // empty text and counts as too early as well. The new end is the next day and keeps the time of
  // the start, if it has one.
  if (lasts && start && end <= start) {
    changes['end_date'] = line['end_date'] = addDays(start.slice(0, 10), 1) + start.slice(10);
  }
  const hasRooms = ['lodging', 'package'].includes(String(product['service_type']));
  if (hasRooms && field === 'reservation_accommodation_ids') {
    rooms.forEach(([name], kind) => {
      // Only new rooms with a plain numeric id of their kind are counted. After an edit of the
      // rooms, the counts follow the list. In the other direction, the list is rebuilt from the
      // counts below.
      const left = roomsIn(line).filter(({ accommodation_id }) => accommodation_id === kind + 1);
      changes[name] = line[name] = left.length;
    });
  }
  if (hasRooms) {
    // Runs after the counts were taken from the rooms, so the total includes that edit. The check
    // of the rooms after a change of product needs it too.
    changes['total_count'] = rooms.reduce((sum, [name]) => sum + count(line[name]), 0);
  }
  // Another product leaves the rooms of the line alone, unless their number is wrong.
  const isWrong = field === 'product_id' && roomsIn(line).length !== changes['total_count'];
  // The command [5] empties the list before new rooms are added, otherwise the old ones would stay
  // beside them. `roomsIn` skips that command, as it carries no values.
  if (hasRooms && (field.endsWith('_count') || isWrong)) {
    const commands = [[5], ...orderedRooms(line, db.translate)];
    changes['reservation_accommodation_ids'] = line['reservation_accommodation_ids'] = commands;
  }
  // Like Odoo, keep the event and ticket of another product.
  const ofTicket = [
    ['id', '=', values['event_ticket_id']],
    ['product_id', '=', values['product_id']],
  ];
  // The product is part of the search, so a ticket left over from another product is not found and
  // does not set the price.
  const [ticket] = db.model('event.event.ticket').searchRead(ofTicket, ['price', 'event_id']);
  // `facts` adds the transport type, which is derived and not a value of the template. Without it,
  // a rental would not be recognised.
  const price_unit = priceOfUnit(line, { ...product, ...facts }, ticket?.['price']);
  if (ticket) {
    const [event] = db.model('event.event').read([(ticket['event_id'] as number[])[0]], ['date_begin']);
    changes['req_date'] = event['date_begin'];
  }
  // Name, quantity and taxes are proposed only with a new product. On other changes they would
  // overwrite what the user has entered.
  if (field === 'product_id') {
    Object.assign(changes, facts, {
      name: product['name'],
      product_tmpl_id: [product.id, product['name']],
      product_uom: db.model('product.uom').nameGet([1])[0],
      product_uom_qty: 1,
      age_range: hasRooms && db.translate('<p><b>Niños:</b> de 2 a 11 años. <b>Infantes:</b> menores de 2.</p>'),
      // Taxes are sent and returned as different commands.
      ...(String(values['tax_id']) !== '6,false,1' && { tax_id: [[5], [4, 1]] }),
    });
  }
  const nights = nightsOf(line);
  // The new price comes after `line`, which still holds the price of the request. The filter below
  // compares the first element of a list, so a pair of id and name equals its plain id and is not
  // sent back needlessly.
  Object.assign(changes, { nights, price_unit, price_subtotal: priceOfLine({ id: 0, ...line, price_unit }) });
  // Return only values that differ from the request.
  const value = Object.fromEntries(
    Object.entries(changes).filter(([name, value]) => [value].flat()[0] !== values[name]),
  );
  const warning = {
    title: db.translate('Pocas habitaciones'),
    message: db.translate(`${product['name']} tiene tres habitaciones libres.`),
  };
  return field === 'product_id' && product.id === SCARCE ? { value, warning } : { value };
}

const persons = ['adult_count', 'child_count', 'baby_count'];
/**
 * The nested lists ask for whole records instead of ids, because `copies` needs the values of the
 * rooms.
 */
const reservedFields: FieldList = [
  ...['reservation_id', 'req_date', 'end_date', 'product_id', 'event_id', 'service_type', 'service_regime_fee'],
  ...[...persons, 'travel_origin_id', 'travel_destination_id', 'booking_ids', 'start_hour', 'end_hour'],
  { reservation_accommodation_ids: ['name', 'adults', 'children', 'babies'], rent_room_ids: [] },
];

/** Commands that replace a list by copies of other records. */
const copies = (records: unknown) => [[5], ...(records as Row[]).map((record) => [0, 0, record])];

export function changeReservations(db: Database, orders: number[], values: Values): void {
  const reservations = db.model('travel.tour.reservation');
  reservations.write(reservations.search([['sale_order_id', 'in', orders]]), values);
}

/**
 * Reserves the lines of an order that have a date. Reservations that it already has stay, and take over what has
 * changed in their lines. Those of removed lines are cancelled.
 */
export function reserveOrder(db: Database, order: number): void {
  const reservations = db.model('travel.tour.reservation');
  const [sale] = db.model('sale.order').read([order]);
  const dated = [
    ['order_id', '=', order],
    ['req_date', '!=', false],
  ];
  // Texts are stored in Spanish, and translated when they are read.
  const lines = db.inLanguage('es_ES', () => db.model('sale.order.line').searchRead(dated, reservedFields));
  // What remains in `line` is written to the reservation under the same names. The values taken
  // out here are either links or hours that are first joined with a day.
  for (const { id, reservation_id, start_hour, end_hour, ...line } of lines) {
    const product = productOf(db, line['product_id'])!;
    // Without an end, the product's duration in hours decides: 48 hours put the last day two days
    // after the start, and a missing duration gives the same day.
    const lastDay = line['end_date'] || addDays(String(line['req_date']), count(product['duration']) / 24);
    const hour = start_hour || product['start_hour'] || '15:00';
    // A new reservation gets only its links here. The values follow in the same write that updates
    // an existing one, so both cases end up equal. The link to the line is what keeps it from
    // being cancelled below.
    const reservation = reservation_id
      ? (reservation_id as [number])[0]
      : reservations.create({ sale_order_id: order, sale_line_ids: [id] });
    reservations.write([reservation], {
      ...line,
      product_tmpl_id: product.id,
      req_date: `${line['req_date']} ${hour}:00`,
      end_date: `${lastDay} ${end_hour || hour}:00`,
      reservation_accommodation_ids: copies(line['reservation_accommodation_ids']),
      rent_room_price_ids: copies(line['rent_room_ids']),
      customer_id: sale['partner_id'],
      commercial_id: sale['user_id'],
      agency_id: sale['agency_id'],
      team_id: sale['team_id'],
    });
  }
  // A reservation whose line was removed has no line left. It keeps its record and only its state
  // changes.
  const withoutLine = [
    ['sale_order_id', '=', order],
    ['sale_line_ids', '=', false],
  ];
  reservations.write(reservations.search(withoutLine), { state: 'cancel' });
}

const counts = [...rooms.map(([name]) => name), ...persons, 'passengers_qty'];

export const orderLine: ModelDefinition = {
  name: 'sale.order.line',
  fields: {
    ...Object.fromEntries(
      (Object.keys(productFields) as (keyof typeof productFields)[]).map((name) => {
        // Among these fields, the names that end in '_id' are the two places of a journey. Another
        // such name in `productFields` would become a relation to places as well.
        const type: Field = name.endsWith('_id') ? one('out.place') : { type: 'value' };
        return [name, { ...type, compute: fromProduct(name) }];
      }),
    ),
    order_id: one('sale.order'),
    product_id: one('product.product'),
    event_id: one('event.event'),
    event_ticket_id: one('event.event.ticket'),
    out_place_id: one('out.place'),
    reservation_id: one('travel.tour.reservation'),
    req_date: { type: 'date' },
    end_date: { type: 'date' },
    ...Object.fromEntries(counts.map((name) => [name, { type: 'number' }])),
    product_uom_qty: { type: 'number', default: 1 },
    price_unit: { type: 'number' },
    discount: { type: 'number' },
    price_increase: { type: 'number' },
    service_regime_fee: oneOf(...Object.keys(regimes)),
    tax_id: many('account.tax'),
    price_subtotal: { type: 'number', compute: priceOfLine },
    reservation_accommodation_ids: many('reservation.accommodation'),
    rent_room_ids: many('rent.house.room'),
    booking_ids: many('travel.booking.line'),
  },
  methods: { onchange },
};

/**
 * The kinds are made from `rooms`, so their ids agree with the `accommodation_id` that
 * `orderedRooms` gives and `extraShareOf` looks up.
 */
export const roomModels: ModelDefinition[] = [
  named(
    'reservation.accommodation.kind',
    rooms.map(([, name]) => name),
    'staff',
  ),
  {
    name: 'reservation.accommodation',
    translated: ['name'],
    fields: { accommodation_id: one('reservation.accommodation.kind') },
  },
];

/*
 * Derives reservations from the sold lines of the demo orders, and from these their hotel rooms,
 * rented rooms, travellers and event registrations. The lines are numbered before those of
 * unconfirmed orders are dropped, so `lineId` counts all lines while the id of a reservation
 * counts only the sold ones. Several special cases, such as states, dates and parents, are chosen
 * by position, so a change in the order of the sales moves them to other reservations. The models
 * at the end make the dependent records follow the access rules of their reservation, and keep
 * booked seats in step with its state.
 */
import { Domain, ModelDefinition, Row, Values } from '../orm/types';
import { OdooFault } from '../server/types';
import { contacts } from './clients';
import { withMessages } from './discussions';
import { entrances } from './events';
import { bookingLines } from './flights';
import { lodgings } from './lodgings';
import { done, many, one } from './models';
import { Offer } from './offers';
import { people } from './people';
import { rentHouses, rooms } from './rent-houses';
import { saleOrders } from './sales';
import { goods } from './stock';
import { tours } from './tours';
import { transports } from './transport';
import { trips } from './trips';
import { addDays, daysFromNow, hoursFromNow, take, variantOf } from './values';

/**
 * The key is the id of the variant, because that is what order lines hold in `product_id`. The
 * value gives the way back to the offer and its template id.
 */
const offers = new Map<unknown, Offer>(
  [...lodgings, ...tours, ...rentHouses, ...transports, ...entrances, ...goods].map((offer) => [
    variantOf(offer.id),
    offer,
  ]),
);
/**
 * The first seven characters are the year and month, to which days are added as text below.
 */
const thisMonth = daysFromNow(0).slice(0, 7);
/**
 * Four days after the 28th is in the next month, however long this one is. From 28 April it is 2
 * May, which becomes 1 May, and one day less gives 30 April.
 */
const lastOfMonth = addDays(`${addDays(`${thisMonth}-28`, 4).slice(0, 7)}-01`, -1);

/** Kinds of offers that last several nights. */
const overnight = ['lodging', 'rent_house'];

/**
 * `index` is the position among the reservations, from 0, and not an id. The two lists of states
 * keep every state present in the demo, both in the past and ahead.
 */
const stateOf = (index: number, isOver: boolean): string => {
  // Past reservations 6, 14 and 22 would be cancelled, and 3, 13 and 23 coordinated. The two
  // conditions never meet, since the first needs an even position and the second an odd one.
  if (isOver) return index % 8 === 6 ? 'cancel' : index % 10 === 3 ? 'coordinated' : 'confirmed';
  // A position that isn't in the table gives undefined, which becomes the usual state of a new
  // reservation.
  return ({ 4: 'draft', 9: 'coordinated', 14: 'confirmed' } as Record<number, string>)[index] ?? 'pre-reserved';
};

/** One for each sold line. Those of Ana's completed trips are in the past, all others in the next weeks. */
const reservations = [...saleOrders, ...trips]
  .flatMap((order) => (order['order_line'] as [number, boolean, Values][]).map(([, , line]) => ({ order, line })))
  .map((sold, index) => ({ ...sold, lineId: index + 1 }))
  .filter(({ order }) => order['confirmation_date'])
  .map(({ order, line, lineId }, index): Values & { id: number } => {
    // Every sold product must come from one of the lists in `offers`. Another one would give
    // undefined here and fail when its service type is read.
    const offer = offers.get(line['product_id'])!;
    // A completed order of another customer doesn't count as over: it is marked as paid by the
    // customer, but its service is still ahead and the supplier unpaid.
    const isOver = order['partner_id'] === 9 && order['state'] === 'done';
    const state = stateOf(index, isOver);
    const ordered = String(order['date_order']);
    // Past services take place 20 days after the order. The others come in threes on every second
    // day: positions 0 to 2 are tomorrow, 3 to 5 in three days, 6 to 8 in five.
    const day = isOver ? addDays(ordered.slice(0, 10), 20) : daysFromNow(1 + 2 * Math.floor(index / 3));
    // Two times near midnight UTC, whose day depends on the time zone.
    const start =
      { 3: `${lastOfMonth} 21:30:00`, 7: `${thisMonth}-13 02:00:00` }[index] ?? `${day} ${10 + (index % 4) * 3}:00:00`;
    // Stays have three nights whatever their offer says. Other offers give their duration in
    // hours, so a package of 96 ends four days after its start, and an offer without duration on
    // the same day.
    const nights = overnight.includes(String(offer['service_type'])) ? 3 : Number(offer['duration'] ?? 0) / 24;
    // A coordinated reservation already has a confirmation number, while the date and the
    // reservation number wait until it is confirmed. Position 9 gets 48543, that is 48210 + 9 *
    // 37. The others get false, the empty value of Odoo.
    const isAgreed = ['coordinated', 'confirmed'].includes(state);
    // Ids are one more than the position, so a `parent_id` equal to `index` means the reservation
    // just before: 2 belongs to 1, and 10 to 9.
    return {
      id: index + 1,
      state,
      service_type: offer.id === goods[0].id ? 'complementary' : offer['service_type'],
      product_id: line['product_id'],
      product_tmpl_id: offer.id,
      event_id: line['event_id'],
      sale_order_id: order['id'],
      sale_line_ids: [lineId],
      // A transfer belongs to the stay in a house, goods belong to the stay in a hotel.
      parent_id: [1, 9].includes(index) && index,
      customer_id: order['partner_id'],
      agency_id: order['agency_id'],
      commercial_id: order['user_id'],
      team_id: order['team_id'] ?? 2,
      service_provider_id: [981, 986, 991, false][index % 4],
      req_date: start,
      end_date: addDays(start.slice(0, 10), nights) + start.slice(10),
      create_date: ordered,
      confirmation_number: isAgreed && String(48210 + index * 37),
      confirmation_date: state === 'confirmed' && ordered,
      reservation_number: state === 'confirmed' && `VV-${7100 + index}`,
      service_regime_fee:
        offer['service_type'] === 'lodging' && ['service_regime_cp', 'service_regime_map', false][index % 3],
      paid_customer: order['state'] === 'done',
      paid_supplier: isOver,
      note: index % 4 === 1 && '<p>Llegan <b>después de las nueve</b>. Una persona no come gluten.</p>',
      adult_count: 2,
      child_count: index % 3,
      baby_count: 0,
      travel_origin_id: offer['travel_origin_id'],
      travel_destination_id: offer['travel_destination_id'],
      booking_ids:
        offer['service_type'] === 'transport'
          ? take(
              bookingLines.filter(({ sold }) => sold),
              index * 4,
              2 + (index % 3),
            ).map((seat) => seat['id'])
          : [],
    };
  });

/**
 * Looks at the type of the offer and not of the reservation, where the first of the goods is
 * called complementary.
 */
const ofType = (...types: unknown[]) =>
  reservations.filter(({ product_id }) => types.includes(offers.get(product_id)?.['service_type']));

/**
 * Reservations with an odd id have two rooms, the others one. The first room has two adults, the
 * second one adult and one child. A package isn't a hotel itself, so its `accommodation_id` is
 * false.
 */
const accommodations = ofType('lodging', 'package').flatMap(
  ({ id, service_type, product_id, product_tmpl_id, req_date }) =>
    ['Doble 1', 'Doble 2'].slice(0, 1 + (id % 2)).map((name, room) => ({
      name,
      reservation_id: id,
      product_id,
      accommodation_id: service_type === 'lodging' && product_tmpl_id,
      req_date,
      adults: 2 - room,
      children: room,
      babies: 0,
    })),
);

/** Copies of the rental houses' rooms, with their own ids. */
const rentedRooms = ofType('rent_house').flatMap(({ id, product_tmpl_id }) =>
  rooms
    .filter(({ house_id }) => house_id === product_tmpl_id)
    .map((room) => ({ ...room, id: undefined, reservation_id: id })),
);

/** The customer and the other travellers, with their ages. */
const travellers = reservations.flatMap(({ id, customer_id, adult_count, child_count }) => {
  // Within the filter, `id` is that of the person and hides the one of the reservation, which
  // `take` receives below. The customer is left out because they already open the list of
  // travellers.
  const others = people.filter(({ id, customer }) => customer && id !== customer_id).map((person) => person['id']);
  // The customer is one of the adults, hence the 1 subtracted from the others. Positions below
  // this number get ages from 38 to 67, the rest from 6 to 14. Reservation 3 has two adults and
  // two children, and its first child is 6 + 43 % 9 = 13.
  const adults = Number(adult_count);
  return [customer_id, ...take(others, id, adults + Number(child_count) - 1)].map((pax_id, index) => ({
    reservation_id: id,
    pax_id,
    age: (index < adults ? 38 : 6) + ((id * 7 + index * 11) % (index < adults ? 30 : 9)),
  }));
});

/**
 * Event n has the tickets 2n - 1 and 2n, one for each participant, so event 3 uses 5 and 6. Only
 * the first participant has a phone and an open registration; the second is still a draft.
 */
const registrations = reservations
  .filter(({ event_id }) => event_id)
  .flatMap(({ id, event_id, sale_order_id, create_date }) =>
    take(contacts, id, 2).map((contact, index) => ({
      reservation_id: id,
      name: contact.name,
      partner_id: contact.id,
      email: contact['email'],
      phone: index === 0 && contact['phone'],
      country_id: contact['country_id'],
      event_id,
      event_ticket_id: Number(event_id) * 2 - 1 + index,
      origin: saleOrders.find((order) => order['id'] === sale_order_id)?.['name'],
      state: ['open', 'draft'][index],
      create_date,
    })),
  );

/** Customers see their own reservations, the staff those of their agency. */
const visible = (partner: number): Domain => [
  '|',
  ['customer_id', '=', partner],
  ['agency_id.agency_user_ids.partner_id', '=', partner],
];

/**
 * Makes the model of something that belongs to a reservation. The link to it is added after the
 * given fields, so none of them can replace it.
 */
const part = (
  name: string,
  fields: ModelDefinition['fields'],
  records: Values[],
  translated?: string[],
): ModelDefinition => ({
  name,
  access: 'user',
  translated,
  fields: { ...fields, reservation_id: one('travel.tour.reservation') },
  // The call goes to the function above, not to this property. Each condition is moved to the
  // reservation, so `customer_id` becomes `reservation_id.customer_id`, while the operator '|' is
  // text and stays as it is.
  visible: (partner) =>
    visible(partner).map((term) => (Array.isArray(term) ? [`reservation_id.${term[0]}`, ...term.slice(1)] : term)),
  records,
});
/**
 * The other side of the link that `part` adds, so both must use the same field name.
 */
const parts = (model: string) => ({ type: 'one2many', model, inverse: 'reservation_id' }) as const;

export const reservationModels: ModelDefinition[] = [
  withMessages(
    {
      name: 'travel.tour.reservation',
      access: 'user',
      visible,
      order: 'req_date desc',
      fields: {
        display_name: {
          type: 'value',
          // Without a product the number stands alone. `nameGet` gives pairs of id and name, hence
          // the second element.
          compute: ({ number, product_tmpl_id }, db) => {
            const [product] = db.model('product.template').nameGet([product_tmpl_id as number]);
            return product ? `[${number}] ${product[1]}` : number;
          },
        },
        event_id: one('event.event'),
        product_id: one('product.product'),
        product_tmpl_id: one('product.template'),
        customer_id: one('res.partner'),
        service_provider_id: one('res.partner'),
        commercial_id: one('res.users'),
        team_id: one('crm.team'),
        agency_id: one('travel.agency'),
        parent_id: one('travel.tour.reservation'),
        sale_order_id: one('sale.order'),
        sale_order_name: {
          type: 'value',
          compute: ({ sale_order_id }, db) => db.model('sale.order').nameGet([sale_order_id as number])[0]?.[1],
        },
        sale_line_ids: { type: 'one2many', model: 'sale.order.line', inverse: 'reservation_id' },
        purchase_order_ids: {
          ...many('purchase.order'),
          // No order has the id -1, so a reservation without a sale finds no purchases, rather
          // than being compared by an empty value.
          compute: ({ sale_order_id, product_id }, db) =>
            db.model('purchase.order').search([
              ['origin_sale_id', '=', sale_order_id || -1],
              ['product_id', '=', product_id],
            ]),
        },
        req_date: { type: 'datetime' },
        end_date: { type: 'datetime' },
        create_date: { type: 'datetime', default: () => hoursFromNow(0) },
        state: { type: 'value', default: 'pre-reserved' },
        confirmation_date: { type: 'datetime' },
        travel_origin_id: one('out.place'),
        travel_destination_id: one('out.place'),
        reservation_accommodation_ids: parts('travel.tour.reservation.accommodation'),
        rent_room_price_ids: parts('rent.house.room.price'),
        booking_ids: many('travel.booking.line'),
        line_ids: parts('travel.tour.reservation.pax'),
        registration_ids: parts('event.registration'),
      },
      // Seats are held by any state except cancelled, so cancelling a reservation releases them
      // and bringing it back takes them again. A reservation without bookings writes to an empty
      // list.
      onWrite: ({ id, state, booking_ids }, _, db) => {
        db.model('travel.booking.line').write((booking_ids ?? []) as number[], { sold: state !== 'cancel' });
        // Computed from the id, so it can't differ from it: 7 becomes RES00007. `display_name`
        // shows this number.
        return { number: `RES${String(id).padStart(5, '0')}` };
      },
      records: reservations,
    },
    'customer_id',
  ),
  part(
    'travel.tour.reservation.accommodation',
    {
      product_id: one('product.product'),
      accommodation_id: one('product.template'),
      req_date: { type: 'datetime' },
      only_adults: { type: 'value', compute: ({ children, babies }) => !children && !babies },
    },
    accommodations,
    ['name'],
  ),
  part(
    'rent.house.room.price',
    {
      number: { type: 'value', compute: ({ name }) => name },
      price: { type: 'number' },
      room_pax_id: one('rent.house.pax'),
      room_view_ids: many('rent.house.detail'),
      room_bed_type_ids: many('rent.house.bed'),
      room_bath_ids: many('rent.house.bath'),
      room_service_ids: many('rent.house.service'),
      room_other_details_ids: many('rent.house.detail'),
    },
    rentedRooms,
    ['name'],
  ),
  part('travel.tour.reservation.pax', { pax_id: one('res.partner'), age: { type: 'number' } }, travellers),
  part(
    'event.registration',
    {
      partner_id: one('res.partner'),
      country_id: one('res.country'),
      event_id: one('event.event'),
      event_ticket_id: one('event.event.ticket'),
      create_date: { type: 'datetime' },
    },
    registrations,
  ),
  {
    name: 'reservation.coordinate.wizard',
    methods: {
      // Takes a reservation from pre-reserved to coordinated with the data typed in the wizard.
      // Only the first wizard of the call is used.
      action_coordinated: ({ db, args: [ids] }) => {
        const fields = ['reservation_id', 'confirmation_number', 'note'];
        const [{ reservation_id, confirmation_number, note }] = db
          .model('reservation.coordinate.wizard')
          .read(ids as number[], fields) as (Row & { reservation_id: number })[];
        const model = db.model('travel.tour.reservation');
        // The state is read before anything is written, so a refused reservation stays as it was.
        // This also stops a second use of the same wizard from replacing the confirmation number.
        if (model.read([reservation_id], ['state'])[0]['state'] !== 'pre-reserved') {
          throw new OdooFault('Solo se coordina lo que está prerreservado.', 'user_error');
        }
        // An empty note is left out, or it would erase the one that the reservation already has.
        model.write([reservation_id], { state: 'coordinated', confirmation_number, ...(note ? { note } : {}) });
        return done;
      },
    },
  },
];

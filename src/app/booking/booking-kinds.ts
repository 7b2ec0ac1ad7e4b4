import { ViewKindCode } from '../catalogue/services/offer-states';
import { ViewKindCodes } from '../catalogue/services/view-kind-codes';
import { dayjs } from '../core/language/dates';

export interface Persons {
  adults: number;
  children: number;
  babies: number;
}

/** The customer's choices for a booking. */
export interface OfferSelection extends Persons {
  /** The persons in each room. */
  habs: readonly Persons[];
  /** Ids of the selected rooms of a house to rent. */
  selectHab: readonly number[];
  /** The variant to book; for lodgings, the type of room. */
  product_id: number | null;
  /** "YYYY-MM-DD"; for rental cars date and time at the place of pickup, marked as UTC. */
  req_date: string;
  end_date: string;
  /** The last known price. */
  amount: number | null;
  travel_origin_id?: number;
  travel_destination_id?: number;
}

type Values = Record<string, unknown>;
type BodyPart = (selection: OfferSelection) => Values;

/** The parts of the booking form. Some consist of several rows. */
export type OfferRow =
  'start' | 'end' | 'nights' | 'times' | 'roomType' | 'rooms' | 'persons' | 'route' | 'stations' | 'houseRooms';

/** A kind of offer: the parts of its form in order, and the data of its requests. */
export interface BookingKind {
  rows: readonly OfferRow[];
  /** The data of the price request, which the checkout request contains too. */
  price: readonly BodyPart[];
  /** Further data of the checkout request. */
  cart?: BodyPart;
  /** Translation key of a notice that prevents booking until the first price request has ended. */
  notice?: string;
}

const day = (date: string) => dayjs.utc(date).format('DD/MM/YYYY');
const start: BodyPart = ({ req_date }) => ({ req_date: day(req_date) });
const end: BodyPart = ({ end_date }) => ({ end_date: day(end_date) });
const hours: BodyPart = ({ req_date, end_date }) => {
  const [[req_hour, req_minute], [end_hour, end_minute]] = [req_date, end_date].map((time) =>
    dayjs.utc(time).format('HH:mm').split(':'),
  );
  return { req_hour, req_minute, end_hour, end_minute };
};

const roomKeys = ({ adults, children, babies }: Persons, index: number): Values => ({
  [`adults${index + 1}`]: adults,
  [`children${index + 1}`]: children,
  [`babies${index + 1}`]: babies,
});
const persons: BodyPart = ({ adults, children, babies }) => ({ adults, children, babies, hab: null });
/** The server expects the number of rooms as a text. */
const hab: BodyPart = ({ habs }) => ({ hab: String(habs.length) });
const firstRoom: BodyPart = (selection) => roomKeys(selection, 0);
const rooms: BodyPart = (selection) => {
  const { habs } = selection;
  const sum = (kind: keyof Persons) => habs.reduce((total, room) => total + room[kind], 0);
  const totals = { adults: sum('adults'), children: sum('children'), babies: sum('babies') };
  return Object.assign(totals, hab(selection), ...habs.map(roomKeys));
};
/** For rental cars, whose price doesn't depend on the persons. The server also expects the last price. */
const noPersons: BodyPart = ({ amount }) => ({
  adult_count: null,
  child_count: null,
  baby_count: null,
  hab: null,
  price_unit: amount,
});

const noRooms: BodyPart = () => ({ rooms: [] });
const houseRooms: BodyPart = ({ selectHab }) => ({ rooms: selectHab });
const route: BodyPart = ({ travel_origin_id, travel_destination_id }) => ({ travel_origin_id, travel_destination_id });

/** By the code that the view of an offer passes to the booking page. */
export const BOOKING_KINDS: Record<ViewKindCode, BookingKind> = {
  [ViewKindCodes.package]: { rows: ['start', 'rooms'], price: [start, rooms] },
  [ViewKindCodes.tour]: {
    rows: ['start', 'persons'],
    price: [start, persons],
    notice: 'CONTACT_OFFER_LABEL_ALERTNOCHANCE_TOUR',
  },
  [ViewKindCodes.activity]: { rows: ['start', 'persons'], price: [start, persons, noRooms] },
  [ViewKindCodes.lodging]: { rows: ['start', 'end', 'nights', 'roomType', 'rooms'], price: [start, end, rooms] },
  [ViewKindCodes.transfer]: {
    rows: ['start', 'persons', 'route'],
    price: [start, persons, noRooms],
    cart: route,
  },
  [ViewKindCodes.rent_house]: {
    rows: ['start', 'end', 'persons', 'houseRooms'],
    price: [start, end, persons, houseRooms],
  },
  [ViewKindCodes.rentcar]: {
    rows: ['times', 'stations'],
    price: [start, end, hours, noPersons, noRooms],
  },
};

/** For offers without a known code: customer and agency can negotiate the price. */
export const NEGOTIABLE: BookingKind = { rows: ['start', 'persons'], price: [start, persons, hab, firstRoom] };
const RENEGOTIATION: BookingKind = { rows: [], price: [start, persons, hab] };

/** The body of the price request. */
export function priceBody({ price }: BookingKind, selection: OfferSelection): Values {
  const { product_id } = selection;
  return Object.assign({ product_id }, ...price.map((part) => part(selection)));
}

/**
 * The body of the request that fills the cart. Renames `adults` to `adult_count` and so on, and adds the price that the
 * customer has seen. The server must calculate its own.
 */
export function checkoutBody(kind: BookingKind, selection: OfferSelection): Values {
  const { amount } = selection;
  if (kind === NEGOTIABLE) return { ...priceBody(kind, selection), amount, product_qty: 1 };
  const { adults, children, babies, ...body } = priceBody(kind, selection);
  const counts = { adult_count: adults, child_count: children, baby_count: babies };
  return { ...counts, price_unit: amount, ...body, ...kind.cart?.(selection) };
}

/** The body of the customer's counter-offer to an offer of the agency. */
export function renegotiationBody(selection: OfferSelection): Values {
  return { ...priceBody(RENEGOTIATION, selection), amount: selection.amount, product_qty: 1 };
}

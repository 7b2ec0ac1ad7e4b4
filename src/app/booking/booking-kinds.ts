import { ViewKindCode } from '../catalogue/services/offer-states';
import { ViewKindCodes } from '../catalogue/services/view-kind-codes';
import { dayjs } from '../core/language/dates';

export interface Persons {
  adults: number;
  children: number;
  babies: number;
}

/** What the customer has chosen. */
export interface OfferSelection extends Persons {
  /** Who stays in which room. */
  habs: readonly Persons[];
  /** The rooms of a house. */
  selectHab: readonly number[];
  /** The variant to book: of a lodging, the type of room. */
  product_id: number | null;
  /** "YYYY-MM-DD"; of a rent car the moment, in UTC. */
  req_date: string;
  end_date: string;
  /** The price so far. */
  amount: number | null;
  travel_origin_id?: number;
  travel_destination_id?: number;
}

type Values = Record<string, unknown>;
type BodyPart = (selection: OfferSelection) => Values;

/** What a form can hold: several rows, some of them. */
export type OfferRow =
  'start' | 'end' | 'nights' | 'times' | 'roomType' | 'rooms' | 'persons' | 'way' | 'stations' | 'houseRooms';

/** A kind of offer: what the customer chooses of it, in the order of the form, and what the server is told. */
export interface BookingKind {
  rows: readonly OfferRow[];
  /** What the price depends on. */
  price: readonly BodyPart[];
  /** What only the cart needs to know. */
  cart?: BodyPart;
  /** What stands above the form until the server has said whether it can be booked. */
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
/** The server takes the number of rooms as a text. */
const hab: BodyPart = ({ habs }) => ({ hab: String(habs.length) });
const firstRoom: BodyPart = (selection) => roomKeys(selection, 0);
const rooms: BodyPart = (selection) => {
  const { habs } = selection;
  const sum = (kind: keyof Persons) => habs.reduce((total, room) => total + room[kind], 0);
  const totals = { adults: sum('adults'), children: sum('children'), babies: sum('babies') };
  return Object.assign(totals, hab(selection), ...habs.map(roomKeys));
};
/** A car costs the same whoever sits in it. */
const nobody: BodyPart = ({ amount }) => ({
  adult_count: null,
  child_count: null,
  baby_count: null,
  hab: null,
  price_unit: amount,
});

const noRooms: BodyPart = () => ({ rooms: [] });
const houseRooms: BodyPart = ({ selectHab }) => ({ rooms: selectHab });
const way: BodyPart = ({ travel_origin_id, travel_destination_id }) => ({ travel_origin_id, travel_destination_id });

/** By the code that the view of an offer hands over. */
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
    rows: ['start', 'persons', 'way'],
    price: [start, persons, noRooms],
    cart: way,
  },
  [ViewKindCodes.rent_house]: {
    rows: ['start', 'end', 'persons', 'houseRooms'],
    price: [start, end, persons, houseRooms],
  },
  [ViewKindCodes.rentcar]: {
    rows: ['times', 'stations'],
    price: [start, end, hours, nobody, noRooms],
  },
};

/** What comes without a known code: customer and agency may haggle over its price. */
export const NEGOTIABLE: BookingKind = { rows: ['start', 'persons'], price: [start, persons, hab, firstRoom] };
const RENEGOTIATION: BookingKind = { rows: [], price: [start, persons, hab] };

/** What the server is asked a price with. */
export function priceBody({ price }: BookingKind, selection: OfferSelection): Values {
  const { product_id } = selection;
  return Object.assign({ product_id }, ...price.map((part) => part(selection)));
}

/** What puts the booking into the cart: the same, with other names for the persons, and the price. */
export function checkoutBody(kind: BookingKind, selection: OfferSelection): Values {
  const { amount } = selection;
  if (kind === NEGOTIABLE) return { ...priceBody(kind, selection), amount, product_qty: 1 };
  const { adults, children, babies, ...body } = priceBody(kind, selection);
  const counts = { adult_count: adults, child_count: children, baby_count: babies };
  return { ...counts, price_unit: amount, ...body, ...kind.cart?.(selection) };
}

/** What the customer answers an offer of the agency with. */
export function renegotiationBody(selection: OfferSelection): Values {
  return { ...priceBody(RENEGOTIATION, selection), amount: selection.amount, product_qty: 1 };
}

/*
 * Checks the request bodies that each kind of offer produces against objects written out in full.
 * All cases start from one selection, and the table runs it through `priceBody` and `checkoutBody`
 * for one kind after the other, with `undefined` standing for an offer that can be negotiated. The
 * counter-offer has a test of its own, because it takes no kind.
 */
import { ViewKindCode } from '../catalogue/services/offer-states';
import { ViewKindCodes } from '../catalogue/services/view-kind-codes';
import { BOOKING_KINDS, checkoutBody, NEGOTIABLE, OfferSelection, priceBody, renegotiationBody } from './booking-kinds';

/**
 * The persons of the whole booking (4, 3, 2) differ from the sums over the rooms (3, 1, 1), so a
 * body that counts from the wrong source fails.
 */
const selection: OfferSelection = {
  adults: 4,
  children: 3,
  babies: 2,
  habs: [
    { adults: 2, children: 1, babies: 0 },
    { adults: 1, children: 0, babies: 1 },
  ],
  selectHab: [6, 7],
  product_id: 41,
  req_date: '2024-03-05',
  end_date: '2024-03-09',
  amount: 910.5,
  travel_origin_id: 11,
};
/**
 * Replaces the plain days for the rental car only. Hours and minutes below ten show that the
 * leading zero is kept: "04" and "05".
 */
const times = { req_date: '2024-03-05T04:30:00Z', end_date: '2024-03-06T17:05:00Z' };

const product_id = 41;
const req_date = '05/03/2024';
const end_date = '09/03/2024';
const price_unit = 910.5;
const asked = { adults: 4, children: 3, babies: 2 };
const booked = { adult_count: 4, child_count: 3, baby_count: 2, price_unit };
const rooms = { hab: '2', adults1: 2, children1: 1, babies1: 0, adults2: 1, children2: 0, babies2: 1 };
/**
 * Sums over both rooms: adults 2 + 1, children 1 + 0, babies 0 + 1. The numbered keys start at 1,
 * not at 0.
 */
const askedRooms = { ...rooms, adults: 3, children: 1, babies: 1 };
const bookedRooms = { ...rooms, adult_count: 3, child_count: 1, baby_count: 1, price_unit };
/**
 * Price and checkout request are equal here: the body already has `adult_count` and the like as
 * null, and these override the undefined counts that `checkoutBody` puts before them.
 */
const car = {
  ...{
    product_id,
    req_date,
    req_hour: '04',
    req_minute: '30',
    end_date: '06/03/2024',
    end_hour: '17',
    end_minute: '05',
  },
  ...{ adult_count: null, child_count: null, baby_count: null, hab: null, price_unit, rooms: [] },
};
const { package: tourPackage, tour, activity, lodging, transfer, rent_house, rentcar } = ViewKindCodes;

it.each<[kind: ViewKindCode | undefined, price: object, checkout: object, chosen?: object]>([
  [tourPackage, { product_id, req_date, ...askedRooms }, { product_id, req_date, ...bookedRooms }],
  [tour, { product_id, req_date, hab: null, ...asked }, { product_id, req_date, hab: null, ...booked }],
  [
    activity,
    { product_id, req_date, hab: null, ...asked, rooms: [] },
    { product_id, req_date, hab: null, ...booked, rooms: [] },
  ],
  [lodging, { product_id, req_date, end_date, ...askedRooms }, { product_id, req_date, end_date, ...bookedRooms }],
  [
    transfer,
    { product_id, req_date, hab: null, ...asked, rooms: [] },
    { product_id, req_date, hab: null, ...booked, rooms: [], travel_origin_id: 11 },
  ],
  [
    rent_house,
    { product_id, req_date, end_date, hab: null, ...asked, rooms: [6, 7] },
    { product_id, req_date, end_date, hab: null, ...booked, rooms: [6, 7] },
  ],
  [rentcar, car, car, times],
  [
    undefined,
    { product_id, req_date, hab: '2', ...asked, adults1: 4, children1: 3, babies1: 2 },
    { product_id, req_date, hab: '2', ...asked, adults1: 4, children1: 3, babies1: 2, amount: 910.5, product_qty: 1 },
  ],
])('builds the price request and the checkout request of kind %s', (code, price, checkout, chosen) => {
  const kind = code ? BOOKING_KINDS[code] : NEGOTIABLE;
  // JSON omits undefined fields.
  const sent = (body: object) => JSON.parse(JSON.stringify(body));
  // Spreading an undefined `chosen` changes nothing. The selection has no destination, so the
  // transfer's checkout body is expected without `travel_destination_id`.
  expect(sent(priceBody(kind, { ...selection, ...chosen }))).toEqual(price);
  expect(sent(checkoutBody(kind, { ...selection, ...chosen }))).toEqual(checkout);
});

it('renegotiates without sending the persons of the first room', () => {
  // The number of rooms is still sent, but `toEqual` would fail on an additional `adults1`,
  // `children1` or `babies1`.
  const counts = { ...asked, hab: '2' };
  expect(renegotiationBody(selection)).toEqual({ product_id, req_date, ...counts, amount: 910.5, product_qty: 1 });
});

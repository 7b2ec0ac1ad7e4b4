/*
 * Tests the state of the booking form without rendering a page. The function that asks for prices
 * is replaced by one that records each request and leaves its promise open, so a test decides when
 * and in which order the answers arrive. A new booking of a house is made before each test; the
 * tests for room types and rental cars construct their own.
 */
import { ProductRecord } from '../catalogue/services/catalogue-records';
import { ViewKindCodes } from '../catalogue/services/view-kind-codes';
import { Booking } from './booking';
import { BOOKING_KINDS } from './booking-kinds';
import { OfferPrice } from './offer-contact-service';

/**
 * The constructor takes the starting price 120, the variant 50 and the first of the two rooms from
 * this record.
 */
const house = {
  id: 5,
  website_price: 120,
  product_variant_ids: [{ id: 50 }],
  rent_room_ids: [{ id: 6 }, { id: 7 }],
} as ProductRecord;

describe('Booking', () => {
  /** The price requests, oldest first. */
  let asked: { body: object; answer(price: Partial<OfferPrice>): void; fail(): void }[];
  let booking: Booking;

  beforeEach(() => {
    asked = [];
    // An answer has price 0 and no message unless the test passes others. An explicit `price:
    // undefined` overrides the 0, which is how a response without a price is simulated.
    const ask = (body: object) =>
      new Promise<OfferPrice>((resolve, fail) => {
        asked.push({ body, answer: (price) => resolve({ price: 0, msg: false, ...price }), fail });
      });
    booking = new Booking(BOOKING_KINDS[ViewKindCodes.rent_house], house, ask);
  });

  it('begins with the chosen room type and the route of the offer', () => {
    // 51 is the second variant, so the result can't come from the fallback to the first one. The
    // route's pairs are reduced to their ids.
    const chosen = { product_variant_ids: [{ id: 50 }, { id: 51 }], hab_selected: 51 };
    const route = { travel_origin_id: [3, 'Varadero'], travel_destination_id: [4, 'Cozumel'] };
    const { kind } = booking;
    const selection = new Booking(kind, { ...chosen, ...route } as ProductRecord, vi.fn()).selection();
    expect(selection).toMatchObject({ product_id: 51, travel_origin_id: 3, travel_destination_id: 4 });
  });

  it.each([
    ['10:03:20', '10:15:00'],
    ['10:15:59', '10:15:00'],
    ['23:50:00', '00:00:00'],
  ])('proposes a car at %s for a day from %s', (now, start) => {
    // Seconds are cut off before rounding up: 10:03 needs (60 - 3) % 15 = 12 minutes more, 10:15
    // needs none, and 23:50 needs 10, which leads into the next day.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(`2027-03-05T${now}`) });
    const car = new Booking(BOOKING_KINDS[ViewKindCodes.rentcar], undefined, vi.fn());
    const [from, to] = [car.req_date(), car.end_date()].map(Date.parse);
    expect([car.req_date().slice(11, 19), to - from]).toEqual([start, 24 * 60 * 60 * 1000]);
    // The proposed return moves with the pickup.
    car.setDates('2027-03-05T20:30:00Z');
    // No return was passed to `setDates` before, so there is no chosen end to keep.
    expect(car.end_date()).toBe('2027-03-06T20:30:00Z');
    vi.useRealTimers();
  });

  it('selects the first room of a house, and waits for the price of the newest selection', async () => {
    booking.updatePrice();
    expect(asked[0].body).toMatchObject({ product_id: 50, rooms: [6] });
    expect(booking.amount()).toBe(120);

    booking.selectHab.set([6, 7]);
    // The new set of rooms makes a new choice, to which the starting price no longer belongs.
    expect(booking.amount()).toBe(undefined);
    booking.updatePrice();
    // Waits for the second request. The late answer of 60 to the first must not show up, and as 90
    // is a number, no third request follows.
    const ready = booking.needPrice();
    asked[0].answer({ price: 60 });
    asked[1].answer({ price: 90 });
    await ready;
    expect(booking.amount()).toBe(90);
    expect(asked).toHaveLength(2);
  });

  it('repeats a failed price request once, and rejects when the response has no price', async () => {
    booking.errorMsg.set('Mínimo: 4 personas.');
    booking.updatePrice();
    const ready = booking.needPrice();
    asked[0].fail();
    // The repetition starts only after the rejection has passed through several promises, hence
    // the polling. The failure has no text for the user, so the earlier notice is cleared and
    // doesn't count as a refusal.
    await expect.poll(() => asked.length).toBe(2);
    expect(booking.isRefused()).toBe(false);
    asked[1].answer({ price: undefined, msg: 'Hotel completo.' });
    await expect(ready).rejects.toThrow('Hotel completo.');
    expect([booking.amount(), booking.errorMsg()]).toEqual([null, 'Hotel completo.']);
  });

  it('moves the end to the next day while the chosen one is not later than the start', () => {
    // The rows share one booking and depend on their order, since the chosen end is remembered.
    // The first corrects the end to 1 January and remembers it, so the start on 28 December gives
    // 4 nights. The third has to move the end to 21 January but doesn't replace the remembered
    // one, so the fourth returns to 1 January. With times, a corrected end is forgotten instead:
    // the last row ends at 08:00, not at 10:00.
    for (const [start, chosenEnd, end, nights] of [
      ['2024-12-31', '2024-12-31', '2025-01-01', 1],
      ['2024-12-28', undefined, '2025-01-01', 4],
      ['2025-01-20', undefined, '2025-01-21', 1],
      ['2024-12-28', undefined, '2025-01-01', 4],
      ['2025-01-20T10:00:00Z', '2025-01-22T09:30:00Z', '2025-01-22T09:30:00Z', 2],
      ['2025-01-22T08:00:00Z', undefined, '2025-01-23T08:00:00Z', 1],
      ['2025-01-21T08:00:00Z', undefined, '2025-01-22T09:30:00Z', 1],
      ['2025-01-21T10:00:00Z', '2025-01-21T18:00:00Z', '2025-01-22T10:00:00Z', 1],
      ['2025-01-21T08:00:00Z', undefined, '2025-01-22T08:00:00Z', 1],
    ] as const) {
      booking.setDates(start, chosenEnd);
      expect([booking.end_date(), booking.night()]).toEqual([end, nights]);
    }
  });
});

/*
 * Tests booking and payment over HTTP, from the cart to the finished order. A new demo server
 * starts before each test, so carts, orders and sold seats don't leak from one test into the next.
 * Signing in yields two helpers bound to one session: one fills the cart, the other goes through
 * the payment steps in the order the server needs.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ask } from '../ask';
import { daysFromNow } from '../data/values';
import { Values } from '../orm/types';
import { startDemo } from '../start-demo';

/**
 * Read at the time of each call, so the helpers reach the new server when a test replaces it.
 */
let demo: Awaited<ReturnType<typeof startDemo>>;

beforeEach(async () => {
  // Port 0 lets the system choose a free port.
  demo = await startDemo({ port: 0 });
});
afterEach(() => demo.close());

/** Signs in. `pay` returns the id of the paid order, or the reason of a refusal. */
async function signIn(login: string) {
  const { result } = await ask(demo.address, '/web/session/app/authenticate', { login, password: login });
  const headers = { 'x-openerp-session-id': result.session_id };
  const get = (path: string) => fetch(demo.address + path, { headers });
  return {
    reserve: (route: string, booking: Values) => ask(demo.address, route, booking, result.session_id),
    // The transaction must be opened first, because it creates the reference and token that the
    // feedback sends back. Validation then closes the order, and only after that does the
    // confirmation know its id.
    async pay() {
      const form = await ask(demo.address, '/shop/payment/transaction/1', {}, result.session_id);
      if (form.error) return form.error.data.arguments[0];
      // Each match holds the whole text, the name and the value. Dropping the first leaves the
      // pairs that URLSearchParams expects.
      const fields = [...form.result.matchAll(/name="(\w+)" value="([^"]*)"/g)].map(([, ...field]) => field);
      const body = new URLSearchParams(fields);
      await fetch(`${demo.address}/app/payment/transfer/feedback`, { method: 'POST', headers, body });
      await get('/app/shop/payment/validate');
      return (await (await get('/app/shop/confirmation')).json()).order[0].id;
    },
  };
}

const day = daysFromNow(3);
/**
 * Turns year-month-day into day/month/year, the form in which the bookings send their dates.
 */
const [date, nextDate] = [day, daysFromNow(4)].map((text) => text.split('-').reverse().join('/'));
const car = { product_id: 2710, req_date: date, end_date: nextDate };
const flight = { flight: 16, trip_type: 'one_way', go_seats: [{ seat: 2, passenger: 'adult', class_type: 1 }] };

test('a reservation begins and ends at the chosen hours, or when the flight departs', async () => {
  const { reserve, pay } = await signIn('cliente');
  // Pays for whatever is in the cart, so a reservation must come before each call.
  const times = async () => {
    const ofOrder = [['sale_order_id', '=', await pay()]];
    const [{ req_date, end_date }] = demo.db.model('travel.tour.reservation').searchRead(ofOrder);
    return [req_date, end_date];
  };
  await reserve('/shop/agency/checkout', {
    ...car,
    ...{ req_hour: '09', req_minute: '00', end_hour: '18', end_minute: '30' },
  });
  expect(await times()).toEqual([`${day} 09:00:00`, `${daysFromNow(4)} 18:30:00`]);
  // The first order left the cart when it was paid, so this booking starts a new one.
  await reserve('/shop/flight/checkout', flight);
  const [{ date_planned }] = demo.db.model('travel.booking').read([flight.flight], ['date_planned']);
  expect(await times()).toEqual([date_planned, date_planned]);
});

test('a seat belongs to the first customer who pays, until the order is cancelled', async () => {
  const [ana, valeria] = [await signIn('cliente'), await signIn('gerente')];
  const reserve = () => valeria.reserve('/shop/flight/checkout', flight);
  const refusal = 'Uno de los asientos ya no está libre. Elija otro.';
  await ana.reserve('/shop/flight/checkout', flight);
  // A seat in an unpaid cart is not yet taken, so both customers can reserve it.
  expect((await reserve()).result).toBe(true);
  const order = await ana.pay();
  expect(await valeria.pay()).toBe(refusal);
  // Once the seat is sold, even adding it to the cart is refused.
  expect((await reserve()).error.data.arguments[0]).toBe(refusal);
  await valeria.reserve('/web/dataset/call_button', { model: 'sale.order', method: 'action_cancel', args: [[order]] });
  expect((await reserve()).result).toBe(true);
});

test('after a restart, a new order has another id, which the app can tell from a paid one', async () => {
  const order = async () => {
    const { reserve, pay } = await signIn('cliente');
    await reserve('/shop/agency/checkout', car);
    return demo.db.model('sale.order').nameGet([await pay()])[0];
  };
  const [id, name] = await order();
  await demo.close();
  // Without fake timers, this changes only the date, so network calls and timeouts still run
  // normally. The second server therefore starts with a clock one minute ahead.
  vi.setSystemTime(Date.now() + 60_000);
  demo = await startDemo({ port: 0 });
  const again = await order();
  vi.useRealTimers();
  // The name repeats because the new server starts from the same demo data. Only the id tells the
  // two orders apart.
  expect(again).toEqual([expect.any(Number), name]);
  expect(again[0]).not.toBe(id);
});

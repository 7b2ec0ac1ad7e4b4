/*
 * Tests a payment from the first look at the cart to the confirmation, and how the cart is emptied
 * before a reservation. The real services run against a `FakeServer`, whose answers each test
 * changes to imitate lost responses, refusals and changed carts. A payment whose outcome is
 * unclear rejects with `ONEPAGE_PAYMENT_UNSURE` and stays open until a later `settle` or
 * `settleIfOpen` closes it. The order of the requests matters as much as the result, so many tests
 * compare the list of routes.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import { DeviceHttp } from '../../core/device/http';
import { UserText } from '../../core/dialogs/user-text';
import { FakeServer } from '../../core/server/fake-server';
import { OdooService } from '../../core/server/odoo-service';
import { CartOrder } from './onepage-data-service';
import { OrderNoteService } from './order-note-service';
import { PaymentService } from './payment-service';

const room = { name: '1', adults: 2, children: 0, babies: 0 };
const line = { product_id: [{ id: 41 }], baby_count: 0, reservation_accommodation_ids: [room] };
/**
 * Changes one field of the only line, so that a case differs from `order` in nothing else.
 */
const withLine = (change: object) => ({ website_order_line: [{ ...line, ...change }] });
const order = { id: 3, amount_total: 12.5, ...withLine({}) } as CartOrder;
/**
 * In the order in which a payment first asks for them. The 7 in the form's route is the acquirer
 * that `pay` passes.
 */
const [cart, form, feedback, validate, confirmation] = [
  '/app/shop/payment',
  '/shop/payment/transaction/7',
  '/app/payment/transfer/feedback',
  '/app/shop/payment/validate',
  '/app/shop/confirmation',
];
const session = 'res.users read';
const remove = '/shop/cart/update_json';
const observation = '/app/shop/order/observation';
/**
 * An answer in which the server says no. The tests treat it differently from a lost response,
 * after which the server may still have acted.
 */
const refusal = { error: { data: { exception_type: 'access_error' } } };
let server: FakeServer;

beforeEach(() => {
  localStorage.clear();
  server = new FakeServer();
  // With these answers a payment succeeds. The confirmation has no order id, but its amount is
  // that of `order`.
  server.answers = {
    // Also shows that the session is valid.
    [session]: refusal,
    [cart]: { website_sale_order: [order] },
    [form]: '<form><input name="reference" value="S7"></form>',
    [feedback]: true,
    [validate]: true,
    [confirmation]: { order: [{ amount_total: 12.5 }] },
  };
  start();
});

/**
 * Creates new services, while `server` and `localStorage` stay as they are. Called in the middle
 * of a test, it therefore acts like a restart of the app.
 */
function start(): void {
  TestBed.resetTestingModule().configureTestingModule({
    providers: [provideIonicAngular(), provideTranslateService(), { provide: DeviceHttp, useValue: server }],
  });
}

const pay = () => TestBed.inject(PaymentService).pay(order, 7);
const asked = () => server.requests.map(({ route }) => route);

it("submits the payment fields that the acquirer's form would submit", async () => {
  server.answers[form] = `
    <input name="reference" value="outside"><form>
      <input name="reference" value="S7"><input name="reference" value="S8">
      <input name="amount" value="12.5"><input name="currency" value="USD" disabled>
      <input name="acquirer" value="7"><button name="csrf_token" value="no">Pay</button>
    </form>`;
  await pay();
  // The field outside the form, the disabled one and the button are left out. Of the two
  // references the first counts, and the acquirer isn't sent either.
  expect(server.sentTo(feedback)).toEqual([{ reference: 'S7', amount: '12.5' }]);
});

it('renews an expired session before it reads the cart, and reads the cart again after it has the form', async () => {
  let isGuest = true;
  server.answers[session] = () => (isGuest ? { error: { code: 100, message: 'Odoo Session Expired' } } : refusal);
  // A guest's cart looks empty, so reading it before the session is renewed would hide the order.
  server.answers[cart] = () => ({ website_sale_order: isGuest ? false : [order] });
  const payments = TestBed.inject(PaymentService);
  // The handler ends the guest state and resolves with true. The session is then asked for a
  // second time, which is why it appears twice below.
  TestBed.inject(OdooService).onSessionEnd(async () => !(isGuest = false));
  expect(await payments.pay(order, 7)).toEqual(server.answers[confirmation]);
  expect(asked()).toEqual([session, session, cart, form, cart, feedback, validate, confirmation]);
});

// `look` is the number of the cart reading that first shows the change. A changed cart is returned
// instead of being paid, so `feedback` is missing in each list of requests.
it.each([
  ['before the form is requested', 1, [session, cart], { amount_total: 99 }],
  ['while the form is requested', 2, [session, cart, form, cart], { amount_total: 99 }],
  ['only in its room type', 1, [session, cart], withLine({ product_id: [{ id: 42 }] })],
  ['only in its first day', 1, [session, cart], withLine({ req_date: '2027-01-05' })],
  ['only in its last day', 1, [session, cart], withLine({ end_date: '2027-01-05' })],
  ['only in its persons', 1, [session, cart], withLine({ baby_count: 1 })],
  ['only in its rooms', 1, [session, cart], withLine({ reservation_accommodation_ids: [{ ...room, adults: 1 }] })],
])('does not pay when the cart has changed %s', async (_, look, requests, change) => {
  const changed = { website_sale_order: [{ ...order, ...change }] };
  // The count includes the current request: with `look` 2, the first reading gives 1 < 2 and the
  // old order, the second the changed cart.
  server.answers[cart] = () => (server.sentTo(cart).length < look ? { website_sale_order: [order] } : changed);
  expect(await pay()).toEqual(changed);
  expect(asked()).toEqual(requests);
});

it.each([
  ['confirms another order', { [confirmation]: { order: [{ id: 2, amount_total: 99 }] } }],
  ['leaves the order in the cart', { [validate]: false }],
])('reports an unclear payment when the server %s', async (_, answers) => {
  Object.assign(server.answers, answers);
  await expect(pay()).rejects.toEqual(new UserText('ONEPAGE_PAYMENT_UNSURE'));
  // The payment must stay open, or nothing would check later whether the order was paid.
  expect(TestBed.inject(PaymentService).isOpen).toBe(true);
});

it.each([[false], [{}], [refusal]])('succeeds when the server sends %j for an empty cart', async (empty) => {
  // The cart becomes empty only during the validation, because the readings before it must still
  // find the order. After the `false`, the empty cart is what shows that the payment succeeded.
  server.answers[validate] = () => {
    server.answers[cart] = empty;
    return false;
  };
  expect(await pay()).toEqual(server.answers[confirmation]);
  expect(TestBed.inject(PaymentService).isOpen).toBe(false);
});

it('closes an open payment that has been confirmed, also when the server refuses to read an empty cart', async () => {
  const payments = TestBed.inject(PaymentService);
  server.answers[validate] = () => Promise.reject(new Error());
  await expect(pay()).rejects.toEqual(new UserText('ONEPAGE_PAYMENT_UNSURE'));
  // Neither answer says clearly that the order is paid: the cart is refused, and the validation
  // returns a web page.
  Object.assign(server.answers, { [cart]: refusal, [validate]: '<html>' });
  await payments.settle();
  expect(payments.isOpen).toBe(false);
});

it('checks an open payment again when the last check has got no response in 10 seconds', async () => {
  const payments = TestBed.inject(PaymentService);
  // Without an answer the request fails, which leaves the payment open for the checks below.
  server.answers[feedback] = undefined;
  await expect(pay()).rejects.toEqual(new UserText('ONEPAGE_PAYMENT_UNSURE'));
  vi.useFakeTimers();
  // This request never ends, so only the time limit can finish the check.
  server.answers[cart] = () => new Promise(() => {});
  const check = payments.settleIfOpen();
  await vi.advanceTimersByTimeAsync(10_000);
  vi.useRealTimers();
  expect(await check).toBe(false);
  // The earlier request still hangs, so the second check must send its own to see the empty cart.
  server.answers[cart] = false;
  expect(await payments.settleIfOpen()).toBe(true);
});

it('sends the note of an order after a restart if the phone has switched off while it paid', async () => {
  const notes = TestBed.inject(OrderNoteService);
  notes.begin(order);
  notes.write('Llegamos tarde');
  server.answers[feedback] = () => new Promise(() => {});
  void pay();
  // Waits until the payment is under way, as a restart before that would have nothing to continue.
  await expect.poll(() => server.sentTo(feedback)).toHaveLength(1);
  start();
  // The cart no longer contains the order, so the new services can know order 3 only from what was
  // stored before the restart.
  Object.assign(server.answers, { [cart]: false, [observation]: true });
  await TestBed.inject(PaymentService).settle();
  await expect.poll(() => server.sentTo(observation)).toEqual([{ order_id: 3, note: 'Llegamos tarde' }]);
});

describe('when the order of an open payment returns to the cart', () => {
  // Leaves a payment unclear, closes it because the cart is empty, and then puts the same order
  // back into the cart.
  beforeEach(async () => {
    const full = server.answers[cart];
    server.answers[feedback] = undefined;
    await expect(pay()).rejects.toEqual(new UserText('ONEPAGE_PAYMENT_UNSURE'));
    server.answers[cart] = false;
    await TestBed.inject(PaymentService).settle();
    expect(TestBed.inject(PaymentService).isOpen).toBe(false);
    server.answers[cart] = full;
  });

  it('does not pay again unasked', async () => {
    expect(await pay()).toEqual(server.answers[cart]);
    expect(TestBed.inject(PaymentService).isOpen).toBe(true);
    // The one request is that of the setup. The second `pay` only returns the cart and opens the
    // payment again.
    expect(server.sentTo(feedback)).toHaveLength(1);
  });

  it('reserves nothing unasked if the server refuses to confirm the order', async () => {
    server.answers[validate] = refusal;
    // The closed payment makes the difference here: with one that is still open, the same refusal
    // lets `emptyCart` remove the order.
    await expect(TestBed.inject(PaymentService).emptyCart()).rejects.toEqual(new UserText('ONEPAGE_PAYMENT_AGAIN'));
    expect(server.sentTo(remove)).toEqual([]);
  });
});

it.each([
  ['removes an order that nobody has paid for', {}, [remove]],
  ['goes on when the server refuses to read the cart', { [cart]: refusal }, [session, cart]],
])('before a reservation, %s', async (_, answers, requests) => {
  // Some servers can't remove lines.
  Object.assign(server.answers, { [remove]: refusal }, answers);
  await TestBed.inject(PaymentService).emptyCart();
  // The refused cart is read twice with a check of the session in between, as `getOnepagePayment`
  // does before it treats a cart as empty.
  expect(asked()).toEqual([session, cart, ...requests]);
});

describe('before a reservation, when the user has agreed to lose an order that may be paid', () => {
  beforeEach(async () => {
    // The payment fails at the feedback and stays open, so `emptyCart` has to ask for a
    // confirmation before it may remove anything.
    server.answers[feedback] = undefined;
    await expect(pay()).rejects.toEqual(new UserText('ONEPAGE_PAYMENT_UNSURE'));
    server.answers[remove] = true;
  });

  it('removes the order if the server refuses to confirm it', async () => {
    server.answers[validate] = refusal;
    await TestBed.inject(PaymentService).emptyCart();
    expect(server.sentTo(remove)).toHaveLength(1);
  });

  it('keeps the order if the server does not respond, as it may still confirm it', async () => {
    server.answers[validate] = () => Promise.reject(new Error());
    // A lost response doesn't show whether the order was confirmed, so the error reaches the
    // caller and no line is removed.
    await expect(TestBed.inject(PaymentService).emptyCart()).rejects.toMatchObject({ kind: 'no response' });
    expect(server.sentTo(remove)).toEqual([]);
  });
});

it('removes each line from the cart before a reservation', async () => {
  const lines = [5, 6].map((id) => ({ ...line, id }));
  server.answers[cart] = { website_sale_order: [{ ...order, website_order_line: lines }] };
  await TestBed.inject(PaymentService).emptyCart();
  // Each line needs a request of its own, with quantity 0 and the id of its first product, here
  // 41.
  expect(server.sentTo(remove)).toEqual([5, 6].map((id) => ({ line_id: id, product_id: 41, set_qty: 0 })));
  // Without a response, the next reservation would be added to the previous one.
  server.answers[remove] = () => Promise.reject(new Error());
  await expect(TestBed.inject(PaymentService).emptyCart()).rejects.toMatchObject({ kind: 'no response' });
});

// Lines or a total above 0 make an order count. In the second case the lines are `false`, but the
// total of 12.5 keeps the order.
it.each([
  ['empty if the lines of its order are removed', { amount_total: 0, website_order_line: [] }, 0],
  ['not empty if the server omits the lines of an order that costs something', { website_order_line: false }, 1],
])('calls the cart %s', async (_, change, count) => {
  server.answers[cart] = { website_sale_order: [{ ...order, ...change }] };
  const { website_sale_order } = await TestBed.inject(PaymentService).getCart();
  expect(website_sale_order).toHaveLength(count);
});

it('confirms a payment when the server refuses everything about an empty cart', async () => {
  const full = server.answers[cart];
  // An order without lines doesn't show whether the server can read a cart without any order.
  const withoutLines = { website_sale_order: [{ ...order, amount_total: 0, website_order_line: [] }] };
  // The two refusals within the first `emptyCart` store that this server refuses empty carts. The
  // second answer still lists an order, so it must not delete that knowledge.
  for (const answer of [refusal, withoutLines]) {
    server.answers[cart] = answer;
    await TestBed.inject(PaymentService).emptyCart();
  }
  server.answers[cart] = full;
  // From here on both the validation and the cart are refused. The payment can only be confirmed
  // because a refused cart now counts as empty.
  server.answers[validate] = () => {
    server.answers[cart] = refusal;
    return refusal;
  };
  expect(await pay()).toEqual(server.answers[confirmation]);
});

it.each([
  ['an empty list', { website_sale_order: false }],
  ['a page', '<html>'],
])('shows an error after temporary refusals, once the server has sent %s for an empty cart', async (_, empty) => {
  const payments = TestBed.inject(PaymentService);
  // The refusals set the stored flag, and the answer for an empty cart resets it: the list at the
  // first reading, the page at the repeated one.
  for (const answer of [refusal, empty]) {
    server.answers[cart] = answer;
    await payments.emptyCart();
  }
  server.answers[cart] = refusal;
  // With the flag reset, a refused cart is an error again, and `pay` passes on the server's own
  // message.
  await expect(pay()).rejects.toMatchObject({ fullTrace: refusal.error });
});

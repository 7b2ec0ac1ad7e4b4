/*
 * Tests how the notes for orders survive failed requests, a change of user and a reopened
 * checkout. The real services run against a `FakeServer` in place of the phone's HTTP layer and
 * keep their data in `localStorage`. A test starts a note with `reserve`, changes it with `write`,
 * and then looks at the text that the next `reserve` returns or at the requests that `send` has
 * caused.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import { DeviceHttp } from '../../core/device/http';
import { FakeServer } from '../../core/server/fake-server';
import { UserService } from '../../core/session/user-service';
import { LocalConfigService } from '../../core/settings/local-config-service';
import { CartOrder } from './onepage-data-service';
import { OrderNoteService } from './order-note-service';

const observation = '/app/shop/order/observation';
const refusal = { error: { data: { exception_type: 'missing_error' } } };
let server: FakeServer;
let notes: OrderNoteService;

beforeEach(() => {
  localStorage.clear();
  server = new FakeServer();
  TestBed.configureTestingModule({
    providers: [provideIonicAngular(), provideTranslateService(), { provide: DeviceHttp, useValue: server }],
  });
  notes = TestBed.inject(OrderNoteService);
  // Subscribes before any sign-in, and once per test, because each subscription would send the
  // unsent notes.
  notes.sendAtSignIn();
});

async function signIn(uid: number): Promise<void> {
  server.answers['/web/session/app/authenticate'] = { uid, session_id: 'open', user_context: { uid } };
  await TestBed.inject(UserService).login(location.origin, 'ana', 'secret', '1.0.0');
  TestBed.inject(LocalConfigService).setPass('secret');
}

/** Starts the checkout of an order and returns the note that it shows. */
const reserve = (id: number, offer: number, facts?: string) =>
  notes.begin({ id, website_order_line: [{ product_tmpl_id: [offer, 'Hotel'] }] } as CartOrder, facts);

it('stores notes that could not be sent, and sends them when the same user signs in again', async () => {
  await signIn(7);
  vi.useFakeTimers();
  for (const [order, note] of [
    [1, 'Llegamos tarde'],
    [2, 'Con cuna'],
  ] as const) {
    reserve(order, order);
    notes.write(note);
    const end = expect(notes.send(order)).rejects.toBeDefined();
    // Skips the waits between the attempts. `deliver` gives up at the fourth failure, when
    // `failures` is 3, and the note stays in `unsent`.
    await vi.runAllTimersAsync();
    await end;
  }
  vi.useRealTimers();

  server.requests.length = 0;
  // One note is refused and the other accepted, because both outcomes must remove a note from
  // `unsent`.
  server.answers[observation] = ({ order_id }: { order_id: number }) => (order_id === 1 ? refusal : true);
  // The notes of user 8 have a key of their own, so this sign-in finds nothing to send.
  await signIn(8);
  expect(server.sentTo(observation)).toEqual([]);
  const sent = [
    { order_id: 1, note: 'Llegamos tarde' },
    { order_id: 2, note: 'Con cuna' },
  ];
  await signIn(7);
  await expect.poll(() => server.sentTo(observation)).toEqual(sent);
  // Notes that the server has received or refused are not sent again.
  for (const user of [8, 7, 8]) await signIn(user);
  expect(server.sentTo(observation)).toEqual(sent);
});

it('replaces a sent note, also with an empty one, and never repeats an older text', async () => {
  await signIn(7);
  vi.useFakeTimers();
  reserve(1, 5);
  notes.write('Llegamos tarde');
  const failing = notes.send(1);
  // Lets the first request fail, so that the first `send` now waits for its next attempt.
  await vi.advanceTimersByTimeAsync(0);
  server.answers[observation] = true;
  // The empty text is sent too, because `sentFor` shows that the server already got a note for
  // order 1.
  for (const text of ['Con cuna', '']) {
    notes.write(text);
    await notes.send(1);
  }
  await vi.runAllTimersAsync();
  // When the first `send` wakes up, `unsent` has no entry for order 1 any more, so it ends without
  // another request.
  await failing;
  expect(server.sentTo(observation)).toEqual([
    { order_id: 1, note: 'Llegamos tarde' },
    { order_id: 1, note: 'Con cuna' },
    { order_id: 1, note: '' },
  ]);
});

it('keeps the note while the offer or the order is the same', () => {
  reserve(1, 5);
  notes.write('Llegamos tarde');
  // The first call matches by offer 5, the second by order 2, which the first has stored. The
  // third matches neither.
  expect([reserve(2, 5), reserve(2, 6), reserve(3, 7)]).toEqual(['Llegamos tarde', 'Llegamos tarde', '']);
});

it('keeps the note of two months ago for the same offer only, as the next one may be another trip', () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  reserve(1, 5);
  notes.write('Llegamos tarde');
  vi.setSystemTime(Date.now() + 60 * 24 * 60 * 60 * 1000);
  // 60 days are more than the week that `begin` allows for the same order, but the same offer has
  // no limit.
  expect([reserve(1, 5), reserve(1, 6)]).toEqual(['Llegamos tarde', '']);
  vi.useRealTimers();
});

it('proposes the note of a paid order for the same offer only, unless it is changed', async () => {
  server.answers[observation] = true;
  reserve(1, 5);
  notes.write('Llegamos tarde');
  await notes.send(1);
  // The second call finds order 2 in the draft, but `sentFor` is still 1, so the text counts as
  // that of an earlier order.
  expect([reserve(2, 5), reserve(2, 6)]).toEqual(['Llegamos tarde', '']);
  // Changing the text clears `sentFor`, which makes the note order 2's own, even for offer 7.
  notes.write('Con cuna');
  expect(reserve(2, 7)).toBe('Con cuna');
});

it('keeps the passengers when the checkout reopens, but not for another offer or order', () => {
  reserve(1, 5, 'Adulto 1: Ana');
  reserve(1, 5);
  expect(notes.facts).toBe('Adulto 1: Ana');
  // Something must be stored, but the passengers must not be readable in it.
  expect(Object.values({ ...localStorage }).join()).toMatch(/^(?=.)(?!.*Adulto)/);
  reserve(1, 6);
  expect(notes.facts).toBe('');
  reserve(1, 6, 'Adulto 1: Ana');
  reserve(2, 6);
  expect(notes.facts).toBe('');
});

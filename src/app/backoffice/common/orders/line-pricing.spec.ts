/*
 * Checks how an order line is priced while the user goes on typing, when requests are refused,
 * lost or slow, and when the line is saved or closed. The tests play the user through calls such
 * as `change` and `pricing.edit`, and the server through `requests`, whose promises stay open
 * until a test settles them. Time is faked, so a request only counts as lost when a test moves the
 * clock. After an answer, pending promise callbacks must run before anything is expected, because
 * they put the response into the line and send the next request.
 */
import { ServerFault } from '../../../core/server/records';
import { getServerText, ServerError, toServerError } from '../../../core/server/server-error';
import { Values } from '../../../form/form-values';
import { LinePricing } from './line-pricing';

describe('LinePricing', () => {
  // `line` is the object that was sent. Later responses build new objects, so it still shows what
  // the server was told at that time.
  let requests: { field: string; line: Values; respond: (values: Values) => void; fail: (reason: string) => void }[];
  let errors: string[];
  let pricing: LinePricing;
  // Zero milliseconds let pending promise callbacks run without bringing the time limit of a
  // request closer.
  const wait = () => vi.advanceTimersByTimeAsync(0);

  beforeEach(() => {
    vi.useFakeTimers();
    requests = [];
    errors = [];
    pricing = new LinePricing(
      (field, line) =>
        new Promise((respond, reject) => {
          const fail = (message: string) => {
            // Only 'offline' stands for a lost connection. Any other reason becomes a fault in
            // Odoo's format, which counts as an answer: later changes can then still be priced,
            // while a lost connection usually holds them back.
            if (message === 'offline') return reject(new ServerError('no response', 'unreachable', message));
            const data = { exception_type: 'user_error', message, debug: `Traceback of ${field}: ${message}` };
            return reject(toServerError({ code: 200, message: 'Odoo Server Error', data }));
          };
          requests.push({ field, line, respond, fail });
        }),
      (error) => {
        const { fullTrace, message } = error as ServerError;
        errors.push(getServerText(fullTrace as ServerFault | undefined) ?? message);
      },
    );
  });
  afterEach(() => vi.useRealTimers());

  /** Changes a field and leaves it. */
  const change = (field: string, value: unknown) => {
    // `set` alone leaves a new change waiting without a request. `update` makes it due and, if no
    // request is running, sends the next one within the same call.
    pricing.set(field, value);
    pricing.update(field);
  };
  /** Responds to the last request, and to those that follow from that. */
  const respond = async (...responses: Values[]) => {
    for (const values of responses) {
      // Looked up anew in each round, since the previous response may have caused another request.
      // The next values then answer that one.
      requests.at(-1)!.respond(values);
      await wait();
    }
  };
  const fail = async (...reasons: string[]) => {
    for (const reason of reasons) {
      requests.at(-1)!.fail(reason);
      await wait();
    }
  };
  const asked = () => requests.map(({ field }) => field);

  it('prices one change after another, each on top of the previous response, and keeps later changes', async () => {
    change('product', 5);
    change('nights', 2);
    change('discount', 10);
    // Replaces the waiting 2 and moves to the end of the queue, so the discount is asked about
    // before the nights.
    change('nights', 3);
    pricing.set('note', 'late');
    expect(asked()).toEqual(['product']);
    expect(pricing.line()).toEqual({ product: 5, discount: 10, nights: 3, note: 'late' });

    await respond({ name: 'Hotel', price: 100, discount: 0, nights: 1, note: '' });
    // The discount of 10 is made again on top of the proposed 0. The nights are still the server's
    // 1, because the 3 waits for its own request.
    expect(requests[1].line).toEqual({ product: 5, name: 'Hotel', price: 100, discount: 10, nights: 1, note: '' });
    await respond({ price: 90 });
    await respond({ price: 270 });
    expect(asked()).toEqual(['product', 'discount', 'nights']);
    expect(pricing.line()).toEqual({ product: 5, name: 'Hotel', price: 270, discount: 10, nights: 3, note: 'late' });

    // A later change may replace a value that needs no request.
    change('discount', 0);
    // The waiting note moved into the line together with this discount, as changes 4 and 5. Being
    // older than the field asked about, it gives way to the empty note of the response.
    await respond({ note: '' });
    expect(pricing.line()['note']).toBe('');
  });

  it('makes changes of lists again on what the server proposes meanwhile, with one request for several', async () => {
    pricing.open({ rooms: ['single', 'double'] });
    change('product', 5);
    pricing.choose('taxes', [[2, 'Tourists']]);
    pricing.update('taxes');
    for (const room of ['single', 'double']) {
      // The second removal directly follows the first, so both are joined into one change. It
      // stays due and needs one request.
      pricing.edit<string[]>('rooms', (rooms) => rooms.filter((other) => other !== room));
      pricing.update('rooms');
    }
    expect(pricing.line()).toEqual({ product: 5, taxes: [[2, 'Tourists']], rooms: [] });
    await respond({ taxes: [1], rooms: ['single', 'double', 'triple'] });
    expect(pricing.line()).toEqual({ product: 5, taxes: [1, [2, 'Tourists']], rooms: ['triple'] });

    pricing.choose('taxes', [[2, 'Tourists']]);
    // Tax 1 was in the line when this choice was made, so leaving it out removes it. Without
    // `update`, the choice shows in the line but isn't asked about.
    await respond({}, {});
    expect([asked(), pricing.line()['taxes']]).toEqual([['product', 'taxes', 'rooms'], [[2, 'Tourists']]]);
  });

  it('asks about a number that was typed again while its request waited', async () => {
    change('product', 5);
    change('doubles', 2);
    // The number is the same as before, so its field doesn't report that the user has finished.
    pricing.set('doubles', 2);
    await respond({ price: 100 });
    expect(asked()).toEqual(['product', 'doubles']);
  });

  it('repeats a refused request when the line is saved, but keeps what has changed since', async () => {
    const settled = vi.fn();
    change('product', 5);
    await fail('Sold out');
    change('nights', 3);
    pricing.set('price', 80);
    // This success only takes the nights off the failed fields, so the product stays there until
    // the line is saved. The typed price of 80 still waits and covers the 3.
    await respond({ price: 3 });
    expect([pricing.failed(), errors]).toEqual([['product'], ['Sold out']]);

    void pricing.settle().then(settled);
    expect(requests[2]).toMatchObject({ field: 'product', line: { product: 5 } });
    // The nights are change 2 and the product is change 1, so the proposed 1 doesn't replace the
    // 3. The server has counted with 1, though, so the nights are asked about again and `settle`
    // goes on waiting.
    await respond({ name: 'Hotel', price: 100, nights: 1 });
    expect(settled).not.toHaveBeenCalled();
    await respond({ price: 300 });
    expect(asked()).toEqual(['product', 'nights', 'product', 'nights']);
    expect(pricing.line()).toEqual({ product: 5, name: 'Hotel', nights: 3, price: 80 });
    expect(settled).toHaveBeenCalledExactlyOnceWith(true);
  });

  it('repeats a request without a response before it asks about later changes', async () => {
    change('product', 5);
    change('nights', 3);
    await fail('offline');
    expect([asked(), pricing.isAsking()]).toEqual([['product'], false]);
    pricing.choose('taxes', [[2, 'Tourists']]);
    pricing.update('taxes');
    await fail('offline');
    const settled = pricing.settle();
    // The product has to come first: its response proposes a tax and one night, and the waiting
    // changes are then made on top of both.
    await respond({ taxes: [1], nights: 1 }, {}, {});
    expect([await settled, asked()]).toEqual([true, ['product', 'product', 'product', 'nights', 'taxes']]);
    expect(pricing.line()).toEqual({ product: 5, nights: 3, taxes: [1, [2, 'Tourists']] });
    // The second lost connection is no news.
    expect(errors).toEqual(['offline']);
  });

  it('repeats a request without a response with what was put right since, but without new values', async () => {
    change('year', 2036);
    await respond({ price: 9 });
    change('rooms', 2);
    change('discount', 10);
    // The year was already sent once, so this is a correction, which goes along when a request is
    // repeated. The discount is new and waits for its own request.
    change('year', 2026);
    const repeated = { field: 'rooms', line: { year: 2026, rooms: 2, price: 9 } };
    await vi.advanceTimersByTimeAsync(10_000);
    expect(requests.slice(1)).toEqual([
      expect.objectContaining({ field: 'rooms', line: { year: 2036, rooms: 2, price: 9 } }),
      expect.objectContaining(repeated),
    ]);
    for (const { fail } of requests.slice(1)) fail('offline');
    await wait();
    const settled = pricing.settle();
    expect(requests.at(-1)).toEqual(expect.objectContaining(repeated));
    await respond({ price: 18 });
    // The stored line keeps 2036 until the year has its own turn, so the correction must go along
    // with this request too.
    expect(requests.at(-1)).toMatchObject({ field: 'discount', line: { year: 2026 } });
    await respond({}, {});
    expect([await settled, asked().slice(4)]).toEqual([true, ['discount', 'year']]);
    expect(pricing.line()).toEqual({ year: 2026, rooms: 2, discount: 10, price: 18 });
  });

  it('still prices later changes after a refusal that took long', async () => {
    change('product', 5);
    change('quantity', 10);
    await vi.advanceTimersByTimeAsync(12_000);
    // The product was sent again after ten seconds, so the line counts as lost until this refusal
    // arrives. No correction is waiting, so the refusal ends that state and the quantity gets its
    // turn.
    requests[0].fail('Sold out');
    await wait();
    expect(asked()).toEqual(['product', 'product', 'quantity']);
  });

  it('keeps the taxes of a product whose repeated request is refused because of another value', async () => {
    change('day', 1);
    await respond({});
    change('product', 5);
    change('day', 99);
    pricing.choose('taxes', [[2, 'Tourists']]);
    pricing.update('taxes');
    await fail('offline');
    void pricing.settle();
    // The repeated request carried day 99, so the refusal may be due to the day. The product stays
    // first in the queue; if the taxes were sent before it, its proposed tax 1 would count as
    // older and be dropped.
    await fail('Too late');
    change('day', 2);
    await respond({ taxes: [1] }, {}, {});
    expect(pricing.line()).toEqual({ day: 2, product: 5, taxes: [1, [2, 'Tourists']] });
  });

  it('shows once that the server refuses a value, and still prices later changes', async () => {
    change('nights', 99);
    change('discount', 10);
    await fail('Too long', 'Too long');
    change('adults', 2);
    // A success also forgets the last error text, so the same refusal is shown again for the next
    // value.
    await respond({ price: 50 });
    expect([pricing.line()['price'], errors]).toEqual([50, ['Too long']]);
    change('nights', 98);
    await fail('Too long');
    expect(errors).toHaveLength(2);

    // Whoever wants to save the line must learn at once why that is impossible.
    const settled = pricing.settle();
    await fail('Too long');
    // The discount is older than the second value of the nights and is repeated first. Its refusal
    // ends `settle`, while the request for the nights is already running.
    expect([await settled, errors.length, pricing.isAsking()]).toEqual([false, 3, true]);
  });

  it('forgets a failed request once a newer one for the same field has succeeded', async () => {
    change('nights', 2);
    change('nights', 3);
    // Not reported, because the 3 already waits to replace the 2 and is sent next.
    await fail('offline');
    await respond({ price: 300 });
    change('nights', 4);
    await fail('offline');
    expect(pricing.failed()).toEqual(['nights']);
    change('nights', 5);
    // The lost 4 was to be repeated, but a due 5 replaces it, so only the 5 is sent. That makes
    // four requests in all.
    await respond({ price: 500 });
    expect([await pricing.settle(), errors, requests.length]).toEqual([true, ['offline'], 4]);
  });

  it.each([0, 1])(
    'sends a request again after ten seconds without a response, and takes response %i',
    async (first) => {
      change('product', 5);
      change('nights', 3);
      const settled = pricing.settle();
      await vi.advanceTimersByTimeAsync(10_000);
      expect(asked()).toEqual(['product', 'product']);
      requests[first].respond({ price: 100 });
      await wait();
      // Comes too late to matter: the first response has already decided the race, so the nights
      // are priced on top of 100.
      requests[1 - first].respond({ price: 90 });
      // The server may be slow, so the app waits longer before it doubles its load again.
      await vi.advanceTimersByTimeAsync(19_000);
      expect(requests.slice(2)).toMatchObject([{ field: 'nights', line: { price: 100 } }]);
      await respond({ price: 300 });
      expect([await settled, pricing.line()['price']]).toEqual([true, 300]);
    },
  );

  it('waits for the second request if the connection of the first one is lost, but not after a refusal', async () => {
    change('product', 5);
    await vi.advanceTimersByTimeAsync(10_000);
    requests[0].fail('offline');
    await wait();
    requests[1].respond({ price: 100 });
    await wait();
    expect([pricing.line()['price'], errors]).toEqual([100, []]);

    change('nights', 99);
    // The limit has doubled from 10 to 20 seconds after the first lost request, so the repetition
    // comes only now.
    await vi.advanceTimersByTimeAsync(20_000);
    requests[2].fail('Too long');
    await wait();
    expect([requests.length, errors]).toEqual([4, ['Too long']]);
  });

  it('keeps a removed room whose request was lost when another one is removed', async () => {
    const remove = (room: string) => {
      pricing.edit<string[]>('rooms', (rooms) => rooms.filter((other) => other !== room));
      pricing.update('rooms');
    };
    pricing.open({ rooms: ['a', 'b', 'c'], singles: 3 });
    remove('a');
    change('doubles', 1);
    // The doubles were changed in between, so this removal isn't joined with the first one. As an
    // edit, it doesn't replace the lost request either.
    remove('b');
    await fail('offline');
    void pricing.settle();
    // The server derives the rooms from their numbers, so it must know of the first removal.
    await respond({ singles: 2 });
    expect(requests.at(-1)).toMatchObject({ field: 'doubles', line: { singles: 2 } });
  });

  it('gives up a save at the first lost connection', async () => {
    for (const field of ['product', 'nights', 'adults']) change(field, 5);
    const settled = pricing.settle();
    await fail('offline');
    // The nights and adults were never asked about, but `settle` doesn't wait for them once the
    // product has failed.
    expect([await settled, errors]).toEqual([false, ['offline']]);
  });

  it('says why a save has failed, also after two changes of the same field', async () => {
    change('nights', 2);
    change('nights', 3);
    const settled = pricing.settle();
    // The first loss is passed over because the 3 replaces the 2. Only the second one counts as
    // failed and ends the save.
    await fail('offline', 'offline');
    expect([await settled, errors]).toEqual([false, ['offline']]);
  });

  it('can save a line after a refused value was put right', async () => {
    change('doubles', 4);
    await respond({ price: 400 });
    change('triples', 1);
    await fail('Only 8 beds left');
    change('doubles', 2);
    await respond({ price: 300 });
    const settled = pricing.settle();
    // The refused field is still marked as failed, so saving repeats it, now with two doubles
    // instead of four.
    expect(requests.at(-1)).toMatchObject({ field: 'triples', line: { doubles: 2, triples: 1 } });
    await respond({});
    expect(await settled).toBe(true);
  });

  it('asks again when a list closes unchanged, but keeps later changes and prices them again if necessary', async () => {
    change('product', 5);
    await respond({ rooms: 1, taxes: [1], price: 100 });
    change('rooms', 2);
    pricing.set('price', 150);
    for (const field of ['beds', 'nights']) change(field, 3);
    await respond({}, {}, {});
    pricing.update('taxes');
    await respond({});
    expect(asked().slice(4)).toEqual(['taxes']);
    pricing.update('product');
    // The server proposes the same number of nights as the user, but another one of beds with each number of rooms.
    await respond({ beds: 1, nights: 3, rooms: 1, price: 110 }, { beds: 2 }, {});
    expect([asked().slice(5), pricing.line()]).toEqual([
      ['product', 'rooms', 'beds'],
      { product: 5, rooms: 2, beds: 3, nights: 3, taxes: [1], price: 150 },
    ]);
  });

  it('asks nothing when a list closes unchanged, if the line was complete', async () => {
    pricing.update('product');
    await respond({ price: 100 });
    expect(pricing.line()).toEqual({ price: 100 });
    pricing.open({ product: 5 }, true);
    pricing.update('taxes');
    await wait();
    expect(asked()).toEqual(['product']);
    change('taxes', []);
    await respond({});
    pricing.update('taxes');
    // After a change of its own, the list is asked about even when it closes unchanged, although
    // the line was opened as complete.
    expect(asked()).toEqual(['product', 'taxes', 'taxes']);
  });

  it('ignores responses after it is closed', async () => {
    change('product', 5);
    change('nights', 3);
    pricing.close();
    await respond({ price: 100 });
    pricing.update('nights');
    expect([asked(), pricing.line()['price'], errors]).toEqual([['product'], undefined, []]);
  });

  it('stops waiting for a response after it is closed, as after a logout there is none', async () => {
    change('product', 5);
    pricing.close();
    await vi.advanceTimersByTimeAsync(10_000);
    // The time limit still runs out, but a closed line sends no second request.
    expect([vi.getTimerCount(), asked()]).toEqual([0, ['product']]);
  });
});

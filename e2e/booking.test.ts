import { Locator, Page } from '@playwright/test';
import { OdooFault } from '../demo/server/types';
import { getMachineTime } from './clock';
import { pressBack } from './phone';
import { staySignedIn } from './stay-signed-in';
import {
  arrive,
  closeAlert,
  Demo,
  expect,
  followLink,
  goBack,
  loseAnswer,
  openPage,
  press,
  scrollToEnd,
  settle,
  signIn,
  test,
  turnWheel,
} from './walk';

const offer = (page: Page) => page.locator('app-contact-offer');
const checkout = (page: Page) => page.locator('app-onepage:not(.ion-page-hidden)');
const confirmation = (page: Page) => page.locator('app-onepage-confirmation');
const price = (page: Page) => offer(page).locator('.price');
/** Orders that have a payment method. */
const paid = [['payment_acquirer_id', '!=', false]];

/** Opens the page that reserves an offer, as the offer's view does. */
async function openOffer(page: Page, data: object, fromView?: number): Promise<void> {
  await staySignedIn(page, 'cliente');
  await openPage(page, '/app/contact-offer', { data, fromView, agenciaAdminUserPartner: 10 });
}

/** Reserves the open offer, then chooses the card and writes a note at the checkout. */
async function reserveWithNote(page: Page): Promise<void> {
  await offer(page).getByRole('button', { name: 'Reservar' }).click();
  await checkout(page).getByText('Tarjeta de crédito').click();
  await checkout(page).getByRole('textbox').fill('Llegamos tarde');
}

/** Taps the same spot twice. By their timestamps the taps are 0.35 s apart, but the second one waits for `next`. */
async function tapTwice(page: Page, button: Locator, next: Locator): Promise<void> {
  await button.click({ trial: true });
  const { x, y, width, height } = (await button.boundingBox())!;
  const touchPoints = [{ x: x + width / 2, y: y + height / 2 }];
  const browser = await page.context().newCDPSession(page);
  const tap = async (timestamp: number) => {
    await browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp });
    await browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp });
  };
  const start = getMachineTime() / 1000;
  await tap(start);
  await next.click({ trial: true });
  await tap(start + 0.35);
  await settle(page);
}

const hotel = {
  id: 1,
  name: 'Hotel Brisa Clara',
  product_variant_ids: [
    { id: 1010, variant_name: 'Estándar' },
    { id: 1011, variant_name: 'Superior' },
  ],
};

test('a guest finds a hotel, signs in, returns to the hotel, reserves and pays', async ({ page, demo }) => {
  const hotel = page.locator('app-lodging-view');
  await page.goto('/');
  await page
    .locator('app-lodging-slide-list')
    .getByRole('button', { name: 'Hotel Las Caracolas', exact: true })
    .click();
  await expect(hotel.locator('app-view-pager')).toHaveText(/^\d+\/\d+$/);
  const place = await hotel.locator('app-view-pager').innerText();
  await hotel.getByRole('button', { name: 'Reservar' }).click();
  await press(page, 'INGRESAR');
  expect(demo.asked('/view/price')).toEqual([]);
  await signIn(page, 'cliente');

  await expect(hotel.locator('app-view-pager')).toHaveText(place);
  // The form has its own button in the same place, which the second tap must not press.
  const reserve = offer(page).getByRole('button', { name: 'Reservar' });
  await tapTwice(page, hotel.getByRole('button', { name: 'Reservar' }), reserve);
  await expect(page).toHaveURL('/app/contact-offer;of=2');
  // A new first day keeps the last one, even if the first was too late meanwhile.
  for (const [field, day] of [
    ['Check-out', 'martes, 5 enero 2027'],
    ['Check-in', 'miércoles, 20 enero 2027'],
    ['Check-in', 'miércoles, 30 diciembre 2026'],
  ]) {
    await offer(page).getByText(field).click();
    await press(page, day);
    await press(page, 'Aceptar');
    await expect(page.getByRole('dialog')).toHaveCount(0);
  }
  await expect(price(page)).toContainText('USD');
  await reserve.dblclick();
  await expect(checkout(page)).toContainText('Ana Robles');
  await expect(checkout(page)).toContainText('Check-in 30/12/2026 Check-out 05/01/2027');
  await expect(checkout(page)).toContainText('Impuestos $95.23 Comisión de servicio $23.81');
  const pay = checkout(page).getByRole('button', { name: 'Pagar' });
  await expect(pay).toBeDisabled();
  await checkout(page).getByText('Transferencia bancaria').click();
  await expect(checkout(page)).toContainText('Haga la transferencia en tres días');
  await checkout(page).getByRole('textbox').fill('Llegamos tarde');
  await pay.dblclick();

  await expect(confirmation(page)).toContainText('Hotel Las Caracolas');
  const texts = ['Haga la transferencia en tres días', 'Cuenta para su transferencia: 0100 2345 6789'];
  await expect(confirmation(page).locator('.message')).toContainText(texts);
  const [{ name }] = demo.db.model('sale.order').searchRead(paid, ['name']);
  // Whoever pays by transfer copies the account number and the order number.
  for (const [text, word] of [
    ['0100 2345 6789', /^\d{4}$/],
    [`${name}`, /^S\d+$/],
  ] as const) {
    await confirmation(page).getByText(text, { exact: true }).dblclick();
    expect(await page.evaluate(() => String(getSelection()).trim())).toMatch(word);
  }
  await expect(confirmation(page)).toContainText(`Número de pedido ${name}`);
  const sale = { state: 'sent', note: 'Llegamos tarde', payment_acquirer_id: [1, 'Transferencia bancaria'] };
  await expect
    .poll(() => demo.db.model('sale.order').searchRead([...paid, ['agency_id.agency_user_ids.login', '=', 'gerente']]))
    .toMatchObject([sale]);
  expect(demo.asked(/^\/shop\//)).toHaveLength(2);

  const account = page.locator('app-myaccount');
  await press(page, 'Mi cuenta');
  demo.faults.next({ model: 'payment.acquirer' }, { fail: 'connection' });
  await account.locator('article', { hasText: 'Presupuesto Enviado' }).first().getByText('Detalles').click();
  await expect(page.locator('app-myprocedures-view')).toContainText('Hotel Las Caracolas');
  await expect(page.locator('app-myprocedures-view')).toContainText(
    'Impuestos $95.23 Comisión y otros cargos $23.81 Total',
  );
  // The account for the transfer arrives although the first response gets lost.
  await expect(page.locator('app-myprocedures-view')).toContainText(texts[1]);
  await goBack(page);
  await expect(account.locator('article').first()).toBeVisible();
  await goBack(page);

  // The browser's Back skips the paid order and its reservation form.
  await goBack(page);
  await expect(page).toHaveURL('/app/lodging/lodging-view/2');
  await hotel.getByLabel('Volver').click();
  await expect(page).toHaveURL('/app/home');
});

test('a guest who signs in to book a room gets the room that they have chosen', async ({ page, demo }) => {
  // The account has another language than the app, which therefore loads the hotel again.
  const users = demo.db.model('res.users');
  users.write(users.search([['login', '=', 'cliente']]), { lang: 'en_US' });
  const language = demo.faults.next(/website.lang/, { hold: true });
  await openPage(page, '/app/contact-offer', { data: { ...hotel, hab_selected: 1011 } });
  await press(page, 'INGRESAR');
  await signIn(page, 'cliente');
  await expect(page).toHaveURL('/app/lodging/lodging-view/1');
  language.release();
  await expect.poll(() => demo.asked('/app/product/1')).toHaveLength(2);
  await press(page.locator('app-lodging-view'), /^Reserve/);
  await expect(offer(page)).toContainText('Superior room');
});

test('Back after a payment shows the new order among the trips', async ({ page }) => {
  const trips = page.locator('app-my-trips article');
  await staySignedIn(page, 'cliente');
  await openPage(page, '/app/myaccount/myaccount', { tabs: 'trips' });
  await expect(trips.first()).toBeVisible();
  await followLink(page, '/app/contact-offer', { data: hotel, fromView: 4 });
  await offer(page).getByRole('button', { name: 'Reservar' }).click();
  await checkout(page).getByText('Transferencia bancaria').click();
  await press(page, 'Pagar');
  const order = /Número de pedido\s*(S\d+)/;
  await expect(confirmation(page)).toContainText(order);
  const [, name] = order.exec(await confirmation(page).innerText())!;
  await goBack(page);
  await expect(trips.filter({ hasText: name })).toBeVisible();
});

test('Back does nothing while a payment is running', async ({ page, demo }) => {
  await staySignedIn(page, 'cliente');
  // If the server tells nothing about the payment method, the confirmation repeats the text of the checkout.
  demo.faults.next({ model: 'payment.acquirer' }, { answer: [] });
  await openOffer(page, hotel, 4);
  await offer(page).getByRole('button', { name: 'Reservar' }).click();
  await checkout(page).getByText('Transferencia bancaria').click();
  const late = demo.faults.next('/app/payment/transfer/feedback', { hold: true });
  await press(page, 'Pagar');
  const loading = page.locator('ion-loading');
  await expect(loading).toBeVisible();
  await pressBack(page);
  await settle(page);
  await page.goBack();
  await settle(page);
  await page.getByRole('tab', { name: 'Hoteles', includeHidden: true }).click({ force: true });
  await settle(page);
  await expect(page).toHaveURL('/app/onepage/onepage');
  await expect(loading).toBeVisible();
  late.release();
  await expect(confirmation(page)).toContainText('Hotel Brisa Clara');
  await expect(confirmation(page)).toContainText('Haga la transferencia en tres días');
});

test('a user whose session ends at the checkout can still pay', async ({ page, demo }) => {
  demo.sessions.onePerUser = true;
  await openOffer(page, hotel, 4);
  await offer(page).getByRole('button', { name: 'Reservar' }).click();
  await checkout(page).getByText('Transferencia bancaria').click();
  const [{ id }] = demo.db.model('res.users').searchRead([['login', '=', 'cliente']], []);
  // A login on another phone ends the session.
  demo.sessions.start(id);
  await press(page, 'Pagar');
  await expect(confirmation(page)).toContainText('Hotel Brisa Clara');
});

test('the app asks before it pays for a reservation whose first day has passed', async ({ page, demo }) => {
  const acquirers = demo.db.model('payment.acquirer');
  acquirers.write([1], { post_msg: acquirers.read([1], ['pre_msg'])[0]['pre_msg'] });
  await openOffer(page, hotel, 4);
  await offer(page).getByRole('button', { name: 'Reservar' }).click();
  await expect(checkout(page)).toContainText('Hotel Brisa Clara');
  // On the next day, the app reopens at the checkout.
  await page.clock.install({ time: Date.now() + 24 * 60 * 60 * 1000 });
  await page.goto('/');
  await checkout(page).getByText('Transferencia bancaria').click();
  const question = page.locator('ion-alert', { hasText: 'El primer día de su reserva ya ha pasado' });
  await press(page, 'Pagar');
  await question.getByRole('button', { name: 'CANCELAR' }).click();
  await expect(question).toHaveCount(0);
  expect(demo.asked(/^\/shop\/payment/)).toEqual([]);
  await press(page, 'Pagar');
  await question.getByRole('button', { name: 'OK' }).click();
  // This method has the same text before and after the payment.
  await expect(confirmation(page).locator('.message')).toContainText(['Haga la transferencia en tres días']);
});

test.describe('a payment', () => {
  const [cart, transaction, feedback, validate] = [
    '/app/shop/payment',
    '/shop/payment/transaction/2',
    '/app/payment/transfer/feedback',
    '/app/shop/payment/validate',
  ];
  const lost = { fail: 'connection' } as const;
  const noForm = { answer: '<p>Vuelva más tarde.</p>' };
  const refused = { fail: new OdooFault('Su banco ha rechazado el pago.') };
  const unreachable = 'verifique su conexión';
  const unsure = 'El pago puede haberse realizado';
  const gone = 'Su último pedido ya no está en el carrito';
  const pay = (page: Page) => checkout(page).getByRole('button', { name: 'Pagar' });
  const again = (page: Page) => page.locator('ion-alert', { hasText: 'o pagar dos veces' });
  const notes = (demo: Demo) => demo.db.model('sale.order').searchRead(paid, ['note']);
  const countCharges = (demo: Demo) => demo.db.model('payment.transaction').count([['state', '=', 'done']]);
  let earlierCharges: number;
  /** How many orders are confirmed, and how many charges there were. */
  const count = (demo: Demo) => [notes(demo).length, countCharges(demo) - earlierCharges];

  /** Checks that the checkout still shows the order, with what the user has chosen and written. */
  const expectCheckout = async (page: Page) => {
    await expect(checkout(page).getByRole('radio', { name: 'Tarjeta de crédito' })).toBeChecked();
    await expect(checkout(page).getByRole('textbox')).toHaveValue('Llegamos tarde');
    await expect(confirmation(page)).toHaveCount(0);
  };

  test.beforeEach(async ({ page, demo }) => {
    earlierCharges = countCharges(demo);
    await openOffer(page, hotel, 4);
    await reserveWithNote(page);
  });

  test('that was running when the app was closed leads to the trips after a restart', async ({ page, demo }) => {
    const closed = demo.faults.next(feedback, { hold: true });
    await pay(page).click();
    await expect.poll(() => demo.asked(feedback)).toHaveLength(1);
    demo.faults.next(cart, lost);
    await page.goto('/');
    await closeAlert(page, unreachable);
    await press(checkout(page), 'RECARGAR');
    await closeAlert(page, gone);
    await expect(page).toHaveURL('/app/myaccount/myaccount');
    closed.release();
    await expect.poll(() => notes(demo)).toMatchObject([{ note: 'Llegamos tarde' }]);
    expect(count(demo)).toEqual([1, 1]);
  });

  test('that is refused charges nothing, and can be repeated without a question', async ({ page, demo }) => {
    for (const [step, fault, reason] of [
      [transaction, { fail: new OdooFault('La tarjeta ha caducado.') }, 'La tarjeta ha caducado.'],
      [transaction, noForm, unreachable],
      [transaction, { answer: '<form><input name="cmd" value="_xclick"></form>' }, 'no se puede usar en la aplicación'],
      [feedback, refused, 'Su banco ha rechazado el pago.'],
    ] as const) {
      demo.faults.next(step, fault);
      await pay(page).click();
      await closeAlert(page, reason);
      await expectCheckout(page);
      expect(count(demo)).toEqual([0, 0]);
    }
    await pay(page).click();
    await expect(confirmation(page)).toContainText('Hotel Brisa Clara');
    expect(count(demo)).toEqual([1, 1]);
  });

  test('whose result is unknown is repeated only after a question, and charged once', async ({ page, demo }) => {
    const unsigned = { times: 3, answer: { error: { data: { message: 'Falta la firma.' } } } };
    for (const [step, fault, reason, charged] of [
      [feedback, { answer: { error: { data: { message: 'Sin memoria.' } } } }, 'ya está pagado. (Sin memoria.)', 0],
      [feedback, lost, unsure, 0],
      [cart, { fail: 'page' }, unreachable, 0],
      [transaction, noForm, unreachable, 0],
      [validate, unsigned, 'ya está pagado. (Falta la firma.)', 1],
      // This refusal doesn't show whether the previous payment succeeded.
      [feedback, refused, 'Su banco ha rechazado el pago.', 1],
    ] as const) {
      const isFirst = !demo.asked(feedback).length;
      demo.faults.next(step, fault);
      await pay(page).click();
      if (!isFirst) {
        await expect(again(page)).toBeVisible();
        // The server refuses to read the cart after the question too.
        if (step === cart) demo.faults.next(step, fault);
        await press(again(page), 'OK');
      }
      await closeAlert(page, reason);
      await expectCheckout(page);
      expect(count(demo)).toEqual([0, charged]);
    }

    demo.faults.next(validate, lost);
    await pay(page).click();
    await press(again(page), 'CANCELAR');
    await expect(again(page)).toHaveCount(0);
    await pay(page).dblclick();
    await closeAlert(page, gone);
    await expect(page).toHaveURL('/app/myaccount/myaccount');
    expect(count(demo)).toEqual([1, 1]);
  });

  test('succeeds without its note, which the agency gets after a restart', async ({ page, demo }) => {
    // Once the menu has loaded, the app sends the notes of earlier orders.
    await expect(page.locator('ion-menu')).toBeAttached();
    demo.faults.next('/app/shop/order/observation', { ...lost, times: 4 });
    // A single response without a cart stops nothing.
    demo.faults.next(cart, { answer: false });
    await pay(page).dblclick();
    await closeAlert(page, 'sus observaciones no se han podido enviar');
    await expect(confirmation(page)).toContainText('$132.48');
    expect(notes(demo)).toMatchObject([{ note: false }]);
    await page.reload();
    await expect(page).toHaveURL('/app/myaccount/myaccount');
    await expect.poll(() => notes(demo)).toMatchObject([{ note: 'Llegamos tarde' }]);
    expect(count(demo)).toEqual([1, 1]);
  });

  test('that gets no response for a minute is found by the next reservation or press', async ({ page, demo }) => {
    await page.clock.install();
    const payUnanswered = async (step: string, fault?: { answer: false }) => {
      const before = demo.asked(step).length;
      demo.faults.next(step, { hold: true, ...fault });
      await pay(page).click();
      await expect.poll(() => demo.asked(step)).toHaveLength(before + 1);
      await page.clock.fastForward(25_000);
      await settle(page);
      await expect(page.locator('ion-loading')).toBeVisible();
      await page.clock.fastForward(40_000);
      await closeAlert(page, unsure);
    };

    await payUnanswered(validate, { answer: false });
    await checkout(page).getByLabel('Volver').click();
    await expect(checkout(page)).toBeHidden();
    await press(offer(page), 'Reservar');
    await closeAlert(page, gone);
    expect(count(demo)).toEqual([1, 1]);

    await reserveWithNote(page);
    await payUnanswered(feedback);
    await pay(page).click();
    await closeAlert(page, gone);
    await expect(page).toHaveURL('/app/myaccount/myaccount');
    const note = 'Llegamos tarde';
    await expect.poll(() => notes(demo)).toMatchObject([{ note }, { note }]);
    expect(count(demo)).toEqual([2, 2]);
  });

  test('whose order is lost with the session keeps its note, and is forgotten with the next order', async ({
    page,
    demo,
  }) => {
    demo.faults.next(feedback, lost);
    await pay(page).click();
    await closeAlert(page, unsure);
    demo.sessions.end();
    await pay(page).click();
    await closeAlert(page, gone);
    await expect(page).toHaveURL('/app/myaccount/myaccount');
    await openOffer(page, hotel, 4);
    await press(offer(page), 'Reservar');
    await expect(checkout(page).getByRole('textbox')).toHaveValue('Llegamos tarde');

    // The cart of the next order, too, is lost with its session. That isn't the order of the payment.
    demo.sessions.end();
    await page.goto('/');
    await expect(checkout(page)).toContainText('No hay elementos');
  });
});

/** Makes the server confirm a paid order without the app. */
async function confirmOrder(page: Page, demo: Demo): Promise<void> {
  const { headers } = demo.requests.findLast(({ route }) => route === '/app/payment/transfer/feedback')!;
  const session = { 'x-openerp-session-id': String(headers['x-openerp-session-id']) };
  await page.request.get('/app/shop/payment/validate', { headers: session });
}

test.describe('an order whose payment got no response', () => {
  const orders = (demo: Demo) => demo.db.model('sale.order').searchRead([['note', '=', 'Llegamos tarde']], ['state']);
  const trip = (page: Page) => page.locator('app-my-trips article').first();
  const openTrips = (page: Page) => followLink(page, '/app/myaccount/myaccount', { tabs: 'trips' });

  test.beforeEach(async ({ page }) => {
    await openOffer(page, hotel, 4);
    await reserveWithNote(page);
    await loseAnswer(page, /feedback/);
    await press(page, 'Pagar');
    await closeAlert(page, 'El pago puede haberse realizado');
  });

  test('is among the trips, and the agency has its note', async ({ page, demo }) => {
    await expect.poll(() => orders(demo)).toMatchObject([{ state: 'draft' }]);
    await openTrips(page);
    await closeAlert(page, 'Su último pedido ya no está en el carrito');
    await expect(trip(page)).toContainText('Presupuesto Enviado');
    expect(orders(demo)).toMatchObject([{ state: 'sent' }]);
  });

  test('is among the trips after Back if the next reservation has confirmed it', async ({ page, demo }) => {
    demo.faults.next('/app/shop/payment/validate', { fail: 'connection' });
    await openTrips(page);
    await expect(trip(page)).toContainText('Orden de Venta');
    await followLink(page, '/app/contact-offer', { data: hotel, fromView: 4 });
    await offer(page).getByRole('button', { name: 'Reservar' }).click();
    await closeAlert(page, 'Su último pedido ya no está en el carrito');
    await goBack(page);
    await expect(trip(page)).toContainText('Presupuesto Enviado');
  });

  test('is still unclear after a press in a public Wi-Fi, which answers everything with a page', async ({
    page,
    demo,
  }) => {
    const pay = checkout(page).getByRole('button', { name: 'Pagar' });
    const wifi = demo.faults.next(/./, { fail: 'wi-fi', times: Infinity });
    await pay.click();
    await closeAlert(page, 'verifique su conexión');
    wifi.release();
    await pay.click();
    await closeAlert(page, 'Su último pedido ya no está en el carrito');
    expect(orders(demo)).toMatchObject([{ state: 'sent' }]);
  });

  test('is not mixed up with one from another phone after a restart', async ({ page, browser, demo }) => {
    await confirmOrder(page, demo);
    const other = await browser.newPage({ baseURL: demo.address });
    await openOffer(other, hotel, 4);
    await offer(other).getByRole('button', { name: 'Reservar' }).click();
    await expect(checkout(other)).toContainText('Hotel Brisa Clara');
    await other.close();
    await page.goto('/');
    await closeAlert(page, 'Su carrito ha cambiado');
    await expect(checkout(page)).toContainText('Hotel Brisa Clara');
  });
});

test('an unconfirmed payment and its note stay with their user when another user pays on the phone', async ({
  page,
  demo,
}) => {
  const validate = '/app/shop/payment/validate';
  const lost = { fail: 'connection' } as const;
  const pay = checkout(page).getByRole('button', { name: 'Pagar' });
  const notes = () => demo.db.model('sale.order').searchRead(paid, ['note'], { order: 'id' });
  const logIn = async (user: string) => {
    await signIn(page, user);
    await expect(page).toHaveURL('/app/home');
  };
  const signOut = async () => {
    const menu = page.locator('ion-menu');
    await menu.evaluate((menu: HTMLIonMenuElement) => menu.open());
    await menu.getByText('Salir').click();
    await expect(page).toHaveURL('/login');
  };
  const reserve = async () => {
    await followLink(page, '/app/contact-offer', { data: hotel, fromView: 4 });
    await expect(price(page)).toContainText('USD');
    await offer(page).getByRole('button', { name: 'Reservar' }).click();
  };
  const payUnsurely = async (note: string) => {
    await reserve();
    await checkout(page).getByText('Tarjeta de crédito').click();
    await checkout(page).getByRole('textbox').fill(note);
    demo.faults.next(validate, lost);
    await pay.click();
    await closeAlert(page, 'El pago puede haberse realizado');
  };

  await openPage(page, '/login');
  await logIn('cliente');
  await payUnsurely('Llegamos tarde');
  await signOut();
  await logIn('gerente');
  await payUnsurely('Con cuna');

  // The server completes the order while the app asks whether to pay again.
  demo.faults.next(validate, lost);
  await pay.click();
  await expect(page.locator('ion-alert')).toContainText('o pagar dos veces');
  await confirmOrder(page, demo);
  await press(page, 'OK');
  await closeAlert(page, 'Su carrito ha cambiado');
  await expect.poll(notes).toMatchObject([{ note: 'Con cuna' }]);

  await signOut();
  await logIn('cliente');
  demo.faults.next('/app/shop/order/observation', lost);
  await reserve();
  await closeAlert(page, 'Su último pedido ya no está en el carrito');
  await expect.poll(notes).toMatchObject([{ note: 'Llegamos tarde' }, { note: 'Con cuna' }]);
});

test('the price is that of the current choice, and nothing is reserved without a price', async ({ page, demo }) => {
  const late = demo.faults.next('/view/price', { hold: true, answer: { price: 150, msg: false } });
  demo.faults.next('/view/price', { answer: { price: 180, msg: false } });
  await openOffer(page, hotel, 4);
  await offer(page).getByText('Tipo de habitación').click();
  await page.getByRole('radio', { name: 'Superior' }).click();
  await press(page, 'OK');
  await expect(price(page)).toContainText('$180.00 USD');
  await arrive(page, late, '1010');
  await expect(price(page)).toContainText('$180.00 USD');

  await page.context().setOffline(true);
  await offer(page).getByText('Habitación 1').click();
  await page.getByLabel('Más: Adultos').click();
  await page.locator('ion-popover ion-backdrop').click({ position: { x: 5, y: 800 } });
  await expect(offer(page)).toContainText('1 Hab, 2 Personas');
  await expect(price(page)).toContainText('--');
  await offer(page).getByRole('button', { name: 'Reservar' }).click();
  await closeAlert(page, 'verifique su conexión');
  await page.context().setOffline(false);

  // An objection of the server stops the reservation. It moves no row of the form, neither when it comes nor when it goes.
  await page.setViewportSize({ width: 375, height: 560 });
  const room = offer(page).getByText('Habitación 1');
  const reserve = offer(page).getByRole('button', { name: 'Reservar' });
  let place = await room.boundingBox();
  demo.faults.next('/view/price', { answer: { price: 300, msg: 'Hotel completo.' } });
  await reserve.click();
  await expect(offer(page).getByText('Hotel completo.')).toBeInViewport({ ratio: 1 });
  await expect(reserve).toBeDisabled();
  expect(await room.boundingBox()).toEqual(place);
  expect(demo.asked(/^\/shop\//)).toEqual([]);
  await scrollToEnd(offer(page));
  for (const msg of ['Faltan adultos. '.repeat(9), 'Mínimo: 2 personas.', '']) {
    demo.faults.next('/view/price', { answer: { price: 300, msg } });
    await room.click();
    place = await room.boundingBox();
    await press(page, 'OK');
    await expect(offer(page).getByRole('status')).toHaveText(msg ? [msg] : []);
    expect(await room.boundingBox()).toEqual(place);
  }
  await expect(reserve).toBeEnabled();

  // "Check-out" moves only the end of the stay, unless the user picks an earlier day.
  await offer(page).getByText('Check-in').click();
  await page.locator('[data-day="2027-01-04"]').click();
  await press(page, 'Aceptar');
  for (const [days, req_date, end_date] of [
    [['07', '09'], '04/01/2027', '09/01/2027'],
    [['02', '06'], '02/01/2027', '06/01/2027'],
  ] as const) {
    await offer(page).getByText('Check-out').click();
    await expect(page.locator('ion-modal ion-title')).toHaveText('Check-out');
    for (const day of days) await page.locator(`[data-day="2027-01-${day}"]`).click();
    await press(page, 'Aceptar');
    await expect.poll(() => demo.asked('/view/price').at(-1)).toMatchObject({ req_date, end_date });
  }
});

test('the note is still there after going back from the checkout and reserving again', async ({ page }) => {
  const reserve = () => offer(page).getByRole('button', { name: 'Reservar' }).click();
  // While Ionic scrolls to a field, a disabled copy takes its place.
  const note = checkout(page).getByRole('textbox', { disabled: false });
  await openOffer(page, hotel, 4);
  await reserve();
  await note.fill('Llegamos tarde');
  await checkout(page).getByLabel('Volver').click();
  await expect(checkout(page)).toBeHidden();
  await reserve();
  await expect(note).toHaveValue('Llegamos tarde');
});

test('Back shows each compared offer as it was left, and only the order on the screen can be paid', async ({
  page,
  demo,
}) => {
  const offers = demo.db.model('product.template');
  offers.write(offers.search(), { min_pax: 1 });
  const form = (name: string) => offer(page).filter({ hasText: name, visible: true });
  const choose = async (tab: string, kind: string, name: string) => {
    await page.getByRole('tab', { name: tab }).click();
    await page.locator(`app-${kind}-list`).getByRole('button', { name }).click();
    await page.locator(`app-${kind}-view`).getByRole('button', { name: 'Reservar' }).click();
  };
  await staySignedIn(page, 'cliente');
  await page.goto('/');
  await choose('Hoteles', 'lodging', 'Hotel Las Caracolas');
  await form('Caracolas').getByText('Habitación 1').click();
  await page.getByLabel('Más: Adultos').click();
  await press(page, 'OK');
  await form('Caracolas').getByRole('button', { name: 'Reservar' }).click();
  // Back from the offer's page returns to the checkout.
  await checkout(page).getByRole('button', { name: 'Hotel Las Caracolas' }).click();
  await page.locator('app-lodging-view:not(.ion-page-hidden)').getByLabel('Volver').click();
  await expect(checkout(page)).toBeVisible();
  await scrollToEnd(checkout(page));

  await choose('Paquetes', 'package', 'Murallas e islas');
  await form('Murallas').getByRole('button', { name: 'Reservar' }).click();
  await expect(checkout(page)).toContainText('Murallas e islas');
  await expect(checkout(page).getByText('DIRECCIÓN DE FACTURACIÓN')).toBeInViewport();
  await checkout(page).getByLabel('Volver').click();
  await form('Murallas').getByLabel('Volver').click({ trial: true });
  // The second click of a double click must not go back once more.
  await page.mouse.down({ clickCount: 2 });
  await page.mouse.up({ clickCount: 2 });
  await settle(page);
  await form('Murallas').getByLabel('Volver').click();
  await expect(page.locator('app-package-view')).toBeVisible();
  await goBack(page);
  await expect(page.locator('app-package-list')).toBeVisible();
  await goBack(page);
  await expect(form('Caracolas')).toContainText('1 Hab, 2 Personas');
  await form('Caracolas').getByRole('button', { name: 'Reservar' }).click();
  // The first reservation, which was not paid, has left the cart.
  await expect(checkout(page).locator('.product')).toHaveText(['Hotel Las Caracolas']);

  // Another phone reserves the hotel again, so the cart is no longer the one on the screen.
  const { route, params, headers } = demo.requests.find(({ route }) => route === '/shop/agency/checkout')!;
  const session = { 'x-openerp-session-id': String(headers['x-openerp-session-id']) };
  await page.request.post(route, { headers: session, data: { params } });
  await checkout(page).getByText('Tarjeta de crédito').click();
  await press(page, 'Pagar');
  await closeAlert(page, 'Su carrito ha cambiado');
  await expect(checkout(page).locator('.product')).toHaveText(['Hotel Las Caracolas', 'Hotel Las Caracolas']);
  await expect(checkout(page).getByRole('button', { name: 'Pagar' })).toBeDisabled();
  expect(demo.asked('/app/payment/transfer/feedback')).toEqual([]);
  await goBack(page);
  await expect(form('Caracolas')).toContainText('1 Hab, 2 Personas');

  // Back also returns to the checkout after a look at the offer's form.
  await form('Caracolas').getByRole('button', { name: 'Reservar' }).click();
  await checkout(page).getByRole('button', { name: 'Hotel Las Caracolas' }).click();
  await page.locator('app-lodging-view').getByRole('button', { name: 'Reservar' }).click();
  await expect(form('Caracolas')).toContainText('1 Hab, 1 Persona');
  await form('Caracolas').getByLabel('Volver').click();
  await page.locator('app-lodging-view:not(.ion-page-hidden)').getByLabel('Volver').click();
  await expect(checkout(page)).toBeVisible();
});

test('a package is reserved with the travellers of each room', async ({ page, demo }) => {
  const data = { id: 81, name: 'Mar y música', product_variant_ids: [{ id: 1810, name: 'Mar y música' }] };
  await openOffer(page, data, 1);
  await offer(page).getByText('Check-in').click();
  await expect(page.locator('[data-day]:enabled').first()).toHaveAttribute('aria-current', 'date');
  await expect(page.getByRole('option').first()).toHaveJSProperty('selected', true);
  await press(page, 'Cancelar');
  await offer(page).getByText('Número de habitaciones').click();
  await page.getByRole('radio', { name: '2' }).click();
  await press(page, 'OK');
  for (const [room, kinds] of [
    ['Habitación 1', ['Adultos', 'Niños']],
    ['Habitación 2', ['Bebés']],
  ] as const) {
    await offer(page).getByText(room).click();
    for (const kind of kinds) await page.getByLabel(`Más: ${kind}`).click();
    await press(page, 'OK');
    await expect(page.locator('ion-popover')).toHaveCount(0);
  }
  // The same number of rooms again keeps their travellers.
  await offer(page).getByText('Número de habitaciones').click();
  await press(page, 'OK');
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await expect(offer(page)).toContainText('2 Hab, 5 Personas');
  await offer(page).getByRole('button', { name: 'Reservar' }).click();
  await expect(checkout(page).locator('tbody tr')).toHaveText([/1\s*2\s*1\s*0/, /2\s*1\s*0\s*1/]);
  const rooms = { hab: '2', adults1: 2, children1: 1, babies1: 0, adults2: 1, children2: 0, babies2: 1 };
  expect(demo.asked('/view/price').at(-1)).toMatchObject({ ...rooms, adults: 3, children: 1, babies: 1 });
});

test.describe('in a time zone five hours behind', () => {
  test.use({ timezoneId: 'America/Bogota' });

  test('the pickup and return of a rental car begin with the time of the phone', async ({ page, demo }) => {
    await page.clock.install({ time: '2024-03-05T04:30:00Z' });
    await openOffer(page, { id: 172, name: 'Compacto Grillo', product_variant_ids: [2720] }, 7);
    await expect(offer(page)).toContainText('04/03/24 23:30');
    await offer(page).getByText('Entrega').click();
    await turnWheel(page, 'día', '04');
    await press(page, 'Aceptar');
    await expect(offer(page)).toContainText('05/03/24 23:30');
    await expect(offer(page)).toContainText('Días: 1');
    await expect
      .poll(() => demo.asked('/view/price').at(-1))
      .toMatchObject({ req_date: '04/03/2024', req_hour: '23', end_date: '05/03/2024', end_hour: '23' });
  });
});

test('an offer from the agency can be changed or accepted', async ({ page, demo }) => {
  const running = { state: 'offer', note: false, author_last_note: 'Valeria', product_quantity: 1, currency: 'USD' };
  demo.faults.next('/website_social_crm/app/crm/offer/data', { answer: { so: 7, product_subtotal: 95, ...running } });
  await openOffer(page, hotel);
  await expect(offer(page)).toContainText('Oferta actual: 1 por 95 USD');
  await press(page, 'Modificar');
  await expect(price(page)).toContainText('$95.00 USD');
  await offer(page).locator('ion-footer').getByRole('button', { name: 'Volver' }).click();
  await offer(page).getByRole('button', { name: 'Aceptar' }).dblclick();
  await expect(page).toHaveURL('/app/home');
  const answer = { amount: null, comment: 'Acepto la oferta', product_id: 1, product_qty: 1 };
  expect(demo.asked('/website_social_crm/crm/offer')).toEqual([answer]);
});

test('a message is sent once by a double tap, and stays in the form when sending fails', async ({ page, demo }) => {
  const us = page.locator('app-contact-us');
  const leads = (name: string) => demo.db.model('crm.lead').count([['name', 'ilike', name]]);
  await staySignedIn(page, 'cliente');
  const companies = { model: 'res.company', method: 'search_read' };
  demo.faults.next(companies, { fail: new OdooFault('KeyError', 'internal_error') });
  const company = demo.faults.next(companies, { hold: true });
  await openPage(page, '/app/contact-us');
  // The page says the same as the alert.
  await closeAlert(page, 'El servidor ha fallado');
  await expect(us).toContainText('El servidor ha fallado');
  await press(page, 'RECARGAR');
  await expect(us.getByText('CONTACTOS')).toBeVisible();
  await settle(page);
  const place = await us.locator('form').boundingBox();
  company.release();
  await expect(us).toContainText('+52 951 555 0100');
  expect(await us.locator('form').boundingBox()).toEqual(place);
  await us.getByLabel('Nombre').fill('Ana "Nita" Robles');
  await us.getByLabel('Correo Electrónico').fill('ana@correo.example');
  await us.getByLabel('Escriba un comentario').fill('Hola');
  demo.faults.next('/website_form/crm.lead', { answer: { error_fields: ['email_from'] } });
  await press(page, 'ENVIAR');
  await closeAlert(page, 'ERROR');
  await us.getByRole('button', { name: 'ENVIAR' }).dblclick();
  await closeAlert(page, 'Solicitud de contacto enviada');
  expect(leads('Ana "Nita" Robles')).toBe(1);

  const again = page.locator('ion-alert', { hasText: '¿Enviar de nuevo?' });
  await loseAnswer(page, /crm\.lead/);
  await press(page, 'ENVIAR');
  await closeAlert(page, 'verifique su conexión');
  await press(page, 'ENVIAR');
  await again.getByRole('button', { name: 'CANCELAR' }).click();
  expect(leads('Ana "Nita" Robles')).toBe(2);

  // Who has erased everything can leave without a question.
  for (const field of await us.getByRole('textbox').all()) await field.fill('');
  await goBack(page);
  await expect(page).toHaveURL('/app/home');
  const ask = async (hotel: string) => {
    await page.getByRole('tab', { name: 'Inicio' }).click();
    await page.locator('app-lodging-slide-list').getByRole('button', { name: hotel, exact: true }).click();
    await page.locator('app-lodging-view:not(.ion-page-hidden)').getByRole('button', { name: 'Contactar' }).click();
  };
  // Sending returns to the right hotel, although a question about another hotel is open.
  await ask('Hotel Brisa Clara');
  await expect(page).toHaveURL('/app/contact-information;of=1');
  await ask('Hotel Las Caracolas');
  const question = page.locator('app-contact-information:not(.ion-page-hidden)');
  await expect(question).toContainText('Vostrel Viajes');
  await question.getByLabel('Asunto').fill('¿Hay cuna?');
  await ask('Hotel Las Caracolas');
  await expect(question.getByLabel('Asunto')).toHaveValue('¿Hay cuna?');
  await question.getByLabel('Escriba un comentario').fill('Para dos noches');
  demo.faults.next('/website_agency/crm/contact', { fail: 'connection' });
  await question.getByRole('button', { name: 'ENVIAR' }).click();
  await closeAlert(page, 'verifique su conexión');
  await question.getByRole('button', { name: 'ENVIAR' }).dblclick();
  await again.getByRole('button', { name: 'OK' }).click();
  await closeAlert(page, 'Solicitud de contacto enviada');
  await expect(page).toHaveURL('/app/lodging/lodging-view/2');
  // The manager finds them above all older leads.
  const own = [['agency_id.agency_user_ids.login', '=', 'gerente']];
  const newest = { order: 'create_date desc, id desc', limit: 2 };
  expect(demo.db.model('crm.lead').searchRead(own, [], newest)).toMatchObject([
    { name: '¿Hay cuna?', contact_name: 'Ana Robles', description: 'Hotel Las Caracolas\nPara dos noches' },
    { contact_name: 'Ana "Nita" Robles', email_from: 'ana@correo.example', description: 'Hola' },
  ]);
});

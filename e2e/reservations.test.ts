import { Page } from '@playwright/test';
import { OdooFault } from '../demo/server/types';
import { pressBack } from './phone';
import { staySignedIn } from './stay-signed-in';
import { arrive, chooseInAlert, closeAlert, Demo, expect, followLink, goBack, settle, test } from './walk';

test.use({ app: 'dist/bench', timezoneId: 'America/Guayaquil', locale: 'en-US' });

const RESERVATION = 'travel.tour.reservation';
const WIZARD = 'reservation.coordinate.wizard';
const all = '/app/sales/reservations/true';
const some = '/app/sales/reservations/false';

const list = (page: Page) => page.locator('app-reservation-list').last();
const view = (page: Page) => page.locator('app-reservation-view').last();
const cards = (page: Page) => list(page).locator('app-record-card');
const total = (page: Page) => list(page).locator('list-toolbar > p');
const groups = (page: Page) => list(page).locator('button.group');
const parts = (page: Page) => view(page).locator('app-reservation-card');
const badges = (page: Page) => list(page).locator('app-calendar-picker small');
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const tab = (page: Page, name: string) => view(page).locator('ion-segment-button', { hasText: name });

const own = ['agency_id.agency_user_ids', 'in', 7];

/** Changes the first reservation with a service type, and opens it. */
async function openService(page: Page, demo: Demo, service_type: string | false, values: object = {}): Promise<number> {
  const [id] = demo.db.model(RESERVATION).search([own, ['service_type', '=', service_type]], { order: 'id' });
  demo.db.model(RESERVATION).write([id], { ...values });
  await page.goto(`/app/sales/reservation-view/${id}`);
  await expect(view(page).locator('h1')).toBeVisible();
  return id;
}

test.describe('the staff', () => {
  test.beforeEach(async ({ page, demo }) => {
    demo.db.model('res.users').write([7], { lang: 'en_US' });
    await staySignedIn(page, 'gerente');
  });

  test('finds the reservations of its agencies, and searches from two letters on', async ({ page, demo }) => {
    const [first] = demo.db.model(RESERVATION).search([own]);
    demo.db.model(RESERVATION).write([first], { req_date: '2040-05-13 02:00:00' });
    await page.goto(all);
    await expect(total(page)).toHaveText('1 - 15 / 44');
    await expect(cards(page).first()).toContainText('13/05/40 02:00:00');
    await expect(list(page).locator('ion-title')).toHaveText('Reservations');
    await expect
      .poll(() => demo.asked({ model: RESERVATION }))
      .toMatchObject([
        { domain: [own], sort: 'req_date DESC,id DESC', offset: 0, limit: 15 },
        { method: 'search', args: [[own]], kwargs: { limit: 44 } },
      ]);

    await page.getByRole('searchbox').fill('ho');
    const customer = ['display_name', 'email', 'ref'].map((name) => `customer_id.${name}`);
    const product = ['name', 'default_code'].map((name) => `product_id.${name}`);
    const found = ['number', ...product, ...customer].map((field) => [field, 'ilike', 'ho']);
    const searches = () => demo.asked({ model: RESERVATION, method: 'search_read' });
    await expect.poll(() => searches().at(-1)!['domain']).toEqual([own, ...Array(5).fill('|'), ...found]);
    await page.getByRole('searchbox').fill('h');
    await expect(total(page)).toHaveText('1 - 15 / 44');
    await chooseInAlert(page, 'Filter', 'Coordinated');
    await expect(cards(page)).toHaveCount(4);
    await expect(cards(page).locator('.state_coordinated')).toHaveCount(4);
    expect(searches().at(-1)).toMatchObject({ domain: [own, ['state', '=', 'coordinated']], offset: 0 });
  });

  test('groups the reservations under readable titles', async ({ page }) => {
    await page.goto(all);
    await chooseInAlert(page, 'Group', 'Service type');
    await expect(groups(page).filter({ hasText: 'Rent House (3)' })).toBeVisible();
    await expect(groups(page).filter({ hasText: 'Indefinite (2)' })).toBeVisible();
    await chooseInAlert(page, 'Group', 'Status');
    await groups(page).filter({ hasText: 'Pre reserved (21)' }).click();
    await expect(cards(page)).toHaveCount(15);
    await cards(page).nth(2).getByLabel('Open').click();
    await expect(view(page)).toContainText('3/21');
  });

  test('opens the reservations of a document by a link, and from its view', async ({ page, demo }) => {
    const orders = demo.db.model('sale.order').searchRead([['reservation_count', '=', 2]], ['reservation_ids']);
    const open = (order: number) =>
      followLink(page, some, { domain: [['id', 'in', orders[order]['reservation_ids']]] });
    await page.goto(all);
    await expect(total(page)).toHaveText('1 - 15 / 44');
    await open(0);
    await expect(total(page)).toHaveText('1 - 2 / 2');
    await cards(page).first().getByLabel('Open').click();
    await expect(view(page)).toContainText('1/2');
    await goBack(page);
    await expect(total(page)).toHaveText('1 - 2 / 2');

    // From an order's view.
    const [{ id }] = orders;
    await page.goto(`/app/sales/order-view/${id}`);
    await button(page, /^Reservations\s*2/).click();
    await expect(page).toHaveURL(`${some};of=sale.order,${id}`);
    await expect(total(page)).toHaveText('1 - 2 / 2');
  });

  test('sees the number of reservations for each day of the month, for the chosen filter', async ({ page, demo }) => {
    await page.clock.setFixedTime('2026-05-04T12:00:00Z');
    const model = demo.db.model(RESERVATION);
    model.write(model.search(), { req_date: '2020-01-01' });
    const ids = model.search([own, ['state', '=', 'pre-reserved']], { limit: 5 });
    const days = ['05-13 02:00', '05-13 23:30', '05-31 21:00', '06-01 00:00', '06-30 23:59'];
    ids.forEach((id, index) => model.write([id], { req_date: `2026-${days[index]}:00` }));
    model.write([ids[0]], { state: 'draft' });

    await page.goto(all);
    await expect(total(page)).toHaveText('1 - 15 / 44');
    await button(page, 'Calendar').click();
    await expect(badges(page)).toHaveText(['2', '1']);
    await expect(total(page)).toHaveText('1 - 3 / 3');
    expect(demo.asked({ model: RESERVATION }).at(-1)).toMatchObject({
      domain: [own, ['req_date', '>=', '2026-05-01'], ['req_date', '<=', '2026-05-31']],
      fields: ['id', 'req_date'],
      limit: 0,
    });
    await button(page, /13 May 2026: 2/).click();
    await expect(total(page)).toHaveText('1 - 2 / 2');
    await expect(badges(page)).toHaveText(['2', '1']);
    await chooseInAlert(page, 'Filter', 'Pre reserved');
    await expect(cards(page)).toHaveCount(1);
    await expect(badges(page)).toHaveText(['1', '1']);

    // Late numbers for another month are ignored, and failed requests leave the days without numbers.
    const counts = { model: RESERVATION, method: 'search_read' };
    await expect(page.locator('ion-loading')).toHaveCount(0);
    demo.faults.next(counts, {});
    const late = demo.faults.next(counts, { hold: true });
    await button(page, 'Next').click();
    await expect(total(page)).toHaveText('1 - 2 / 2');
    await expect(badges(page)).toHaveCount(0);
    await expect.poll(() => demo.asked({ model: RESERVATION }).at(-1)!['limit']).toBe(0);
    await button(page, 'Previous').click();
    await expect(badges(page)).toHaveText(['1', '1']);
    await arrive(page, late, '2026-06-30');
    await expect(badges(page)).toHaveText(['1', '1']);
    await expect(page.locator('ion-loading')).toHaveCount(0);
    demo.faults.next(counts, { fail: 'page' });
    await chooseInAlert(page, 'Group', 'Status');
    await expect(groups(page)).toHaveText([/Pre reserved \(2\)/]);
    await expect(badges(page)).toHaveCount(0);

    await button(page, 'Calendar').click();
    await expect(list(page).locator('app-calendar-picker')).toHaveCount(0);
    await chooseInAlert(page, 'Group', 'None');
    await expect(total(page)).toHaveText('1 - 15 / 20');
  });

  test('coordinates the chosen reservation, even if the next one is visible by then', async ({ page, demo }) => {
    const domain = [own, ['state', '=', 'pre-reserved']];
    const [id, next] = demo.db.model(RESERVATION).search(domain, { order: 'req_date desc' });
    await page.goto(all);
    await chooseInAlert(page, 'Filter', 'Pre reserved');
    await expect(total(page)).toHaveText('1 - 15 / 21');
    await cards(page).first().getByLabel('Open').click();
    await expect(view(page)).toContainText('1/21');
    const state = view(page).locator('ion-badge').first();
    const toolbar = view(page).locator('app-view-toolbar button');
    const alert = page.locator('ion-alert');
    const accept = alert.getByRole('button', { name: 'Coordinated' });

    await toolbar.click();
    await expect(alert).toContainText('Coordinate');
    await pressBack(page);
    await expect(alert).toHaveCount(0);
    await goBack(page);
    await cards(page).first().getByLabel('Open').click();
    await toolbar.click();
    await accept.click();
    await settle(page);
    const code = alert.getByPlaceholder('Confirmation code*');
    await code.fill('HX0045B');
    // A closed dialog keeps the code, but only for this reservation.
    for (const [step, place, kept] of [
      ['Next', '2/21', ''],
      ['Previous', '1/21', 'HX0045B'],
    ]) {
      await pressBack(page);
      await expect(alert).toHaveCount(0);
      await view(page).getByLabel(step).click();
      await expect(view(page)).toContainText(place);
      await expect(page.locator('ion-loading')).toHaveCount(0);
      await toolbar.click();
      await expect(code).toHaveValue(kept);
    }
    demo.faults.next({ model: WIZARD, method: 'action_coordinated' }, { fail: new OdooFault('El hotel está lleno') });
    await accept.click();
    await closeAlert(page, 'El hotel está lleno');
    await expect(state).toHaveText('Pre reserved');

    const late = demo.faults.next({ model: WIZARD, method: 'create' }, { hold: true });
    await toolbar.click();
    await expect(code).toHaveValue('HX0045B');
    await accept.click();
    await page.locator('ion-loading ion-backdrop').click({ position: { x: 5, y: 5 } });
    await view(page).getByLabel('Next').click();
    await expect(view(page)).toContainText('2/21');
    await arrive(page, late, 'action_coordinated');
    await view(page).getByLabel('Previous').click();
    await expect(state).toHaveText('Coordinated');
    await expect(toolbar).toHaveCount(0);
    expect(demo.db.model(RESERVATION).read([id, next], ['state', 'confirmation_number'])).toEqual([
      { id, state: 'coordinated', confirmation_number: 'HX0045B' },
      { id: next, state: 'pre-reserved', confirmation_number: false },
    ]);

    const context = {
      active_id: id,
      active_ids: [id],
      active_model: RESERVATION,
      default_reservation_id: id,
      lang: 'en_US',
      search_disable_custom_filters: true,
      uid: 7,
    };
    const [create, press] = demo.asked({ model: WIZARD }).slice(-2);
    expect(create).toMatchObject({ args: [{ confirmation_number: 'HX0045B', note: '' }], kwargs: { context } });
    expect(press).toMatchObject({ method: 'action_coordinated', domain_id: null, context_id: 7 });
    expect(press['args']).toEqual([[expect.any(Number)], context]);
  });

  test('sees the rooms of a house even if the travelers cannot be read', async ({ page, demo }) => {
    demo.faults.next({ model: 'travel.tour.reservation.pax' }, { fail: 'page' });
    demo.faults.next({ model: 'rent.house.bath', method: 'name_get' }, { fail: 'page' });
    await openService(page, demo, 'rent_house', {
      create_date: '2026-05-10 23:30:00',
      req_date: '2026-05-14 02:00:00',
      end_date: '2026-05-16 02:00:00',
      paid_customer: true,
      paid_supplier: false,
      note: 'Sin gluten',
    });
    await expect(view(page)).toContainText(
      /Date\s*14\/05\/2026.*End date\s*16\/05\/2026.*Create Date\s*10\/05\/2026 18:30:00/,
    );
    await expect(view(page)).toContainText(/by customer\s*YES\s*Paid to supplier\s*NO\s*Notes\s*Sin gluten/);
    await tab(page, 'Composition').click();
    await expect(parts(page)).toHaveText([
      /Price:\s*\$\d.*Bed:\s*Double,\s*Single.*Other details:\s*\w/,
      /Bed:\s*-/,
      /Price:\s*\$0\.00/,
    ]);
    // The names of the baths are read at the same time, so any one of them may be missing.
    await expect(parts(page).filter({ hasText: /Bath:\s*-/ })).toHaveCount(1);
    await tab(page, 'Travelers').click();
    await expect(view(page)).toContainText('Error loading, verify your internet connection');
    await button(page, 'Reload').click();
    await expect(view(page).getByRole('row')).toHaveCount(3);
    await expect(page.locator('ion-alert')).toHaveCount(0);
  });

  test('sees stays in their stored time, and registrations in the time zone of the phone', async ({ page, demo }) => {
    const time = '2026-05-10 23:30:00';
    for (const [model, field] of [
      ['event.registration', 'create_date'],
      [`${RESERVATION}.accommodation`, 'req_date'],
    ]) {
      demo.db.model(model).write(demo.db.model(model).search(), { [field]: time });
    }
    await openService(page, demo, false);
    await tab(page, 'Composition').click();
    await expect(parts(page).first()).toContainText(/Confirmed.*10\/05\/26 18:30:00/);
    await openService(page, demo, 'lodging');
    await tab(page, 'Composition').click();
    await expect(parts(page).first()).toContainText(/Only Adults:\s*YES.*10\/05\/26 23:30:00.*Adults:\s*2/);
    await openService(page, demo, 'package');
    await tab(page, 'Composition').click();
    await expect(parts(page).first()).toContainText(/Double 1.*Adults:\s*2/);
  });

  test('sees the tab at the same place when the next reservation is of another kind', async ({ page, demo }) => {
    const reservations = demo.db.model(RESERVATION);
    const [house] = reservations.search([['service_type', '=', 'rent_house']]);
    const [hotel, flight] = reservations.search([['service_type', '=', 'lodging']]);
    const [bus] = reservations.search([['service_type', '=', 'transport']]);
    // Flights have no tab with their contents.
    reservations.write([flight], { service_type: 'flight' });
    await page.goto(all);
    await expect(total(page)).toHaveText('1 - 15 / 44');
    await followLink(page, `/app/sales/reservation-view/${hotel}`, { itemsPages: [hotel, bus, flight, house] });
    await tab(page, 'Composition').click();

    const selected = view(page).locator('.segment-button-checked');
    for (const [name, content] of [
      ['Composition', 'Only Adults'],
      ['Transport', 'Origin'],
      ['Travelers', 'Age'],
      ['Composition', 'Price'],
      ['Composition', 'Only Adults'],
    ]) {
      await expect(selected).toHaveText([name]);
      await expect(view(page).locator('ion-content')).toContainText(content);
      await button(page, 'Next').click();
    }
  });

  test('sees only the purchase orders of the visible reservation', async ({ page, demo }) => {
    await page.goto(all);
    await expect(total(page)).toHaveText('1 - 15 / 44');
    await followLink(page, some, { domain: [['purchase_order_ids', '!=', false]] });
    await expect(total(page)).toHaveText('1 - 2 / 2');
    await cards(page).first().getByLabel('Open').click();
    await tab(page, 'Purchases Orders').click();
    const ordered = /PO00001\s*Done.*Customer:\s*Bodegas.*Reservations:\s*\[RES\d+\].*Total\s*\$\d/;
    await expect(parts(page)).toHaveText(ordered);

    // The reservation reloads after it was coordinated.
    const orders = { model: 'purchase.order' };
    let late = demo.faults.next(orders, { hold: true });
    await view(page).locator('app-view-toolbar button').click();
    await page.getByPlaceholder('Confirmation code*').fill('45');
    await page.locator('ion-alert').getByRole('button', { name: 'Coordinated' }).click();
    await expect(view(page).locator('ion-badge').first()).toHaveText('Coordinated');
    await expect(parts(page)).toHaveText(ordered);
    await arrive(page, late, 'reservation_name');

    late = demo.faults.next(orders, { hold: true });
    await view(page).getByLabel('Next').click();
    await expect(view(page)).toContainText('2/2');
    await expect(parts(page)).toHaveCount(0);
    demo.faults.next(orders, { fail: 'page' });
    await view(page).getByLabel('Previous').click();
    await expect(view(page)).toContainText('Error loading, verify your internet connection');
    await arrive(page, late, 'reservation_name');
    await expect(parts(page)).toHaveCount(0);
    await button(page, 'Reload').click();
    await expect(parts(page)).toHaveText(ordered);
  });
});

test('customers see only their own reservations, and write about them, but cannot change them', async ({
  page,
  demo,
}) => {
  const [id] = demo.db.model(RESERVATION).search([
    ['customer_id', '=', 9],
    ['state', '=', 'pre-reserved'],
  ]);
  demo.db.model('mail.message').create({ model: RESERVATION, res_id: id, body: '<p>Pide cuna</p>' });
  await staySignedIn(page, 'cliente');
  await page.goto('/app/config');
  await expect(page.getByText('Idioma')).toBeVisible();
  await followLink(page, some, { myReservations: 9 });
  await expect(list(page).locator('ion-title')).toHaveText('Mis Reservaciones');
  await expect(total(page)).toHaveText('1 - 15 / 24');
  expect(demo.asked({ model: RESERVATION })[0]).toMatchObject({ domain: [['customer_id', '=', 9]] });
  await page.getByRole('searchbox').fill('robles');
  await expect(list(page)).toContainText('No hay elementos');
  await button(page, 'Limpiar').click();
  await expect(total(page)).toHaveText('1 - 15 / 24');
  await chooseInAlert(page, 'Filtrar por', 'Pre reserva');
  await expect(total(page)).toHaveText('1 - 4 / 4');
  await cards(page).first().getByLabel('Abrir').click();
  await expect(view(page)).toContainText('Pedido de Venta');
  await expect(view(page)).toContainText('Ana Robles');
  // The server refuses the staff's views of the customer and the sale.
  await expect(view(page).getByRole('button', { name: /^(Ana Robles|S000)/ })).toHaveCount(0);
  await expect(view(page).locator('app-view-toolbar button')).toHaveCount(0);
  await tab(page, 'Mensajes').click();
  // They don't see the message for the staff, but can write to them.
  await expect(view(page)).toContainText('No hay elementos');
  await button(page, 'Nuevo Mensaje').click();
  await expect(page.locator('ion-item', { hasText: 'Destinatarios' })).toContainText('Valeria Montes');
  await page.getByRole('textbox', { name: 'Mensaje' }).fill('¿Hay cuna?');
  await button(page, 'Enviar').click();
  await expect(view(page).locator('article')).toHaveText(/Ana Robles.*¿Hay cuna\?/);
  // Customers have no access to purchase orders.
  await expect(tab(page, 'Pedidos de Compra')).toHaveCount(0);
});

test('managers are customers among their own reservations', async ({ page, demo }) => {
  const valeria = 10;
  const [id] = demo.db.model(RESERVATION).search([own, ['state', '=', 'pre-reserved']], { order: 'req_date desc' });
  demo.db.model(RESERVATION).write([id], { customer_id: valeria });
  const staffParts = view(page).getByText(/Pedidos de Compra|Coordinado con proveedor/);
  await staySignedIn(page, 'gerente');
  await page.goto(all);
  await cards(page).first().getByLabel('Abrir').click();
  await expect(staffParts).toHaveCount(2);
  await followLink(page, some, { myReservations: valeria });
  await expect(total(page)).toHaveText('1 - 1 / 1');
  await cards(page).getByLabel('Abrir').click();
  // The travelers load after the user's groups.
  await tab(page, 'Pasajeros').click();
  await expect(view(page)).toContainText('Ana Robles');
  await expect(staffParts).toHaveCount(0);
});

test('customers learn that the server refuses them the messages about a reservation', async ({ page, demo }) => {
  const [id] = demo.db.model(RESERVATION).search([['customer_id', '=', 9]]);
  const fail = new OdooFault('', 'access_error');
  const refused = 'no tiene acceso a la información';
  await staySignedIn(page, 'cliente');
  await page.goto(`/app/sales/reservation-view/${id}`);
  demo.faults.next({ method: 'message_format' }, { fail });
  await tab(page, 'Mensajes').click();
  await expect(view(page)).toContainText(refused);
  demo.faults.next({ model: 'mail.compose.message', method: 'default_get' }, { fail });
  await button(page, 'Nuevo Mensaje').click();
  await closeAlert(page, refused);
  await expect(page.locator('app-mail-message-add-page')).toHaveCount(0);
});

test('a booking is reserved once, for the customer and the manager, and is cancelled with its order', async ({
  page,
  demo,
}) => {
  await staySignedIn(page, 'cliente');
  await page.goto('/app/config');
  await expect(page.getByText('Idioma')).toBeVisible();
  const hotel = { id: 3, name: 'Posada del Ancla', product_variant_ids: [{ id: 1030, variant_name: 'Estándar' }] };
  await followLink(page, '/app/contact-offer', { data: hotel, fromView: 4 });
  await button(page, 'Reservar').click();
  await page.getByText('Tarjeta de crédito').click();
  await button(page, 'Pagar').click();
  await expect(page.locator('app-onepage-confirmation')).toContainText('Posada del Ancla');

  const find = async (state: string) => {
    await page.getByRole('searchbox').fill('del ancla');
    await expect(total(page)).toHaveText('1 - 1 / 1');
    await expect(cards(page)).toHaveText(new RegExp(`${state}.*Posada del Ancla.*Ana Robles.*28/12/26`));
    await cards(page).getByLabel('Abrir').click();
    await tab(page, 'Composición').click();
    await expect(parts(page)).toHaveText(/Habitación 1.*Adultos:\s*1/);
  };
  await followLink(page, some, { myReservations: 9 });
  await find('Pre reserva');

  const [order] = demo.db.model('sale.order').search([['payment_acquirer_id', '!=', false]]);
  const states = () =>
    demo.db
      .model(RESERVATION)
      .searchRead([['sale_order_id', '=', order]], ['state'])
      .map(({ state }) => state);
  await staySignedIn(page, 'gerente');
  await page.goto(`/app/sales/quotation-view/${order}`);
  for (const [name, badge, state] of [
    ['Confirmar Venta', 'Pedido de Venta', 'pre-reserved'],
    ['CANCELAR', 'Cancelado', 'cancel'],
    ['Cambiarlo a Solicitud', 'Presupuesto', 'pre-reserved'],
    ['Confirmar Venta', 'Pedido de Venta', 'pre-reserved'],
    ['CANCELAR', 'Cancelado', 'cancel'],
  ]) {
    await page.locator('app-view-toolbar').getByRole('button', { name }).click();
    await button(page, 'OK').click();
    // The buttons move with the new state.
    await expect(page.locator('app-quotation-view ion-badge').first()).toHaveText(badge);
    expect(states()).toEqual([state]);
  }
  await page.goto(all);
  await find('Cancelada');
});

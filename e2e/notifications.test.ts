import { Page } from '@playwright/test';
import { notification } from '../demo/data/mail';
import { staySignedIn } from './stay-signed-in';
import { arrive, Demo, expect, goBack, openPage, press, scrollToEnd, settle, signIn, test } from './walk';

const ana = 9;
const search = { model: 'mail.message', method: 'search_read' };
const problem = 'Error al cargar, verifique su conexión a Internet';

const list = (page: Page) => page.locator('app-notification-list');
const cards = (page: Page) => list(page).locator('ion-card');
const box = (page: Page) => list(page).locator('app-info-box');

const closeProblem = (page: Page) => page.locator('ion-alert', { hasText: problem }).getByRole('button').click();

/** Sends the event of pulling the list down. */
const pull = (page: Page) =>
  list(page)
    .locator('ion-refresher')
    .evaluate((control) => control.dispatchEvent(new Event('ionRefresh')));

async function openNotifications(page: Page): Promise<void> {
  await page.locator('ion-menu').evaluate((menu: HTMLIonMenuElement) => menu.open());
  await page.locator('ion-menu').getByRole('button', { name: 'Notificaciones' }).click();
  await expect(page).toHaveURL('/app/notifications');
}

/** Offset and limit of each requested page. */
const pages = (demo: Demo) => demo.asked(search).map(({ offset, limit }) => [offset, limit]);

/** The ids in each request that marks notifications as read. */
const marks = (demo: Demo) =>
  demo
    .asked({ method: 'mark_all_as_read' })
    .map(({ args }) => (args as [null, [['id', '=', number | number[]]]])[1][0][2]);

const own = (demo: Demo, ...domain: unknown[]) =>
  demo.db.model('mail.message').search([['partner_ids', '=', ana], ['message_type', '=', 'notification'], ...domain], {
    order: 'needaction desc, create_date desc, id desc',
  });

test('a guest is asked to log in, and returns to the notifications', async ({ page, demo }) => {
  await page.goto('/');
  await openNotifications(page);
  await expect(list(page).locator('ion-title')).toHaveText('Notificaciones');
  await expect(list(page).getByRole('button', { name: 'Marcar todas como leídas' })).toHaveCount(0);
  expect(pages(demo)).toEqual([]);

  await list(page).getByText('INGRESAR').click();
  await signIn(page, 'cliente');
  await expect(page).toHaveURL('/app/notifications');
  await expect(cards(page)).toHaveCount(25);

  await page.getByRole('tab', { name: 'Inicio' }).click();
  await expect(page.locator('app-home')).toBeVisible();
  await settle(page);
  await expect(page).toHaveURL('/app/home');
});

test('the manager learns of a new order and its note, and the customer of the answer', async ({
  page,
  browser,
  demo,
}) => {
  const bell = (page: Page) => page.locator('ion-menu button', { hasText: 'Notificaciones' }).locator('ion-badge');
  const hotel = { id: 1, name: 'Hotel Brisa Clara', product_variant_ids: [{ id: 1010, variant_name: 'Estándar' }] };
  await staySignedIn(page, 'cliente');
  await openPage(page, '/app/contact-offer', { data: hotel, fromView: 4 });
  await press(page, 'Reservar');
  await page.getByText('Transferencia bancaria').click();
  await page.locator('app-onepage').getByRole('textbox').fill('Llegamos tarde');
  await press(page, 'Pagar');
  await expect.poll(() => demo.asked('/app/shop/order/observation')).not.toHaveLength(0);

  const office = await (await browser.newContext({ baseURL: demo.address })).newPage();
  const order = office.locator('app-quotation-view');
  await staySignedIn(office, 'gerente');
  await office.goto('/');
  await openNotifications(office);
  // Three are older.
  await expect(bell(office)).toHaveText('5');
  await expect(cards(office).nth(1)).toContainText('Nuevo pedido');
  await cards(office).filter({ hasText: 'Llegamos tarde' }).click();
  await order.locator('ion-segment-button', { hasText: 'Mensajes' }).click();
  await press(office, 'Nuevo Mensaje');
  await expect(office.getByRole('textbox', { name: 'Asunto' })).toHaveValue(/^Re: S/);
  await expect(office.getByText('También lo reciben: Ana Robles')).toBeVisible();
  await office.getByRole('textbox', { name: 'Mensaje' }).fill('Les esperamos');
  await press(office, 'Enviar');
  await expect(order.locator('article')).toHaveCount(3);

  await openNotifications(page);
  await expect(bell(page)).toHaveText('4');
  await cards(page).filter({ hasText: 'Les esperamos' }).click();
  await expect(page.locator('app-myprocedures-view')).toContainText(hotel.name);
});

for (const [who, groups, orders] of [
  [
    'managers',
    undefined,
    [
      ['their agency', 'Ana', 'quotation'],
      ['their agency', 'themselves', 'quotation'],
      ['another agency', 'Ana', 'quotation'],
      ['another agency', 'themselves', 'myprocedures'],
      ['no agency', 'Ana', 'quotation'],
      ['no agency', 'themselves', 'myprocedures'],
    ],
  ],
  [
    'salespeople',
    [],
    [
      ['their agency', 'Ana', 'quotation'],
      ['their agency', 'themselves', 'myprocedures'],
    ],
  ],
] as const) {
  test(`an order opens for ${who} as staff, or as its buyer`, async ({ page, demo }) => {
    const [valeria, agencies] = [10, { 'their agency': 8, 'another agency': 5, 'no agency': false }];
    if (groups) demo.db.model('res.users').write([7], { groups });
    const order = demo.db.model('sale.order').search([['state', '=', 'sent']])[0];
    const url = `web#model=sale.order&id=${order}`;
    demo.db.model('mail.message').create(notification(valeria, true, { body: 'Nuevo pedido', url }));
    await staySignedIn(page, 'gerente');
    await page.goto('/');
    await openNotifications(page);
    for (const [agency, buyer, view] of orders) {
      const partner_id = buyer === 'Ana' ? ana : valeria;
      demo.db.model('sale.order').write([order], { agency_id: agencies[agency], partner_id });
      await cards(page).filter({ hasText: 'Nuevo pedido' }).click();
      await expect(page.locator(`app-${view}-view`), `${agency}, bought by ${buyer}`).toContainText(/S\d{5}/);
      await goBack(page);
    }
  });
}

test.describe('a customer', () => {
  test.beforeEach(({ page }) => staySignedIn(page, 'cliente'));

  test('loads all pages without missing or repeating a row whose place has changed', async ({ page, demo }) => {
    const messages = demo.db.model('mail.message');
    // All were written in the same moment, so only their ids decide their order.
    const create_date = '2026-12-01 10:00:00';
    messages.write(own(demo), { unread_partner_ids: [[4, ana]], url: '#', create_date });
    const ids = own(demo);
    messages.write([ids[0]], { date: '2021-05-04 13:45:12' });
    messages.write([ids[1]], { url: '/my/invoices/17' });
    await page.goto('/');
    await openNotifications(page);
    await expect(cards(page).first()).toContainText('04/05/21 15:45:12');

    messages.write([ids.at(-1)!], { create_date: '2099-01-01 00:00:00' });
    await scrollToEnd(list(page));
    await expect(cards(page)).toHaveCount(49);

    const unread = list(page).getByRole('img', { name: 'Sin leer' });
    await cards(page).nth(0).click();
    await cards(page).nth(1).click();
    await expect(unread).toHaveCount(47);
    await expect(page.locator('ion-loading')).toHaveCount(0);
    await expect(page).toHaveURL('/app/notifications');
    await expect.poll(() => marks(demo)).toEqual(ids.slice(0, 2));

    await scrollToEnd(list(page));
    await expect(cards(page)).toHaveCount(ids.length);
    expect(pages(demo)).toEqual([
      [0, 25],
      [25, 25],
      [0, 74],
    ]);
    await expect(unread).toHaveCount(ids.length - 2);
  });

  test('opens their own view of an order', async ({ page }) => {
    await page.goto('/');
    await openNotifications(page);
    await cards(page).filter({ hasText: 'espera respuesta' }).click();
    await expect(page.locator('app-myprocedures-view')).toContainText('Presupuesto Enviado');
  });

  test('opens the record of a notification by a tap, also on a link in its text', async ({ page, demo }) => {
    await page.goto('/');
    await openNotifications(page);
    const card = cards(page).filter({ hasText: 'Doce viajeros' });
    const marking = demo.faults.next({ method: 'mark_all_as_read' }, { hold: true });
    await card.getByText('Cartagena').click();
    await expect(page).toHaveURL('/app/destiny/destiny-view/2');
    await expect.poll(() => marks(demo)).toHaveLength(1);
    await expect(page.locator('ion-loading')).toHaveCount(0);
    marking.release();

    await goBack(page);
    await expect(cards(page)).toHaveCount(50);
    await expect(card.getByRole('img', { name: 'Sin leer' })).toHaveCount(0);
    await expect.poll(() => pages(demo).at(-1)).toEqual([0, 50]);
  });

  test('marks all notifications as read after a confirmation, also those further down', async ({ page, demo }) => {
    demo.db.model('mail.message').write(own(demo), { unread_partner_ids: [[4, ana]] });
    await page.goto('/');
    await openNotifications(page);
    const unreadMarks = list(page).getByRole('img', { name: 'Sin leer' });
    await expect(unreadMarks).toHaveCount(25);
    const answer = async (name: string) => {
      await list(page).getByRole('button', { name: 'Marcar todas como leídas' }).click();
      await page.getByRole('button', { name }).click();
    };

    await answer('CANCELAR');
    await expect(page.locator('ion-alert')).toHaveCount(0);
    expect(marks(demo)).toEqual([]);

    demo.faults.next({ model: 'mail.message', method: 'mark_all_as_read' }, { fail: 'page' });
    await answer('OK');
    await closeProblem(page);
    await expect(unreadMarks).toHaveCount(25);

    const counts = () => demo.asked({ method: 'news_count' }).length;
    const before = counts();
    await answer('OK');
    await expect(unreadMarks).toHaveCount(0);
    await expect(cards(page)).toHaveCount(25);
    expect(own(demo, ['needaction', '=', true])).toEqual([]);
    expect(pages(demo)).toEqual([
      [0, 25],
      [0, 25],
    ]);
    await expect.poll(counts).toBe(before + 1);
  });

  test('sees different messages for an empty list and for a failed load', async ({ page, demo }) => {
    demo.faults.next({ model: 'ir.model.data' }, { fail: 'page' });
    await page.goto('/');
    await openNotifications(page);
    await closeProblem(page);
    await expect(box(page)).toHaveText(problem);
    expect(pages(demo)).toEqual([]);

    demo.db.model('mail.message').unlink(own(demo));
    await pull(page);
    await expect(box(page)).toHaveText('No hay notificación hasta el momento!');
    await expect(list(page).locator('app-list-end')).toHaveCount(0);

    demo.faults.next(search, { fail: 'page' });
    await pull(page);
    await closeProblem(page);
    await expect(box(page)).toHaveText(problem);
  });

  test('sees an error instead of the list if the login has failed', async ({ page, demo }) => {
    demo.faults.next('/web/session/app/authenticate', { fail: 'connection', times: Infinity });
    await page.goto('/');
    await openNotifications(page);
    await expect(box(page)).toHaveText(problem);
    await expect(page.locator('ion-alert')).toHaveCount(0);
    expect(pages(demo)).toEqual([]);
  });

  test('replaces a running load by pulling the list down', async ({ page, demo }) => {
    const subtype = demo.faults.next({ model: 'ir.model.data' }, { hold: true });
    await page.goto('/');
    await openNotifications(page);
    await expect.poll(() => demo.asked({ model: 'ir.model.data' })).not.toEqual([]);
    const late = demo.faults.next(search, { hold: true });
    subtype.release();
    await expect.poll(() => pages(demo)).toEqual([[0, 25]]);

    demo.db.model('mail.message').unlink(own(demo).slice(1));
    await pull(page);
    await expect(cards(page)).toHaveCount(1);
    await arrive(page, late, search.model);
    await expect(cards(page)).toHaveCount(1);
  });
});

import { Page } from '@playwright/test';
import { OdooFault } from '../demo/server/types';
import { playPhone, threePixels } from './phone';
import { staySignedIn } from './stay-signed-in';
import { arrive, closeAlert, expect, goBack, openPage, settle, signIn, test, turnWheel } from './walk';

const account = (page: Page) => page.locator('app-myaccount:not(.ion-page-hidden)');
const trips = (page: Page) => account(page).locator('article');
const form = (page: Page) => page.locator('app-profile-edit');
const trip = (page: Page) => page.locator('app-myprocedures-view');
const openTab = (page: Page, name: string) => account(page).locator('ion-segment-button', { hasText: name }).click();

const procedures = '/app/user/procedures';
const profile = '/website/app/search/follow';

test('a guest logs in to the account page, which offers a reload after failed requests', async ({ page, demo }) => {
  await openPage(page, '/app/myaccount');
  await account(page).getByText('INGRESAR').click();
  demo.faults.next(profile, { fail: 'page' });
  await signIn(page, 'gerente');
  await account(page).getByRole('button', { name: 'RECARGAR' }).click();
  await expect(account(page).locator('strong').first()).toHaveText('Valeria Montes');
  await account(page).getByRole('button', { name: 'Añadir móvil' }).click();
  await expect(page).toHaveURL('/app/profile/profile-edit/10');
  const late = demo.faults.next(profile, { hold: true });
  await goBack(page);

  const business = account(page).locator('app-my-business');
  const reload = business.getByRole('button', { name: 'RECARGAR' });
  demo.faults.next('/app/agency/8', { fail: new OdooFault('No.') });
  await openTab(page, 'Mi Negocio');
  await expect(reload).toBeVisible();
  // The tab keeps its agency when the profile has been read again.
  await arrive(page, late, profile);
  await reload.click();
  await expect(business).toContainText('Vostrel Viajes');
  await business.getByText('Gestión').click();
  await business.getByText('Presupuestos').click();
  await expect(page).toHaveURL('/app/sales/quotations');
});

test('on a phone, the user sees photos that the server only shows with a session, and a new one once it is saved', async ({
  page,
}) => {
  await playPhone(page);
  await page.addInitScript(() => {
    // A phone needs seconds for a new photo. Until it is read, the form can't be saved.
    const { decode } = HTMLImageElement.prototype;
    HTMLImageElement.prototype.decode = async function () {
      await new Promise((resolve) => setTimeout(resolve, 1000));
      return decode.call(this);
    };
  });
  // On a phone, `<img>` elements load pictures without the session.
  await page.route('**/web/image/res.partner/**', (route) =>
    route.request().headers()['x-openerp-session-id'] ? route.continue() : route.fulfill({ status: 403 }),
  );
  const photo = account(page).locator('.head img');
  const width = () => photo.evaluate((img: HTMLImageElement) => img.naturalWidth);
  await openPage(page, '/app/myaccount');
  await account(page).getByText('INGRESAR').click();
  await signIn(page, 'gerente');
  await expect(photo).toHaveAttribute('src', /^blob:/);
  await expect.poll(width).toBeGreaterThan(3);

  await account(page).getByRole('button', { name: 'Editar' }).click();
  const choice = page.waitForEvent('filechooser');
  await form(page).getByRole('button', { name: 'Imagen: Galería' }).click();
  await (await choice).setFiles({ name: 'a.gif', mimeType: 'image/gif', buffer: threePixels });
  await expect(page.locator('ion-loading')).toBeVisible();
  await form(page).getByRole('button', { name: 'GUARDAR' }).click();
  await expect(form(page)).toHaveCount(0);
  await expect.poll(width).toBe(3);
});

test.describe('a customer', () => {
  test.beforeEach(({ page }) => staySignedIn(page, 'cliente'));

  test('scrolls through all trips, filters them, and publishes a review of one', async ({ page, demo }) => {
    await openPage(page, '/app/myaccount/myaccount', { tabs: 'trips' });
    await expect(trips(page)).toHaveCount(10);
    demo.faults.next(procedures, { fail: 'connection' });
    await trips(page).last().scrollIntoViewIfNeeded();
    // By keyboard, because a click may miss while the header folds away.
    await account(page).getByRole('button', { name: 'RECARGAR' }).press('Enter');
    await expect(trips(page)).toHaveCount(20);
    await trips(page).last().scrollIntoViewIfNeeded();
    await expect(trips(page)).toHaveCount(23);
    expect(demo.asked(procedures).map(({ filter, page }) => [filter, page])).toEqual(
      [1, 2, 2, 3].map((page) => ['all', page]),
    );

    // A late response for the previous filter is ignored.
    const choose = async (option: string) => {
      await account(page).locator('app-my-trips header button').click();
      await turnWheel(page, 'Mis trámites', option);
      await page.getByRole('button', { name: 'Filtrar' }).click();
    };
    const late = demo.faults.next(procedures, { hold: true });
    await choose('Aceptados');
    await choose('Cancelados');
    await expect(trips(page)).toHaveCount(4);
    await arrive(page, late, 'filter=sale');
    await expect(trips(page).locator('.state_cancel')).toHaveCount(4);

    // An order without a product.
    await expect(trips(page).first().getByRole('button', { name: 'Publicar reseña' })).toHaveCount(0);
    await trips(page).nth(1).getByRole('button', { name: 'Publicar reseña' }).click();
    await page.getByRole('textbox').fill('¡Volveremos!');
    await page.keyboard.press('Escape');
    await openTab(page, 'Información');
    await openTab(page, 'Mis Viajes');
    await choose('Cancelados');
    await expect(trips(page)).toHaveCount(4);
    demo.faults.next('/website_wall/share/wall', { fail: 'connection' });
    for (const message of ['conexión', 'Compartido']) {
      await trips(page).nth(1).getByRole('button', { name: 'Publicar reseña' }).click();
      await expect(page.getByRole('textbox')).toHaveValue('¡Volveremos!');
      await page.locator('ion-alert').getByRole('button', { name: 'Publicar' }).dblclick();
      const question = page.locator('ion-alert', { hasText: '¿Enviar de nuevo?' });
      if (message === 'Compartido') await question.getByRole('button', { name: 'OK' }).click();
      await closeAlert(page, message);
    }
    const [, shared, ...others] = demo.asked('/website_wall/share/wall');
    expect(shared).toMatchObject({ comment: '¡Volveremos!', res_model: 'product.template' });
    expect(others).toEqual([]);
    const [news] = demo.db.model('wall.news').searchRead();
    expect(news).toMatchObject({ author_id: [9, 'Ana Robles'], content: '¡Volveremos!' });
    expect(news['about']).toContain(`-${shared['res_id']}">`);

    // A real click would scroll first, and the unfolding header would then move the button away.
    await account(page).getByRole('button', { name: 'Mis Reservaciones' }).press('Enter');
    await expect(page).toHaveURL('/app/sales/reservations/false');
    expect(await page.evaluate(() => history.state)).toMatchObject({ myReservations: 9 });
  });

  test('browses trips and downloads their documents, or sees an error without one', async ({ page, demo }) => {
    const orders = demo.db.model('sale.order');
    const [first, second] = orders.search([['partner_id', '=', 9]]);
    orders.write([first], { validity_date: '2027-01-31' });
    await openPage(page, '/app/myaccount/myaccount', { tabs: 'trips' });
    await expect(trips(page)).toHaveCount(10);
    orders.write([first, second], { state: 'done' });
    await trips(page).first().getByRole('button', { name: 'Detalles' }).dblclick();
    await expect(trip(page)).toContainText('1/10');
    await expect(trip(page)).toContainText('Mar y música');
    await expect(trip(page)).toContainText('Fecha de Vencimiento 31/01/27');
    expect(demo.asked(procedures)).toHaveLength(2);

    demo.faults.next(procedures, { fail: 'connection' });
    await trip(page).getByRole('button', { name: 'Siguiente' }).click();
    await closeAlert(page, 'verifique su conexión');
    await expect(trip(page)).toContainText('1/10');
    await trip(page).getByRole('button', { name: 'Siguiente' }).click();
    await expect(trip(page)).toContainText('2/10');
    await expect(trip(page)).toContainText('Colegio Los Almendros');

    const pdf = (id: number) => `/my/orders/pdf/${id}`;
    const files: string[] = [];
    page.on('download', (download) => files.push(download.suggestedFilename()));
    for (const fault of [{ fail: 'page' }, { fail: 'connection' }, { answer: { error: 'Sin informe' } }] as const) {
      demo.faults.next(pdf(second), fault);
      await trip(page).getByRole('button', { name: 'PDF' }).click();
      await closeAlert(page, 'Error al guardar la información');
    }
    expect(files).toEqual([]);
    await trip(page).getByRole('button', { name: 'PDF' }).dblclick();
    await expect.poll(() => files).toEqual([`document_${second}.pdf`]);

    // The list takes over what the user has seen of the orders.
    await goBack(page);
    for (const place of [0, 1]) await expect(trips(page).nth(place)).toContainText('Realizado');
    expect(demo.asked(procedures)).toHaveLength(4);
  });

  test('saves the profile once on a double tap, and keeps the input when saving fails', async ({ page, demo }) => {
    const writes = () => demo.asked({ model: 'res.partner', method: 'write' }).map(({ args }) => args);
    const save = form(page).getByRole('button', { name: 'GUARDAR' });
    const name = form(page).getByLabel('Nombre').first();
    await openPage(page, '/app/myaccount');
    await account(page).getByRole('button', { name: 'Editar' }).click();
    await expect(form(page)).toContainText('Oaxaca');
    for (const address of ['Email', 'Sitio Web', 'Facebook'])
      await expect(form(page).getByLabel(address)).toHaveAttribute('autocorrect', 'off');
    await form(page).getByLabel('Teléfono').fill('556');
    await save.dblclick();
    await expect(account(page)).toContainText('556');
    expect(writes()).toEqual([[[9], { id: 9, phone: '556' }]]);
    await expect(form(page)).toHaveCount(0);

    await account(page).getByRole('button', { name: 'Editar' }).click();
    await name.fill('Ana');
    await form(page).getByLabel('Volver').click();
    await page.locator('ion-alert').getByRole('button', { name: 'OK' }).click();
    await account(page).getByRole('button', { name: 'Editar' }).click();
    await expect(name).toHaveValue('Ana Robles');
    await form(page).getByText('México').click();
    await page.getByRole('option', { name: 'España' }).click();
    await expect(form(page).getByLabel('Ciudad')).toHaveValue('');
    const choose = async (buffer: Buffer, mimeType = 'image/heic') => {
      const choice = page.waitForEvent('filechooser');
      await form(page).getByRole('button', { name: 'Fondo: Galería' }).click();
      await (await choice).setFiles({ name: 'a.heic', mimeType, buffer });
    };
    for (const type of ['image/heic', 'application/pdf']) {
      await choose(Buffer.alloc(0), type);
      await closeAlert(page, 'No se ha podido añadir la foto');
    }
    await choose(threePixels);
    await expect(form(page).getByRole('button', { name: 'Fondo: QUITAR' })).toBeVisible();
    await name.fill('');
    await expect(form(page)).toContainText('obligatorio');
    await save.click();
    expect(writes()).toHaveLength(1);
    await name.fill('Ana R.');
    await page.getByRole('tab', { name: 'Inicio' }).click();
    await expect(page).toHaveURL('/app/home');
    await page.locator('ion-menu').evaluate((menu: HTMLIonMenuElement) => menu.open());
    await page.locator('ion-menu').getByText('Mi cuenta').click();
    await account(page).getByRole('button', { name: 'Editar' }).click();

    demo.faults.next({ model: 'res.partner', method: 'write' }, { answer: false });
    await save.click();
    await closeAlert(page, 'No tiene permiso');
    await expect(name).toHaveValue('Ana R.');
    await save.click();
    await expect(account(page).locator('strong').first()).toHaveText('Ana R.');
    // The server can't read the formats of all phones. These letters begin each JPEG.
    const cover_image = expect.stringMatching('^/9j/');
    expect(writes().at(-1)).toEqual([
      [9],
      { id: 9, name: 'Ana R.', country_id: 68, state_id: null, city: null, cover_image },
    ]);
    // `unique` keeps the browser from showing the cached picture.
    await expect(account(page).locator('.cover')).toHaveAttribute('style', /cover_image.*unique=/);
  });

  test('sees current data whenever the menu opens the account', async ({ page, demo }) => {
    // Only this edition shows reviews on the account page.
    await page.route('**/*.js', async (route) => {
      const response = await route.fetch();
      const body = (await response.text()).replace(/(editionName:.)Vostrel/, '$1pelarin');
      await route.fulfill({ response, body });
    });
    const menu = page.locator('ion-menu');
    const reopen = async () => {
      await page.getByRole('tab', { name: 'Inicio' }).click();
      await expect(account(page)).toBeHidden();
      await menu.evaluate((menu: HTMLIonMenuElement) => menu.open());
      await menu.getByText('Mi cuenta').click();
    };
    const name = account(page).locator('strong').first();
    const review = account(page).locator('app-wall-news-card').first();
    const cancelled = trips(page).first().locator('.state_cancel');

    // The profile form opens the account page in this way after saving.
    const preData = { id: 9, display_name: 'Ana R.', firstTime: true };
    await openPage(page, '/app/myaccount/myaccount', { preData });
    await expect(name).toHaveText('Ana R.');
    await openTab(page, 'Reseñas');
    await expect(review).toBeVisible();
    const news = demo.db.model('wall.news');
    news.write(news.search([['author_id', '=', 9]]), { content: 'Otra vez en casa' });
    await reopen();
    await openTab(page, 'Reseñas');
    await expect(review).toContainText('Otra vez en casa');
    await expect(name).toHaveText('Ana Robles');

    await openTab(page, 'Mis Viajes');
    await trips(page).first().getByRole('button', { name: 'Detalles' }).click();
    await expect(trip(page)).toContainText('1/10');
    const orders = demo.db.model('sale.order');
    orders.write(orders.search([['partner_id', '=', 9]]), { state: 'cancel' });
    await goBack(page);
    await expect(trips(page).first()).toBeVisible();
    await settle(page);
    await expect(cancelled).toHaveCount(0);
    await reopen();
    await openTab(page, 'Mis Viajes');
    await expect(cancelled).toBeVisible();
  });
});

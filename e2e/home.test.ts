import { Locator, Page } from '@playwright/test';
import { drawPicture } from '../demo/pictures/draw-picture';
import { OdooFault } from '../demo/server/types';
import { playPhone } from './phone';
import { staySignedIn } from './stay-signed-in';
import { arrive, closeAlert, expect, followLink, signIn, test } from './walk';

const authenticate = '/web/session/app/authenticate';
const kinds = {
  destiny: '/app/fav/destinies',
  place: '/app/place',
  package: '/app/package',
  excursion: '/app/tour',
  lodging: '/app/lodging',
  activity: '/app/activities',
  assist: '/app/assistance',
  transport: '/app/transport',
};
type Kind = keyof typeof kinds;

const slide = (page: Page, kind: Kind) => page.locator(`app-${kind}-slide-list`);
const problem = (page: Page) => page.getByText('Error al cargar, verifique su conexión a Internet');
const pull = (page: Page) =>
  page.locator('app-home ion-refresher').evaluate((refresher) => refresher.dispatchEvent(new Event('ionRefresh')));

test('a guest sees every kind of offer, and can reload one that failed', async ({ page, demo }) => {
  const offers = demo.db.model('product.template');
  offers.unlink(offers.search([['product_type', '=', 'transport_regular']]));
  const [first] = offers.search([
    ['service_type', '=', 'package'],
    ['agency_id', '=', 8],
  ]);
  offers.write([first], { duration: 30, website_price: 1250 });

  const answer = demo.faults.next(kinds.destiny, { hold: true });
  await page.goto('/');
  const asked = () => demo.requests.filter(({ route }) => Object.values(kinds).includes(route));
  await expect
    .poll(() =>
      asked()
        .map(({ route }) => route)
        .sort(),
    )
    .toEqual(Object.values(kinds).sort());
  expect(asked().every(({ params }) => params['step'] === 5 && params['page'] === 1)).toBe(true);
  expect(demo.asked(authenticate)).toEqual([]);
  answer.release();

  // The brand's agencies were looked up first.
  const searches = Object.fromEntries(asked().map(({ route, params }) => [route, params['search']]));
  expect(searches).toMatchObject({ [kinds.package]: [['agency_id', 'in', [8, 3]]], [kinds.place]: undefined });

  const destinations = slide(page, 'destiny');
  await expect(destinations.getByRole('button', { name: 'Destinos Populares 24' })).toBeVisible();
  await expect(destinations.locator('article')).toHaveCount(5);
  await expect(slide(page, 'package').locator('article').first()).toContainText(/1\.25 Días.*\$1,250\.00/);
  await expect(slide(page, 'transport')).toHaveCount(0);

  demo.faults.next(kinds.assist, { fail: 'connection' });
  await pull(page);
  await expect(problem(page)).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Tendencias' })).toBeHidden();
  await expect(slide(page, 'assist')).toHaveCount(0);
  await expect(destinations.locator('article')).toHaveCount(5);
  await page.getByRole('button', { name: 'RECARGAR' }).click();
  await expect(slide(page, 'assist').locator('article').first()).toBeVisible();
  await expect(problem(page)).toBeHidden();

  await destinations.getByRole('button', { name: 'Ver más' }).click();
  await expect(page).toHaveURL('/app/destiny/destiny');
});

test('offers that load in any order do not move the page', async ({ page, demo }) => {
  // The browser sends only six requests at once, so the last ones can't be released first.
  const order: Kind[] = ['activity', 'package', 'destiny', 'transport', 'lodging', 'assist', 'excursion', 'place'];
  const answers = order.map((kind) => [kind, demo.faults.next(kinds[kind], { hold: true })] as const);
  await page.goto('/');
  await expect(slide(page, 'transport').locator('.waiting')).toHaveCount(5);
  await page.evaluate(() => {
    const shifts: number[] = [];
    Object.assign(globalThis, { shifts });
    new PerformanceObserver((list) =>
      shifts.push(...list.getEntries().map((entry) => (entry as unknown as { value: number }).value)),
    ).observe({ type: 'layout-shift' });
  });
  for (const [kind, answer] of answers) {
    answer.release();
    await expect(slide(page, kind).locator('article').first()).toBeVisible();
  }
  await expect(page.locator('.waiting, h1 ion-spinner')).toHaveCount(0);
  expect(await page.evaluate(() => (globalThis as unknown as { shifts: number[] }).shifts)).toEqual([]);
});

test('late results of an earlier load are ignored', async ({ page, demo }) => {
  const late = demo.faults.next(kinds.destiny, { hold: true });
  const failing = demo.faults.next(kinds.place, { hold: true, fail: 'connection' });
  await page.goto('/');
  await expect(slide(page, 'package').locator('article').first()).toBeVisible();

  const destinations = demo.db.model('travel.destiny');
  destinations.write(destinations.search(), { name: 'Santiago' });
  await pull(page);
  const first = slide(page, 'destiny').locator('article').first();
  await expect(first).toContainText('Santiago');
  await arrive(page, late, kinds.destiny);
  await arrive(page, failing, kinds.place);
  await expect(first).toContainText('Santiago');
  await expect(problem(page)).toBeHidden();
});

test('a tap on a card opens it, and a tap on its vote buttons only votes', async ({ page, demo }) => {
  await page.goto('/');
  const card = slide(page, 'destiny').locator('article').nth(1);
  const name = await card.getByRole('button').first().innerText();
  await card.getByRole('button', { name: 'Me gusta', exact: false }).first().click();
  await expect(page.getByText('Inicie sesión para Votar')).toBeVisible();
  await page.getByRole('button', { name: 'CANCELAR' }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await expect(page).toHaveURL('/app/home');

  demo.faults.next(/^\/app\/destiny\/\d/, { fail: new OdooFault('Aún no publicado') });
  await card.click();
  await expect(page.locator('ion-alert')).toContainText('Aún no publicado');
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(page.locator('ion-alert, ion-loading')).toHaveCount(0);
  await expect(page).toHaveURL('/app/home');

  await card.getByRole('img', { name: 'Vistas' }).click({ force: true });
  await expect(page).toHaveURL(/\/app\/destiny\/destiny-view\/\d+$/);
  await expect(page.getByText(name, { exact: true }).last()).toBeVisible();
  expect(await page.evaluate(() => history.state.itemsPages)).toHaveLength(5);
  await expect.poll(() => demo.asked({ method: 'set_app_viewed' })).toHaveLength(2);
});

for (const [kind, url] of [
  ['lodging', /lodging-view/],
  ['destiny', /destiny-view/],
] as const) {
  test(`a guest who signs in to vote for a ${kind} returns to it`, async ({ page }) => {
    await page.goto('/');
    const card = slide(page, kind).locator('article').nth(1);
    const name = await card.getByRole('button').first().innerText();
    await card.getByRole('button', { name: 'Me gusta', exact: false }).first().click();
    await page.getByRole('button', { name: 'INICIAR SESIÓN' }).click();
    await signIn(page, 'cliente');
    await expect(page).toHaveURL(url);
    await expect(page.locator('h1').getByText(name, { exact: true })).toBeVisible();
  });
}

test('a like on the page of an offer also shows on its cards on other pages', async ({ page, demo }) => {
  demo.db.model('product.template').write([2], { likes: 86 });
  await staySignedIn(page, 'cliente');
  await page.goto('/');
  await expect(slide(page, 'lodging').locator('article').first()).toBeVisible();
  await followLink(page, '/app/destiny/destiny-view/1');
  const destination = page.locator('app-destiny-view');
  const trip = page.locator('app-package-view');
  const stage = page.locator('app-package-stage-view');
  const [first, hotel] = ['Hotel Brisa Clara', 'Hotel Las Caracolas'].map((name) =>
    page.locator('app-lodging-view').filter({ has: page.locator('h1', { hasText: name }) }),
  );
  await destination.getByRole('button', { name: 'Mar y música' }).click();
  await trip.locator('app-view-card', { hasText: 'Día 3' }).click();
  await stage.getByRole('button', { name: 'Hotel Brisa Clara' }).click();
  await first.getByRole('button', { name: 'Hotel Las Caracolas' }).click();
  await hotel.locator('.view-header').getByLabel('Me gusta 86').click();

  const showsLike = (on: Locator) =>
    expect(on.filter({ hasText: 'Hotel Las Caracolas' }).getByLabel('Me gusta 87')).toHaveClass(/mine/);
  const goBack = (from: Locator) => from.getByLabel('Volver').click();
  await goBack(hotel);
  await showsLike(first.locator('app-offer-card'));
  await goBack(first);
  await showsLike(stage.locator('app-offer-card'));
  await stage.getByLabel('Siguiente').click();
  await expect(stage.locator('h1')).toContainText('Día 4');
  await showsLike(stage.locator('app-offer-card'));
  await goBack(stage);
  await goBack(trip);
  await showsLike(destination.locator('app-offer-card'));
  await goBack(destination);
  await showsLike(slide(page, 'lodging').locator('article'));
  expect(demo.asked(/^\/votes/)).toHaveLength(1);
});

test('a picture that failed to load is loaded again on return to the page', async ({ page, demo }) => {
  const fails = demo.faults.next(/^\/web\/image\/travel.destiny/, { fail: 'page', times: Infinity });
  await page.goto('/');
  const picture = slide(page, 'destiny').locator('article img').first();
  await expect(picture).toHaveAttribute('src', /slide_image_error/);
  fails.release();

  await page.getByRole('tab', { name: 'Hoteles' }).click();
  await expect(page).toHaveURL(/lodging/);
  await page.getByRole('tab', { name: 'Inicio' }).click();
  await expect(picture).toHaveAttribute('src', /travel.destiny/);
});

test('a scanned QR code opens its page in the app', async ({ page, demo }) => {
  const link = `${demo.address}/website/share/destiny/valladolid-9`;
  const record = { model: 'travel.destiny', id: 9, field: 'qr_code' };
  const code = await page.request.get('/web/image/travel.destiny/9/qr_code');
  expect(await code.text()).toBe(drawPicture({ ...record, name: link }));
  await playPhone(page, { code: `${link}?utm_campaign=verano-12` });
  await page.goto('/');
  await page.getByRole('button', { name: 'Escanear un código QR' }).click();
  await expect(page).toHaveURL('/app/destiny/destiny-view/9');
});

test('the QR button says that the user has refused the camera', async ({ page }) => {
  await playPhone(page, { cameraErrors: ['OS-PLUG-BARC-0007'] });
  await page.goto('/');
  await page.getByRole('button', { name: 'Escanear un código QR' }).click();
  await closeAlert(page, 'no tiene permiso para usar la cámara');
});

test('a browser without a camera says so in place of a scanner', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Escanear un código QR' }).click();
  await closeAlert(page, 'No hay ninguna cámara disponible.');
});

test.describe('the start signs a known user in before it loads offers', () => {
  test.beforeEach(({ page }) => staySignedIn(page, 'cliente'));
  const lists = Object.values(kinds);

  test('offers load after the login', async ({ page, demo }) => {
    const answers = demo.faults.next(authenticate, { hold: true, times: Infinity });
    await page.goto('/');
    await expect.poll(() => demo.asked(authenticate).length).toBeGreaterThan(0);
    expect(demo.requests.some(({ route }) => lists.includes(route))).toBe(false);
    answers.release();
    await expect(slide(page, 'destiny').locator('article')).toHaveCount(5);
  });

  test('after a start without a network, placeholders show while a reload signs the user in', async ({
    page,
    demo,
  }) => {
    const fails = demo.faults.next(authenticate, { fail: 'connection', times: Infinity });
    await page.goto('/');
    await expect(problem(page)).toBeVisible();
    await expect(page.locator('.waiting')).toHaveCount(0);
    fails.release();
    const answer = demo.faults.next(authenticate, { hold: true });
    await pull(page);
    await expect(slide(page, 'destiny').locator('.waiting')).toHaveCount(5);
    answer.release();
    await expect(slide(page, 'destiny').locator('article')).toHaveCount(5);
  });

  for (const [case_, fault, seen] of [
    ['a refused password opens the login page', { answer: { uid: false } }, 'INGRESAR'],
    ['an outdated version asks for an update', { fail: new OdooFault('no_version 1.0.0') }, 'Actualizar'],
    ['without a network the page can be reloaded', { fail: 'connection' }, 'RECARGAR'],
  ] as const) {
    test(case_, async ({ page, demo }) => {
      const fails = demo.faults.next(authenticate, { ...fault, times: Infinity });
      await page.goto('/');
      await expect(page.getByText(seen, { exact: true })).toBeVisible();
      expect(demo.requests.some(({ route }) => lists.includes(route))).toBe(false);
      if (seen !== 'RECARGAR') return;
      await expect(page.locator('.waiting')).toHaveCount(0);
      await page.getByRole('button', { name: seen }).click();
      await expect(slide(page, 'destiny').locator('article')).toHaveCount(5);
      fails.release();
    });
  }
});

type Step = [top: number, alpha: string, opacity: string];
for (const [height, steps] of [
  [
    800,
    [
      [100, '64', '0'],
      [200, 'c8', ''],
      [300, 'ff', ''],
      [10, '0a', '0'],
      [300, 'ff', ''],
    ],
  ],
  [
    400,
    [
      [150, '96', ''],
      [250, 'c8', ''],
      [0, '', '0'],
    ],
  ],
] as [number, Step[]][]) {
  test(`the toolbar fades in while a screen of ${height} pixels scrolls`, async ({ page }) => {
    await page.setViewportSize({ width: 390, height });
    await page.goto('/');
    await expect(slide(page, 'transport').locator('article').first()).toBeAttached();
    const bar = page.locator('app-home ion-toolbar');
    const colours = () =>
      bar.evaluate(({ style, lastElementChild }) => [
        style.getPropertyValue('--background'),
        (lastElementChild as HTMLElement).style.opacity,
      ]);
    for (const [top, alpha, opacity] of steps) {
      await page.locator('app-home ion-content').evaluate(async (content: HTMLIonContentElement, top) => {
        (await content.getScrollElement()).scrollTop = top;
      }, top);
      await expect.poll(colours).toEqual([alpha ? `#0b5c5a${alpha}` : 'transparent', opacity]);
    }
  });
}

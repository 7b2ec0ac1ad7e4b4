import { Page } from '@playwright/test';
import { OdooFault } from '../demo/server/types';
import type { Services } from './bench/main';
import { pressBack } from './phone';
import { arrive, expect, goBack, stopClock, test } from './walk';

declare const services: Services;

// Without `AppComponent`, which would open the home page first.
test.use({ app: 'dist/bench' });

const searchRoute = '/website_search/search_box';

const group = (name: string, url?: unknown) => ({ name, url, image_path: '/none', items: [] });
const groupsOf = (page: Page) => page.locator('app-search h2');
const fieldOf = (page: Page) => page.locator('.ion-page:not(.ion-page-hidden) > ion-header input');
const noticeOf = (page: Page) => page.locator('app-search app-info-box');
const countsOf = (page: Page) => page.locator('app-offer-dashboard ion-badge');
const problemOf = (page: Page) => page.locator('app-offer-dashboard app-info-box');

test('a text typed on the dashboard opens its results, and a result opens its record', async ({ page, demo }) => {
  const search = async (text: string) => {
    await page.getByRole('button', { name: 'Buscar' }).click();
    await expect(page.getByRole('searchbox', { name: 'Buscar' })).toBeFocused();
    // The page focuses its field only if it opens before the results arrive.
    const results = demo.faults.next(searchRoute, { hold: true });
    await page.keyboard.insertText(text);
    await expect(page).toHaveURL('/app/search');
    await expect(fieldOf(page)).toBeFocused();
    await expect(fieldOf(page)).toHaveValue('');
    results.release();
  };

  await page.goto('/app/offer-dashboard');
  // Phone keyboards add a space after a word.
  await search('valla ');
  await expect(page.locator('app-search ion-item')).toHaveText(['Valladolid']);
  expect(demo.asked(searchRoute)[0]).toMatchObject({
    app: true,
    search: 'valla',
  });
  const late = demo.faults.next(/^\/app\/destiny\//, { hold: true });
  await page.getByText('Valladolid').click();
  await expect(page).toHaveURL(/\/app\/destiny\/destiny-view\/\d+$/);
  await expect(page.locator('ion-loading')).toBeVisible();

  // After going back, the late record neither covers the page nor takes the focus.
  await pressBack(page);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await arrive(page, late, '/app/destiny/');
  await expect(fieldOf(page)).toBeFocused();
  await expect(groupsOf(page)).toHaveCount(0);
  await expect(noticeOf(page)).toHaveCount(0);

  await goBack(page);
  await search('laguna');
  await expect(page.locator('app-search')).toContainText('Laguna Escondida');
});

for (const { brand, agencies, sent, shown } of [
  {
    brand: 'with the agencies 8 and 3',
    agencies: { answer: { items: [{ id: 8 }, { id: 3 }] } },
    sent: { agency_id: '[8,3]' },
    shown: ['Destinos', 'Lugares', 'Paquetes', 'Otros'],
  },
  { brand: 'without agencies', agencies: { answer: { items: [] } }, sent: {}, shown: ['Destinos', 'Lugares'] },
  {
    brand: 'whose agencies the server refuses to list',
    agencies: { fail: new OdooFault('No tiene permiso.') },
    sent: {},
    shown: ['Destinos', 'Lugares'],
  },
]) {
  test(`a brand ${brand} shows only results that they may sell`, async ({ page, demo }) => {
    // None are stored after a start without a connection.
    demo.faults.next('/app/agencies', agencies);
    const groups = [group('Destinos', '/destinies'), group('Lugares', '/place'), group('Paquetes', '/package')];
    const hidden = [group('Experiencias', '/experiences'), group('Eventos', '/event'), group('Sin tipo', false)];
    demo.faults.next(searchRoute, { answer: [...groups, ...hidden, group('Otros')] });
    await page.goto('/app/search');
    await fieldOf(page).fill(' ');
    await expect(groupsOf(page)).toHaveText(shown);
    expect(demo.asked(searchRoute)[0]).toEqual({ app: true, search: ' ', ...sent });
  });
}

test('only the newest search counts, and none after leaving the page', async ({ page, demo }) => {
  const alert = page.locator('ion-alert');
  const results = page.locator('app-search ion-item');
  const asked = () => demo.requests.map(({ params }) => params['search']);
  /** Starts a search, which fails when the returned function is called. */
  const startFailingSearch = async (text: string) => {
    const late = demo.faults.next(searchRoute, { fail: 'page', hold: true });
    await fieldOf(page).fill(text);
    await expect.poll(asked).toContain(text);
    return () => arrive(page, late, searchRoute);
  };

  await page.goto('/app/search');
  const failOlder = await startFailingSearch('old');
  await fieldOf(page).fill('valla');
  await expect(results).toHaveText(['Valladolid']);
  await failOlder();
  await expect(alert).toHaveCount(0);
  await expect(results).toHaveText(['Valladolid']);

  const failNewest = await startFailingSearch('new');
  await failNewest();
  await expect(noticeOf(page)).toContainText('Error al cargar');
  await expect(results).toHaveCount(0);
  await alert.getByText('OK').click();
  await expect(alert).toHaveCount(0);

  const failLeft = await startFailingSearch('left');
  await stopClock(page);
  await fieldOf(page).fill('not yet sent');
  await page.getByRole('button', { name: 'Volver' }).click();
  // On a busy machine, leaving may take longer than the delay before a search. The page's clock moves on more slowly.
  await expect(async () => {
    await page.clock.runFor(20);
    expect(await page.locator('app-search').isVisible()).toBe(false);
  }).toPass();
  await page.clock.resume();
  await expect(page).toHaveURL('/app/home');
  await failLeft();
  await page.clock.runFor(1200);
  await expect(alert).toHaveCount(0);
  expect(asked()).not.toContain('not yet sent');
});

test('the clear button closes the search', async ({ page }) => {
  await page.goto('/app/search');
  await fieldOf(page).fill('valla');
  await page.locator('.searchbar-clear-button').click();
  await expect(page).toHaveURL('/app/home');
});

test('a count that fails to load leaves the others, and can be loaded again', async ({ page, demo }) => {
  const some = /^[1-9]/;
  const flights = (total: number) => ({ items: [], pager: { total } });
  demo.faults.next('/app/flights', { answer: { go_items: flights(3), return_items: flights(2) } });
  demo.faults.next('/app/tour', { fail: 'page' });
  await page.goto('/app/offer-dashboard');
  await expect(problemOf(page)).toBeVisible();
  await expect(countsOf(page)).toHaveText([some, '0', some, some, some, '5', some]);

  demo.faults.next('/app/flights', { answer: { go_items: flights(4) } });
  await problemOf(page).getByText('RECARGAR').click();
  await expect(countsOf(page)).toHaveText([some, some, some, some, some, '4', some]);
  await expect(problemOf(page)).toHaveCount(0);
});

test('leaving the search within a second of typing opens no results', async ({ page }) => {
  await page.goto('/app/offer-dashboard');
  await page.getByRole('button', { name: 'Buscar' }).click();
  await expect(fieldOf(page)).toBeFocused();
  await stopClock(page);
  await page.keyboard.insertText('valla');
  await page.getByRole('button', { name: 'Volver' }).click();
  await page.clock.runFor(1200);
  await expect(page.getByText('Ofertas')).toBeVisible();
  await expect(page).toHaveURL('/app/offer-dashboard');
});

test('the counts need the user record, and load once for each new user', async ({ page, demo }) => {
  const logIn = (name: string) =>
    page.evaluate(async (name) => {
      await services.users.login(services.localConfig.getServer(), name, name, '1.0.0');
      services.localConfig.setPass(name);
    }, name);
  const leave = async () => {
    await page.getByText('Paquetes').first().click();
    await expect(page.locator('app-package-list app-offer-card')).toHaveCount(10);
  };

  await page.goto('/app/offer-dashboard');
  await expect(countsOf(page)).toHaveCount(7);
  await logIn('cliente');
  await leave();
  await page.evaluate(() => {
    const { getUser } = services.users;
    services.users.getUser = async () => {
      services.users.getUser = getUser;
      throw null;
    };
  });
  await goBack(page);
  await expect(problemOf(page)).toBeVisible();
  await expect(countsOf(page)).toHaveCount(7);

  await leave();
  await goBack(page);
  await expect(problemOf(page)).toHaveCount(0);
  await expect(countsOf(page)).toHaveCount(7);
  const before = demo.asked('/app/package').length;
  await logIn('gerente');
  await expect.poll(() => demo.asked('/app/package')).toHaveLength(before + 1);
  await expect(countsOf(page)).toHaveCount(7);
  expect(demo.asked('/app/package')).toHaveLength(before + 1);
});

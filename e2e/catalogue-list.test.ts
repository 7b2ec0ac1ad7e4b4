import { Page } from '@playwright/test';
import { arrive, chooseInFilter, expect, goBack, scrollToEnd, test } from './walk';

// Without `AppComponent`, which would open the home page first.
test.use({ app: 'dist/bench' });

const route = '/app/lodging';
const list = (page: Page) => page.locator('app-lodging-list');
const cards = (page: Page) => list(page).locator('app-offer-card');
const headings = (page: Page) => list(page).locator('ion-content h2');
const problem = (page: Page) => list(page).getByText('Error al cargar');
const button = (page: Page, name: string | RegExp) => list(page).getByRole('button', { name });

const scrollToStart = (page: Page) =>
  list(page)
    .locator('ion-content')
    .evaluate((content: HTMLIonContentElement) => content.scrollToTop(0));

test('a list loads more pages while it scrolls, and applies its filter', async ({ page, demo }) => {
  await page.goto(route);
  await expect(cards(page)).toHaveCount(10);
  await expect(button(page, 'Menú')).toBeVisible();
  expect(demo.asked(route)).toEqual([
    {
      fields: { items: expect.arrayContaining(['name', 'website_price']), pager: [] },
      search: [['agency_id', 'in', [8, 3]]],
      step: 10,
      page: 1,
    },
  ]);
  for (const count of [20, 22]) {
    await scrollToEnd(list(page));
    await expect(cards(page)).toHaveCount(count);
  }
  await expect(list(page).locator('app-list-end')).toHaveCount(0);

  await scrollToStart(page);
  await button(page, 'Filtrar').click();
  await chooseInFilter(page, /^Categoría/, '5 Estrellas');
  await expect(cards(page)).toHaveCount(5);
  await chooseInFilter(page, /^Régimen/, 'Todo Incluido');
  await expect(cards(page)).toHaveCount(1);
  expect(demo.asked(route).slice(1)).toMatchObject([
    { page: 2 },
    { page: 3 },
    { page: 1, service_category: 'txn_service_category_5_stars', rooms_number: 1, adults_1: 1, children_1: 0 },
    { page: 1, service_regime: 'txn_service_regime_ai' },
  ]);

  // Without a chosen day the search uses the current day, also after midnight.
  await page.clock.setFixedTime(Date.now() + 24 * 60 * 60 * 1000);
  await page.getByRole('tab', { name: 'Inicio' }).click();
  await expect(page).toHaveURL('/app/home');
  await page.getByRole('tab', { name: 'Hoteles' }).click();
  const checkin = await page.evaluate(() => new Date().toLocaleDateString('en-CA'));
  await expect.poll(() => demo.asked(route).at(-1)).toMatchObject({ page: 1, checkin });

  // A link from the home page resets the list and adds a back button.
  await page.getByRole('tab', { name: 'Inicio' }).click();
  await page.locator('home-offer-grid').getByText('Hoteles').click();
  await expect(cards(page)).toHaveCount(10);
  await expect(button(page, 'Volver')).toBeVisible();
});

test('a group that spans two pages stays one group, also in the pager of its cards', async ({ page, demo }) => {
  await page.goto(route);
  await button(page, 'Filtrar').click();
  await chooseInFilter(page, /^Agrupar/, 'Zona');
  await chooseInFilter(page, /^Ordenar/, 'Nombre Z-A', 'Más visto');
  await expect(headings(page)).toHaveText(['Costa (7)', 'Costa, norte (3)']);
  await expect.poll(() => demo.asked(route).at(-1)).toMatchObject({ sorting: 'zone_id,name DESC,views DESC,id' });
  await button(page, 'Filtrar').click();
  await scrollToEnd(list(page));
  await expect(headings(page).nth(1)).toHaveText('Costa, norte (5)');
  await scrollToEnd(list(page));
  await expect(headings(page).last()).toHaveText('Indefinido (3)');

  await list(page).locator('lodging-item-list').nth(1).locator('.name').nth(1).click();
  await expect(page.locator('app-lodging-view')).toContainText('2/5');
});

test('the most liked offer comes first, also if somebody dislikes it', async ({ page, demo }) => {
  demo.db.model('product.template').write([1], { likes: 999, dislikes: 99 });
  await page.goto(route);
  await button(page, 'Filtrar').click();
  await chooseInFilter(page, /^Ordenar/, 'Más liked', 'Nombre A-Z');
  await expect(cards(page).first()).toContainText('999');
});

test('on a low screen, all of the open filter can be reached and the list stays visible', async ({ page }) => {
  await page.goto(route);
  await button(page, 'Filtrar').click();
  // With an open keyboard, and in landscape.
  for (const [width, height] of [
    [360, 380],
    [568, 320],
  ]) {
    await page.setViewportSize({ width, height });
    for (const part of [list(page).getByPlaceholder('Buscar'), button(page, 'Limpiar filtros')]) {
      await part.click();
      await expect(part).toBeInViewport({ ratio: 0.9 });
      await expect(cards(page).first()).toBeInViewport({ ratio: 0.5 });
    }
  }
});

test('a new search starts at once, and ignores the late response to the previous one', async ({ page, demo }) => {
  await page.goto(route);
  await expect(cards(page)).toHaveCount(10);
  const nextPage = demo.faults.next(route, { hold: true });
  await scrollToEnd(list(page));
  await expect.poll(() => demo.asked(route)).toHaveLength(2);
  await expect(button(page, 'Filtrar')).toHaveCount(0);

  await scrollToStart(page);
  await button(page, 'Filtrar').click();
  // The header may still be unfolding.
  await expect(button(page, /^Agrupar/)).toBeInViewport();
  await chooseInFilter(page, /^Agrupar/, 'Zona');
  await expect(cards(page)).toHaveCount(10);
  await list(page).getByRole('searchbox').fill('ancla posada ');
  await expect(headings(page)).toHaveText(['Costa (1)']);
  await arrive(page, nextPage, route);
  await expect(cards(page)).toHaveText([/Posada del Ancla/]);
  expect(demo.asked(route)).toHaveLength(4);
});

test('while a list opens, another tab can be chosen', async ({ page, demo }) => {
  demo.faults.next(route, { hold: true });
  await page.goto(route);
  await expect(page.locator('ion-loading')).toBeVisible();
  await page.getByRole('tab', { name: 'Inicio', includeHidden: true }).click();
  await expect(page).toHaveURL('/app/home');
  await expect(page.locator('ion-loading')).toHaveCount(0);
});

test('a page that fails to load leaves the earlier ones, and can be loaded again', async ({ page, demo }) => {
  await page.goto(route);
  await expect(cards(page)).toHaveCount(10);
  demo.faults.next(route, { fail: 'wi-fi' });
  await scrollToEnd(list(page));
  await expect(problem(page)).toBeVisible();
  await expect(cards(page)).toHaveCount(10);
  await expect(page.locator('ion-alert, ion-loading, app-list-end')).toHaveCount(0);

  await button(page, 'RECARGAR').click();
  await expect(cards(page)).toHaveCount(20);
  await expect(problem(page)).toHaveCount(0);
  expect(demo.asked(route)).toMatchObject([1, 2, 2].map((page) => ({ page, step: 10 })));

  demo.faults.next(route, { fail: 'connection' });
  await scrollToStart(page);
  await button(page, 'Filtrar').click();
  await chooseInFilter(page, /^Categoría/, '5 Estrellas');
  await expect(problem(page)).toBeVisible();
  await expect(cards(page)).toHaveCount(0);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await expect(list(page).getByText('No hay elementos')).toHaveCount(0);
  await button(page, 'RECARGAR').click();
  await expect(cards(page)).toHaveCount(5);

  // The list is complete. After a failed return, the user still sees that it loads again.
  await cards(page).first().locator('.name').click();
  await expect(page.locator('app-lodging-view')).toContainText('1/5');
  demo.faults.next(route, { fail: 'connection' });
  await goBack(page);
  await expect(problem(page)).toBeVisible();
  const answer = demo.faults.next(route, { hold: true });
  await button(page, 'RECARGAR').click();
  await expect(list(page).getByText('Cargando')).toBeVisible();
  answer.release();
  await expect(list(page).getByText('Cargando')).toHaveCount(0);
  await expect(cards(page)).toHaveCount(5);
});

test('Back shows a list as it was left, then updates it', async ({ page, demo }) => {
  await page.goto(route);
  await expect(cards(page)).toHaveCount(10);
  await scrollToEnd(list(page));
  await expect(cards(page)).toHaveCount(20);
  // A card on the second page, far enough from its end not to load the third one.
  const card = cards(page).nth(10);
  const name = await card.locator('.name').innerText();
  await card.locator('.name').click();
  await expect(page.locator('app-lodging-view')).toContainText('11/20');

  const answer = demo.faults.next(route, { hold: true });
  demo.db.model('product.template').write(demo.db.model('product.template').search(), { name: 'Otro nombre' });
  await goBack(page);
  await expect(card).toContainText(name);
  await expect(card).toBeInViewport();
  await expect(cards(page)).toHaveCount(20);
  answer.release();
  await expect(card).toContainText('Otro nombre');
  await expect(card).toBeInViewport();
  await expect(cards(page)).toHaveCount(20);
  expect(demo.asked(route).slice(2)).toMatchObject([{ page: 1, step: 20 }]);
  await scrollToEnd(list(page));
  await expect(cards(page)).toHaveCount(22);
  expect(demo.asked(route).at(-1)).toMatchObject({ page: 3, step: 10 });
});

import { Page } from '@playwright/test';
import { arrive, Demo, expect, scrollToEnd, test } from './walk';

// Without `AppComponent`, which would open the home page first.
test.use({ app: 'dist/bench' });

const options = (page: Page) => page.getByRole('option');
/** The parameters of each search for names of one model. */
const searched = (demo: Demo, model: string) =>
  demo.asked({ model }).map(({ kwargs }) => ({ ...Object(kwargs), context: undefined }));

test('places are filtered by destinations and zones, which the server searches by name', async ({ page, demo }) => {
  await page.goto('/app/place');
  await expect(page.locator('app-offer-card')).toHaveCount(10);
  await page.getByRole('button', { name: /^Destinos/ }).click();
  await expect(options(page)).toHaveCount(24);
  const search = page.getByPlaceholder('Buscar').last();
  await search.fill('val ');
  await expect(options(page)).toHaveText(['Valparaíso', 'Valladolid', 'Valencia']);
  await search.fill('');
  await expect(options(page)).toHaveCount(24);
  expect(searched(demo, 'travel.destiny')).toEqual([
    { limit: 10 },
    { limit: 0 },
    { limit: 0, name: 'val', operator: 'ilike' },
    { limit: 10 },
    { limit: 0 },
  ]);

  await page.getByRole('option', { name: 'Varadero' }).click();
  await page.getByRole('button', { name: /^Zona/ }).click();
  await page.getByRole('option', { name: 'Costa', exact: true }).click();
  await expect
    .poll(() => demo.asked('/app/place').at(-1))
    .toMatchObject({
      search: [
        ['zone_id.id', 'in', [1]],
        ['destiny_id.id', 'in', [1]],
      ],
    });
  // A failed search is not shown as an empty result, and keeps the selection.
  await page.getByRole('button', { name: 'Destinos Varadero' }).click();
  demo.faults.next('/website_search/public/call_kw', { fail: 'page' });
  await search.fill('cart');
  await page.getByRole('button', { name: 'RECARGAR' }).click();
  await expect(options(page)).toHaveText(['Cartagena de Indias']);
  await page.getByRole('button', { name: 'Cerrar' }).click();
  // Neither another selection list nor the same one keeps the search text.
  await page.getByRole('button', { name: /^Zona/ }).click();
  await page.getByRole('option', { name: 'Costa', exact: true }).click();
  await page.getByRole('button', { name: 'Destinos Varadero' }).click();
  await expect(options(page)).toHaveCount(24);
});

test('a place loads its offers page by page, also after failures, and ignores late ones of the previous place', async ({
  page,
  demo,
}) => {
  const offers = demo.db.model('product.template');
  const packages = offers.search([['service_type', '=', 'package']]);
  offers.unlink(packages.splice(15));
  offers.write(packages, { place_ids: [[6, false, [2, 3]]] });
  demo.faults.next({ tab: 'tour' }, { fail: 'connection' });
  await page.goto('/app/place');
  await page.getByRole('button', { name: 'Cueva de los Murmullos', exact: true }).click();
  const view = page.locator('app-place-view');
  const section = (name: string) => view.locator('section', { has: page.getByRole('heading', { name, exact: true }) });
  const cards = section('Paquetes').getByRole('listitem');
  await expect(cards).toHaveCount(5);
  await expect(view).toContainText('2/10');
  // The first pages are requested at once and may arrive in any order.
  const tabs = () => demo.asked('/tabs/products').map(({ tab, object, page }) => `${tab} ${object} ${page}`);
  const first = ['activity', 'assistance', 'lodging', 'package', 'tour', 'transport'].map((tab) => `${tab} 2 1`);
  await expect.poll(() => tabs().sort()).toEqual(first);
  expect(demo.asked('/app/place/2')).toHaveLength(1);

  const reload = view.getByRole('button', { name: 'RECARGAR' });
  await reload.click();
  await expect(section('Excursiones')).toBeVisible();
  await expect(reload).toHaveCount(0);

  // Folded lists load nothing, and open ones at their own end.
  await scrollToEnd(view);
  demo.faults.next({ tab: 'package' }, { fail: 'connection' });
  await section('Paquetes').getByText('Ver Más').click();
  await expect(cards).toHaveCount(10);
  await cards.last().scrollIntoViewIfNeeded();
  await reload.click();
  await expect(cards).toHaveCount(packages.length);
  expect(tabs().slice(first.length)).toEqual(['tour 2 1', 'package 2 2', 'package 2 2']);
  await expect(view.locator('app-list-end')).toHaveCount(0);

  const late = demo.faults.next({ tab: 'package' }, { hold: true });
  await view.getByLabel('Siguiente').click();
  await expect(view.locator('h1')).toHaveText('Fortín de la Media Luna');
  await expect(section('Excursiones')).toBeVisible();
  await view.getByLabel('Siguiente').click();
  await expect(view.locator('h1')).toHaveText('Plaza de los Naranjos');
  await expect(section('Excursiones')).toBeVisible();
  await arrive(page, late, '"tab":"package"');
  await expect(section('Paquetes')).toHaveCount(0);
});

import { OdooFault } from '../demo/server/types';
import { expect, scrollToEnd, test } from './walk';

test('destinations are grouped by zone, and can be searched in one zone', async ({ page, demo }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Menú' }).first().click();
  await page.locator('ion-menu').getByText('Destinos').click();
  const list = page.locator('app-destiny-list');
  const headings = list.locator('ion-content h2');
  await expect(headings).toHaveText(['Costa (7)', 'Costa, norte (1)', 'Este (1)', 'Islas (1)']);
  await scrollToEnd(list);
  await expect(headings.nth(3)).toHaveText('Islas (4)');
  await scrollToEnd(list);
  await expect(headings.last()).toHaveText('Indefinido (2)');
  expect(demo.asked('/app/destinies')).toMatchObject(
    [1, 2, 3].map((page) => ({ page, step: 10, search: [], sorting: 'zone_id,id' })),
  );

  // The zone filter and the search field stay visible at the end of the list.
  await list.getByRole('button', { name: 'Filtrar por Todos' }).click();
  expect(demo.asked({ method: 'name_search' })).toMatchObject([{ kwargs: { context: { lang: 'es_ES' } } }]);
  await page.getByRole('radio', { name: 'Islas' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(headings).toHaveText(['Islas (4)']);
  await list.getByRole('searchbox').fill('co ');
  await expect(headings).toHaveText(['Islas (1)']);
  const search = [
    ['name', 'ilike', 'co'],
    ['zone_id', '=', 5],
  ];
  expect(demo.asked('/app/destinies').at(-1)).toMatchObject({ page: 1, search });

  await list.getByRole('button', { name: 'Cozumel' }).click();
  const view = page.locator('app-destiny-view');
  await expect(view).toContainText('Sin descripción');
  await view.getByLabel('Volver').click();
  await expect(list.getByRole('button', { name: 'Filtrar por Islas' })).toBeVisible();
  await expect.poll(() => demo.asked('/app/destinies').at(-1)).toMatchObject({ page: 1, search });
});

test('a destination shows its weather, its region and its offers', async ({ page, demo }) => {
  demo.db.model('travel.destiny').write([9], { celsius: 0, fahrenheit: 0 });
  // The section of a kind that the server refuses ends silently.
  demo.faults.next({ tab: 'package' }, { fail: new OdooFault('No tiene permiso.') });
  await page.goto('/');
  await page.locator('app-destiny-slide-list').getByText('Puerto Escondido').click();
  const view = page.locator('app-destiny-view');
  await expect(view.locator('.view-picture')).toContainText('29 °C / 84 °F');
  await expect(view.locator('app-record-rows')).toContainText(/País:\s*México\s*Estado:\s*Oaxaca\s*Zona:\s*Costa/);
  const tabs = ['package', 'tour', 'lodging', 'place', 'transport', 'activity', 'assistance'];
  const read = () => demo.asked('/tabs/products').map(({ tab, model }) => `${model} ${tab}`);
  await expect.poll(() => read().sort()).toEqual(tabs.map((tab) => `travel.destiny ${tab}`).sort());
  await expect(view.locator('app-related-offers > ion-spinner')).toHaveCount(0);
  await expect(view.getByRole('button', { name: 'RECARGAR' })).toHaveCount(0);
  expect(demo.asked('/app/destiny/4')).toHaveLength(1);
  expect(demo.asked({ method: 'set_app_viewed' })).toHaveLength(1);

  await view.getByLabel('Anterior').click();
  await expect(view.locator('h1')).toHaveText('Valladolid');
  await expect(view.locator('app-record-rows')).toContainText('Temperatura: -- °F / -- °C');
  await expect(view.locator('.view-picture')).not.toContainText('°C');
  await view.locator('place-item-list').getByRole('button', { name: 'Cenote del Norte' }).click();
  await expect(page.locator('app-place-view')).toContainText('2/2');
});

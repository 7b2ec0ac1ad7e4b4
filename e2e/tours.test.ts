import { expect, test } from './walk';

test('a package opens its stages and their hotels, and Back shows each page as it was left', async ({ page, demo }) => {
  const [, second] = demo.db.model('product.template').search([['service_type', '=', 'package']]);
  demo.db.model('product.template').write([second], { txn_style_friends: false, txn_style_couple: false });
  await page.goto('/');
  await page.getByRole('tab', { name: 'Paquetes' }).click();
  await page.locator('app-package-list').getByRole('button', { name: 'Mar y música', exact: true }).click();
  const view = page.locator('app-package-view');
  await expect(view.locator('app-record-rows')).toContainText(/Cultura e Historia\s*Sol y Playa/);
  await expect(view.getByText('Elena Robledo')).toHaveText(/dirección\nMartín Solís/, { useInnerText: true });

  await view.locator('app-view-card', { hasText: 'Día 3' }).click();
  const stage = page.locator('app-package-stage-view');
  await expect(stage).toContainText('3/4');
  await expect(stage.locator('.view-picture')).toContainText(/Paquetes\s*Mar y música/);
  await stage.getByLabel('Siguiente').click();
  await expect(stage.locator('h1')).toHaveText('Día 4: Despedida de Varadero');
  await stage.locator('place-item-list').getByRole('button', { name: 'Playa de las Conchas' }).click();
  await expect(page.locator('app-place-view h1')).toHaveText('Playa de las Conchas');
  await page.locator('app-place-view').getByLabel('Volver').click();
  await stage.locator('lodging-item-list').getByRole('button', { name: 'Hotel Las Caracolas' }).click();
  await expect(page.locator('app-lodging-view')).toContainText('2/2');
  await page.locator('app-lodging-view').getByLabel('Volver').click();
  await expect(stage).toContainText('4/4');
  await stage.getByLabel('Volver').click();
  await expect(view.locator('app-view-card', { hasText: 'Día 3' })).toBeInViewport();
  expect(demo.asked('/app/product/81')).toHaveLength(1);

  await view.getByLabel('Siguiente').click();
  await expect(view.locator('h1')).toHaveText('Murallas e islas');
  await expect(view.locator('app-record-rows')).not.toContainText('Estilo de Viaje');
});

test('experiences are filtered by origin, and can be reserved', async ({ page, demo }) => {
  await page.goto('/');
  await page.locator('home-offer-grid').getByText('Experiencias').click();
  const list = page.locator('app-activity-list');
  await list.getByRole('button', { name: /^País/ }).click();
  await page.getByRole('option', { name: 'Valparaíso' }).click();
  await expect(list.locator('app-offer-card')).toHaveCount(2);
  expect(demo.asked('/app/activities').at(-1)).toMatchObject({
    adults: 1,
    search_origin_experience: 'travel.destiny:3',
  });

  await list.getByRole('button', { name: 'Taller de grabado' }).click();
  const view = page.locator('app-activity-view');
  await expect(view.locator('app-record-rows')).toContainText(/Temática:\s*Cultural\s*Modalidad:\s*Incentivo/);
  await view.getByRole('button', { name: 'Reservar' }).click();
  await expect(page).toHaveURL('/app/contact-offer;of=43');
  expect(await page.evaluate(() => history.state)).toMatchObject({ data: { id: 43 }, fromView: 3 });
});

test('assistance is filtered by place and category, and has no buttons to reserve or ask', async ({ page, demo }) => {
  const offers = demo.db.model('product.template');
  offers.write(offers.search([['name', '=', 'Recepción en el aeropuerto']]), { stage_ids: [[6, false, []]] });
  await page.goto('/');
  await page.getByRole('button', { name: 'Menú' }).first().click();
  await page.locator('ion-menu').getByText('Asistencias').click();
  const list = page.locator('app-assist-list');
  const choose = async (field: RegExp, ...names: string[]) => {
    await list.getByRole('button', { name: field }).click();
    for (const name of names) await page.getByRole('option', { name, exact: true }).click();
    await page.getByRole('button', { name: 'Cerrar' }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  };
  await choose(/^Zona/, 'Costa', 'Norte, Este');
  await list.getByRole('button', { name: 'Filtrar' }).click();
  await choose(/^Lugares/, 'Playa de las Conchas');
  await choose(/^Categoría/, 'Más', 'VIP');
  await expect(list.locator('app-offer-card')).toHaveCount(1);
  expect(demo.asked('/app/assistance').at(-1)).toMatchObject({
    search: [
      '|',
      ['zone_id.id', 'in', [1, 4]],
      ['stage_ids.zone_id.id', 'in', [1, 4]],
      ['place_ids.id', 'in', [1]],
      '|',
      ['txn_assistance_category_plus', '=', 'True'],
      ['txn_assistance_category_vip', '=', 'True'],
      ['agency_id', 'in', [8, 3]],
    ],
  });

  await list.getByRole('button', { name: 'Recepción en el aeropuerto' }).click();
  const view = page.locator('app-assist-view');
  await expect(view.locator('app-record-rows')).toContainText(
    /VIP\s*Modalidad:\s*Privada\s*Idioma:\s*Inglés\s*Español/,
  );
  await expect(view).toContainText('Desde: $45.00');
  await expect(view.getByRole('button', { name: /Reservar|Contactar|Chat/ })).toHaveCount(0);
});

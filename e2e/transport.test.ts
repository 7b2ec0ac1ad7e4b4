import { Page } from '@playwright/test';
import { expect, followLink, openPage, settle, test } from './walk';

const list = (page: Page) => page.locator('app-transfer-list');
const cards = (page: Page) => list(page).locator('app-offer-card');
const button = (page: Page, name: string | RegExp) => list(page).getByRole('button', { name });
const search = '/app/transfers';

test('transfers are filtered by origin and number of passengers', async ({ page, demo }) => {
  await page.goto('/');
  const menu = page.locator('ion-menu');
  await menu.evaluate((menu: HTMLIonMenuElement) => menu.open());
  await menu.getByText('Transporte').click();
  await menu.getByText('Transfers').click();
  await expect(list(page).locator('ion-title')).toHaveText('Transfers colectivos');
  await expect(button(page, 'Menú')).toBeVisible();
  await expect(cards(page)).toHaveCount(10);
  const all = { search: [['agency_id', 'in', [8, 3]]], step: 10, page: 1, transfer_type: 'shared' };
  expect(demo.asked(search)).toEqual([
    { ...all, fields: { items: expect.arrayContaining(['pickup_place_id']), pager: [] } },
  ]);

  await button(page, 'Pasajeros 1').click();
  await expect(page.getByRole('button', { name: 'Menos: Pasajeros' })).toBeDisabled();
  await page.getByRole('button', { name: 'Más: Pasajeros' }).click({ clickCount: 8 });
  await page.locator('ion-popover ion-backdrop').click({ position: { x: 5, y: 5 } });
  await expect(button(page, 'Pasajeros 9')).toBeVisible();
  await expect.poll(() => demo.asked(search)).toHaveLength(2);
  // Closing a selection list starts a search, even without a choice.
  await button(page, /^Destino/).click();
  await page.getByRole('button', { name: 'Cerrar' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await button(page, /^Origen/).click();
  await page.getByRole('option', { name: 'Aeropuerto de Valparaíso' }).click();
  await expect(cards(page)).toHaveCount(1);
  const group = { ...all, transfer_travelers: 9, checkin: expect.stringMatching(/^\d{4}-\d\d-\d\d$/) };
  const fields = expect.anything();
  expect(demo.asked(search).slice(1)).toEqual([
    { ...group, fields },
    { ...group, fields },
    { ...group, fields, transfer_origin: expect.stringMatching(/^out\.place:\d+$/) },
  ]);

  // After a search by name, no loading overlay covers the page.
  await button(page, 'Filtrar').click();
  const box = list(page).getByRole('searchbox');
  await box.fill('nada');
  await expect(cards(page)).toHaveCount(0);
  await expect(list(page)).toContainText('No hay elementos');
  const answer = demo.faults.next(search, { hold: true });
  await box.fill('');
  await expect.poll(() => demo.asked(search)).toHaveLength(6);
  await settle(page);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  answer.release();
  await expect(cards(page)).toHaveCount(1);

  await followLink(page, '/app/transport/transfer-private');
  const own = list(page).filter({ hasText: 'Transfers exclusivos' });
  await expect(own.locator('app-offer-card')).toHaveCount(4);
  expect(demo.asked(search).at(-1)).toEqual({ ...all, fields, transfer_type: 'private' });
});

test('a regular line shows its route, and its stops if it has any', async ({ page, demo }) => {
  const lines = demo.db.model('product.template');
  const [first, second] = lines.search([['product_type', '=', 'transport_regular']]);
  lines.write([second], { travel_origin_id: false, travel_distance: 0 });
  const stops = demo.db.model('travel.stop');
  stops.write(stops.search([['line_id', '=', second]]), { line_id: false });
  await openPage(page, '/app/transport/regular');
  await page.locator('app-regular-list').getByRole('button', { name: 'La Habana – Varadero' }).click();
  const view = page.locator('app-regular-view');
  await expect(view).toContainText(/Origen: Terminal de La Habana\s*Destino: Centro de Varadero/);
  await expect(view).toContainText('Distancia de recorrido (Km): 140');
  await expect(view.getByRole('row')).toHaveText([/^Lugar de destino\s*Duración del tramo/, /^Puente Viejo\s*1\s*--/]);

  await view.getByLabel('Siguiente').click();
  await expect(view).toContainText('Origen: --');
  await expect(view).toContainText('Distancia de recorrido (Km): --');
  await expect(view.getByRole('table')).toHaveCount(0);
  await view.getByLabel('Anterior').click();
  await expect(view.getByRole('table')).toBeVisible();
  await view.getByRole('button', { name: 'Reservar' }).click();
  await expect(page).toHaveURL(`/app/contact-offer;of=${first}`);
  expect(await page.evaluate(() => history.state)).toMatchObject({ data: { id: first }, fromView: 5 });
});

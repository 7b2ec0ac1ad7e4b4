import { OdooFault } from '../demo/server/types';
import { staySignedIn } from './stay-signed-in';
import { expect, openPage, test } from './walk';

test('excursions are filtered by persons and place, and can be reserved', async ({ page, demo }) => {
  await page.goto('/');
  await page.locator('home-offer-grid').getByText('Excursiones').click();
  const list = page.locator('app-excursion-list');
  await expect(list.locator('app-offer-card')).toHaveCount(10);
  await expect(list.getByRole('button', { name: 'Volver' })).toBeVisible();

  await list.getByRole('button', { name: 'Personas 1' }).click();
  await page.getByRole('button', { name: 'Menos: Adultos' }).click();
  await page.getByRole('button', { name: 'Más: Niños' }).click({ clickCount: 2 });
  await page.locator('ion-popover ion-backdrop').click({ position: { x: 5, y: 5 } });
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect.poll(() => demo.asked('/app/tour').at(-1)).toMatchObject({ children: 2 });
  await list.getByRole('button', { name: /^Zonas/ }).click();
  await page.getByRole('option', { name: 'Cartagena de Indias' }).click();
  await expect(list.locator('app-offer-card')).toHaveCount(2);
  expect(demo.asked('/app/tour').at(-1)).toMatchObject({ children: 2, search_origin_tour: 'travel.destiny:2' });
  expect(demo.asked('/app/tour').at(-1)).not.toHaveProperty('adults');

  await list.getByRole('button', { name: 'Casco antiguo a pie' }).click();
  const view = page.locator('app-excursion-view');
  await expect(view.locator('app-record-rows')).toContainText('Duración: 3 Horas');
  await expect(view).toContainText(/mínima de pasajeros: 4\s*Cantidad máxima de pasajeros: 16/);
  await expect(view.locator('app-included-services')).toContainText('No Incluido:Bebidas alcohólicas');
  await view.getByRole('button', { name: 'Reservar Desde: $28.00' }).click();
  await expect(page).toHaveURL('/app/contact-offer;of=52');
  expect(await page.evaluate(() => history.state)).toMatchObject({ data: { id: 52 }, fromView: 2 });
});

test('when the server refuses a chat with the agency, only that excursion hides its chat button', async ({
  page,
  demo,
}) => {
  await staySignedIn(page, 'cliente');
  demo.faults.next({ model: 'mail.channel', method: 'channel_get_and_minimize' }, { fail: new OdooFault('No.') });
  await openPage(page, '/app/excursion/excursion-view/52', { itemsPages: [52, 53] });
  const view = page.locator('app-excursion-view');
  const chat = view.getByRole('button', { name: 'Chat', exact: true });
  await expect.poll(() => demo.asked({ method: 'channel_get_and_minimize' })).toHaveLength(1);
  await expect(chat).toHaveCount(0);
  // The next excursion starts at its top, however far this one was scrolled.
  const sections = view.locator('ion-content section');
  await sections.last().scrollIntoViewIfNeeded();
  await expect(sections.first()).not.toBeInViewport();
  await view.getByRole('button', { name: 'Siguiente' }).click();
  await expect(chat).toBeVisible();
  await expect(sections.first()).toBeInViewport();
});

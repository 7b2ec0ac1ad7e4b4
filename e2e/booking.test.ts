import { Page } from '@playwright/test';
import { Demo, expect, test } from './walk';

const offer = (page: Page) => page.locator('app-contact-offer');
const checkout = (page: Page) => page.locator('app-onepage');
const confirmation = (page: Page) => page.locator('app-onepage-confirmation');
const price = (page: Page) => offer(page).locator('.price');
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const sentTo = (demo: Demo, path: string) => demo.requests.filter(({ route }) => route.startsWith(path));

test('a guest finds a hotel, signs in on the way, comes back to it, reserves and pays', async ({ page, demo }) => {
  const hotel = page.locator('app-lodging-view');
  await page.goto('/');
  await page
    .locator('app-lodging-slide-list')
    .getByRole('button', { name: 'Hotel Las Caracolas', exact: true })
    .click();
  await hotel.getByRole('button', { name: 'Reservar' }).click();
  await press(page, 'INGRESAR');
  expect(sentTo(demo, '/view/price')).toEqual([]);
  await page.getByLabel('Usuario').fill('cliente');
  await page.getByLabel('Contraseña', { exact: true }).fill('cliente');
  await press(page, 'INGRESAR');

  await hotel.getByRole('button', { name: 'Reservar' }).click();
  await expect(price(page)).toContainText('USD');
  await offer(page).getByRole('button', { name: 'Reservar' }).dblclick();
  await expect(checkout(page)).toContainText('Ana Robles');
  const pay = checkout(page).getByRole('button', { name: 'Pagar' });
  await expect(pay).toBeDisabled();
  await checkout(page).getByText('Transferencia bancaria').click();
  await expect(checkout(page)).toContainText('Haga la transferencia en tres días');
  await checkout(page).getByRole('textbox').fill('Llegamos tarde');
  await pay.dblclick();

  await expect(confirmation(page)).toContainText('Hotel Las Caracolas');
  await expect
    .poll(() => demo.db.model('sale.order').searchRead([], ['state', 'note', 'payment_acquirer_id']))
    .toEqual([{ id: 1, state: 'sent', note: 'Llegamos tarde', payment_acquirer_id: [1, 'Transferencia bancaria'] }]);
  expect(sentTo(demo, '/shop/')).toHaveLength(2);

  // What is paid is behind: neither Back nor the browser's own leads to it.
  await confirmation(page).getByLabel('Volver').click();
  await expect(page).toHaveURL('/app/lodging/lodging-view/2');
  await expect(checkout(page)).toHaveCount(0);
});

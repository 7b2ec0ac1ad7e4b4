import { Page } from '@playwright/test';
import { staySignedIn } from './stay-signed-in';
import { chooseInFilter, expect, goBack, openPage, press, test, turnWheel } from './walk';

const list = (page: Page) => page.locator('app-rentcar-list');
const button = (page: Page, name: string | RegExp) => list(page).getByRole('button', { name });
const search = '/app/rental_car';

async function pickTime(page: Page, field: RegExp, wheels: Record<string, string>): Promise<void> {
  await button(page, field).click();
  for (const [name, option] of Object.entries(wheels)) await turnWheel(page, name, option);
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

for (const [timezoneId, offset] of [
  ['Africa/Johannesburg', '+02:00'],
  ['America/Bogota', '-05:00'],
]) {
  test.describe(`in ${timezoneId}`, () => {
    test.use({ timezoneId });

    test('the search sends the displayed times, and the return is always after the pickup', async ({ page, demo }) => {
      await page.clock.install({ time: `2030-03-05T23:20:00${offset}` });
      await openPage(page, '/app/transport/rentcar');
      await expect(button(page, /^Recogida mar, mar. 23:2\d 05$/)).toBeVisible();
      await expect(button(page, /^Entrega mar, mié. 23:2\d 06$/)).toBeVisible();

      await pickTime(page, /^Recogida mar,/, { día: '08', hora: '01' });
      await expect(button(page, 'Recogida mar, vie. 01:30 08')).toBeVisible();
      await expect(button(page, 'Entrega mar, sáb. 01:30 09')).toBeVisible();
      await pickTime(page, /^Entrega mar,/, { día: '12', hora: '09' });
      await expect(button(page, 'Entrega mar, mar. 09:30 12')).toBeVisible();
      const pickup = { pickup_date: '08/03/2030', pickup_hour: '01', pickup_minutes: 30 };
      await expect
        .poll(() => demo.asked(search).slice(1))
        .toMatchObject([
          { ...pickup, deliver_date: '09/03/2030', deliver_hour: '01', deliver_minutes: 30 },
          { ...pickup, deliver_date: '12/03/2030', deliver_hour: '09', deliver_minutes: 30 },
        ]);

      // On the next day, resetting the filter selects that day.
      await page.clock.runFor('24:00:00');
      await button(page, 'Filtrar').click();
      await button(page, 'Limpiar filtros').click();
      await expect(button(page, /^Recogida mar, mié. 23:/)).toBeVisible();
      await expect.poll(() => demo.asked(search).at(-1)).toMatchObject({ pickup_date: '06/03/2030', pickup_hour: 23 });

      // Back after two more days, a pickup in the past moves on, and so does the return.
      await pickTime(page, /^Recogida mar,/, { día: '07' });
      await pickTime(page, /^Entrega mar,/, { día: '08' });
      await list(page).locator('app-offer-card').first().click();
      // As the clock moves on, a request that is still running would time out.
      await expect(page.locator('app-rentcar-view')).toContainText('Recogida:');
      await page.clock.runFor('48:00:00');
      await goBack(page);
      await expect(button(page, /^Recogida mar, vie. 23:/)).toBeVisible();
      await expect(button(page, /^Entrega mar, sáb. 23:/)).toBeVisible();
      const later = { pickup_date: '08/03/2030', deliver_date: '09/03/2030' };
      await expect.poll(() => demo.asked(search).at(-1)).toMatchObject(later);
    });
  });
}

test('cars are filtered by pickup and return place, air conditioning and gearbox', async ({ page, demo }) => {
  await openPage(page, '/app/rentcar');
  await chooseInFilter(page, /^Recogida Todos/, 'Aeropuerto de Valparaíso');
  await chooseInFilter(page, /^Entrega Todos/, 'Centro de Valparaíso');
  await chooseInFilter(page, /^Entrega Centro/, 'Misma ubicación de recogida');
  await button(page, 'Filtrar').click();
  await button(page, /^Con aire acondicionado/).click();
  await chooseInFilter(page, /^Transmisión/, 'Automático');
  await button(page, 'Limpiar filtros').click();
  await expect(button(page, 'Con aire acondicionado SI')).toBeVisible();
  await expect.poll(() => demo.asked(search)).toHaveLength(7);
  const [first, , other, same, air, automatic, cleaned] = demo.asked(search);
  expect(first).not.toHaveProperty('gearbox');
  expect(other).toMatchObject({ use_different_pickup_location: 'on', gearbox: '---' });
  expect(other['deliver_place']).not.toBe(other['pickup_place']);
  expect(same).toMatchObject({ deliver_place: other['pickup_place'], pickup_place: other['pickup_place'] });
  expect(same).not.toHaveProperty('use_different_pickup_location');
  expect([air, automatic]).toMatchObject([{ with_conditioned_air: 'on' }, { gearbox: 'automatic' }]);
  expect(cleaned).toMatchObject({ with_conditioned_air: 'on', gearbox: 'automatic' });
  expect(cleaned).not.toHaveProperty('pickup_place');

  // Pickup and return times are not cut off on a small phone with large text.
  await page.setViewportSize({ width: 360, height: 640 });
  await page.addStyleTag({ content: 'html { font-size: 130% }' });
  const isCut = (text: Element) => text.scrollWidth > text.clientWidth;
  const times = list(page).locator('.compact .text > span');
  await expect(times).toHaveCount(4);
  for (const text of await times.all()) expect(await text.evaluate(isCut)).toBe(false);
});

test('a car shows its features on the card and in the view, which loads it again', async ({ page, demo }) => {
  const cars = demo.db.model('product.template');
  const [id] = cars.search([['name', '=', 'Compacto Grillo']]);
  cars.write([id], {
    description: false,
    pickup_place_id: false,
    gearbox: 'semi',
    car_trunk: false,
    fuel_policy: false,
  });
  await openPage(page, '/app/transport/rentcar');
  const card = (name: string) => list(page).locator('app-offer-card', { hasText: name });
  await expect(card('Compacto Lince')).toContainText(/Maletas: 1\s*Con aire acondicionado\s*Política/);
  await expect(card('Compacto Grillo')).toContainText(/Transmisión: semi\s*Asientos: 4\s*Maletas: --\s*Política/);
  await card('Compacto Grillo').click();

  const view = page.locator('app-rentcar-view');
  await expect(view).toContainText(/Con aire acondicionado: NO\s*Política de combustible: --/);
  await expect(view).toContainText(/Recogida: --\s*Entrega: Centro de/);
  await expect(view).toContainText('2/10');
  await expect(view).not.toContainText('Sin descripción');
  await expect(view).not.toContainText('Consejos');
  expect(demo.asked(`/app/product/${id}`)).toHaveLength(1);
  await view.getByRole('button', { name: 'Reservar' }).click();
  await expect(page).toHaveURL(`/app/contact-offer;of=${id}`);
  expect(await page.evaluate(() => history.state)).toMatchObject({ data: { id }, fromView: 7 });
});

test('a car among the transports of a destination is booked with the hours of pickup and return', async ({ page }) => {
  await staySignedIn(page, 'cliente');
  await openPage(page, '/app/destiny/destiny-view/10');
  const transports = page.locator('app-destiny-view transport-item-list');
  await transports.getByRole('button', { name: 'Eléctrico Colibrí' }).click();
  const view = page.locator('app-rentcar-view');
  await expect(view).toContainText('Maletas: 2');
  // The other transports of the destination are not cars.
  await expect(view.locator('app-view-pager')).toHaveText('');
  await view.getByRole('button', { name: 'Reservar' }).click();
  const offer = page.locator('app-contact-offer');
  await offer.getByText('Recogida').first().click();
  await turnWheel(page, 'día', '30');
  await press(page, 'Aceptar');
  await press(offer, 'Reservar');
  // The agency gets the hours with the order's note.
  const checkout = page.locator('app-onepage');
  await expect(checkout).toContainText(/Recogida: 30\/12\/2026 (..:..)\s+Entrega: 31\/12\/2026 \1/);

  await checkout.getByLabel('Volver').click();
  await offer.getByLabel('Volver').click();
  await view.getByLabel('Volver').click();
  await transports.getByRole('button', { name: 'Bus a Salta' }).click();
  await expect(page.locator('app-transfer-view h1')).toHaveText('Bus a Salta');
});

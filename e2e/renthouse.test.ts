import { expect, test } from './walk';

test('houses are filtered by rooms, guests and services, and the view shows the rooms', async ({ page, demo }) => {
  await page.goto('/');
  await page.locator('home-offer-grid').getByText('Casas de Renta').click();
  const list = page.locator('app-renthouse-list');
  const button = (name: string | RegExp) => list.getByRole('button', { name });
  await expect(button('Volver')).toBeVisible();
  await expect(list.locator('app-offer-card')).toHaveCount(10);

  await button('Habitaciones 1').click();
  await page.getByRole('option', { name: '3 Habitaciones' }).click();
  await button('Filtrar').click();
  await button(/^Pasajeros/).click();
  await page.getByRole('button', { name: 'Más: Pasajeros' }).click({ clickCount: 3 });
  await page.getByRole('button', { name: 'OK' }).click();
  await button(/^Servicios/).click();
  await page.getByRole('option', { name: 'Wifi' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await button('Filtrar').click();
  await expect(list.locator('.chips')).toHaveText(/Pasajeros\s*4\s*Servicios\s*Wifi/);
  await expect
    .poll(() => demo.asked('/app/rent_houses').slice(1))
    .toMatchObject([
      { rooms_number: 3, rent_house_people: 1 },
      { rooms_number: 3, rent_house_people: 4 },
      { rooms_number: 3, rent_house_people: 4, rooms_services: 1 },
    ]);
  // Clearing the number of rooms removes this filter.
  await button('Habitaciones 3').click();
  await page.getByRole('button', { name: 'Limpiar', exact: true }).click();
  await expect(button('Habitaciones Todos')).toBeVisible();
  await expect.poll(() => demo.asked('/app/rent_houses').at(-1)).not.toHaveProperty('rooms_number');

  await button('Casa de la Duna').click();
  const view = page.locator('app-renthouse-view');
  const room = (name: string) => view.locator('app-view-card', { hasText: name });
  await expect(room('Dormitorio del patio')).toContainText(/Precio: \$40.00\s*Cama:\s*Baño: Bañera/);
  await expect(room('Cuarto de niños')).toContainText('Precio: $0.00');
  await expect(view).not.toContainText('Consejos');
  await view.getByRole('button', { name: 'Reservar' }).click();
  await expect(page).toHaveURL('/app/contact-offer;of=211');
  expect(await page.evaluate(() => history.state)).toMatchObject({ data: { id: 211 }, fromView: 6 });
});

import { Page } from '@playwright/test';
import { arrive, chooseInFilter, expect, test } from './walk';

test.use({ app: 'dist/bench', timezoneId: 'America/Bogota' });

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const dialog = (page: Page) => page.getByRole('dialog', { name: 'Filtrar por' });

/** Closes the dialog with a button and returns its result. */
async function closeWith(page: Page, name: string) {
  await button(page, name).click();
  await expect(dialog(page)).toHaveCount(0);
  return JSON.parse(await page.locator('pre').innerText()).at(-1);
}

async function pickDays(page: Page, field: RegExp, ...days: string[]): Promise<void> {
  await button(page, field).click();
  for (const day of days) await button(page, day).click();
  await button(page, 'Aceptar').click();
  await expect(button(page, 'Aceptar')).toHaveCount(0);
}

test('returns the choices as conditions, and shows them again if no list can be read', async ({ page, demo }) => {
  await page.goto('/bench/advanced/price,categoryservice,zone,adults');
  await button(page, 'Open').click();
  await chooseInFilter(page, /^Zona/, 'Oeste', 'Este');
  await chooseInFilter(page, /^Categoría/, '3 Estrellas');
  await page.getByLabel('Adultos').fill('2');
  await page.getByLabel('Desde').pressSequentially('-12,07');

  const result = await closeWith(page, 'Filtrar');
  const category = ['txn_service_category_3_stars', '3 Estrellas'];
  const zones = [
    [3, 'Oeste'],
    [7, 'Este'],
  ];
  expect(result).toEqual({
    current: [
      ['zone_id.id', 'in', [3, 7]],
      ['txn_service_category', 'in', [category[0]]],
    ],
    currentConfig: {
      filters: ['Oeste', 'Este', 'Adultos 2', [category[1]]],
      zone: zones,
      adults: 2,
      categoryservice: category,
      priceForm: 12.07,
    },
    currentContext: { from: 12, to: 5000 },
    valueadults: 2,
    service_category: category,
  });

  demo.faults.next({ model: 'travel.zone' }, { fail: 'page', times: Infinity });
  await button(page, 'Open').click();
  await expect(button(page, /^Zona/)).toHaveAccessibleName(/Oeste, Este$/);
  expect(await closeWith(page, 'Filtrar')).toEqual(result);

  await button(page, 'Open').click();
  const nothing = { current: [], currentConfig: { filters: [] }, currentContext: null };
  expect(await closeWith(page, 'Limpiar')).toEqual({ ...nothing, valueadults: 1, selectcategoryservice: 0 });
  await button(page, 'Open').click();
  await expect(button(page, /^Zona/)).toHaveAccessibleName(/Seleccionar$/);
  await expect(page.getByLabel('Adultos')).toHaveValue('1');
  expect(await closeWith(page, 'Cerrar')).toBe('nothing');
});

test('proposes one night from today, and shows the chosen dates and rooms again', async ({ page, demo }) => {
  await page.clock.setFixedTime(new Date('2024-05-15T03:37:00Z'));
  await page.goto('/bench/advanced/checkin,checkout,lodging_origin,rooms_number,rooms_services');
  await button(page, 'Open').click();
  const nights = page.getByText('Número de noches').locator('..');
  await expect(button(page, /^Check-in/)).toHaveAccessibleName(/martes, 14 mayo$/);
  await expect(button(page, /^Check-out/)).toHaveAccessibleName(/miércoles, 15 mayo$/);

  await pickDays(page, /^Check-out/, 'jueves, 16 mayo 2024', 'domingo, 19 mayo 2024');
  await expect(nights).toContainText('3');
  await pickDays(page, /^Fecha/, 'viernes, 17 mayo 2024');
  await expect(nights).toContainText('2');
  await pickDays(page, /^Fecha/, 'lunes, 20 mayo 2024');
  await expect(button(page, /^Check-out/)).toHaveAccessibleName(/martes, 21 mayo$/);
  await expect(nights).toContainText('1');

  await chooseInFilter(page, /^Habitaciones/, '2 Habitaciones');
  await page.locator('ion-select').nth(3).click();
  await page.getByRole('radio', { name: '3 Adultos' }).click();
  await chooseInFilter(page, /^Servicios/, 'Piscina');
  const result = await closeWith(page, 'Filtrar');
  expect(result).toMatchObject({
    current: [],
    currentConfig: { filters: ['2 Habitaciones', 'Fecha 2024-05-20', ['2024-05-21']] },
    lodging_origin: null,
    select_rooms_number: [2, '2 Habitaciones'],
    rooms_data: [{ adults_1: 1 }, { adults_2: 3, children_2: 0, babies_2: 0 }],
    select_rooms_services: [6, 'Piscina'],
    checkin: '2024-05-20',
    checkout: '2024-05-21',
  });

  const late = demo.faults.next({ model: 'rent.house.service' }, { hold: true });
  await button(page, 'Open').click();
  await expect(button(page, /^Servicios/)).toHaveAccessibleName(/Piscina$/);
  await arrive(page, late, 'rent.house.service');
  expect(await closeWith(page, 'Filtrar')).toEqual(result);

  // Chosen days count until they have passed, also while the dialog is open.
  await page.clock.setFixedTime(new Date('2024-05-22T03:37:00Z'));
  await button(page, 'Open').click();
  await expect(button(page, /^Check-in/)).toHaveAccessibleName(/martes, 21 mayo$/);
  await page.clock.setFixedTime(new Date('2024-05-24T03:37:00Z'));
  expect(await closeWith(page, 'Filtrar')).toMatchObject({ checkin: '2024-05-23', checkout: '2024-05-24' });

  await page.clock.setFixedTime(new Date('2024-05-15T03:37:00Z'));
  await button(page, 'Open').click();
  expect(await closeWith(page, 'Limpiar')).toMatchObject({
    checkin: '2024-05-14',
    checkout: '2024-05-15',
    lodging_origin: 0,
  });
});

test('does not open without criteria', async ({ page }) => {
  await page.goto('/bench/advanced/,');
  await button(page, 'Open').click();
  await expect(page.locator('pre')).toContainText('false');
  await expect(dialog(page)).toHaveCount(0);
});

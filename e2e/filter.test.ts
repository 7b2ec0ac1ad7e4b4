import { Page } from '@playwright/test';
import { chooseInFilter, expect, stopClock, test } from './walk';

test.use({ app: 'dist/bench' });

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

/** Expects the events that the filter has emitted, beginning with number `first`. */
const events = (page: Page, first = 0) =>
  expect.poll(async () => JSON.parse(await page.locator('pre').innerText()).slice(first));

const oneRoom = { rooms_number: 1, rooms_data: [{ adults_1: 1, children_1: 0, babies_1: 0 }] };

async function pickDays(page: Page, ...days: string[]): Promise<void> {
  await button(page, /^Fecha/).click();
  await expect(page.getByRole('dialog')).toBeFocused();
  for (const day of days) await button(page, day).click();
  await button(page, 'Aceptar').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

for (const [timezoneId, today, tomorrow, dayAfter] of [
  ['America/Bogota', 14, 15, 16],
  ['Pacific/Auckland', 15, 16, 17],
]) {
  test.describe(String(timezoneId), () => {
    test.use({ timezoneId: String(timezoneId) });

    test('proposes a stay from today in the phone’s time zone, also after midnight', async ({ page }) => {
      await page.clock.setFixedTime(new Date('2024-05-15T03:37:00Z'));
      await page.goto('/bench/filter/lodging');
      await expect(button(page, /^Fecha/)).toHaveAccessibleName(`Fecha ${today} may ${tomorrow} may`);

      await pickDays(page, 'lunes, 20 mayo 2024', 'sábado, 1 junio 2024');
      await pickDays(page, 'martes, 21 mayo 2024', 'martes, 21 mayo 2024');
      await page.clock.setFixedTime(new Date('2024-05-16T03:37:00Z'));
      await button(page, 'Filtrar').click();
      await button(page, 'Limpiar filtros').click();
      await expect(button(page, /^Fecha/)).toHaveAccessibleName(`Fecha ${tomorrow} may ${dayAfter} may`);

      const stay = (checkin: string, checkout: string) => [
        { value: 1 },
        [],
        { search: '', query: { ...oneRoom, checkin, checkout }, domain: [] },
      ];
      await events(page).toMatchObject([
        ...stay('2024-05-20', '2024-06-01'),
        ...stay('2024-05-21', '2024-05-22'),
        ...stay(`2024-05-${tomorrow}`, `2024-05-${dayAfter}`),
      ]);
    });
  });
}

test('changed rooms are sent when their dialog closes in any way, unchanged ones never', async ({ page }) => {
  await page.goto('/bench/filter/lodging');
  const rooms = button(page, /Personas/);
  await rooms.click();
  const dialog = page.locator('app-modal-room-persons');
  await dialog.locator('app-search-select ion-item').click();
  await page.getByRole('option', { name: '2 Habitaciones' }).click();
  await dialog.locator('ion-select').nth(3).click();
  await page.getByRole('radio', { name: '2 Adultos' }).click();
  await dialog.getByRole('button', { name: 'Cerrar' }).click();
  await expect(rooms).toHaveAccessibleName('Habitaciones 2 Personas 3');
  await rooms.click();
  await dialog.getByText('OK').click();
  await expect(dialog).toHaveCount(0);

  await button(page, 'Filtrar').click();
  await chooseInFilter(page, /^Tipo de habitación/, 'Suite');
  await events(page).toMatchObject([
    ...[{ value: 1 }, [], { query: { rooms_number: 2 } }],
    { value: 1 },
    [],
    {
      query: {
        rooms_number: 2,
        rooms_data: [
          { adults_1: 1, children_1: 0, babies_1: 0 },
          { adults_2: 2, children_2: 0, babies_2: 0 },
        ],
        txn_room_type: 'txn_room_type_suite',
        txn_room_type_data: 'txn_room_type_suite',
      },
    },
  ]);
});

test('shows the choices as chips while the filter is closed, and removes them by a tap', async ({ page }) => {
  await page.goto('/bench/filter/lodging');
  await button(page, 'Filtrar').click();
  await chooseInFilter(page, /^Categoría/, '3 Estrellas');
  await chooseInFilter(page, /^Agrupar/, 'Zona');
  // The last order replaces the first one, its opposite.
  await button(page, /^Ordenar/).click();
  for (const name of ['Nombre Z-A', 'Más visto', 'Nombre A-Z']) await page.getByRole('option', { name }).click();
  await expect(page.getByRole('option', { selected: true })).toHaveText(['Nombre A-Z', 'Más visto']);
  await button(page, 'Cerrar').click();
  await events(page).toMatchObject([
    ...[{ parameter: '-' }, [], { query: { service_category: 'txn_service_category_3_stars' } }],
    ...[{ parameter: 'zone_id' }, [], {}],
    ...[{ parameter: 'zone_id' }, [{ orderby: 'views DESC' }, { orderby: 'name' }], {}],
  ]);

  await button(page, 'Filtrar').click();
  const chips = page.locator('.chips > *');
  await expect(chips).toHaveText(['Categoría 3 Estrellas', 'Agrupar Zona', 'Ordenar Más visto,Nombre A-Z']);
  await button(page, 'Limpiar: Ordenar').click();
  await button(page, 'Limpiar: Categoría').click();
  await expect(chips).toHaveText(['Agrupar Zona']);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await chips.getByText('Zona').click();
  await page.getByRole('option', { name: 'Ninguno' }).click();
  await expect(chips).toHaveCount(0);

  const query = expect.not.objectContaining({ service_category: expect.anything() });
  await events(page, 9).toMatchObject([{ value: 2 }, [], {}, { value: 2 }, [], { query }, { value: 1 }, [], { query }]);
});

test('sends a typed name once, after the user has stopped typing', async ({ page }) => {
  await page.goto('/bench/filter/lodging');
  await button(page, 'Filtrar').click();
  const box = page.getByPlaceholder('Buscar');
  await expect(box).toBeInViewport();
  await stopClock(page);
  await box.fill('lost');
  await page.clock.runFor(300);
  await button(page, /^Limpiar$/).click();
  await page.clock.runFor(1200);
  await events(page).toEqual([]);

  for (const letter of 'hav') {
    await box.press(letter);
    await page.clock.runFor(600);
  }
  await events(page).toEqual([]);
  await page.clock.runFor(600);
  await events(page).toMatchObject([{}, [], { search: 'hav' }]);

  // Text that is cleared before the user stops typing is never sent.
  await box.fill('havana');
  await button(page, 'Limpiar filtros').click();
  await page.clock.runFor(1200);
  await expect(box).toHaveValue('');
  await events(page).toMatchObject([{}, [], { search: 'hav' }, {}, [], { search: '' }]);
});

test('filters packages when the origins cannot be read, and loads them again later', async ({ page, demo }) => {
  demo.faults.next('/package/select2_origin_package', { fail: 'page' });
  await page.clock.setFixedTime(new Date('2024-05-15T12:00:00Z'));
  await page.goto('/bench/filter/package');
  await button(page, /^Fecha/).click();
  await expect(button(page, 'martes, 14 mayo 2024')).toBeDisabled();
  await button(page, 'Cancelar').click();
  await pickDays(page, 'lunes, 20 mayo 2024');
  await button(page, 'Filtrar').click();
  await chooseInFilter(page, /^Estilo/, 'Lujo');
  await chooseInFilter(page, /^Motivación/, 'Religión');
  await expect(button(page, /^Zonas/)).toHaveAccessibleName(/Todos/);
  await button(page, 'Filtrar').click();
  await expect(page.locator('.chips > *')).toHaveText(['Motivación Religión', 'Estilo de Viaje Lujo']);

  const day = { ...oneRoom, checkin: '2024-05-20' };
  const style = { travel_style_package: 'txn_style_luxury' };
  await events(page).toEqual(
    [day, { ...day, ...style }, { ...day, ...style, motivation_package: 'txn_motivation_religion' }].map((query) => ({
      search: '',
      query,
      domain: [],
    })),
  );

  // Opening the selection list loads the origins again.
  await button(page, /^Zonas/).click();
  await expect(page.getByRole('option').first()).not.toHaveText('');
  await page.getByRole('group', { name: 'Zonas' }).getByRole('option').first().click();
  const [{ id }] = demo.db.model('travel.zone').searchRead([], ['id'], { limit: 1 });
  await events(page, 3).toMatchObject([{ query: { search_origin_package: `travel.zone:${id}` } }]);
});

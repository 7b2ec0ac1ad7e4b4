import { expect, stopClock, test } from './walk';

test.use({ app: 'dist/bench' });

test.beforeEach(({ page }) => page.goto('/bench/select'));

test('a long list is searched regardless of accents, and reports when it closes', async ({ page }) => {
  const field = page.locator('ion-item', { hasText: 'Town' });
  const rows = page.getByRole('option');
  const events = page.locator('output');

  // The chosen town is not among the loaded ones.
  await expect(field).toContainText('Villa de Arriba');
  await field.click();
  await page.getByPlaceholder('Buscar').fill('1234 pueb ');
  await expect(rows).toHaveText(['Pueblo 1234']);
  await page.getByPlaceholder('Buscar').fill('cancun');
  await expect(rows).toHaveText(['Cancún']);
  await rows.click();
  await expect(field).toContainText('Cancún');
  await expect(events).toHaveText('town=[0,"Cancún"] closed');

  await field.click();
  await expect(rows.nth(1)).toHaveText('Pueblo 1');
  await expect(async () => {
    await rows.last().scrollIntoViewIfNeeded();
    await expect(page.getByText('Pueblo 200', { exact: true })).toBeAttached({ timeout: 50 });
  }).toPass();
  await page.getByRole('option', { selected: true }).click();
  await field.click();
  await page.getByText('Limpiar').click();
  await expect(field).toContainText('Seleccionar');
  await expect(events).toHaveText('town=[0,"Cancún"] closed closed town=null closed');
});

test('a list shows from the first letter on that it will be searched', async ({ page }) => {
  const rows = page.getByRole('option');
  const progress = page.getByRole('progressbar');
  await page.locator('ion-item', { hasText: 'Town' }).click();
  await expect(rows.nth(1)).toHaveText('Pueblo 1');
  await stopClock(page);
  await page.getByPlaceholder('Buscar').fill('cancun');
  await page.clock.runFor(100);
  await expect(progress).toBeVisible();
  await page.clock.runFor(1000);
  await expect(rows).toHaveText(['Cancún']);
  await expect(progress).toHaveCount(0);
  await page.locator('ion-searchbar').getByRole('button', { name: 'Limpiar' }).click();
  await page.clock.runFor(100);
  await expect(progress).toBeVisible();
});

test('a double tap opens the list without choosing an entry', async ({ page }) => {
  const field = page.locator('ion-item', { hasText: 'Town' });
  // The second tap happens as soon as a row is under the finger.
  const secondTap = page.evaluate(async () => {
    const list = await new Promise<Element>((resolve) =>
      document.addEventListener('willPresent', ({ target }) => resolve(target as Element)),
    );
    while (!list.checkVisibility()) await new Promise(requestAnimationFrame);
    const { x, y } = list.querySelector('[role=option]')!.getBoundingClientRect();
    document.elementFromPoint(x + 30, y + 30)!.dispatchEvent(new MouseEvent('click', { bubbles: true }));
  });
  await field.dblclick();
  await secondTap;
  await page.getByRole('button', { name: 'Cerrar' }).click();
  await expect(page.locator('output')).toHaveText('closed');
  await expect(field).toContainText('Villa de Arriba');
});

test('the keyboard opens the list and chooses an entry; the field then has the focus', async ({ page }) => {
  const field = page.getByRole('button', { name: 'Zones' });
  await field.focus();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog', { name: 'Zones' })).toBeFocused();
  await page.getByPlaceholder('Buscar').focus();
  for (const key of ['ArrowDown', 'ArrowDown', 'ArrowDown', 'ArrowDown', 'ArrowUp']) await page.keyboard.press(key);
  await expect(page.getByRole('group', { name: 'Zone' }).getByRole('option', { name: 'Zone 3' })).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(field).toBeFocused();
  await expect(field).toHaveAccessibleName(/Zone 3/);
});

test('several choices apply only after OK, and keep chosen entries that are not loaded', async ({ page }) => {
  const field = page.locator('ion-item', { hasText: 'Tags' });
  const mountain = page.getByRole('option', { name: 'Mountain' });

  await field.click();
  await mountain.click();
  await page.getByRole('button', { name: 'Cerrar' }).click();
  await field.click();
  await expect(mountain).toHaveAttribute('aria-selected', 'false');
  await page.getByRole('option', { name: 'Beach' }).click();
  await mountain.click();
  await page.getByText('OK').click();
  await expect(field).toContainText('Mountain');
  await expect(page.locator('output')).toHaveText('tags=[77,[2,"Mountain"]]');
});

test('a list without a field is opened by its page, and keeps the order of the choices', async ({ page }) => {
  const opener = page.getByText('Order:');
  await opener.click();
  await page.getByText('More seen').click();
  await page.getByText('Name A-Z').click();
  await page.locator('ion-modal.show-modal ion-backdrop').click({ position: { x: 5, y: 5 } });
  await expect(opener).toHaveText('Order: More seen,Name A-Z');
  await expect(page.locator('output')).toHaveText('closed');
});

test('a list loads page by page until it is complete, and again for each search', async ({ page, demo }) => {
  const field = page.locator('ion-item', { hasText: 'Destiny' });
  const rows = page.getByRole('option');
  const search = page.getByPlaceholder('Buscar');
  const asked = () =>
    demo.requests.splice(0).map(({ params }) => [(params['domain'] as string[][])[0][2], params['offset']]);

  const destinations = demo.db.model('travel.destiny');
  destinations.unlink(destinations.search([['id', '>', 12]]));
  await field.click();
  await expect(rows).toHaveCount(12);
  expect(asked()).toEqual([
    ['', 0],
    ['', 5],
    ['', 10],
  ]);

  await search.fill('ca');
  await expect(rows.first()).toHaveText('Cartagena de Indias');
  const [first, ...more] = asked();
  expect(first).toEqual(['ca', 0]);
  expect(more.every(([text, offset]) => text === 'ca' && Number(offset) > 0)).toBe(true);

  // A failure shows an error instead of an empty list, and is not retried automatically.
  demo.faults.next({ model: 'travel.destiny' }, { fail: 'page', times: Infinity });
  await search.fill('cart');
  await expect(page.getByText('Error al cargar')).toBeVisible();
  expect(asked().length).toBe(1);
});

import { expect, test } from './walk';

test.use({ app: 'dist/bench' });

test.beforeEach(({ page }) => page.goto('/bench/travellers'));

test('the counters change the page at once and stop at 0, and only OK confirms them', async ({ page }) => {
  const less = page.getByRole('button', { name: 'Uno menos: Adultos' });
  const more = page.getByRole('button', { name: 'Uno más: Bebés' });

  await page.getByText('Persons:').click();
  await less.click();
  await more.click();
  await expect(less).toBeDisabled();
  await expect(page.getByText('Persons: 0 0 1')).toBeVisible();
  await page.locator('ion-popover ion-backdrop').click({ position: { x: 5, y: 800 } });
  await expect(page.locator('ion-popover')).toHaveCount(0);
  await expect(page.getByText('0 confirmed')).toBeVisible();

  await page.getByText('Second room:').click();
  await more.click();
  await page.getByText('OK').click();
  await expect(page.getByText('Second room: 1 0 1')).toBeVisible();
  await expect(page.getByText('Persons: 0 0 1')).toBeVisible();
  await expect(page.getByText('1 confirmed')).toBeVisible();
});

test('changing the number of rooms resets all rooms, and closing keeps the changes unconfirmed', async ({ page }) => {
  const opener = page.getByText('Rooms:');
  const dialog = page.locator('app-modal-room-persons');
  const choose = async (rooms: string) => {
    await dialog.locator('app-search-select ion-item').click();
    await page.getByRole('option', { name: rooms }).click();
    await expect(dialog.locator('app-search-select ion-item')).toContainText(rooms);
  };

  await opener.click();
  await expect(page.locator('pre')).toHaveText('[{"adults_1":1,"children_1":0,"babies_1":0}]');
  await choose('3 Rooms');
  await dialog.locator('ion-select').nth(4).click();
  await page.getByRole('radio', { name: '2 Niños' }).click();
  await expect(opener).toHaveText('Rooms: 3, 5');
  await dialog.getByText('OK').click();
  await expect(page.getByText('1 confirmed')).toBeVisible();

  await opener.click();
  await choose('2 Rooms');
  await dialog.getByRole('button', { name: 'Cerrar' }).click();
  await expect(dialog).toHaveCount(0);
  await expect(page.locator('pre')).toHaveText(
    '[{"adults_1":1,"children_1":0,"babies_1":0},{"adults_2":1,"children_2":0,"babies_2":0}]',
  );
  await expect(opener).toHaveText('Rooms: 2, 2');
  await expect(page.getByText('1 confirmed')).toBeVisible();
});

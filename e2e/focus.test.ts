import { expect, goBack, test } from './walk';

test('the focus goes to the title of a new page, and back to what was pressed', async ({ page }) => {
  await page.goto('/');
  const card = page.locator('app-home').getByRole('button', { name: 'Valladolid' });
  await card.click();
  await expect(page.getByRole('heading', { name: 'Valladolid', level: 1 })).toBeFocused();
  await goBack(page);
  await expect(card).toBeFocused();

  const menu = page.locator('app-home').getByRole('button', { name: 'Menú' });
  await menu.click();
  await page.getByRole('button', { name: 'Configuración' }).click();
  await expect(page.locator('app-config ion-title')).toBeFocused();
  await goBack(page);
  await expect(menu).toBeFocused();

  // A page that has given the focus to its field keeps it there.
  await page.getByRole('button', { name: '¿Adónde vas?' }).last().click();
  await expect(page.getByRole('searchbox')).toBeFocused();
});

import { devices, Page } from '@playwright/test';
import { playPhone } from './phone';
import { expect, test } from './walk';

test.use({ userAgent: devices['iPhone 14'].userAgent });

async function swipe(page: Page): Promise<void> {
  await page.mouse.move(5, 400);
  await page.mouse.down();
  await page.mouse.move(350, 400, { steps: 10 });
  await page.mouse.up();
}

test('a swipe from the left edge goes back, does nothing under a dialog, and opens the menu elsewhere', async ({
  page,
  demo,
}) => {
  await playPhone(page);
  await page.goto(demo.address);
  await page.getByText('Valladolid').first().click();
  await expect(page).toHaveURL(/destiny-view/);

  await swipe(page);
  await expect(page).toHaveURL(/home/);

  const menu = page.getByRole('navigation', { name: 'Menú' });
  const dialog = page.locator('ion-popover');
  await page.getByRole('tab', { name: 'Excursiones' }).click();
  await page.getByRole('button', { name: 'Personas 1' }).click();
  await expect(dialog).toBeVisible();
  await swipe(page);
  await page.keyboard.press('Escape');
  await expect(dialog).toHaveCount(0);
  await expect(menu).toBeHidden();
  await swipe(page);
  await expect(menu).toBeVisible();
});

test('a tab has an arrow beside the menu button as long as Back leads to another page than home', async ({ page }) => {
  const arrow = page.locator('app-excursion-list').getByLabel('Volver');
  await page.goto('/');
  for (const [tab, address] of [
    ['Excursiones', '/app/excursion/excursion'],
    ['Paquetes', '/app/package/package'],
    ['Excursiones', '/app/excursion/excursion'],
  ]) {
    await expect(arrow).toHaveCount(0);
    await page.getByRole('tab', { name: tab }).click();
    await expect(page).toHaveURL(address);
  }
  await expect(arrow).toBeVisible();
  await swipe(page);
  await expect(page).toHaveURL('/app/package/package');
});

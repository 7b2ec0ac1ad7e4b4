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

test('a swipe from the left edge leads back where the arrow does, and opens the menu where there is none', async ({
  page,
  demo,
}) => {
  await playPhone(page);
  await page.goto(demo.address);
  await page.getByText('Valladolid').first().click();
  await expect(page).toHaveURL(/destiny-view/);

  await swipe(page);
  await expect(page).toHaveURL(/home/);
  await expect(page.getByRole('navigation', { name: 'Menú' })).toBeHidden();
  await swipe(page);
  await expect(page.getByRole('navigation', { name: 'Menú' })).toBeVisible();
});

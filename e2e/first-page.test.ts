import { expect, test } from './walk';

test('a newcomer sees where to travel to', async ({ page }) => {
  await page.goto('/');
  await expect(page).toHaveURL(/\/app\/home$/);
  const pictures = page.locator('figure img');
  await expect(pictures).toHaveCount(5);
  await expect.poll(() => pictures.first().evaluate((img: HTMLImageElement) => img.naturalWidth)).toBeGreaterThan(0);
});

test('a server that is down is told in words, and asked again on a tap', async ({ page, demo }) => {
  demo.faults.next('/app/fav/destinies', { fail: 'connection' });
  await page.goto('/');
  await expect(page.getByRole('alert')).toHaveText('Error al cargar, verifique su conexión a Internet');
  await page.locator('app-home ion-button').click();
  await expect(page.locator('figure')).toHaveCount(5);
});

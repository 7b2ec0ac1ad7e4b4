import { pressBack } from './phone';
import { staySignedIn } from './stay-signed-in';
import { expect, followLink, test } from './walk';

test.use({ app: 'dist/bench' });
test.beforeEach(({ page }) => staySignedIn(page, 'gerente'));

for (const [address, request] of [
  ['/app/sales/leads', { model: 'crm.lead' }],
  ['/app/sales/lead-view/102', { model: 'crm.lead' }],
  ['/app/lodging/lodging', '/app/lodging'],
  ['/app/lodging/lodging-view/2', '/app/product/2'],
  ['/app/flight/flight', '/app/flights'],
] as const) {
  test(`Back closes ${address} while it loads`, async ({ page, demo }) => {
    await page.goto('/app/sales/clients');
    await expect(page.locator('app-record-card').first()).toBeVisible();
    await expect(page.locator('ion-loading')).toHaveCount(0);
    const late = demo.faults.next(request, { hold: true });
    await followLink(page, address);
    await expect(page.locator('ion-loading')).toHaveCount(1);
    await pressBack(page);
    await expect(page).toHaveURL('/app/sales/clients');
    await expect(page.locator('ion-loading')).toHaveCount(0);
    late.release();
  });
}

test('Back stops the opening of a page whose code is loading', async ({ page }) => {
  await page.goto('/app/sales/clients');
  await expect(page.locator('app-record-card').first()).toBeVisible();
  await expect(page.locator('ion-loading')).toHaveCount(0);
  let load!: () => void;
  const press = new Promise<void>((resolve) => (load = resolve));
  const asked = page.waitForRequest(/\.js$/);
  await page.route(/\.js$/, (route) => press.then(() => route.continue()));
  await page.locator('app-record-card').first().getByLabel('Abrir').click();
  await asked;
  await pressBack(page);
  load();
  await page.waitForLoadState('networkidle');
  await expect(page).toHaveURL('/app/sales/clients');
  await expect(page.locator('app-record-card').first()).toBeVisible();
});

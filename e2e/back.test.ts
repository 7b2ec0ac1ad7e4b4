import { Page } from '@playwright/test';
import { pressBack } from './phone';
import { staySignedIn } from './stay-signed-in';
import { expect, followLink, press, test } from './walk';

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

test('Back keeps a list whose filter has just been changed', async ({ page, demo }) => {
  await page.goto('/app/sales/leads');
  await press(page, /^Agrupar/);
  await page.getByRole('radio', { name: 'Equipo de ventas' }).click();
  const late = demo.faults.next({ model: 'crm.lead', method: 'read_group' }, { hold: true });
  await press(page, 'OK');
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await expect(page.locator('ion-loading')).toHaveCount(1);
  await pressBack(page);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  late.release();
  await expect(page.locator('button.group').first()).toBeVisible();
  await expect(page).toHaveURL('/app/sales/leads');
});

/** Presses Back while the code of the page that `open` leads to is loading. */
async function pressBackEarly(page: Page, open: () => Promise<void>): Promise<void> {
  let load!: () => void;
  const press = new Promise<void>((resolve) => (load = resolve));
  const asked = page.waitForRequest(/\.js$/);
  await page.route(/\.js$/, (route) => press.then(() => route.continue()));
  await open();
  await asked;
  await pressBack(page);
  load();
  await page.waitForLoadState('networkidle');
}

test('Back stops the opening of a chosen page, but not the way on after a change', async ({ page }) => {
  const cards = page.locator('app-record-card');
  await page.goto('/app/sales/leads');
  await expect(cards.first()).toBeVisible();
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await pressBackEarly(page, () => cards.first().getByLabel('Abrir').click());
  await expect(page).toHaveURL('/app/sales/leads');
  await expect(cards.first()).toBeVisible();

  await cards.first().getByLabel('Abrir').click();
  await pressBackEarly(page, async () => {
    await press(page, 'Convertir en oportunidad');
    await press(page, 'OK');
  });
  await expect(page).not.toHaveURL(/lead-view/);
});

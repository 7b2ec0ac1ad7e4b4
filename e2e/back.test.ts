import { Page } from '@playwright/test';
import { pressBack } from './phone';
import { staySignedIn } from './stay-signed-in';
import { arrive, closeAlert, expect, followLink, press, settle, test } from './walk';

test.use({ app: 'dist/bench' });
test.beforeEach(({ page }) => staySignedIn(page, 'gerente'));

for (const [address, request] of [
  ['/app/sales/leads', { model: 'crm.lead' }],
  ['/app/sales/lead-view/102', { model: 'crm.lead' }],
  ['/app/lodging/lodging', '/app/lodging'],
  ['/app/lodging/lodging-view/2', '/app/product/2'],
  ['/app/flight/flight', '/app/flights'],
  ['/app/chat/communication-messenger-add', { model: 'res.users', method: 'search_read' }],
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

for (const [address, request, state] of [
  ['/app/community/community', '/website/app/search/follow'],
  ['/app/contact-information', 'product.template', { data: { id: 1 } }],
] as const) {
  test(`a failure of ${address} does not cover the next page`, async ({ page, demo }) => {
    await page.goto('/app/sales/clients');
    await expect(page.locator('app-record-card').first()).toBeVisible();
    const match = request.startsWith('/') ? request : { model: request };
    const late = demo.faults.next(match, { hold: true, fail: 'page' });
    const asked = page.waitForRequest((sent) => `${sent.url()} ${sent.postData()}`.includes(request));
    await followLink(page, address, state);
    await asked;
    await expect(page).toHaveURL(address);
    await pressBack(page);
    await expect(page.locator('ion-tabs .ion-page')).toHaveCount(1);
    await arrive(page, late, request);
    await expect(page.locator('ion-alert')).toHaveCount(0);
  });
}

const overlay = (page: Page) => page.locator('ion-loading');

/** Closes the loading overlay of a slow page, as a user does who doesn't want to wait. */
async function closeOverlay(page: Page): Promise<void> {
  await overlay(page)
    .locator('ion-backdrop')
    .click({ position: { x: 5, y: 500 } });
  await expect(overlay(page)).toHaveCount(0);
}

const lodgings = '/app/lodging/lodging';
const leads = '/app/sales/leads';

for (const { what, address, request, choose } of [
  {
    what: 'a filter that was chosen before the first response',
    address: lodgings,
    request: '/app/lodging',
    choose: async (page: Page) => {
      await closeOverlay(page);
      await press(page, 'Filtrar');
      await press(page, /^Agrupar/);
      await page.getByRole('option', { name: 'Zona' }).click();
    },
  },
  {
    what: 'a grouping that is loaded again after a failure',
    address: leads,
    request: { model: 'crm.lead', method: 'read_group' },
    choose: async (page: Page) => {
      await press(page, /^Agrupar/);
      await page.getByRole('radio', { name: 'Equipo de ventas' }).click();
      await press(page, 'OK');
      await closeAlert(page, 'Error al cargar');
      await press(page, 'RECARGAR');
    },
  },
]) {
  test(`Back keeps a list with ${what}`, async ({ page, demo }) => {
    await page.goto('/app/sales/client-view/952');
    await expect(page.locator('app-record-rows').first()).toBeVisible();
    if (address === leads) demo.faults.next(request, { fail: 'page' });
    const late = demo.faults.next(request, { hold: true, times: Infinity });
    await followLink(page, address);
    await choose(page);
    await expect(overlay(page)).toHaveCount(1);
    await pressBack(page);
    await expect(overlay(page)).toHaveCount(0);
    await settle(page);
    await expect(page).toHaveURL(address);
    late.release();
  });
}

test('a form and the record below it close only their own loading overlay', async ({ page, demo }) => {
  const lead = { model: 'crm.lead', method: 'read' };
  const record = demo.faults.next(lead, { hold: true });
  await page.goto('/app/sales/lead-view/102');
  await closeOverlay(page);
  const form = demo.faults.next(lead, { hold: true });
  await followLink(page, '/app/sales/lead-edit/102');
  await expect(overlay(page)).toHaveCount(1);
  await arrive(page, record, lead.model);
  await expect(overlay(page)).toHaveCount(1);

  await closeOverlay(page);
  const again = demo.faults.next(lead, { hold: true });
  await pressBack(page);
  await expect(page).toHaveURL('/app/sales/lead-view/102');
  await expect(overlay(page)).toHaveCount(1);
  await arrive(page, form, lead.model);
  await expect(overlay(page)).toHaveCount(1);
  again.release();
  await expect(overlay(page)).toHaveCount(0);
});

/** Presses Back while the code of the page that `open` leads to is loading. */
async function pressBackEarly(page: Page, open: () => Promise<void>): Promise<void> {
  let load!: () => void;
  const isPressed = new Promise<void>((resolve) => (load = resolve));
  const asked = page.waitForRequest(/\.js$/);
  await page.route(/\.js$/, (route) => isPressed.then(() => route.continue()));
  await open();
  const file = (await asked).url();
  await pressBack(page);
  load();
  // Resolves when the file has run, after which the router goes on.
  await page.evaluate((file) => import(file), file);
  await settle(page);
}

test('Back stops the opening of a chosen page, but not the way on after a change', async ({ page }) => {
  const cards = page.locator('app-record-card');
  await page.goto('/app/sales/leads');
  await expect(cards.first()).toBeVisible();
  await expect(overlay(page)).toHaveCount(0);
  await pressBackEarly(page, () => cards.first().getByLabel('Abrir').click());
  await expect(page).toHaveURL('/app/sales/leads');
  await expect(cards.first()).toBeVisible();

  await cards.first().getByLabel('Abrir').click();
  await expect(page.getByRole('button', { name: 'Convertir en oportunidad' })).toBeEnabled();
  await pressBackEarly(page, async () => {
    await press(page, 'Convertir en oportunidad');
    await press(page, 'OK');
  });
  await expect(page).not.toHaveURL(/lead-view/);
});

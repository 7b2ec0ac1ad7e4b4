import { Page } from '@playwright/test';
import { staySignedIn } from './stay-signed-in';
import { expect, followLink, goBack, openPage, settle, test } from './walk';

const hour = 60 * 60 * 1000;

const setHidden = (page: Page, hidden: boolean) =>
  page.evaluate((hidden) => {
    Object.defineProperty(document, 'hidden', { value: hidden, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }, hidden);

/** Sets the page's clock forward. `inBackground` also hides the app meanwhile. */
async function passTime(page: Page, time: number, inBackground = true): Promise<void> {
  if (inBackground) await setHidden(page, true);
  await page.clock.setFixedTime((await page.evaluate(() => Date.now())) + time);
  if (inBackground) await setHidden(page, false);
}

test('after a night, the visible page loads again once the server responds and no dialog covers it', async ({
  page,
  context,
  demo,
}) => {
  const rename = (name: string) => demo.db.model('product.template').write([1], { name });
  rename('Hotel de ayer');
  await openPage(page, '/app/lodging/lodging-view/1');
  const title = page.locator('app-lodging-view h1');
  await expect(title).toHaveText('Hotel de ayer');
  await page.locator('.view-picture button').click();
  await expect(page.locator('ion-modal img')).toBeVisible();

  rename('Hotel de hoy');
  await passTime(page, hour / 2);
  await context.setOffline(true);
  const failure = page.waitForEvent('requestfailed', (request) => request.url().includes('version_info'));
  await passTime(page, 8 * hour);
  await failure;
  await settle(page);
  await expect(title).toHaveText('Hotel de ayer');
  await context.setOffline(false);
  await expect.poll(() => demo.asked('/web/webclient/version_info')).toHaveLength(1);
  await settle(page);
  expect(demo.asked('/app/product/1')).toHaveLength(1);
  await page.keyboard.press('Escape');
  await expect(title).toHaveText('Hotel de hoy');
  await expect(page.locator('ion-alert')).toHaveCount(0);

  // The pages below load again when the user returns to them.
  expect(demo.asked('/app/fav/destinies')).toHaveLength(1);
  await goBack(page);
  await expect.poll(() => demo.asked('/app/fav/destinies')).toHaveLength(2);
});

test('after a night, a page loads again only when the user has stopped typing', async ({ page, demo }) => {
  await staySignedIn(page, 'cliente');
  await openPage(page, '/app/contact-us');
  const field = page.locator('app-contact-us').getByLabel('Nombre').first();
  await field.tap();
  const company = { model: 'res.company', method: 'search_read' };
  demo.faults.next(company, { hold: true });
  const answer = page.waitForResponse(/version_info/);
  // A clock that has been set back meanwhile doesn't say how long the break was.
  await passTime(page, -8 * hour);
  await answer;
  await page.keyboard.type('Ana Robles', { delay: 50 });
  await expect(field).toHaveValue('Ana Robles');

  const reload = page.waitForRequest((request) => !!request.postData()?.includes(company.model));
  await page.getByRole('heading', { name: 'Contáctenos' }).last().tap();
  await reload;
});

test('what failed to load in the background loads again after the return, but only once', async ({ page, demo }) => {
  await page.clock.install();
  await staySignedIn(page, 'gerente');
  await openPage(page, '/app/sales');
  await expect(page.getByRole('heading', { name: 'Ventas' })).toBeVisible();
  const reading = { model: 'sale.order', method: 'read' };
  const reads = () => demo.asked(reading);
  const lost = demo.faults.next(reading, { fail: 'connection', hold: true });
  demo.faults.next(reading, { fail: 'connection' });
  await followLink(page, '/app/sales/quotation-view/2');
  await expect.poll(reads).toHaveLength(1);
  await setHidden(page, true);
  lost.release();
  const error = page.locator('ion-alert', { hasText: 'Error al cargar' });
  await expect(error).toBeVisible();
  await setHidden(page, false);
  await expect.poll(reads).toHaveLength(2);
  await expect(error).toHaveCount(1);

  await setHidden(page, true);
  await setHidden(page, false);
  await page.clock.runFor(3000);
  await settle(page);
  expect(reads()).toHaveLength(2);
  await error.getByRole('button').click();
  await page.getByRole('button', { name: 'RECARGAR' }).click();
  await expect(page.locator('app-quotation-view h1')).toHaveText('S00002');

  // The message about a failed change stays until the user has read it.
  const confirmation = { method: 'action_confirm' };
  const confirming = demo.faults.next(confirmation, { fail: 'connection', hold: true });
  await page.getByRole('button', { name: 'Confirmar Venta' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect.poll(() => demo.asked(confirmation)).toHaveLength(1);
  await setHidden(page, true);
  confirming.release();
  await expect(error).toBeVisible();
  await setHidden(page, false);
  await expect(page.locator('app-quotation-view h1')).toHaveText('S00002');
  await settle(page);
  await expect(error).toBeVisible();
});

test('after a week, a list still shows the user’s likes, and the session is checked once an hour', async ({
  page,
  demo,
}) => {
  const hotels = demo.db.model('product.template');
  hotels.write(hotels.search([['service_type', '=', 'lodging']]), { likes: 1, iam_like: [6] });
  await staySignedIn(page, 'cliente');
  await page.goto('/');
  await expect(page.locator('app-lodging-slide-list article').first()).toBeVisible();
  // The menu requests its data after those of the home page, the unread messages last.
  await expect(page.locator('ion-menu')).toContainText('Ana Robles');
  await expect(page.locator('ion-tab-button ion-badge')).toBeVisible();
  // The bus stays silent, so that no other request renews the session.
  demo.faults.next({ model: 'mail.channel.partner' }, { fail: 'connection', times: Infinity });
  demo.sessions.end();
  await passTime(page, 7 * 24 * hour, false);
  await page.getByRole('tab', { name: 'Hoteles' }).click();
  const like = page
    .locator('app-lodging-list')
    .getByRole('button', { name: /^Me gusta/ })
    .first();
  await expect(like).toHaveAttribute('aria-pressed', 'true');
  await like.click();
  await expect(like).toHaveAttribute('aria-pressed', 'false');

  await followLink(page, '/app/package/package');
  await expect(page.locator('app-package-list app-offer-card').first()).toBeVisible();
  const asked = demo.requests.filter(({ params }) => String(params['args']) === '6,display_name');
  // The first request finds that the session has ended, and is repeated after the login.
  expect(asked).toHaveLength(2);
});

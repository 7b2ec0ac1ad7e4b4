import { Page } from '@playwright/test';
import type { Services } from './bench/main';
import { expect, followLink, test } from './walk';

declare const services: Services;

test.use({ app: 'dist/bench' });

/** Each select is a button that is named after its label and its value. */
const row = (page: Page, name: string) => page.getByRole('button', { name });

async function choose(page: Page, name: string, option: string): Promise<void> {
  // The currencies may still be loading, and a disabled field ignores the key.
  await expect(row(page, name)).toBeEnabled();
  await row(page, name).press('Enter');
  await page.getByRole('radio', { name: option }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
}

test('a customer chooses language, currency and theme', async ({ page, demo }) => {
  const sent = (match: RegExp) => demo.requests.filter(({ route }) => match.test(route)).map(({ route }) => route);
  const langOfNextCall = async () => {
    await page.evaluate(() => services.odoo.call('res.users', 'read', [[1], ['name']]));
    return demo.requests.at(-1)?.params;
  };

  const logIn = () =>
    page.evaluate(async () => {
      await services.users.login(services.localConfig.getServer(), 'cliente', 'cliente', '');
      services.localConfig.setPass('cliente');
    });

  await page.goto('/config');
  await expect(row(page, 'Moneda, Tarifa pública (USD)')).toBeVisible();
  await logIn();
  await expect.poll(() => sent(/^\/website\/lang/)).toEqual(['/website/lang/es_ES']);

  // A language that could not be sent is kept, and sent after the next login.
  demo.faults.next({ model: 'res.users', method: 'write' }, { fail: 'connection' });
  await choose(page, 'Idioma', 'English');
  await expect(row(page, 'Theme, Light')).toBeVisible();
  await expect.poll(() => sent(/^\/website\/lang/)).toEqual(['/website/lang/es_ES', '/website/lang/en_US']);
  await logIn();
  await expect(page.locator('html')).toHaveAttribute('lang', 'en');
  await expect.poll(langOfNextCall).toMatchObject({ kwargs: { context: { lang: 'en_US' } } });

  // The response to the first change arrives after that to the second.
  const late = demo.faults.next({ model: 'res.users', method: 'write' }, { hold: true });
  await choose(page, 'Language', 'Español');
  await choose(page, 'Idioma', 'English');
  late.release();
  await expect.poll(() => sent(/^\/website\/lang/)).toHaveLength(5);
  expect(await langOfNextCall()).toMatchObject({ kwargs: { context: { lang: 'en_US' } } });

  demo.faults.next(/change_pricelist/, { fail: 'page' });
  await choose(page, 'Currency', 'Tarifa Europa (EUR)');
  await expect(row(page, 'Currency, Tarifa pública (USD)')).toBeVisible();
  await choose(page, 'Currency', 'Tarifa Europa (EUR)');
  await choose(page, 'Theme', 'Dark');
  await expect(page.locator('body')).toHaveClass(/dark/);
  await expect.poll(() => sent(/change_pricelist/)).toHaveLength(2);
  await page.reload();
  await expect(page.locator('body')).toHaveClass(/dark/);
  await expect(row(page, 'Theme, Dark')).toBeVisible();
  await expect(row(page, 'Currency, Europe (EUR)')).toBeVisible();
});

test('a guest chooses the language, also of the terms, when currencies cannot be read', async ({ page, demo }) => {
  demo.faults.next('/app/shop/available_pricelist', { fail: 'page' });
  await page.goto('/term');
  await expect(page.getByRole('heading', { name: 'Privacidad de la información' })).toBeAttached();

  await page.goto('/config');
  await choose(page, 'Idioma', 'English');
  await expect(row(page, 'Currency, Select')).toBeDisabled();
  await page.evaluate(() => services.odoo.callPublic('travel.zone', 'name_search', []));
  expect(demo.requests.at(-1)?.params).toMatchObject({ kwargs: { context: { lang: 'en_US' } } });

  await page.goto('/term');
  await expect(page.getByRole('heading', { name: 'Privacy of information' })).toBeAttached();
});

test('the home page loads again once the server has switched to another price list or language', async ({
  page,
  demo,
}) => {
  const first = page.locator('app-package-slide-list article').first();
  const openHome = () => page.getByRole('tab').first().click();
  const setPrice = (website_price: number) =>
    demo.db.model('product.template').write(demo.db.model('product.template').search([]), { website_price });
  setPrice(100);
  await page.goto('/app/home');
  await expect(first).toContainText('$100.00');

  for (const [price, route, field, option] of [
    [90, /change_pricelist/, 'Moneda', 'Tarifa Europa (EUR)'],
    [80, /website.lang/, 'Idioma', 'English'],
  ] as const) {
    await followLink(page, '/app/config');
    const answer = demo.faults.next(route, { hold: true });
    await choose(page, field, option);
    await openHome();
    await expect(page).toHaveURL('/app/home');
    setPrice(price);
    answer.release();
    await expect(first).toContainText(`$${price}.00`);
  }
});

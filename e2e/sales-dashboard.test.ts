import { Page } from '@playwright/test';
import type { Services } from './bench/main';
import { staySignedIn } from './stay-signed-in';
import { expect, test } from './walk';

declare const services: Services;

// Unlike the app, the bench build can open any page by its URL.
test.use({ app: 'dist/bench' });

/** Logs in, and opens the sales area with a Back button, as other pages do. */
const enterAs = (page: Page, login: string) =>
  page.evaluate(async (login) => {
    await services.users.login(services.localConfig.getServer(), login, login, '1.0.0');
    await services.users['navController'].navigateForward('/app/sales', { state: { backbtn: true } });
  }, login);

test('the sales area links to its lists, and to payments only for accountants', async ({ page, demo }) => {
  const dashboard = page.locator('app-sales-dashboard');
  const cards = dashboard.locator('ion-content').getByRole('button');
  const lists = ['Iniciativas', 'Oportunidades', 'Presupuestos', 'Facturas de Cliente'];

  await page.goto('/app/sales');
  await expect(page).toHaveURL('/login');

  // The phone has a stored password, but the login at startup fails.
  await staySignedIn(page, 'gerente');
  demo.faults.next(/authenticate$/, { fail: 'connection' });
  await page.goto('/app/sales');
  await expect(page).toHaveURL('/app/sales/dashboard');
  await page.getByRole('alertdialog', { name: 'Error' }).getByRole('button', { name: 'OK' }).click();
  await expect(cards).toHaveText([...lists, 'Clientes']);
  await expect(dashboard.getByRole('button', { name: 'Menú' })).toBeVisible();
  await cards.getByText('Clientes').click();
  await expect(page).toHaveURL('/app/sales/clients');

  await enterAs(page, 'gerente');
  await expect(cards).toHaveText([...lists, 'Pagos de Ventas', 'Clientes']);
  await expect(dashboard.getByRole('button', { name: 'Volver' })).toBeVisible();
  await expect(dashboard.getByRole('button', { name: 'Menú' })).toHaveCount(0);

  // Another user logs in while the loading overlay of the page is open.
  const { release } = demo.faults.next('/web/dataset/search_read', { hold: true });
  await cards.getByText('Pagos de Ventas').click();
  await expect(page).toHaveURL('/app/sales/payments');
  await expect(page.getByRole('dialog', { name: 'Cargando' })).toBeVisible();
  await enterAs(page, 'cliente');
  release();
  await expect(cards).toHaveText([...lists, 'Clientes']);
});

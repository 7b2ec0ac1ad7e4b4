import { Page } from '@playwright/test';
import { pressBack } from './phone';
import { staySignedIn } from './stay-signed-in';
import { expect, goBack, press, test } from './walk';

test.use({ app: 'dist/bench', timezoneId: 'America/Guayaquil' });
test.beforeEach(({ page }) => staySignedIn(page, 'gerente'));

const openTab = (page: Page, name: string) =>
  page.locator('ion-segment-button').filter({ hasText: name, visible: true }).click();

async function agree(page: Page, name: string): Promise<void> {
  await press(page, name);
  await press(page, 'OK');
  await expect(page.locator('ion-alert, ion-loading')).toHaveCount(0);
}

/** In cents, to add them up without rounding errors. */
async function amountsOf(page: Page, selector: string): Promise<number[]> {
  const texts = await page.locator(selector).filter({ visible: true }).allTextContents();
  return texts.map((text) => Math.round(Number(text.replace(/[$,]/g, '')) * 100));
}

/** Returns the total of the visible document, and checks that its amounts add up to it. */
async function getTotal(page: Page): Promise<number> {
  await openTab(page, 'Productos');
  await expect(page.locator('app-order-line-card').filter({ visible: true }).first()).toBeVisible();
  const amounts = await amountsOf(page, 'ion-footer dd');
  const total = amounts.pop()!;
  expect(total).toBeGreaterThan(0);
  expect(amounts.reduce((sum, amount) => sum + amount, 0)).toBe(total);
  await openTab(page, 'Información');
  return total;
}

test('a lead becomes an order with purchases and a paid invoice', async ({ page, demo }) => {
  await page.goto('/app/sales/lead-view/101');
  const name = await page.locator('app-lead-view h1').innerText();
  await agree(page, 'Convertir en oportunidad');
  await page.locator('app-opportunity-list app-record-card').filter({ hasText: name }).first().click();
  await agree(page, 'Nuevo Presupuesto');

  await press(page, 'Agregar');
  const editor = page.locator('app-product-edit');
  await editor.locator('ion-item', { hasText: 'Producto' }).first().click();
  await page.getByRole('option', { name: 'Hotel Brisa Clara (Habitación estándar)' }).click();
  await press(page, 'OK');
  await expect(editor.getByLabel('SubTotal').first()).not.toHaveValue('0');
  await editor.getByRole('button', { name: 'GUARDAR' }).click();
  await expect(editor).toHaveCount(0);
  await page.locator('app-quotation-edit').getByRole('button', { name: 'GUARDAR' }).click();

  await press(page, /^Presupuestos\s*1$/);
  await page.locator('app-quotation-list app-record-card').click();
  const total = await getTotal(page);
  await agree(page, 'Confirmar Venta');
  await agree(page, 'Generar compra');
  await expect(page.getByRole('button', { name: /^Compras\s*1$/ })).toBeEnabled();
  await agree(page, 'Crear Factura');
  await press(page, /^Facturas\s*1$/);

  await page.locator('app-invoice-list app-record-card').click();
  expect(await getTotal(page)).toBe(total);
  await agree(page, 'Validar');
  await press(page, 'Registrar Pago');
  await press(page, 'OK');
  const payment = page.locator('app-payment-edit');
  await expect(payment.getByLabel('A pagar')).toHaveValue(String(total / 100));
  // Back doesn't close the invoice while its payment is being saved.
  const late = demo.faults.next({ model: 'account.payment', method: 'create' }, { hold: true });
  await payment.getByRole('button', { name: 'GUARDAR' }).click();
  await expect(page.locator('ion-loading')).toBeVisible();
  await pressBack(page);
  await expect(page).toHaveURL(/invoice-view/);
  late.release();
  await expect(page.locator('app-invoice-view .state_paid')).toBeVisible();
  await goBack(page);
  await expect(page.locator('app-invoice-list ion-footer dd').last()).toHaveText('$0.00');
});

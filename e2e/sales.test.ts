import { Page } from '@playwright/test';
import { OdooFault } from '../demo/server/types';
import { pressBack } from './phone';
import { staySignedIn } from './stay-signed-in';
import { closeAlert, expect, followLink, goBack, press, scrollToEnd, signIn, test } from './walk';

test.use({ app: 'dist/bench', timezoneId: 'America/Guayaquil' });
test.beforeEach(({ page }) => staySignedIn(page, 'gerente'));

const quotations = (page: Page) => page.locator('app-quotation-list');
const quotation = (page: Page) => page.locator('app-quotation-view');
const order = (page: Page) => page.locator('app-order-view');

const money = (amount: number) => amount.toLocaleString('en-US', { style: 'currency', currency: 'USD' });
const amountOf = (text: string) => Number(text.replace(/[$,]/g, ''));

test('quotations of the user’s agencies have the same total in every grouping', async ({ page, demo }) => {
  const domain = [
    ['state', 'in', ['draft', 'sent', 'cancel']],
    ['agency_id.agency_user_ids', 'in', 7],
  ];
  const own = demo.db.model('sale.order').searchRead(domain, ['amount_total']);
  const total = money(own.reduce((sum, { amount_total }) => sum + Number(amount_total), 0));
  demo.db.model('sale.order').write([1], { date_order: '2030-05-03 02:35:20' });

  await page.goto('/app/sales/quotations');
  await expect(quotations(page).locator('list-toolbar > p')).toHaveText('1 - 15 / 48');
  await expect(quotations(page).locator('ion-footer dd')).toHaveText(total);
  await expect(quotations(page).locator('app-record-card').first()).toHaveText(
    /S00001\s*Presupuesto.*02\/05\/2030 21:35:20/,
  );
  expect(demo.asked({ model: 'sale.order' })).toMatchObject([
    { domain, sort: 'date_order DESC,id DESC', offset: 0, limit: 15 },
    { method: 'search', args: [domain], kwargs: { order: 'date_order DESC,id DESC', limit: 48 } },
    { method: 'read_group', args: [domain], kwargs: { fields: ['amount_total'], groupby: [] } },
  ]);

  await press(page, /^Agrupar/);
  await page.getByRole('radio', { name: 'Estado', exact: true }).click();
  await press(page, 'OK');
  const groups = quotations(page).locator('button.group');
  await expect(groups).toHaveText([/^\s*Cancelado \(8\)/, /^\s*Presupuesto \(29\)/, /^\s*Presupuesto Enviado \(11\)/]);
  await expect(quotations(page).locator('ion-footer dd')).toHaveText(total);
  await groups.nth(1).click();
  await quotations(page).locator('app-record-card').nth(2).click();
  await expect(quotation(page)).toContainText('3/29');
});

test('a quotation is confirmed and invoiced, and its lines add up to its total', async ({ page, demo }) => {
  demo.db.model('sale.order').write([4], { state: 'sent', note: 'Eva Castellanos, XDB4021\n\nSin gluten' });
  await page.goto('/app/sales/quotations');
  await expect(quotations(page).locator('app-record-card').first()).toBeVisible();
  await followLink(page, '/app/sales/quotation-view/4');
  const names = demo.faults.next({ model: 'account.tax' }, { hold: true });
  await quotation(page).locator('ion-segment-button', { hasText: 'Productos' }).click();
  const lines = quotation(page).locator('app-order-line-card');
  await expect(lines).toHaveText([/Impuestos\s*…/, /Impuestos\s*…/]);
  names.release();
  await expect(lines).toHaveText([/Impuestos\s*IVA/, /Impuestos\s*IVA/]);
  const subtotals = await lines.locator('dl > div', { hasText: 'SubTotal' }).locator('dd').allTextContents();
  const amounts = (await quotation(page).locator('ion-footer dd').allTextContents()).map(amountOf);
  const cents = (values: number[]) => Math.round(values.reduce((sum, value) => sum + value, 0) * 100);
  expect(cents(subtotals.map(amountOf))).toBe(cents([amounts[0]]));
  expect(cents(amounts.slice(0, -1))).toBe(cents([amounts.at(-1)!]));

  await quotation(page).locator('ion-segment-button', { hasText: 'Reservaciones' }).click();
  await expect(quotation(page)).toContainText('No hay elementos');
  await quotation(page).locator('ion-segment-button', { hasText: 'Información' }).click();
  await expect(quotation(page)).toContainText('Fecha de pedido');
  await expect(quotation(page)).toContainText(/Notas\s*Eva Castellanos, XDB4021\s*Sin gluten/);
  // If the reload fails, the old record is hidden: with it, the action would seem to have done nothing.
  demo.faults.next({ model: 'sale.order', method: 'read' }, { fail: 'wi-fi', times: 2 });
  await press(page, 'Confirmar Venta');
  await press(page, 'OK');
  await closeAlert(page, 'Error al cargar');
  const buttons = quotation(page).locator('app-view-toolbar button');
  await expect(buttons).toHaveCount(0);
  await press(page, 'RECARGAR');
  await expect(quotation(page).locator('.state_sale')).toHaveText('Pedido de Venta');
  await expect(quotation(page)).toContainText(/Fecha de Confirmación\s*28\/12\/2026/);
  await expect(buttons).toHaveText(['Crear Factura', 'Generar compra', 'Bloquear', 'CANCELAR']);
  // Without a response the action may have run, so the buttons are hidden until a reload.
  demo.faults.next({ model: 'purchase.wizard' }, { fail: 'connection' });
  await press(page, 'Generar compra');
  await press(page, 'OK');
  await closeAlert(page, 'Error al cargar');
  await expect(buttons).toHaveCount(0);
  await press(page, 'RECARGAR');
  // Reopening the page while the action is running does not allow a second order.
  const late = demo.faults.next({ model: 'purchase.wizard', method: 'create' }, { hold: true });
  await press(page, 'Generar compra');
  await press(page, 'OK');
  await expect(page.locator('ion-loading')).toBeVisible();
  await pressBack(page);
  await goBack(page);
  await expect(quotation(page)).toHaveCount(0);
  await followLink(page, '/app/sales/quotation-view/4');
  await expect(page.getByRole('button', { name: 'Generar compra' })).toBeDisabled();
  late.release();
  await expect(buttons).toHaveText(['Crear Factura', 'Bloquear', 'CANCELAR']);
  await expect(buttons.first()).toBeEnabled();

  await page.goto('/app/sales/order-view/4');
  const invoicing = demo.faults.next({ method: 'create_invoices' }, { hold: true });
  await press(page, 'Crear Factura');
  await press(page, 'OK');
  await expect(page.locator('ion-loading')).toBeVisible();
  // Back only closes the loading overlay.
  await pressBack(page);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  invoicing.release();
  await expect(page).toHaveURL('/app/sales/invoices;of=sale.order,4');
  expect(await page.evaluate(() => history.state)).toMatchObject({ dataid: 4, datamodel: 'sale.order' });
  const context = { active_model: 'sale.order', active_id: 4, active_ids: [4] };
  expect(demo.asked({ model: 'sale.advance.payment.inv' })).toMatchObject([
    { method: 'create', args: [{ advance_payment_method: 'all' }], kwargs: { context } },
    { method: 'search_read', args: [[['id', 'in', [1]]], expect.any(Array)] },
    {
      method: 'create_invoices',
      context_id: 7,
      args: [[1], { params: { id: 4, model: 'data.order', _push_me: false }, ...context }],
    },
  ]);
  demo.faults.next({ model: 'sale.order', method: 'read' }, { fail: 'wi-fi' });
  await goBack(page);
  await closeAlert(page, 'Error al cargar');
  await press(page, 'RECARGAR');
  await expect(order(page).getByRole('button', { name: /^Facturas\s*1/ })).toBeEnabled();
});

test('a sale can be confirmed after its user had to sign in again', async ({ page, demo }) => {
  const confirm = page.getByRole('button', { name: 'Confirmar Venta' });
  await page.goto('/app/sales/quotation-view/1');
  await expect(confirm).toBeVisible();
  // Only this request: after the real end of a session, another one could open the login page before the tap on "OK".
  demo.faults.next({ method: 'action_confirm' }, { fail: new OdooFault('', 'session_expired') });
  demo.faults.next('/web/session/app/authenticate', { answer: { uid: false } });
  await confirm.click();
  await press(page, 'OK');
  await signIn(page, 'gerente');
  await expect(page.locator('app-home')).toBeVisible();
  await followLink(page, '/app/sales/quotation-view/1');
  await confirm.click();
  await press(page, 'OK');
  await expect(quotation(page).locator('.state_sale')).toBeVisible();
});

test('a sale with tickets says that their seats are not reserved yet', async ({ page, demo }) => {
  const [line] = demo.db.model('sale.order.line').search([['order_id', '=', 1]]);
  demo.db.model('sale.order.line').write([line], { event_id: 1 });
  await page.goto('/app/sales/quotation-view/1');
  await press(page, 'Confirmar Venta');
  await press(page, 'OK');
  await closeAlert(page, 'sus plazas aún no están reservadas');
  await expect(quotation(page).locator('.state_sale')).toBeVisible();
});

test('the log of a record shows local times, rounded amounts, emptied values, and unchanged ones only once', async ({
  page,
}) => {
  const changes = page.locator('base-mail-message-list li');
  await page.goto('/app/sales/order-view/49');
  await page.locator('ion-segment-button', { hasText: 'Mensajes' }).click();
  await expect(changes).toHaveText([
    'Estado: Presupuesto → Pedido de venta',
    'Total: 483.84',
    'Comercial: Carmen Ibarra → --',
    'Supervisor: --',
  ]);
  await page.goto('/app/sales/meeting-view/1');
  await page.locator('ion-segment-button', { hasText: 'Mensajes' }).click();
  await expect(changes).toHaveText(['Lugar: Oficina → Videollamada', /Inicio:\s+\S+ 10:00:00 → \S+ 11:00:00/]);
});

test('all tabs and the last line are fully visible on a small phone with large text', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await page.goto('/app/sales/orders');
  // The fonts of most servers are wider than those of phones.
  await page.addStyleTag({ content: 'html { font-size: 130% } ion-segment-button { letter-spacing: -2px }' });
  await followLink(page, '/app/sales/order-view/50', { itemsPages: [50, 4] });
  await expect(order(page).locator('ion-segment-button', { hasText: 'Mensajes' })).toBeInViewport({ ratio: 0.99 });
  await order(page).locator('ion-segment-button', { hasText: 'Productos' }).click();
  const lines = order(page).locator('app-order-line-card');
  await expect(lines).toHaveCount(2);
  await scrollToEnd(order(page));
  await expect(lines.last()).toBeInViewport({ ratio: 1 });
});

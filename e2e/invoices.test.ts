import { Page } from '@playwright/test';
import { OdooFault } from '../demo/server/types';
import { staySignedIn } from './stay-signed-in';
import { chooseInAlert, closeAlert, expect, followLink, goBack, press, test } from './walk';

test.use({ app: 'dist/bench', timezoneId: 'America/Guayaquil' });
test.beforeEach(({ page }) => staySignedIn(page, 'gerente'));

const list = (page: Page) => page.locator('app-invoice-list').last();
const cards = (page: Page) => list(page).locator('app-record-card');
const groups = (page: Page) => list(page).locator('button.group');
const footer = (page: Page) => list(page).locator('ion-footer dd');
const view = (page: Page) => page.locator('app-invoice-view');
const buttons = (page: Page) => view(page).locator('app-view-toolbar button');
const lines = (page: Page) => view(page).locator('app-order-line-card');
const openTab = (page: Page, name: string) => view(page).locator('ion-segment-button', { hasText: name }).click();

const call = (method: string) => ({ model: 'account.invoice', method });
const money = (amount: number) => amount.toLocaleString('en-US', { style: 'currency', currency: 'USD' });
const amountsOf = (texts: string[]) => texts.map((text) => Math.round(Number(text.replace(/[$,]/g, '')) * 100));
const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0);

async function agree(page: Page, name: string): Promise<void> {
  await press(page, name);
  await expect(page.getByRole('alertdialog')).toContainText(`${name}?`);
  await press(page, 'OK');
}

test('the list totals the invoices of the user’s agencies, with refunds as negative', async ({ page, demo }) => {
  const domain = [
    ['type', 'in', ['out_invoice', 'out_refund']],
    ['agency_id.agency_user_ids', 'in', 7],
  ];
  const invoices = demo.db.model('account.invoice');
  const own = invoices.searchRead(domain, ['amount_total_signed', 'residual_signed']);
  const total = (field: string) => money(own.reduce((sum, invoice) => sum + Number(invoice[field]), 0));
  const totals = [total('amount_total_signed').slice(1), total('residual_signed')];
  invoices.write([own[0].id], { date_invoice: '2030-03-05' });

  await page.goto('/app/sales/invoices');
  await expect(list(page)).toContainText(`1 - 15 / ${own.length}`);
  await expect(footer(page)).toHaveText(totals);
  await expect(cards(page).first()).toContainText('05/03/30');
  expect(demo.asked(call('search_read'))).toMatchObject([
    { domain, sort: 'date_invoice DESC,id DESC', offset: 0, limit: 15 },
  ]);

  await chooseInAlert(page, 'Agrupar', 'Estado');
  await expect(groups(page)).toHaveText([/Cancelada/, /Borrador/, /Abierto/, /Pagado/, /Proforma/]);
  await expect(footer(page)).toHaveText(totals);
  await chooseInAlert(page, 'Filtrar por', 'Devoluciones');
  await expect(groups(page)).toHaveText([/Abierto \(\d\)\s*-[\d.]+\s*-\$/, /Pagado \(\d\)\s*-/]);
  expect(demo.asked(call('read_group')).at(-1)!['kwargs']).toMatchObject({
    domain: [...domain, '&', ['state', 'in', ['open', 'paid']], ['type', 'in', ['out_refund', 'in_refund']]],
    fields: ['state', 'amount_total_signed', 'residual_signed'],
    orderby: false,
  });
});

test('an order opens the list of its invoices, with a reload if the server refuses', async ({ page, demo }) => {
  const refused = new OdooFault('El pedido está bloqueado.');
  demo.faults.next({ model: 'sale.order', method: 'action_view_invoice' }, { fail: refused, times: 2 });
  await page.goto('/app/sales/order-view/48');
  await agree(page, 'Crear Factura');
  await closeAlert(page, 'El pedido está bloqueado.');
  await press(page, 'RECARGAR');
  await closeAlert(page, 'El pedido está bloqueado.');
  await expect(cards(page)).toHaveCount(0);
  expect(demo.asked(call('search_read'))).toEqual([]);
  await press(page, 'RECARGAR');
  const [{ amount_total }] = demo.db.model('sale.order').read([48], ['amount_total']);
  await expect(cards(page)).toContainText([money(Number(amount_total))]);
  await chooseInAlert(page, 'Agrupar', 'Estado');
  await expect(groups(page)).toHaveText([/^\s*Borrador \(1\)/]);
  expect(demo.asked({ model: 'sale.order', method: 'action_view_invoice' })).toHaveLength(3);
  await groups(page).click();
  await cards(page).click();

  await openTab(page, 'Productos');
  await expect(lines(page).last()).toContainText('Comisión de servicio');
  const subtotals = await lines(page).locator('dl > div', { hasText: 'SubTotal' }).locator('dd').allTextContents();
  const [untaxed, tax, fee, total] = amountsOf(await view(page).locator('dl').last().locator('dd').allTextContents());
  expect([sum(amountsOf(subtotals)), total]).toEqual([untaxed + fee, untaxed + tax + fee]);
  expect(total).toBe(Math.round(Number(amount_total) * 100));
});

test('a list opened from a purchase or a client shows only their invoices', async ({ page, demo }) => {
  const [first, second] = demo.db.model('account.invoice').search([['type', '=', 'in_invoice']]);
  const document = { dataid: 3, datamodel: 'purchase.order' };
  const count = demo.db.model('account.invoice').count([['type', 'in', ['in_invoice', 'in_refund']]]);
  await page.goto('/app/purchases/invoices');
  await expect(list(page)).toContainText(`1 - 15 / ${count}`);
  expect(demo.asked(call('search_read'))[0]['context']).toMatchObject({
    default_type: 'in_invoice',
    type: 'in_invoice',
    journal_type: 'purchase',
    bin_size: true,
  });
  const client = [['id', '=', second]];
  for (const [of, state, answer, count] of [
    ['purchase.order,3', document, { domain: `[('id', 'in', [${first}, ${second}]), ('type', '=', 'in_invoice')]` }, 2],
    ['res.partner,981', { client }, undefined, 1],
    ['purchase.order,4', document, { res_id: first }, 1],
  ] as const) {
    if (answer) demo.faults.next({ model: 'purchase.order' }, { answer });
    await followLink(page, `/app/purchases/invoices;of=${of}`, state);
    await expect(list(page)).toContainText(`1 - ${count} / ${count}`);
  }
});

test('an invoice can be validated, and opens its reservations', async ({ page, demo }) => {
  const invoices = demo.db.model('account.invoice');
  const [id] = invoices.search([
    ['state', '=', 'draft'],
    ['type', '=', 'out_invoice'],
  ]);
  invoices.write([id], {
    origin: 'S00058',
    date_invoice: '2021-03-05',
    invoice_line_ids: [[0, false, { name: 'Incluye el desayuno' }]],
  });
  demo.faults.next({ model: 'account.invoice.line' }, { fail: 'wi-fi' });
  await page.goto(`/app/sales/invoice-view/${id}`);
  await expect(view(page)).toContainText('05/03/2021');
  await expect(view(page).getByRole('button', { name: /^Pagos\s*0/ })).toBeDisabled();
  await openTab(page, 'Productos');
  await expect(view(page).locator('app-load-error-box')).toBeVisible();
  await expect(view(page).locator('dl')).toContainText('Total');
  await agree(page, 'Validar');
  await expect(buttons(page)).toHaveText(['Registrar Pago']);
  await expect(lines(page).first()).toContainText('IVA 12%');
  await expect(lines(page).last()).toHaveText(/^\s*Incluye el desayuno\s*$/);
  const context = { journal_type: 'sale', type: 'out_invoice', uid: 7 };
  const [validation] = demo.asked(call('action_invoice_open'));
  expect(validation['args']).toEqual([[id], context]);
  expect(validation).not.toHaveProperty('context_id');

  await openTab(page, 'Información');
  const openReservations = () =>
    view(page)
      .getByRole('button', { name: /^Reservaciones/ })
      .click();
  const link = call('action_view_reservations');
  demo.faults.next(link, { answer: { domain: "[('id', 'in', (4" } });
  await openReservations();
  await closeAlert(page, 'verifique su conexión');
  await expect(page).toHaveURL(`/app/sales/invoice-view/${id}`);
  demo.faults.next(link, { answer: { domain: "[('id', 'in', [4, 9]), ('state', '!=', 'cancel')]" } });
  await openReservations();
  await expect(page).toHaveURL(`/app/sales/reservations/false;of=account.invoice,${id}`);
  expect((await page.evaluate(() => history.state)).domain).toEqual([
    ['id', 'in', [4, 9]],
    ['state', '!=', 'cancel'],
  ]);
  // A change on the page of a reservation or payment is visible after Back.
  invoices.write([id], { state: 'paid' });
  await goBack(page);
  await expect(view(page)).toContainText('Pagado');
  await expect(buttons(page)).toHaveCount(0);
});

test('a refund is marked as a credit note, unlike an invoice', async ({ page, demo }) => {
  const find = (type: string) => demo.db.model('account.invoice').search([['type', '=', type]])[0];
  const type = view(page).locator('app-record-rows').getByText('Tipo', { exact: true });
  // A manager without the right "Billing" can open invoices too.
  demo.db.model('res.users').write([7], { groups: [] });
  await page.goto(`/app/sales/invoice-view/${find('out_refund')}`);
  await expect(view(page)).toContainText(/Tipo\s*Nota de crédito/);
  await page.goto(`/app/sales/invoice-view/${find('out_invoice')}`);
  await expect(view(page)).toContainText('Fecha Factura');
  await expect(type).toHaveCount(0);
});

test('a bill never shows the lines of the previous one, which arrive late', async ({ page, demo }) => {
  const bills = demo.db.model('account.invoice');
  const find = (state: string) =>
    bills.search([
      ['type', '=', 'in_invoice'],
      ['state', '=', state],
    ]);
  const [[first, last], [paid]] = [find('draft'), find('paid')];
  for (const [place, id] of [last, paid, first].entries()) bills.write([id], { date_invoice: `2030-03-0${place + 1}` });
  bills.write([first], { tipo_factura: 'gasto_deducble', date_due: '2024-03-05' });
  await page.goto('/app/purchases/invoices');
  await cards(page).first().click();
  await expect(view(page)).toContainText('Gasto deducible sin factura');
  await expect(view(page)).toContainText('2024-03-05');
  await expect(buttons(page)).toHaveText(['Validar', 'Cancelar factura']);
  await openTab(page, 'Productos');
  await expect(lines(page).first()).toBeVisible();

  const late = demo.faults.next({ model: 'account.invoice.line' }, { hold: true });
  await press(page, 'Siguiente');
  await expect(view(page).locator('.state_paid')).toBeVisible();
  await expect(buttons(page)).toHaveCount(0);
  await expect(lines(page)).toHaveCount(0);
  await press(page, 'Siguiente');
  await expect(buttons(page)).toHaveText(['Validar', 'Cancelar factura']);
  const [{ invoice_line_ids }] = bills.read([last], ['invoice_line_ids']);
  late.release();
  await expect(lines(page)).toHaveCount((invoice_line_ids as number[]).length);

  await agree(page, 'Validar');
  await expect(buttons(page)).toHaveText(['Cancelar factura']);
  const context = {
    lang: 'es_ES',
    tz: false,
    uid: 7,
    default_type: 'in_invoice',
    type: 'in_invoice',
    journal_type: 'purchase',
  };
  expect(demo.asked(call('budget_invoice_open'))).toMatchObject([{ context_id: 7, args: [[last], context] }]);
});

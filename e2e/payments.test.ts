import { Page } from '@playwright/test';
import { daysFromNow } from '../demo/data/values';
import { Row } from '../demo/orm/types';
import { OdooFault } from '../demo/server/types';
import { pressBack } from './phone';
import { staySignedIn } from './stay-signed-in';
import { closeAlert, expect, followLink, loseAnswer, press, scrollToEnd, settle, test } from './walk';

test.use({ app: 'dist/bench', timezoneId: 'America/Guayaquil' });
test.beforeEach(({ page }) => staySignedIn(page, 'gerente'));

const list = (page: Page) => page.locator('app-payment-list');
const cards = (page: Page) => list(page).locator('app-record-card');
const groups = (page: Page) => list(page).locator('button.group');
const footer = (page: Page) => list(page).locator('ion-footer dd');
const view = (page: Page) => page.locator('app-payment-view');
const form = (page: Page) => page.locator('app-payment-edit');
const transaction = (page: Page) => page.locator('app-payment-transaction-view');
const save = (page: Page) => form(page).getByRole('button', { name: 'GUARDAR' }).click();

const call = (method: string) => ({ model: 'account.payment', method });
const money = (amount: number) => amount.toLocaleString('en-US', { style: 'currency', currency: 'USD' });
const customers = [['partner_type', '=', 'customer']];

async function group(page: Page, by: string): Promise<void> {
  await page.getByRole('button', { name: 'Agrupar' }).click();
  await page.getByRole('radio', { name: by, exact: true }).click();
  await press(page, 'OK');
}

async function choose(page: Page, label: string, option: string): Promise<void> {
  await form(page).locator('ion-item', { hasText: label }).first().click();
  await page.getByRole('option', { name: option, exact: true }).click();
  await press(page, 'OK');
  await expect(page.locator('app-search-select ion-modal.show-modal')).toHaveCount(0);
}

test('the list shows the total of all payments, however many are loaded', async ({ page, demo }) => {
  const payments = demo.db.model('account.payment').searchRead(customers, ['amount', 'state']);
  const total = money(payments.reduce((sum, { amount }) => sum + Number(amount), 0));
  const posted = payments.filter(({ state }) => state === 'posted').length;

  await page.goto('/app/sales/payments');
  await expect(list(page)).toContainText(`1 - 15 / ${payments.length}`);
  await expect(footer(page)).toHaveText(total);
  const context = { default_partner_type: 'customer', default_payment_type: 'inbound', bin_size: true };
  expect(demo.asked(call('search_read'))).toMatchObject([
    { domain: customers, sort: 'payment_date DESC,id DESC', offset: 0, limit: 15, context },
  ]);
  for (const method of ['search', 'read_group']) {
    expect(demo.asked(call(method))).toMatchObject([{ args: [customers], kwargs: { context } }]);
  }
  await scrollToEnd(list(page));
  await expect(cards(page)).toHaveCount(30);
  demo.faults.next('/web/dataset/search_read', { fail: 'wi-fi' });
  await scrollToEnd(list(page));
  await expect(list(page).locator('app-load-error-box')).toBeVisible();
  await expect(cards(page)).toHaveCount(30);
  await expect(footer(page)).toHaveText(total);

  await group(page, 'Referencia');
  await expect(groups(page).filter({ hasText: 'Cheque sin fondos (1)' })).toContainText('-$180.00');
  await group(page, 'Estado');
  await expect(groups(page)).toHaveText([/^\s*Borrador/, /^\s*Contabilizado/, /^\s*Conciliado/, /^\s*Enviado/]);
  await expect(footer(page)).toHaveText(total);
  expect(demo.asked(call('read_group')).at(-1)!['kwargs']).toMatchObject({
    groupby: ['state'],
    fields: ['state', 'amount'],
    orderby: false,
    context,
  });
  await groups(page).nth(1).click();
  await cards(page).nth(2).click();
  await expect(view(page)).toContainText(`3/${posted}`);
});

test('an invoice is paid only once, despite repeated taps and a refusal', async ({ page, demo }) => {
  const invoices = demo.db.model('account.invoice');
  const open = [
    ['type', '=', 'out_invoice'],
    ['state', '=', 'open'],
  ];
  const unrounded = ({ residual }: Row) => String(residual).length > 12;
  const { id, residual, partner_id } = invoices.searchRead(open, ['residual', 'partner_id']).find(unrounded)!;
  await page.goto(`/app/sales/invoice-view/${id}`);
  await press(page, 'Registrar Pago');
  await press(page, 'OK');
  await expect(form(page).getByLabel('A pagar')).toHaveValue(String(Number(Number(residual).toFixed(2))));
  await expect(form(page)).toContainText('Banco');
  await expect(form(page)).not.toContainText('Cliente');
  expect(demo.asked({ model: 'res.partner' })).toEqual([]);
  await choose(page, 'Diario de Pago', 'Caja');

  const late = demo.faults.next(call('create'), { hold: true });
  demo.faults.next(call('post'), { fail: new OdooFault('El período está cerrado.') });
  // The dialog stays open while it saves, because it must report the payment to the invoice.
  await save(page);
  await pressBack(page);
  await page.locator('ion-loading ion-backdrop').click({ position: { x: 5, y: 5 } });
  await pressBack(page);
  await settle(page);
  await expect(page.locator('ion-loading')).toContainText('Salvando');
  await expect(form(page)).toBeVisible();
  late.release();
  await closeAlert(page, 'El período está cerrado.');
  await form(page).getByLabel('Concepto').fill('Pagado en el mostrador');
  demo.faults.next({ model: 'account.invoice', method: 'read' }, { fail: 'wi-fi' });
  await save(page);
  await closeAlert(page, 'Error al cargar');
  await expect(form(page)).toHaveCount(0);
  const invoice = page.locator('app-invoice-view');
  await expect(invoice.getByRole('button', { name: 'Registrar Pago' })).toHaveCount(0);
  await press(page, 'RECARGAR');
  await expect(invoice.locator('.state_paid')).toBeVisible();
  await expect(invoice.getByRole('button', { name: 'Registrar Pago' })).toHaveCount(0);

  const context = { active_model: 'account.invoice', active_id: id, default_invoice_ids: [[4, id, null]] };
  const [create, ...more] = demo.asked(call('create')) as { args: [object]; kwargs: object }[];
  expect(more).toEqual([]);
  expect(create).toMatchObject({ kwargs: { context } });
  expect(create.args[0]).toMatchObject({
    partner_id: (partner_id as unknown[])[0],
    payment_date: daysFromNow(0),
    journal_type: 'cash',
    payment_method_id: 2,
    payment_method_code: 'manual',
  });
  for (const name of ['invoice_ids', 'state', 'payment_difference_handling']) {
    expect(create.args[0]).not.toHaveProperty(name);
  }
  // The amount is in the currency of the invoice, whatever the journal.
  expect(demo.asked(call('onchange'))).toEqual([]);
  const [payment] = demo.db.model('account.payment').search([['invoice_ids', 'in', [id]]]);
  expect(demo.asked(call('post'))).toMatchObject([
    { context_id: 1, args: [[payment], context] },
    { context_id: 1, args: [[payment], context] },
  ]);

  const [other] = invoices.search([
    ['type', '=', 'out_invoice'],
    ['payment_count', '=', 1],
    ['id', '!=', id],
  ]);
  for (const paid of [id, other]) {
    await followLink(page, `/app/sales/invoice-view/${paid}`);
    await invoice
      .last()
      .getByRole('button', { name: /^Pagos\s*1/ })
      .click();
    const [{ name, amount }] = demo.db
      .model('account.payment')
      .searchRead([['invoice_ids', 'in', [paid]]], ['name', 'amount']);
    await expect(cards(page).filter({ visible: true })).toContainText([String(name)]);
    await expect(footer(page).filter({ visible: true })).toHaveText(money(Number(amount)));
    await cards(page).filter({ visible: true }).click();
    await view(page).getByRole('button').filter({ hasText: / / }).first().click();
  }
});

test('a part payment replaces the amount that is owed, even if that arrives late', async ({ page, demo }) => {
  const amount = form(page).getByLabel('A pagar').first();
  for (const isLate of [true, false]) {
    await page.goto('/app/sales/invoice-view/80');
    const late = demo.faults.next(call('default_get'), { hold: true });
    await press(page, 'Registrar Pago');
    await press(page, 'OK');
    await page.locator('ion-loading ion-backdrop').click({ position: { x: 5, y: 5 } });
    if (isLate) await amount.click();
    late.release();
    await expect(amount).toHaveValue(/\d/);
    if (!isLate) await amount.click({ delay: 100 });
    await settle(page);
    // The field refuses a plus sign, and the amount stays selected.
    await page.keyboard.type('+300');
    await expect(amount).toHaveValue('300');
  }
  // The user's own number stays.
  await form(page).getByLabel('Concepto').click();
  await amount.click();
  await settle(page);
  await page.keyboard.type('.50');
  await expect(amount).toHaveValue('300.50');
});

test('an invoice cannot be paid if the server sends no client for the payment', async ({ page, demo }) => {
  const [id] = demo.db.model('account.invoice').search([
    ['type', '=', 'out_invoice'],
    ['state', '=', 'open'],
  ]);
  const answer = { amount: 100, payment_date: '2024-03-05' };
  demo.faults.next(call('default_get'), { answer });
  await page.goto(`/app/sales/invoice-view/${id}`);
  await press(page, 'Registrar Pago');
  await press(page, 'OK');
  await expect(form(page)).toContainText('05/03/2024');
  await save(page);
  await closeAlert(page, 'El campo Cliente es obligatorio');
  expect(demo.asked(call('create'))).toEqual([]);
});

test('an invoice is shown as paid even if the response to its payment is lost', async ({ page, demo }) => {
  const [id, other] = demo.db.model('account.invoice').search([
    ['type', '=', 'out_invoice'],
    ['state', '=', 'open'],
  ]);
  const payLosingTheAnswer = async (amount?: string, address = /call_button/) => {
    await press(page, 'Registrar Pago');
    await press(page, 'OK');
    await expect(form(page)).toContainText('Banco');
    if (amount) await form(page).getByLabel('A pagar').fill(amount);
    await loseAnswer(page, address);
    await save(page);
  };
  const goOffline = () => demo.faults.next(call('read'), { fail: 'wi-fi' });
  await page.goto(`/app/sales/invoice-view/${id}`);
  await payLosingTheAnswer('10');
  await expect(form(page)).toHaveCount(0);

  // Without a connection, the app finds out only at the next attempt. By then, the user may have changed the amount.
  for (const later of ['15', '20']) {
    goOffline();
    await payLosingTheAnswer('15');
    await closeAlert(page, 'Error al cargar');
    await form(page).getByLabel('A pagar').fill(later);
    await save(page);
    if (later !== '15') await closeAlert(page, 'El pago ya estaba registrado con los datos anteriores');
    await expect(form(page)).toHaveCount(0);
  }
  const payments = demo.db.model('account.payment').searchRead([['invoice_ids', 'in', [id]]], ['amount', 'state']);
  expect(payments.map(({ amount, state }) => [amount, state]).sort()).toEqual([
    [10, 'posted'],
    [15, 'posted'],
    [15, 'posted'],
  ]);

  goOffline();
  await payLosingTheAnswer();
  await closeAlert(page, 'Error al cargar');
  await form(page).getByRole('button', { name: 'Cerrar' }).click();
  await expect(page.locator('app-invoice-view .state_paid')).toBeVisible();

  // A payment that was stored but not posted is counted too.
  await page.goto(`/app/sales/invoice-view/${other}`);
  await payLosingTheAnswer(undefined, /call_kw/);
  await closeAlert(page, 'Error al cargar');
  await form(page).getByRole('button', { name: 'Cerrar' }).click();
  await expect(page.getByRole('button', { name: /^Pagos\s*1/ })).toBeEnabled();
});

test('a list opened with a domain shows only its payments, or an error if it is invalid', async ({ page, demo }) => {
  const open = (product?: string) =>
    followLink(page, `/app/sales/payments;of=account.invoice,${product?.length}`, { product });
  const payments = demo.db.model('account.payment');
  const [first, second] = payments.search(customers);
  payments.write([first], { state: 'draft' });
  await page.goto('/app/sales/payments');
  await expect(cards(page)).toHaveCount(15);
  const add = list(page).last().getByRole('button', { name: 'Agregar' });
  await expect(add).toBeVisible();

  await open(`[('id', 'in', [${first}, ${second}]), ('state', '!=', 'draft')]`);
  await expect(list(page).last()).toContainText('1 - 1 / 1');
  // A payment from here would not be for the invoice that the list belongs to.
  await expect(add).toHaveCount(0);
  const requests = demo.requests.length;
  await open('[(1, 2');
  await closeAlert(page, 'verifique su conexión');
  await expect(list(page).last().locator('app-load-error-box')).toBeVisible();
  expect(demo.requests.slice(requests).filter(({ params }) => params['model'] === 'account.payment')).toEqual([]);
});

test('the account is required and sent only for an advance payment', async ({ page, demo }) => {
  await page.goto('/app/purchases/payments');
  await press(page, 'Agregar');
  await choose(page, 'Socio', 'Central Hotelera del Muelle hola@muelle.example');
  await form(page).getByLabel('A pagar').fill('1.250');
  await form(page).getByText('Registrar anticipo').click();
  await save(page);
  for (const name of ['Diario de Pago', 'Cuenta']) {
    await expect(form(page)).toContainText(`El campo ${name} es obligatorio`);
  }
  await choose(page, 'Diario de Pago', 'Caja');
  await save(page);
  await expect(form(page).getByText('es obligatorio')).toHaveText('El campo Cuenta es obligatorio');
  expect(demo.asked(call('create'))).toEqual([]);
  await choose(page, 'Cuenta', 'Proveedores');
  await form(page).getByText('Registrar anticipo').click();
  await form(page).getByRole('button', { name: 'GUARDAR' }).dblclick();
  await expect(page).toHaveURL('/app/purchases/payments');
  await expect(cards(page).filter({ hasText: '$1,250.00' })).toContainText('Central Hotelera del Muelle');
  expect(demo.asked(call('create'))).toMatchObject([
    {
      args: [
        {
          partner_type: 'supplier',
          payment_type: 'outbound',
          journal_id: 12,
          journal_type: 'cash',
          payment_method_id: 2,
          payment_method_code: 'manual',
          advance_ok: false,
          advance_account_id: false,
        },
      ],
    },
  ]);
});

test('a payment can be edited, confirmed and cancelled', async ({ page, demo }) => {
  const payments = demo.db.model('account.payment');
  const [id] = payments.search([...customers, ['state', '=', 'draft'], ['advance_ok', '=', false]]);
  const [cheque] = demo.db.model('account.payment.method').search([['name', '=', 'Cheque']]);
  const values = { payment_date: '2024-03-05', communication: 'Segundo plazo', payment_method_id: cheque };
  payments.write([id], { ...values, journal_id: 11, name: false });
  await page.goto(`/app/sales/payment-view/${id}`);
  await expect(view(page)).toContainText('05/03/2024');
  await expect(view(page)).not.toContainText('false');
  await expect(view(page)).not.toContainText('Segundo plazo');
  await press(page, 'Editar');
  await form(page).getByLabel('Concepto').fill('Tercer plazo');
  await save(page);
  await expect(page).toHaveURL(`/app/sales/payment-view/${id}`);
  expect(demo.asked(call('write'))).toMatchObject([{ args: [[id], expect.anything()] }]);
  const [{ args }] = demo.asked(call('write')) as { args: unknown[] }[];
  expect(args[1]).toEqual({ id, communication: 'Tercer plazo' });

  demo.faults.next(call('post'), { fail: new OdooFault('El período está cerrado.') });
  for (const isRefused of [true, false]) {
    await press(page, 'Confirmar');
    await expect(page.getByRole('alertdialog')).toContainText('Confirmar?');
    await press(page, 'OK');
    if (isRefused) await closeAlert(page, 'El período está cerrado.');
  }
  await expect(view(page).locator('.state_posted')).toHaveText('Contabilizado');
  await expect(view(page)).toContainText('Tercer plazo');
  const context = { default_partner_type: 'customer', default_payment_type: 'inbound' };
  expect(demo.asked(call('post')).map(({ context_id, args }) => [context_id, args])).toEqual([
    [7, [[id], context]],
    [7, [[id], context]],
  ]);
  await press(page, 'Cancelar');
  await press(page, 'OK');
  await expect(view(page).locator('.state_draft')).toBeVisible();
});

test('a payment is in the currency of its journal, unless it is for an invoice', async ({ page, demo }) => {
  const payments = demo.db.model('account.payment');
  const currencyOf = (id: number) => payments.read([id], ['currency_id'])[0]['currency_id'];
  const abroad = 'Transferencias del extranjero';
  await page.goto('/app/sales/payment-add');
  await choose(page, 'Cliente', 'Bodegas Tres Ríos hola@rios.example');
  await choose(page, 'Diario de Pago', abroad);
  await form(page).getByLabel('A pagar').fill('100');
  await save(page);
  await expect(page).toHaveURL('/app/home');
  const [id] = payments.search([], { order: 'id desc', limit: 1 });
  expect(currencyOf(id)).toEqual([1, 'EUR']);

  const change = async (payment: number, journal: string) => {
    await page.goto(`/app/sales/payment-edit/${payment}`);
    await choose(page, 'Diario de Pago', journal);
    await save(page);
    await expect(page).toHaveURL('/app/home');
  };
  await change(id, 'Banco');
  expect(currencyOf(id)).toEqual([3, 'USD']);
  demo.faults.next(call('onchange'), { fail: 'page' });
  await change(id, abroad);
  expect(currencyOf(id)).toEqual([3, 'USD']);

  const [paid] = payments.search([...customers, ['invoice_ids', '!=', false]]);
  payments.write([paid], { state: 'draft', journal_id: 13 });
  await change(paid, abroad);
  expect(currencyOf(paid)).toEqual([3, 'USD']);
});

test('a payment that was posted meanwhile keeps its amount, and saves the rest', async ({ page, demo }) => {
  const payments = demo.db.model('account.payment');
  const [id] = payments.search([...customers, ['state', '=', 'draft'], ['advance_ok', '=', false]]);
  payments.write([id], { amount: 180, journal_id: 13 });
  await page.goto(`/app/sales/payment-edit/${id}`);
  const amount = form(page).getByLabel('A pagar').first();
  await amount.fill('80');
  await form(page).getByLabel('Descripción').fill('Con recibo');
  await choose(page, 'Diario de Pago', 'Caja');
  payments.write([id], { state: 'posted' });
  await save(page);
  await closeAlert(page, 'Estos campos ya no se pueden cambiar: Diario de Pago, A pagar.');
  await expect(amount).toBeDisabled();
  await expect(form(page).getByRole('switch', { name: 'Registrar anticipo' })).toBeDisabled();
  await expect(amount).toHaveValue('180');
  await expect(form(page)).toContainText('Banco');
  await save(page);
  await expect(page).toHaveURL('/app/home');
  expect(demo.asked(call('write'))).toMatchObject([{ args: [[id], { observation: 'Con recibo' }] }]);
  expect(payments.read([id], ['amount', 'journal_id'])).toEqual([{ id, amount: 180, journal_id: [13, 'Banco'] }]);
});

test('a concept that is stored already needs no message, and a replaced one no question', async ({ page, demo }) => {
  const payments = demo.db.model('account.payment');
  const [id] = payments.search([...customers, ['state', '=', 'draft'], ['advance_ok', '=', false]]);
  const concept = form(page).getByLabel('Concepto');
  await page.goto(`/app/sales/payment-edit/${id}`);
  await concept.fill('Primer plazo');
  await loseAnswer(page, /call_kw/, '"write"');
  await save(page);
  await closeAlert(page, 'Error al cargar');
  payments.write([id], { state: 'posted' });
  await save(page);
  await expect(page).toHaveURL('/app/home');

  payments.write([id], { state: 'draft' });
  await page.goto(`/app/sales/payment-edit/${id}`);
  await concept.fill('Segundo plazo');
  payments.write([id], { state: 'posted', communication: 'Anticipo' });
  await save(page);
  await closeAlert(page, 'Estos campos ya no se pueden cambiar: Concepto.');
  await expect(concept).toHaveValue('Anticipo');
  await form(page).getByLabel('Volver').click();
  await expect(page).toHaveURL('/app/home');
});

test('an authorized transaction can be captured or voided', async ({ page, demo }) => {
  const transactions = demo.db.model('payment.transaction');
  const [captured, voided] = transactions.search([['state', '=', 'authorized']]);
  transactions.write([captured], { create_date: '2024-03-05 01:30:00', fees: 12.5 });
  await page.goto('/app/sales/payment-transactions');
  const [{ reference }] = transactions.read([captured], ['reference']);
  await page.getByRole('searchbox').fill(String(reference));
  await expect(page.locator('app-record-card')).toContainText(['04/03/2024 20:30:00']);

  const buttons = transaction(page).locator('app-view-toolbar button');
  for (const [id, name, method, state] of [
    [captured, 'Capturar transacción', 'action_capture', 'done'],
    [voided, 'Anular transacción', 'action_void', 'cancel'],
  ] as const) {
    await page.goto(`/app/sales/payment-transaction-view/${id}`);
    await expect(buttons).toHaveText(['Capturar transacción', 'Anular transacción']);
    if (id === captured) await expect(transaction(page)).toContainText(/Cargos\s*\$12\.50.*04\/03\/2024 20:30:00/);
    // If the reload fails, the old record is hidden: with it, the action would seem to have done nothing.
    demo.faults.next({ model: 'payment.transaction', method: 'read' }, { fail: 'wi-fi', times: 2 });
    await press(page, name);
    await press(page, 'OK');
    await closeAlert(page, 'Error al cargar');
    await expect(buttons).toHaveCount(0);
    await press(page, 'RECARGAR');
    await expect(transaction(page).locator(`.state_${state}`)).toBeVisible();
    await expect(buttons).toHaveCount(0);
    expect(demo.asked({ model: 'payment.transaction', method })).toMatchObject([{ context_id: 7, args: [[id], {}] }]);
  }
});

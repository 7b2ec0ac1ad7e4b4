import { Page } from '@playwright/test';
import { OdooFault } from '../demo/server/types';
import { staySignedIn } from './stay-signed-in';
import {
  arrive,
  chooseInForm,
  closeAlert,
  Demo,
  expect,
  followLink,
  loseAnswer,
  press,
  settle,
  test,
  turnWheel,
} from './walk';

test.use({ app: 'dist/bench', timezoneId: 'America/Guayaquil' });
test.beforeEach(({ page }) => staySignedIn(page, 'gerente'));

const requests = (page: Page) => page.locator('app-quotation-list');
const request = (page: Page) => page.locator('app-quotation-view');
const orders = (page: Page) => page.locator('app-order-list');
const order = (page: Page) => page.locator('app-order-view');
const form = (page: Page) => page.locator('app-order-edit');
const lineForm = (page: Page) => page.locator('app-purchase-line-form');
const cards = (page: Page) => form(page).locator('app-order-line-card');
const save = (page: Page) => form(page).locator('ion-header').getByRole('button', { name: 'GUARDAR' }).click();
/** By keyboard, because a tap may miss while Ionic scrolls to the field that was filled last. */
async function closeLine(page: Page, name: string): Promise<void> {
  const button = lineForm(page).getByRole('button', { name });
  // A disabled button can't be focused, so the key would go to the field that has the focus.
  await expect(button).toBeEnabled();
  await button.press('Enter');
}
const saveLine = (page: Page) => closeLine(page, 'GUARDAR');
const addLine = (page: Page) => form(page).getByRole('button', { name: 'Agregar' }).click();

async function agree(page: Page, name: string): Promise<void> {
  await press(page, name);
  await press(page, 'OK');
}

const serverTime = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/;

/** The arguments of each call of a method. */
const sent = (demo: Demo, model: string, method: string) =>
  demo.asked({ model, method }).map(({ args }) => args as Record<string, unknown>[]);

test('a new order is saved with its lines, and listed as an order once confirmed', async ({ page, demo }) => {
  const night = 2;
  demo.db.model('product.template').write([2], { uom_id: night });
  await page.goto('/app/purchases/orders');
  await orders(page).getByRole('button', { name: 'Agregar' }).click();
  await save(page);
  await closeAlert(page, 'Faltan campos por llenar');
  await expect(form(page)).toContainText('El campo Proveedor es obligatorio');
  await expect(form(page)).toContainText('El campo Fecha Prevista es obligatorio');

  // The price of a line depends on the vendor.
  await addLine(page);
  await closeAlert(page, 'El campo Proveedor es obligatorio');
  await chooseInForm(form(page), 'Proveedor', 'Central Hotelera del Muelle hola@muelle.example');
  await form(page).locator('ion-item', { hasText: 'Fecha Prevista' }).click();
  await press(page, 'Aceptar');
  await addLine(page);
  const isReady = lineForm(page).getByRole('button', { name: 'GUARDAR' });
  await expect(isReady).toBeDisabled();
  await chooseInForm(form(page), 'Producto', 'Hotel Las Caracolas (Habitación estándar)');
  await expect(isReady).toBeEnabled();
  await lineForm(page).getByLabel('Cantidad pedida').click();
  await expect.poll(() => page.evaluate(() => String(getSelection()))).toBe('1');
  await page.keyboard.type('3');
  await saveLine(page);
  await expect(cards(page)).toHaveText(/Hotel Las Caracolas.*IVA de compras, Tasa local.*\$297\.60/);
  await addLine(page);
  const price = lineForm(page).getByLabel('Precio unitario').first();
  await price.fill('-50');
  await lineForm(page).getByLabel('Descripción').fill('Nadie paga menos que nada');
  await expect(price).toHaveValue('0');
  await closeLine(page, 'CANCELAR');
  await addLine(page);
  // A line that is still open is saved with the order, even if its name and price are still loading.
  const late = demo.faults.next({ model: 'purchase.order.line', method: 'onchange' }, { hold: true });
  await chooseInForm(form(page), 'Producto', 'Posada del Ancla (Habitación estándar)');
  await save(page);
  await arrive(page, late, 'onchange');
  await expect(page).toHaveURL('/app/purchases/orders');

  // The price depends on the order.
  const order_id = { partner_id: 986, date_order: expect.stringMatching(serverTime), currency_id: 3 };
  expect(sent(demo, 'purchase.order.line', 'onchange')).toMatchObject([
    [[1020], { id: -15, order_id }, 'product_id', {}, {}],
    [[1020], { id: -15, order_id, product_qty: 3, taxes_id: [[6, false, [3, 4]]] }, 'product_qty', {}, {}],
    [[1030], { id: -17, order_id }, 'product_id', {}, {}],
  ]);
  const creations = sent(demo, 'purchase.order', 'create');
  expect(creations).toMatchObject([
    [
      {
        partner_id: 986,
        date_planned: expect.stringMatching(serverTime),
        order_line: [
          [
            0,
            false,
            { product_id: 1020, product_uom: night, product_qty: 3, price_unit: 99.2, taxes_id: [[6, false, [3, 4]]] },
          ],
          [0, false, { product_id: 1030, product_uom: 1, analytic_tag_ids: [] }],
        ],
      },
    ],
  ]);
  const [[{ order_line }]] = creations as unknown as [[{ order_line: [number, boolean, object][] }]];
  for (const [, , line] of order_line) expect(Object.keys(line)).not.toEqual(expect.arrayContaining(['id']));

  const name = 'PO00112';
  await expect(orders(page).locator('app-record-card', { hasText: name })).toHaveCount(0);
  await page.goto('/app/purchases/quotations');
  await requests(page).getByLabel(`Abrir ${name}`).click();
  await agree(page, 'Confirmar Pedido');
  await expect(request(page).locator('.state_purchase')).toHaveText('Pedido de Compra');
  await page.goto('/app/purchases/orders');
  await expect(orders(page).locator('app-record-card').first()).toContainText(name);
});

test('a sale creates an order for each supplier, which can be confirmed and billed', async ({ page, demo }) => {
  const hotel = { name: 'Hotel Brisa Clara', product_id: 1010, price_unit: 100 };
  const dive = { name: 'Arrecife para principiantes', product_id: 1950, price_unit: 40 };
  demo.db.model('sale.order').write([49], { order_line: [[5], [0, false, hotel], [0, false, dive]] });
  await page.goto('/app/sales/order-view/49');
  await agree(page, 'Generar compra');
  await press(page, /^Compras\s*2$/);
  await expect(page).toHaveURL('/app/purchases/quotations;of=sale.order,49');
  const line = [0, false, expect.anything()];
  expect(sent(demo, 'purchase.wizard', 'create')).toEqual([[{ line_ids: [line, line] }]]);
  const found = requests(page).locator('app-record-card');
  await expect(found).toHaveCount(2);
  const [{ id }] = demo.db.model('purchase.order').searchRead([['partner_id', '=', 986]], [], { order: 'id desc' });

  demo.db.model('purchase.order').write([id], { date_planned: false });
  await found.filter({ hasText: 'Central Hotelera del Muelle' }).getByRole('button').first().click();
  await agree(page, 'Confirmar Pedido');
  await closeAlert(page, 'El campo Fecha Prevista es obligatorio');
  expect(sent(demo, 'purchase.order', 'button_confirm')).toEqual([]);
  demo.db.model('purchase.order').write([id], { state: 'sent', date_planned: '2030-05-20 17:00:00' });
  await page.goto(`/app/purchases/quotation-view/${id}`);
  await agree(page, 'Confirmar Pedido');
  await expect(request(page).locator('.state_purchase')).toHaveText('Pedido de Compra');
  await expect(request(page).locator('app-view-toolbar button')).toHaveText(['Cancelar', 'Bloquear']);
  await agree(page, 'Bloquear');
  await expect(request(page).locator('app-view-toolbar button')).toHaveText(['Desbloquear']);

  await page.goto(`/app/purchases/order-view/${id}`);
  await expect(order(page)).toContainText('20/05/2030 12:00:00');
  await order(page).locator('ion-segment-button', { hasText: 'Productos' }).click();
  await expect(order(page).locator('app-order-line-card')).toContainText('$80.00');
  await expect(order(page).locator('ion-footer dd')).toHaveText(['$80.00', '$9.60', '$89.60']);
  await order(page).locator('ion-segment-button', { hasText: 'Información' }).click();
  await press(page, /^Facturas\s*1$/);
  await expect(page).toHaveURL(`/app/purchases/invoices;of=purchase.order,${id}`);
  expect(await page.evaluate(() => history.state)).toMatchObject({ dataid: id, datamodel: 'purchase.order' });
});

test('lists show only the orders that they were opened for, with refunds as negative', async ({ page, demo }) => {
  const total = orders(page).locator('ion-footer dd');
  const asked = () => demo.asked({ model: 'purchase.order' }).length;
  await page.goto('/app/purchases/orders');
  await expect(orders(page).locator('list-toolbar > p')).toHaveText('1 - 15 / 65');
  await expect(total).toHaveText([/\d/, /\d/]);
  const sums = await total.allTextContents();
  await press(page, /^Agrupar/);
  await page.getByRole('radio', { name: 'Socio', exact: true }).click();
  await press(page, 'OK');
  await expect(orders(page).locator('button.group').first()).toHaveText(/Aerolínea Brisa \(1\).*-377\.60.*-\$422\.91/s);
  await expect(total).toHaveText(sums);

  const product = ['product_id.product_tmpl_id', '=', 9];
  const domain = [product, ['state', 'in', ['purchase', 'done']]];
  const count = demo.db.model('purchase.order').count(domain);
  await page.goto('/app/purchases/product-view/9');
  await page.getByRole('button', { name: /^Compras/ }).click();
  await expect(orders(page).locator('app-record-card')).toHaveCount(count);

  const before = asked();
  await followLink(page, '/app/purchases/quotations;of=sale.order,1', { domain: "[('id', 'in', [1, 2" });
  await closeAlert(page, 'Error al cargar');
  await expect(requests(page).locator('app-load-error-box')).toBeVisible();
  expect(asked()).toBe(before);
});

test('an accountant sees a product without the numbers that the server refuses', async ({ page, demo }) => {
  demo.db.model('res.users').write([7], { groups: ['account.group_account_user'] });
  await page.goto('/app/purchases/product-view/811');
  const view = page.locator('app-product-view');
  await expect(view).toContainText('Guía impresa de la costa');
  await expect(view.locator('app-record-actions button')).toHaveText([/^Compras\s*--/, /^Ventas\s*--/]);
  await expect(page.locator('ion-alert')).toHaveCount(0);
});

test('an order keeps the changes of its lines until the server has saved them', async ({ page, demo }) => {
  const id = 100;
  const [before] = demo.db.model('purchase.order').read([id], ['date_planned', 'order_line']);
  const [first, second, third] = before['order_line'] as number[];
  demo.db.model('purchase.order').write([id], { state: 'draft' });
  demo.db.model('purchase.order.line').write([first], { discount: 10 });
  const late = demo.faults.next({ model: 'purchase.order.line', method: 'read' }, { fail: 'page' });
  await page.goto(`/app/purchases/order-edit/${id}`);
  await form(page).locator('app-load-error-box').getByRole('button').click();
  late.release();
  await expect(cards(page)).toHaveCount(3);

  await cards(page).nth(0).locator('.name').click();
  await lineForm(page).getByLabel('Descuentos (%)').fill('50');
  await closeLine(page, 'CANCELAR');
  await cards(page).nth(0).locator('.name').click();
  await lineForm(page).getByLabel('Descuentos (%)').fill('101');
  await expect(lineForm(page).getByRole('button', { name: 'GUARDAR' })).toBeDisabled();
  await closeLine(page, 'CANCELAR');
  await cards(page).nth(0).locator('.name').click();
  await lineForm(page).getByLabel('Cantidad pedida').fill('2.000');
  await lineForm(page).getByLabel('Precio unitario').fill('100');
  await expect(lineForm(page).getByLabel('Cantidad pedida').first()).toHaveValue('2');
  await saveLine(page);
  await expect(cards(page).last()).toContainText('$180.00');
  await cards(page).nth(0).locator('.name').click();
  await lineForm(page).getByLabel('Descripción').fill('Se borra');
  await saveLine(page);
  await addLine(page);
  // The price is still loading when the line is saved.
  const price = demo.faults.next({ model: 'purchase.order.line', method: 'onchange' }, { hold: true });
  await chooseInForm(form(page), 'Producto', 'Hotel Las Caracolas (Habitación estándar)');
  await lineForm(page).getByLabel('Descripción').fill('Dos noches');
  await saveLine(page);
  await arrive(page, price, 'onchange');
  await expect(cards(page).last()).toHaveText(/Dos noches.*\$99\.20/);
  // Just after a line was saved, a tap may be the second one on its button, so it deletes nothing.
  await expect(async () => {
    await cards(page).filter({ hasText: 'Se borra' }).getByRole('button', { name: 'QUITAR' }).click();
    await expect(cards(page)).toHaveCount(3, { timeout: 1000 });
  }).toPass();

  demo.faults.next({ model: 'purchase.order', method: 'write' }, { fail: new OdooFault('El período está cerrado.') });
  await save(page);
  await closeAlert(page, 'El período está cerrado. Las líneas eliminadas vuelven a estar en la lista.');
  await expect(cards(page)).toHaveCount(4);
  await cards(page).filter({ hasText: 'Se borra' }).getByRole('button', { name: 'QUITAR' }).click();
  await loseAnswer(page, /call_kw/, '"write"');
  await save(page);
  await closeAlert(page, 'Error al cargar');
  // The new line may be in the order already, even if it is removed from the form.
  await cards(page).filter({ hasText: 'Dos noches' }).getByRole('button', { name: 'QUITAR' }).click();
  await save(page);
  await expect(page.locator('ion-alert')).toContainText('¿Guardar de nuevo?');
  await press(page, 'CANCELAR');
  const [[, refused], [ids, values]] = sent(demo, 'purchase.order', 'write');
  expect(refused).toEqual(values);
  expect([ids, values]).toEqual([
    [id],
    {
      id,
      order_line: [
        [2, second, false],
        [0, false, expect.objectContaining({ name: 'Dos noches', product_id: 1020, product_qty: 1 })],
        // The other values stay as they are, because a colleague may have changed them.
        [1, first, { id: first, product_qty: 2, price_unit: 100, price_subtotal: 180 }],
      ],
    },
  ]);
  const [after] = demo.db.model('purchase.order').read([id], ['date_planned', 'order_line']);
  expect(after).toMatchObject({ date_planned: before['date_planned'], order_line: [first, third, expect.any(Number)] });

  // One line was deleted by the lost save, the changed one by a colleague.
  const [{ name }] = demo.db.model('purchase.order.line').read([first], ['name']);
  demo.db.model('purchase.order.line').unlink([first]);
  await save(page);
  await press(page, 'OK');
  await closeAlert(page, `sus cambios no se pueden guardar: ${name}. No se ha guardado`);
  await expect(cards(page)).toHaveCount(2);
  await save(page);
  await press(page, 'OK');
  await expect(page).toHaveURL('/app/home');
});

test('an order gets the payment term of its new vendor', async ({ page, demo }) => {
  const id = 100;
  demo.db.model('purchase.order').write([id], { state: 'draft', partner_id: 991, payment_term_id: 1 });
  const vendor = { name: 'Central Hotelera del Muelle', email: 'hola@muelle.example' };
  demo.db.model('res.partner').write([986], { property_supplier_payment_term_id: 2 });
  // A customer with the same name, which the list must not show.
  demo.db.model('res.partner').create({ ...vendor, customer: true });
  await page.goto(`/app/purchases/order-edit/${id}`);
  await chooseInForm(form(page), 'Proveedor', `${vendor.name} ${vendor.email}`);
  await save(page);
  await expect(page).toHaveURL('/app/home');
  expect(sent(demo, 'purchase.order', 'write')).toEqual([[[id], { id, partner_id: 986, payment_term_id: 2 }]]);
});

test('the lines of a locked order are read-only', async ({ page, demo }) => {
  const id = 100;
  const orders = demo.db.model('purchase.order');
  const setState = (state: string) => orders.write([id], { state });
  setState('purchase');
  const [before] = orders.read([id], ['order_line']);
  await page.goto(`/app/purchases/order-edit/${id}`);
  await form(page).getByLabel('Referencia').fill('COT-1');
  // After the first tap, the next line is at this place.
  await cards(page).first().getByRole('button', { name: 'QUITAR' }).dblclick();
  await expect(cards(page)).toHaveCount(2);
  await save(page);
  await closeAlert(page, 'No se puede eliminar');
  await expect(cards(page)).toHaveCount(3);

  await cards(page).first().getByRole('button', { name: 'QUITAR' }).click();
  setState('done');
  await save(page);
  await closeAlert(page, 'El pedido está bloqueado');
  await expect(cards(page)).toHaveCount(3);
  await expect(cards(page).locator('.tools')).toHaveCount(0);
  await expect(form(page).getByRole('button', { name: 'Agregar' })).toHaveCount(0);
  await save(page);
  await expect(page).toHaveURL('/app/home');
  expect(orders.read([id], ['order_line', 'partner_ref'])).toEqual([{ ...before, partner_ref: 'COT-1' }]);
});

test('a new order keeps input from before its defaults load, and none of the last order', async ({ page, demo }) => {
  const vendor = 'Central Hotelera del Muelle hola@muelle.example';
  const addProduct = async (name: string) => {
    await addLine(page);
    await chooseInForm(form(page), 'Producto', name);
    await saveLine(page);
    await expect(cards(page)).toHaveCount(1);
  };
  const add = () => orders(page).getByRole('button', { name: 'Agregar' }).click();
  const proposals = demo.faults.next({ model: 'purchase.order', method: 'default_get' }, { hold: true });
  await page.goto('/app/purchases/orders');
  await add();
  // A tap closes the loading overlay, so that the user can begin.
  await page.locator('ion-loading ion-backdrop').click({ position: { x: 5, y: 5 } });
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await form(page).getByLabel('Referencia').fill('COT-1');
  await arrive(page, proposals, 'default_get');
  await expect(form(page)).toContainText('Vostrel Viajes');
  await expect(form(page).getByLabel('Referencia')).toHaveValue('COT-1');
  await chooseInForm(form(page), 'Proveedor', vendor);
  await addProduct('Posada del Ancla (Habitación estándar)');
  await form(page).locator('ion-item', { hasText: 'Compañía' }).first().click();
  await page.locator('ion-modal').getByPlaceholder('Buscar').fill('mex');
  await expect(page.getByRole('option')).toHaveText(['Vostrel Viajes México']);
  await page.getByRole('option').click();
  await press(page, 'OK');

  await page.getByRole('tab', { name: 'Inicio' }).click();
  await expect(page).toHaveURL('/app/home');
  await followLink(page, '/app/purchases/orders');
  await add();
  await press(page, 'OK');
  await expect(cards(page)).toHaveCount(0);
  await chooseInForm(form(page), 'Proveedor', vendor);
  await addProduct('Hotel Las Caracolas (Habitación estándar)');
  await form(page).locator('ion-item', { hasText: 'Fecha Prevista' }).click();
  await press(page, 'Aceptar');
  await save(page);
  await expect(page).toHaveURL('/app/purchases/orders');
  const [[{ order_line }]] = sent(demo, 'purchase.order', 'create');
  expect(order_line).toMatchObject([[0, false, { product_id: 1020 }]]);
});

test('a new date keeps its time, and a changed line its negative price', async ({ page, demo }) => {
  const [{ id, order_id }] = demo.db.model('purchase.order.line').searchRead([], ['order_id']);
  const [order] = order_id as [number, string];
  demo.db.model('purchase.order').write([order], { state: 'draft', date_planned: '2030-05-21 02:30:00' });
  demo.db.model('purchase.order.line').write([id], { price_unit: -188.8 });
  const other = demo.db.model('purchase.order.line').create({ order_id: order, name: 'Tasa' });
  await page.goto(`/app/purchases/order-edit/${order}`);
  await form(page).locator('ion-item', { hasText: 'Fecha Prevista' }).click();
  await turnWheel(page, 'día', '23');
  await press(page, 'Aceptar');
  await expect(form(page)).toContainText('23/05/2030');
  await cards(page).first().locator('.name').click();
  await lineForm(page).getByLabel('Cantidad pedida').fill('7');
  await saveLine(page);
  await expect(cards(page).last()).toContainText('-$1,321.60');
  await cards(page).last().locator('.name').click();
  await lineForm(page).getByLabel('Precio unitario').fill('-200');
  await saveLine(page);
  await expect(cards(page).last()).toContainText('-$1,400.00');
  await save(page);
  await expect(page).toHaveURL('/app/home');
  const [[, values]] = sent(demo, 'purchase.order', 'write');
  const date_planned = '2030-05-24 02:30:00';
  // The server takes the order's date from its lines.
  expect(values).toMatchObject({
    date_planned,
    order_line: [
      [1, id, { product_qty: 7, price_unit: -200, date_planned }],
      [1, other, { date_planned }],
    ],
  });
});

test('an order keeps its date when a line is added or changed, even if the others have not loaded', async ({
  page,
  demo,
}) => {
  const id = 100;
  const date_planned = '2030-05-21 15:00:00';
  const orders = demo.db.model('purchase.order');
  const [{ order_line }] = orders.read([id], ['order_line']);
  const [early, late] = order_line as number[];
  demo.db.model('purchase.order.line').write([early], { date_planned: '2030-05-01 15:00:00' });
  demo.db.model('purchase.order.line').write([late], { date_planned: '2030-06-01 15:00:00' });
  orders.write([id], { date_planned });
  demo.faults.next({ model: 'purchase.order.line', method: 'read' }, { fail: 'page' });
  await page.goto(`/app/purchases/order-edit/${id}`);
  await expect(form(page).locator('app-load-error-box')).toBeVisible();
  await addLine(page);
  await chooseInForm(form(page), 'Producto', 'Hotel Las Caracolas (Habitación estándar)');
  await saveLine(page);
  await save(page);
  await expect(page).toHaveURL('/app/home');
  expect(orders.read([id], ['date_planned'])).toEqual([{ id, date_planned }]);
  const [{ date_planned: untouched }] = demo.db.model('purchase.order.line').read([late], ['date_planned']);
  expect(untouched).toBe('2030-06-01 15:00:00');

  demo.db.model('purchase.order.line').write([early], { date_planned: '2030-05-01 15:00:00' });
  await page.goto(`/app/purchases/order-edit/${id}`);
  await cards(page).last().locator('.name').click();
  await lineForm(page).getByLabel('Precio unitario').fill('90');
  await saveLine(page);
  await save(page);
  await expect(page).toHaveURL('/app/home');
  expect(orders.read([id], ['date_planned'])).toEqual([{ id, date_planned }]);
});

test('a line whose product can no longer be bought needs another one', async ({ page, demo }) => {
  const id = 100;
  const products = demo.db.model('product.product');
  const [line] = demo.db.model('purchase.order.line').searchRead([['order_id', '=', id]], ['product_id']);
  const [{ product_tmpl_id }] = products.read([(line['product_id'] as number[])[0]], ['product_tmpl_id']);
  demo.db.model('product.template').write([(product_tmpl_id as number[])[0]], { purchase_ok: false });
  await page.goto(`/app/purchases/order-edit/${id}`);
  await cards(page).first().locator('.name').click();
  const product = lineForm(page).locator('ion-item', { hasText: 'Producto' });
  await expect(product).toContainText('Seleccionar');
  await expect(lineForm(page).getByRole('button', { name: 'GUARDAR' })).toBeDisabled();
  await product.click();
  // The server may refuse to search for the type of a room.
  demo.faults.next({ model: 'product.product' }, { fail: new OdooFault('Campo desconocido') });
  const search = page.locator('ion-modal').getByPlaceholder('Buscar');
  await search.fill('caracolas');
  await expect(page.getByRole('option').first()).toContainText('Hotel Las Caracolas');
  await search.fill('caracolas estandar');
  await expect(page.getByRole('option')).toHaveText(['Hotel Las Caracolas (Habitación estándar)']);
  await page.getByRole('option').click();
  await press(page, 'OK');
  await expect(page.locator('ion-modal.show-modal')).toHaveCount(0);
  await saveLine(page);
  // A changed line still knows its product, even if the server doesn't respond.
  demo.faults.next({ model: 'product.product' }, { fail: 'wi-fi' });
  await cards(page).last().locator('.name').click();
  await expect(product).toContainText('Hotel Las Caracolas (Habitación estándar)');
  await saveLine(page);
  await save(page);
  await expect(page).toHaveURL('/app/home');
  const [[, { order_line }]] = sent(demo, 'purchase.order', 'write');
  expect(order_line).toMatchObject([[1, line.id, { product_id: 1020 }]]);
});

test('a line shows what the business says about a product, and loses one that it has blocked', async ({
  page,
  demo,
}) => {
  const onchange = { model: 'purchase.order.line', method: 'onchange' };
  const warning = { title: 'Aviso para Hotel Las Caracolas', message: 'Pedir antes del lunes' };
  const product = 'Hotel Las Caracolas (Habitación estándar)';
  const isReady = lineForm(page).getByRole('button', { name: 'GUARDAR' });
  await page.goto('/app/purchases/order-edit/100');
  await addLine(page);
  demo.faults.next(onchange, { answer: { value: { name: 'Caracolas', price_unit: 40 }, warning } });
  await chooseInForm(form(page), 'Producto', product);
  await closeAlert(page, 'Pedir antes del lunes');
  await expect(isReady).toBeEnabled();
  demo.faults.next(onchange, { answer: { value: { product_id: false }, warning } });
  await chooseInForm(form(page), 'Producto', 'Hotel Brisa Clara (Habitación estándar)');
  await closeAlert(page, 'Pedir antes del lunes');
  await expect(lineForm(page).locator('ion-item', { hasText: 'Producto' })).toContainText('Seleccionar');
  await expect(isReady).toBeDisabled();
});

test('a replaced product does not keep the description and price of the first one, unless somebody types', async ({
  page,
  demo,
}) => {
  await page.goto('/app/purchases/order-edit/100');
  await cards(page).first().locator('.name').click();
  const description = lineForm(page).getByLabel('Descripción');
  const before = await description.inputValue();
  const lost = demo.faults.next({ method: 'onchange' }, { fail: 'connection', times: Infinity });
  await chooseInForm(form(page), 'Producto', 'Hotel Las Caracolas (Habitación estándar)');
  await saveLine(page);
  await closeAlert(page, 'verifique su conexión');
  await save(page);
  await closeAlert(page, 'verifique su conexión');
  await expect(description).toHaveValue(before);
  lost.release();
  await saveLine(page);
  await expect(cards(page).last()).toContainText('Hotel Las Caracolas');

  await cards(page).last().locator('.name').click();
  const late = demo.faults.next({ method: 'onchange' }, { hold: true });
  await chooseInForm(form(page), 'Producto', 'Hotel Brisa Clara (Habitación estándar)');
  await description.fill('Dos noches en la playa');
  await arrive(page, late, 'onchange');
  demo.faults.next({ method: 'onchange' }, { fail: 'connection', times: Infinity });
  await chooseInForm(form(page), 'Producto', 'Hotel Las Caracolas (Habitación estándar)');
  await saveLine(page);
  await expect(cards(page).last()).toContainText('Dos noches en la playa');
});

test('a line for a foreign vendor has no taxes, and its selected price is replaced by typing', async ({
  page,
  demo,
}) => {
  const id = 100;
  const [{ partner_id }] = demo.db.model('purchase.order').read([id], ['partner_id']);
  const vendor = (partner_id as [number, string])[0];
  demo.db.model('res.partner').write([vendor], { property_account_position_id: 2 });
  await page.goto(`/app/purchases/order-edit/${id}`);
  await expect(cards(page)).toHaveCount(3);
  await addLine(page);
  const late = demo.faults.next({ model: 'purchase.order.line', method: 'onchange' }, { hold: true });
  await chooseInForm(form(page), 'Producto', 'Hotel Las Caracolas (Habitación estándar)');
  const price = lineForm(page).getByLabel('Precio unitario').first();
  await price.click();
  await expect.poll(() => page.evaluate(() => String(getSelection()))).toBe('1');
  late.release();
  await expect(price).toHaveValue('99.2');
  await page.keyboard.type('12,5');
  await expect(price).toHaveValue('12,5');
  await saveLine(page);
  await expect(cards(page).last()).toHaveText(/Impuestos\s*--/);
});

test("a line gets the vendor's price for its quantity, but keeps a typed price", async ({ page, demo }) => {
  const onchange = { model: 'purchase.order.line', method: 'onchange' };
  const quantity = lineForm(page).getByLabel('Cantidad pedida').first();
  const price = lineForm(page).getByLabel('Precio unitario').first();
  const setQuantity = async (digits: string) => {
    await quantity.click();
    await settle(page);
    await page.keyboard.type(digits);
    await page.keyboard.press('Tab');
  };
  const open = () => cards(page).last().locator('.name').click();
  await page.goto('/app/purchases/order-edit/100');
  await expect(cards(page)).toHaveCount(3);
  await addLine(page);
  await setQuantity('10');
  await chooseInForm(form(page), 'Producto', 'Hotel Las Caracolas (Habitación estándar)');
  await expect(price).toHaveValue('79.36');

  const late = demo.faults.next(onchange, { hold: true });
  await setQuantity('20');
  await setQuantity('2');
  await arrive(page, late, 'onchange');
  await expect(price).toHaveValue('99.2');
  await saveLine(page);

  // The price is still loading when the line is saved.
  await open();
  const slow = demo.faults.next(onchange, { hold: true });
  await setQuantity('10');
  await saveLine(page);
  await arrive(page, slow, 'onchange');
  await expect(cards(page).last()).toContainText('$793.60');

  await open();
  demo.faults.next(onchange, { fail: new OdooFault('No hay precio.') });
  await setQuantity('5');
  await saveLine(page);
  await expect(cards(page).last()).toContainText('$396.80');

  await open();
  await price.fill('90');
  await saveLine(page);
  await open();
  await setQuantity('10');
  await saveLine(page);
  await expect(cards(page).last()).toContainText('$900.00');
});

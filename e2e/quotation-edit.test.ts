import { Page } from '@playwright/test';
import { OdooFault } from '../demo/server/types';
import { pressBack } from './phone';
import { staySignedIn } from './stay-signed-in';
import { arrive, chooseInForm, closeAlert, Demo, expect, press, settle, test, turnWheel } from './walk';

test.use({ app: 'dist/bench', timezoneId: 'America/Guayaquil' });
test.beforeEach(({ page }) => staySignedIn(page, 'gerente'));

const onchange = { model: 'sale.order.line', method: 'onchange' };

const form = (page: Page) => page.locator('app-quotation-edit');
const editor = (page: Page) => page.locator('app-product-edit');
const lines = (page: Page) => form(page).locator('app-order-line-card');
const question = (page: Page) => page.locator('ion-alert', { hasText: '¿Salir sin guardar?' });
const row = (page: Page, label: string) => editor(page).locator('ion-item', { hasText: label });
const save = (page: Page) => form(page).getByRole('button', { name: 'GUARDAR' }).click();
const saveLine = (page: Page) => editor(page).getByRole('button', { name: 'GUARDAR' }).click();

async function pickDay(page: Page, label: string, year?: string): Promise<void> {
  await row(page, label).first().click();
  // Wait until the date dialog has faded in above the line form, which is a dialog too.
  await expect(page.locator('ion-modal.date-time-picker ion-backdrop')).toHaveCSS('opacity', '0.4');
  if (year) await turnWheel(page, 'año', year);
  await press(page, 'Aceptar');
  await expect(page.locator('ion-modal.date-time-picker')).toHaveCount(0);
}

async function lookAtProducts(page: Page): Promise<void> {
  // A tap or a key may miss: Ionic scrolls to the field that was entered last, and gives it the focus again.
  await row(page, 'Producto').first().getByRole('button').dispatchEvent('click');
  await press(page.locator('ion-modal.show-modal', { has: page.getByRole('option') }), 'Cerrar');
}

async function type(page: Page, label: string, value: string): Promise<void> {
  await editor(page).getByLabel(label, { exact: true }).first().fill(value);
  await page.keyboard.press('Tab');
}

/** The arguments of each call of a method. */
const sent = (demo: Demo, model: string, method: string) =>
  demo.asked({ model, method }).map(({ args }) => args as Record<string, unknown>[]);

test('a quotation from an opportunity gets its total from rooms, persons and nights', async ({ page, demo }) => {
  demo.db.model('res.partner').write([956], { property_payment_term_id: 2 });
  await page.goto('/app/sales/opportunity-view/31');
  await press(page, 'Nuevo Presupuesto');
  await press(page, 'OK');
  await expect(form(page)).toContainText('Bodegas Tres Ríos');
  await form(page).getByRole('button', { name: 'Agregar' }).click();
  const isReady = editor(page).getByRole('button', { name: 'GUARDAR' });
  await expect(isReady).toBeDisabled();
  await expect(isReady).toHaveCSS('color', 'rgb(86, 102, 101)');
  await expect(editor(page).getByLabel('SubTotal').first()).toHaveValue('0');
  await chooseInForm(editor(page), 'Producto', 'Hotel Brisa Clara (Habitación estándar)');
  await expect(isReady).toBeEnabled();
  // After "Cancel", the line form and the quotation below it stay open.
  await pressBack(page);
  await question(page).getByRole('button', { name: 'CANCELAR' }).click();
  await expect(question(page)).toHaveCount(0);
  await expect(page).toHaveURL('/app/sales/quotation-edit/0');
  await expect(editor(page).getByLabel('Número de habitaciones dobles')).toBeDisabled();
  // Disabled fields stay readable.
  for (const field of await editor(page).locator('ion-input[disabled]').all())
    await expect(field).toHaveCSS('opacity', '1');
  await pickDay(page, 'Fecha');
  await type(page, 'Número de habitaciones dobles', '2');
  await type(page, 'Número de habitaciones triples', '1');
  await editor(page).getByRole('button', { name: 'Triple 1' }).click();
  await expect(editor(page).getByLabel('Número de habitaciones triples').first()).toHaveValue('0');
  await chooseInForm(editor(page), 'Suplemento de régimen', '[MAP] Alojamiento, desayuno y una comida');
  await type(page, 'Adultos, Doble 2', '3');
  await lookAtProducts(page);
  await saveLine(page);
  // Two rooms for one night, one of them with an extra bed, and a meal.
  await expect(lines(page)).toContainText('$444.00');
  await lines(page).locator('.name').click();
  await editor(page).getByLabel('Adultos, Doble 2').fill('1');
  await pressBack(page);
  await question(page).getByRole('button', { name: 'CANCELAR' }).click();
  await expect(question(page)).toHaveCount(0);
  await type(page, 'Adultos, Doble 2', '3');
  await lookAtProducts(page);
  await saveLine(page);
  await expect(editor(page)).toHaveCount(0);
  await save(page);
  await expect(page).toHaveURL('/app/sales/opportunity-view/31');

  const [[order]] = sent(demo, 'sale.order', 'create');
  const [[code, , line]] = order['order_line'] as [number, boolean, Record<string, unknown>][];
  expect(order).toMatchObject({ pricelist_id: 4, payment_term_id: 2 });
  // The server knows the client's address for invoices.
  expect(order).not.toHaveProperty('partner_invoice_id');
  expect([code, line]).toMatchObject([0, { product_id: 1010, double_count: 2, tax_id: [[6, false, [1]]] }]);
  const double = { accommodation_id: 2, adults: 2 };
  expect(line['reservation_accommodation_ids']).toMatchObject([[5], [0, 0, double], [0, 0, { ...double, adults: 3 }]]);
  expect(line).not.toHaveProperty('id');
  const [stored] = demo.db.model('sale.order').searchRead([['opportunity_id', '=', 31]], ['amount_untaxed'], {
    order: 'id desc',
  });
  expect(stored['amount_untaxed']).toBe(444);
});

test('a quotation cannot be left while it is being saved, also while its client still loads', async ({
  page,
  demo,
}) => {
  await page.goto('/app/sales/opportunity-view/31');
  await press(page, 'Nuevo Presupuesto');
  await press(page, 'OK');
  await expect(form(page)).toContainText('Bodegas Tres Ríos');
  await form(page).locator('ion-item', { hasText: 'Tarifa' }).click();
  await page.getByRole('option').last().click();
  await press(page, 'OK');
  const late = demo.faults.next({ model: 'res.partner', method: 'read' }, { hold: true });
  await save(page);
  await expect(page.locator('ion-loading')).toContainText('Salvando');
  await pressBack(page);
  await settle(page);
  await expect(question(page)).toHaveCount(0);
  await expect(form(page)).toBeVisible();
  late.release();
  await expect(form(page)).toHaveCount(0);
  expect(sent(demo, 'sale.order', 'create')).toHaveLength(1);
});

test('a stored quotation gets addresses and payment term of its new client', async ({ page, demo }) => {
  const clients = demo.db.model('res.partner');
  clients.write([957], { property_payment_term_id: 2 });
  const office = clients.create({ name: 'Contabilidad', parent_id: 957, type: 'invoice' });
  demo.db.model('sale.order').write([2], { partner_id: 9 });
  await page.goto('/app/sales/quotation-edit/2');
  await form(page).locator('ion-item', { hasText: 'Cliente' }).click();
  await page.getByRole('option', { name: 'Bruno Sandoval' }).click();
  await press(page, 'OK');
  await save(page);
  await expect(page).toHaveURL('/app/home');
  const client = { partner_id: 957, partner_invoice_id: office, partner_shipping_id: 957, payment_term_id: 2 };
  expect(sent(demo, 'sale.order', 'write')).toEqual([[[2], { id: 2, ...client }]]);
});

test('a cancelled line drops its changes, and a refused order keeps them', async ({ page, demo }) => {
  const before = demo.db.model('sale.order').read([2], ['date_order', 'order_line'])[0];
  await page.goto('/app/sales/quotation-edit/2');
  const open = async () => {
    await lines(page).locator('.name').click();
    await expect(editor(page).getByLabel('Número de habitaciones dobles')).toHaveValue('2');
  };
  await open();
  await type(page, 'Descuentos (%)', '50');
  await expect(editor(page).getByLabel('SubTotal').first()).toHaveValue('576');
  await press(page, 'CANCELAR');
  await expect(editor(page)).toHaveCount(0);
  await expect(lines(page)).toContainText('$1,152.00');

  await open();
  await type(page, 'Descuentos (%)', '15');
  await editor(page).getByRole('button', { name: 'Cerrar' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  // The form below is available to screen readers again.
  await expect(editor(page)).toHaveCount(0);
  await expect(form(page).getByRole('button', { name: 'GUARDAR' })).toBeVisible();

  await open();
  // The price is still loading when the line is saved.
  const late = demo.faults.next(onchange, { hold: true });
  await type(page, 'Descuentos (%)', '10');
  await saveLine(page);
  await arrive(page, late, 'onchange');
  await expect(lines(page)).toContainText('$1,036.80');

  const refusal = new OdooFault('El período está cerrado.');
  demo.faults.next({ model: 'sale.order', method: 'write' }, { fail: refusal });
  await save(page);
  await expect(page.getByRole('alertdialog')).toContainText('El período está cerrado.');
  await press(page, 'OK');
  await expect(lines(page)).toContainText('$1,036.80');
  await save(page);
  await expect(page).toHaveURL('/app/home');

  const [line] = before['order_line'] as number[];
  const [[, refused], [ids, values]] = sent(demo, 'sale.order', 'write');
  expect(refused).toEqual(values);
  // The other values stay as they are, because a colleague may have changed them.
  expect([ids, values]).toEqual([
    [2],
    { id: 2, order_line: [[1, line, { id: line, discount: 10, price_subtotal: 1036.8 }]] },
  ]);
  const [{ price_subtotal, double_count, nights }] = demo.db.model('sale.order.line').read([line]);
  expect({ price_subtotal, double_count, nights }).toEqual({ price_subtotal: 1036.8, double_count: 2, nights: 3 });
});

test.describe('in New Zealand, where noon is on the previous day in UTC', () => {
  test.use({ timezoneId: 'Pacific/Auckland' });

  test('a wrong first day that is put right changes neither the end nor the price', async ({ page, demo }) => {
    const [{ order_line }] = demo.db.model('sale.order').read([2], ['order_line']);
    const days = { req_date: '2027-03-05', end_date: '2027-03-08' };
    demo.db.model('sale.order.line').write(order_line as number[], days);
    await page.goto('/app/sales/quotation-edit/2');
    await lines(page).locator('.name').click();
    const nights = editor(page).getByLabel('Número de Noches').first();
    for (const [year, count] of [
      ['2028', '1'],
      ['2027', '3'],
    ]) {
      await pickDay(page, 'Fecha', year);
      await expect(nights).toHaveValue(count);
    }
    await expect(row(page, 'Fecha finalización')).toContainText('08/03/2027');
    await expect(editor(page).getByLabel('SubTotal').first()).toHaveValue('1152');
    const [, line] = sent(demo, 'sale.order.line', 'onchange').at(-1)!;
    expect(line).toMatchObject({ req_date: '2027-03-05 12:00:00', end_date: '2027-03-08' });
  });
});

test('a number that is typed again while the server changes it counts when the line is saved', async ({
  page,
  demo,
}) => {
  await page.goto('/app/sales/quotation-edit/2');
  await lines(page).locator('.name').click();
  const doubles = editor(page).getByLabel('Número de habitaciones dobles').first();
  await type(page, 'Número de habitaciones dobles', '3');
  await expect(editor(page).getByLabel('SubTotal').first()).toHaveValue('1728');
  const late = demo.faults.next(onchange, { hold: true });
  await editor(page).getByRole('button', { name: 'Doble 3' }).click();
  await doubles.fill('');
  await type(page, 'Número de habitaciones dobles', '3');
  await arrive(page, late, 'onchange');
  await expect(doubles).toHaveValue('3');
  await saveLine(page);
  await expect(lines(page)).toContainText('$1,728.00');
});

test('a ticked tax is added to those that arrive with the price, and nothing changes while a line is being saved', async ({
  page,
  demo,
}) => {
  await page.goto('/app/sales/quotation-edit/2');
  await form(page).getByRole('button', { name: 'Agregar' }).click();
  const late = demo.faults.next(onchange, { hold: true });
  await chooseInForm(editor(page), 'Producto', 'Hotel Brisa Clara (Habitación estándar)');
  const tax = page.getByRole('option', { name: 'Tasa turística' });
  // Only a real change keeps the taxes of the product away.
  await row(page, 'Impuestos').click();
  await expect(tax).toBeVisible();
  await press(page, 'OK');
  await expect(tax).toHaveCount(0);
  await row(page, 'Impuestos').click();
  await tax.click();
  await arrive(page, late, 'onchange');
  await expect(tax).toHaveAttribute('aria-selected', 'true');
  await press(page, 'OK');
  await expect(row(page, 'Impuestos')).toContainText('IVA 12%, Tasa turística');

  const saving = demo.faults.next(onchange, { hold: true });
  await type(page, 'Descuentos (%)', '10');
  await saveLine(page);
  await page.locator('ion-loading ion-backdrop').click({ position: { x: 5, y: 5 } });
  await settle(page);
  await expect(page.locator('ion-loading')).toBeVisible();
  saving.release();
  await expect(editor(page)).toHaveCount(0);
});

test('an event is sold with a ticket, and a price that could not be read loads again', async ({ page, demo }) => {
  await page.goto('/app/sales/quotation-edit/3');
  await form(page).getByRole('button', { name: 'Agregar' }).click();
  demo.faults.next(onchange, { fail: 'page' });
  await chooseInForm(editor(page), 'Producto', 'Entrada: Festival de trova en el puerto', 'festival');
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  await saveLine(page);
  await expect(editor(page)).toHaveCount(0);
  await lines(page).last().locator('.name').click();
  await chooseInForm(editor(page), 'Evento', 'Festival de trova en el puerto');
  await chooseInForm(editor(page), 'Ticket', 'Preferente');
  await expect(editor(page).getByLabel('Precio unitario')).toHaveValue('150');
  await saveLine(page);
  await expect(lines(page).last()).toContainText('$150.00');

  await lines(page).last().locator('.name').click();
  await expect(row(page, 'Evento').first()).toContainText('Festival de trova');
  await expect(row(page, 'Ticket')).toContainText('Preferente');
  await chooseInForm(editor(page), 'Producto', 'Hotel Brisa Clara (Habitación estándar)');
  await expect(editor(page).getByLabel('Precio unitario')).toHaveValue('96');
  await expect(row(page, 'Ticket')).toHaveCount(0);
  // The next hotel has the same note on ages.
  await expect(editor(page)).toContainText('Niños: de 2 a 11 años');
  await chooseInForm(editor(page), 'Producto', 'Hotel Río Ancho (Habitación estándar)', 'río ancho');
  await expect(editor(page).getByLabel('Precio unitario')).not.toHaveValue('96');
  await expect(editor(page)).toContainText('Niños: de 2 a 11 años');
});

test('another event needs another ticket, and a hotel in their place has neither', async ({ page, demo }) => {
  const [{ product_id }] = demo.db.model('event.event.ticket').read([2], ['product_id']);
  const dates = { date_begin: '2027-06-01 15:00:00', date_end: '2099-06-02 15:00:00' };
  const event_id = demo.db.model('event.event').create({ name: 'Gala', state: 'confirm', ...dates });
  const ticket = { name: 'Palco', price: 600, event_id, product_id: (product_id as [number])[0] };
  demo.db.model('event.event.ticket').create({ ...ticket, seats_availability: 'unlimited' });
  await page.goto('/app/sales/quotation-edit/3');
  await form(page).getByRole('button', { name: 'Agregar' }).click();
  await chooseInForm(editor(page), 'Producto', 'Entrada: Festival de trova en el puerto', 'festival');
  await chooseInForm(editor(page), 'Evento', 'Festival de trova en el puerto');
  const late = demo.faults.next(onchange, { hold: true });
  await chooseInForm(editor(page), 'Ticket', 'Preferente');
  await chooseInForm(editor(page), 'Evento', 'Gala');
  late.release();
  await expect(editor(page).getByLabel('Precio unitario')).toHaveValue('150');
  await expect(row(page, 'Ticket')).toContainText('Seleccionar');
  // The price is still that of the first ticket.
  await expect(editor(page)).toContainText('Ticket del evento es obligatorio');
  await expect(editor(page).getByRole('button', { name: 'GUARDAR' })).toBeDisabled();
  await chooseInForm(editor(page), 'Ticket', 'Palco');
  await expect(editor(page).getByLabel('Precio unitario')).toHaveValue('600');
  await chooseInForm(editor(page), 'Producto', 'Hotel Brisa Clara (Habitación estándar)');
  await expect(editor(page).getByLabel('Precio unitario')).toHaveValue('96');
  await saveLine(page);
  await expect(editor(page)).toHaveCount(0);
  await save(page);
  await expect(page).toHaveURL('/app/home');
  const line = { product_id: 1010, event_id: false, event_ticket_id: false };
  expect(sent(demo, 'sale.order', 'write')[0][1]).toMatchObject({ order_line: [[0, false, line]] });
});

test('a ticket is sold to two persons, but a refused product shows no fields for them', async ({ page, demo }) => {
  await page.goto('/app/sales/quotation-edit/3');
  await form(page).getByRole('button', { name: 'Agregar' }).click();
  demo.faults.next(onchange, { fail: new OdooFault('Sin tarifa') });
  await chooseInForm(editor(page), 'Producto', 'Entrada: Festival de trova en el puerto', 'festival');
  await press(page, 'OK');
  const price = editor(page).getByLabel('Precio unitario');
  await type(page, 'Descuentos (%)', '10');
  await expect(price).toHaveValue('75');
  await expect(editor(page).getByLabel('Adultos')).toHaveCount(0);
  await lookAtProducts(page);
  await type(page, 'Adultos', '2');
  await expect(price).toHaveValue('150');
  demo.faults.next(onchange, { fail: new OdooFault('Sin tarifa') });
  await chooseInForm(editor(page), 'Producto', 'Hotel Brisa Clara (Habitación estándar)');
  await press(page, 'OK');
  await expect(editor(page).getByLabel('Adultos')).toHaveCount(0);
  await chooseInForm(editor(page), 'Producto', 'Entrada: Festival de trova en el puerto', 'festival');
  await expect(editor(page).getByLabel('Adultos')).toHaveValue('2');
});

test('an excursion that replaces a hotel has no last day, and the hotel keeps its nights', async ({ page, demo }) => {
  await page.goto('/app/sales/quotation-edit/2');
  await lines(page).locator('.name').click();
  const nights = editor(page).getByLabel('Número de Noches');
  await expect(nights).toHaveValue('3');
  const chooseExcursion = async () => {
    await chooseInForm(editor(page), 'Producto', 'Cayos en velero', 'velero');
    await expect(nights).toHaveCount(0);
  };
  await chooseExcursion();
  await chooseInForm(editor(page), 'Producto', 'Hotel Brisa Clara (Habitación estándar)', 'brisa');
  await expect(nights).toHaveValue('3');
  await chooseExcursion();
  await saveLine(page);
  await save(page);
  await expect(page).toHaveURL('/app/home');
  const [[, { order_line }]] = sent(demo, 'sale.order', 'write');
  expect(order_line).toMatchObject([[1, expect.anything(), { end_date: false }]]);
});

test('a last day that is picked while the form changes from a hotel to an excursion is not stored', async ({
  page,
  demo,
}) => {
  const [{ order_line }] = demo.db.model('sale.order').read([2], ['order_line']);
  await page.goto('/app/sales/quotation-edit/2');
  await lines(page).locator('.name').click();
  const answer = demo.faults.next(onchange, { hold: true });
  await chooseInForm(editor(page), 'Producto', 'Cayos en velero', 'velero');
  await pickDay(page, 'Fecha finalización', '2028');
  answer.release();
  await expect(row(page, 'Fecha finalización')).toHaveCount(0);
  await saveLine(page);
  await save(page);
  await expect(page).toHaveURL('/app/home');
  expect(demo.db.model('sale.order.line').read(order_line as number[], ['end_date'])[0].end_date).toBe(false);
});

test('an excursion keeps its own last day after a hotel was chosen by mistake', async ({ page, demo }) => {
  const [{ order_line }] = demo.db.model('sale.order').read([2], ['order_line']);
  const [{ id: product_id }] = demo.db.model('product.product').searchRead([['name', '=', 'Cayos en velero']], ['id']);
  demo.db.model('sale.order.line').write(order_line as number[], { product_id, end_date: '2027-03-07' });
  await page.goto('/app/sales/quotation-edit/2');
  await lines(page).locator('.name').click();
  await chooseInForm(editor(page), 'Producto', 'Hotel Brisa Clara (Habitación estándar)', 'brisa');
  await expect(row(page, 'Fecha finalización')).toContainText('07/03/2027');
  await chooseInForm(editor(page), 'Producto', 'Cayos en velero', 'velero');
  await expect(row(page, 'Fecha finalización')).toHaveCount(0);
  await saveLine(page);
  await save(page);
  await expect(page).toHaveURL('/app/home');
  expect(demo.db.model('sale.order.line').read(order_line as number[], ['end_date'])[0].end_date).toBe('2027-03-07');
});

test('a flight costs as much as its passengers, also if they were chosen first', async ({ page, demo }) => {
  await page.goto('/app/sales/quotation-edit/3');
  await form(page).getByRole('button', { name: 'Agregar' }).click();
  const late = demo.faults.next(onchange, { hold: true });
  await chooseInForm(editor(page), 'Producto', 'Ciudad de México – Varadero', 'varadero');
  const choose = async (...names: string[]) => {
    await row(page, 'Lista de Pasajeros').last().click();
    for (const name of names) await page.getByRole('option', { name }).click();
    await press(page, 'OK');
    await expect(page.getByRole('option')).toHaveCount(0);
  };
  await choose('Bruno Sandoval', 'Celia Montero');
  await arrive(page, late, 'onchange');
  const price = editor(page).getByLabel('Precio unitario');
  await expect(price).toHaveValue('472');
  await choose('Bruno Sandoval', 'Celia Montero');
  await expect(price).toHaveValue('236');
  // The price of nobody may be 0.
  expect(sent(demo, 'sale.order.line', 'onchange').at(-1)![1]['passengers_qty']).toBe(1);
});

test('a flight for four costs the same after a look at its passengers, and keeps the names of those chosen later', async ({
  page,
  demo,
}) => {
  await page.goto('/app/sales/quotation-edit/3');
  await form(page).getByRole('button', { name: 'Agregar' }).click();
  await chooseInForm(editor(page), 'Producto', 'Bus a Varadero', 'bus');
  await type(page, 'Cantidad de pasajeros', '4');
  await chooseInForm(editor(page), 'Producto', 'Ciudad de México – Varadero', 'varadero');
  const openList = () => row(page, 'Lista de Pasajeros').last().click();
  await openList();
  await press(page, 'OK');
  await saveLine(page);
  await expect(lines(page).last()).toContainText('$944.00');

  await lines(page).last().locator('.name').click();
  const unnamed = [0, 0, { pax_id: false }];
  demo.faults.next(onchange, { answer: { value: { line_ids: [[5], unnamed, unnamed] } } });
  await openList();
  for (const name of ['Bruno Sandoval', 'Celia Montero']) await page.getByRole('option', { name }).click();
  await press(page, 'OK');
  await saveLine(page);
  await expect(editor(page)).toHaveCount(0);
  await save(page);
  await expect(page).toHaveURL('/app/home');
  const [[, { order_line }]] = sent(demo, 'sale.order', 'write');
  const line_ids = [957, 958].map((pax_id) => [0, false, { pax_id }]);
  expect(order_line).toMatchObject([[0, false, { line_ids }]]);
});

test('an all-inclusive hotel costs no supplement for meals, and the hotel before it does again', async ({
  page,
  demo,
}) => {
  await page.goto('/app/sales/quotation-edit/2');
  await lines(page).locator('.name').click();
  const price = editor(page).getByLabel('Precio unitario');
  const choose = (hotel: string) =>
    chooseInForm(editor(page), 'Producto', `${hotel} (Habitación estándar)`, hotel.toLowerCase());
  await choose('Posada del Ancla');
  await expect(price).toHaveValue('556.8');
  await expect(editor(page)).toContainText('Niños: de 2 a 11 años');
  await choose('Hotel Brisa Clara');
  await expect(price).toHaveValue('1152');
  await choose('Posada del Ancla');
  await expect(price).toHaveValue('556.8');
  await saveLine(page);
  await save(page);
  await expect(page).toHaveURL('/app/home');
  const [[, { order_line }]] = sent(demo, 'sale.order', 'write');
  expect(order_line).toMatchObject([[1, expect.anything(), { service_regime_fee: false }]]);
});

test('a line can’t be saved with a product that the business has blocked, but with another one', async ({
  page,
  demo,
}) => {
  await page.goto('/app/sales/quotation-edit/3');
  await form(page).getByRole('button', { name: 'Agregar' }).click();
  await chooseInForm(editor(page), 'Producto', 'Entrada: Festival de trova en el puerto', 'festival');
  await expect(editor(page).getByLabel('Precio unitario')).toHaveValue('75');
  const warning = { title: 'Aviso para Hotel Brisa Clara', message: 'No vender: en obras' };
  demo.faults.next(onchange, { answer: { value: { product_id: false }, warning }, times: 2 });
  await chooseInForm(editor(page), 'Producto', 'Hotel Brisa Clara (Habitación estándar)');
  await closeAlert(page, 'Aviso para Hotel Brisa ClaraNo vender: en obras');
  await saveLine(page);
  await closeAlert(page, 'No vender: en obras');
  await chooseInForm(editor(page), 'Producto', 'Hotel Río Ancho (Habitación estándar)', 'río ancho');
  await saveLine(page);
  await expect(lines(page).last()).toContainText('Hotel Río Ancho');

  // A stored line may keep a product that was blocked since.
  await lines(page).first().locator('.name').click();
  demo.faults.next(onchange, { answer: { value: { product_id: false }, warning } });
  await lookAtProducts(page);
  await closeAlert(page, 'No vender: en obras');
  await saveLine(page);
  await expect(editor(page)).toHaveCount(0);
});

test('a blocked hotel that is chosen again does not keep the price of another one', async ({ page, demo }) => {
  await page.goto('/app/sales/quotation-edit/2');
  await lines(page).first().locator('.name').click();
  demo.faults.next(onchange, { fail: new OdooFault('Sin tarifa') });
  await chooseInForm(editor(page), 'Producto', 'Hotel Río Ancho (Habitación estándar)', 'río ancho');
  await closeAlert(page, 'Sin tarifa');
  await type(page, 'Número de habitaciones dobles', '3');
  await expect(editor(page).getByLabel('Precio unitario')).toHaveValue('1134');
  const warning = { title: 'Aviso', message: 'No vender' };
  demo.faults.next(onchange, { answer: { value: { product_id: false }, warning } });
  await chooseInForm(editor(page), 'Producto', 'Hotel Brisa Clara (Habitación estándar)', 'brisa');
  await closeAlert(page, 'No vender');
  await saveLine(page);
  await expect(lines(page).first()).toContainText('$1,728.00');
});

test('products show their stock, and open their sales', async ({ page, demo }) => {
  await page.goto('/app/sales/products');
  await press(page, 'Filtrar por Todos');
  await page.getByRole('radio', { name: 'Productos', exact: true }).click();
  await press(page, 'OK');
  const cards = page.locator('app-product-list app-record-card');
  await expect(cards).toHaveCount(3);
  // The real server can't sort by a display name, which it computes at each read.
  expect(demo.requests.map(({ params }) => params['sort'])).toContain('name ASC,id');
  await expect(cards.first()).toHaveText(/Botella reutilizable.*\$9\.00.*A mano: -6\sUnidad\(es\)/s);
  await cards.first().click();
  await expect(page).toHaveURL('/app/purchases/product-view/813');
  await expect(page.locator('app-product-view')).toContainText('1/3');
  await expect(page.locator('app-product-view')).toContainText(/Precio.*\$9\.00.*Coste\s*\$7\.20/);

  const [sold] = demo.db.model('sale.order').searchRead([['id', '=', 50]], ['product_id', 'name']);
  const [variant] = demo.db.model('product.product').read(sold['product_id'] as number[], ['product_tmpl_id']);
  await page.goto(`/app/purchases/product-view/${(variant['product_tmpl_id'] as number[])[0]}`);
  await page.getByRole('button', { name: /^Ventas/ }).click();
  await expect(page.locator('app-quotation-list app-record-card', { hasText: String(sold['name']) })).toBeVisible();
});

test('a product is found by its code', async ({ page, demo }) => {
  const products = demo.db.model('product.product');
  products.write(products.search([['name', 'ilike', 'festival de trova']]), { default_code: 'EFT-1' });
  await page.goto('/app/sales/quotation-edit/3');
  await form(page).getByRole('button', { name: 'Agregar' }).click();
  await chooseInForm(editor(page), 'Producto', '[EFT-1] Entrada: Festival de trova en el puerto', 'eft-1');
  await expect(row(page, 'Producto').first()).toContainText('[EFT-1] Entrada');
});

test('a line whose product is no longer sold opens without it, and cannot be saved', async ({ page, demo }) => {
  const offers = demo.db.model('product.template');
  offers.write(offers.search(), { sale_ok: false });
  await page.goto('/app/sales/quotation-edit/2');
  await lines(page).locator('.name').click();
  await expect(row(page, 'Producto').first()).not.toContainText('Hotel');
  await expect(editor(page).getByRole('button', { name: 'GUARDAR' })).toBeDisabled();
});

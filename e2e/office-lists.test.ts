import { Locator, Page } from '@playwright/test';
import { daysFromNow } from '../demo/data/values';
import { Domain } from '../demo/orm/types';
import { OdooFault } from '../demo/server/types';
import { staySignedIn } from './stay-signed-in';
import { chooseInAlert, Demo, expect, goBack, scrollToEnd, test } from './walk';

// Unlike the app, the bench build can open any page by its URL.
test.use({ app: 'dist/bench' });
test.beforeEach(({ page }) => staySignedIn(page, 'gerente'));

const cards = (page: Page) => page.locator('app-record-card');
const groups = (page: Page) => page.locator('button.group');
const total = (page: Page) => page.locator('list-toolbar > p');
const figures = (page: Page) => page.locator('ion-footer dd');
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

const reads = (demo: Demo) => demo.asked('/web/dataset/search_read');
const groupReads = (demo: Demo) => demo.asked({ method: 'read_group' }).map(({ kwargs }) => kwargs);

async function open(card: Locator): Promise<void> {
  await card.getByRole('button', { name: 'Abrir' }).click();
}

const ownLeads = ['&', ['agency_id.agency_user_ids', 'in', 7], '|', ['type', '=', 'lead'], ['type', '=', false]];

test('a list loads page by page on scrolling, to its end', async ({ page, demo }) => {
  await page.goto('/app/sales/leads');
  await expect(cards(page)).toHaveCount(15);
  await expect(total(page)).toHaveText('1 - 15 / 42');
  const order = 'create_date DESC,id DESC';
  await expect
    .poll(() => demo.asked({ model: 'crm.lead' }))
    .toMatchObject([
      { domain: ownLeads, sort: order, offset: 0, limit: 15 },
      { method: 'search', args: [ownLeads], kwargs: { order, limit: 42 } },
    ]);
  for (const count of [30, 42]) {
    await scrollToEnd(page.locator('app-back-office-list'));
    await expect(cards(page)).toHaveCount(count);
  }
  await expect(page.locator('app-list-end')).toHaveCount(0);
});

test('a group loads its records when opened, and keeps them when closed or after Back', async ({ page, demo }) => {
  await page.goto('/app/sales/leads');
  await chooseInAlert(page, 'Agrupar', 'Equipo de ventas');
  await expect(groups(page)).toHaveText([/\(23\)/, /\(15\)/, /Indefinido \(4\)/]);
  await expect(total(page)).toBeEmpty();
  expect(groupReads(demo)).toMatchObject([{ groupby: ['team_id'], domain: ownLeads, limit: false }]);

  await groups(page).first().click();
  await expect(cards(page)).toHaveCount(15);
  await scrollToEnd(page.locator('app-back-office-list'));
  await expect(cards(page)).toHaveCount(23);
  await groups(page).first().click();
  await expect(cards(page)).toHaveCount(0);
  await groups(page).first().click();
  await expect(cards(page)).toHaveCount(23);

  // After Back, the same groups are open at the same place, with current data.
  await open(cards(page).nth(20));
  await expect(page).toHaveURL(/lead-view/);
  const leads = demo.db.model('crm.lead');
  leads.write([leads.search([...ownLeads, ['team_id', '=', false]])[0]], { team_id: 2 });
  const before = reads(demo).length;
  await goBack(page);
  await expect(groups(page).first()).toContainText('(24)');
  await expect(cards(page)).toHaveCount(24);
  await expect(cards(page).nth(20)).toBeInViewport();
  expect(reads(demo).slice(before)).toMatchObject([{ offset: 0, limit: 30 }]);

  demo.faults.next({ model: 'crm.lead', method: 'read_group' }, { fail: 'wi-fi' });
  await chooseInAlert(page, 'Agrupar', 'Campaña');
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(groups(page)).toHaveCount(0);
  await expect(page.locator('app-load-error-box')).toBeVisible();
  await chooseInAlert(page, 'Agrupar', 'Ninguno');
  await expect(total(page)).toHaveText('1 - 15 / 42');
});

test('groups have readable titles instead of codes', async ({ page }) => {
  for (const [path, option, titles] of [
    ['sales/orders', 'Estado de la Factura', ['Facturado (', 'A Facturar (']],
    ['purchases/invoices', 'Tipo', ['Factura (', 'Nota de crédito (']],
    ['purchases/invoices', 'Comprobante', ['Nota de débito (', 'Gasto deducible sin factura (', 'Factura (']],
  ] as const) {
    await page.goto(`/app/${path}`);
    await chooseInAlert(page, 'Agrupar', option);
    await expect(groups(page)).toContainText([...titles]);
  }
});

test('late responses for earlier criteria are ignored', async ({ page, demo }) => {
  await page.goto('/app/sales/leads');
  await expect(cards(page)).toHaveCount(15);
  const nextPage = demo.faults.next('/web/dataset/search_read', { hold: true });
  await scrollToEnd(page.locator('app-back-office-list'));
  await expect.poll(() => reads(demo).at(-1)!.offset).toBe(15);

  const search = page.getByRole('searchbox');
  await search.fill('luna');
  await expect(total(page)).toHaveText('1 - 6 / 6');
  nextPage.release();
  await chooseInAlert(page, 'Filtrar por', 'Mis Iniciativas');
  await expect(cards(page)).toHaveCount(3);
  const found = ['name', 'contact_name', ...['display_name', 'email', 'ref'].map((name) => `partner_id.${name}`)];
  const anyOf = [...Array(4).fill('|'), ...found.map((field) => [field, 'ilike', 'luna'])];
  expect(reads(demo).at(-1)!.domain).toEqual([...ownLeads, ['user_id', '=', 7], ...anyOf]);

  const late = demo.faults.next({ model: 'crm.lead', method: 'read_group' }, { hold: true });
  await chooseInAlert(page, 'Agrupar', 'Equipo de ventas');
  await page.locator('ion-loading ion-backdrop').click({ position: { x: 5, y: 5 } });
  await chooseInAlert(page, 'Agrupar', 'Ninguno');
  late.release();
  await expect(cards(page)).toHaveCount(3);

  // A single letter is too short to search for. Clearing the text ends the search.
  await search.fill('l');
  await expect(total(page)).toHaveText('1 - 15 / 21');
  await search.fill('luna');
  await expect(cards(page)).toHaveCount(3);
  await button(page, 'Limpiar').click();
  await expect(total(page)).toHaveText('1 - 15 / 21');
});

test('a list logs the user in if the server was unreachable at startup', async ({ page, demo }) => {
  const logins = () => demo.asked('/web/session/app/authenticate').length;
  // In the second round, the phone has stored the user.
  for (const round of [1, 2]) {
    demo.faults.next(/authenticate$/, { fail: 'connection', times: 2 });
    await page.goto('/app/sales/leads');
    await button(page, 'RECARGAR').click();
    await expect(total(page)).toHaveText('1 - 15 / 42');
    expect([logins(), reads(demo).length]).toEqual([3 * round, round]);
  }
});

test('the filter "Today" uses the new date after midnight', async ({ page, demo }) => {
  await page.clock.install({ time: new Date('2026-12-31T22:00:00') });
  await page.goto('/app/sales/opportunitys');
  await chooseInAlert(page, 'Filtrar por', 'Hoy');
  await page.clock.setFixedTime(new Date('2027-01-01T08:00:00'));
  await button(page, 'Agrupar').click();
  await expect(page.locator('body:not(:has(.dialog-coming)) ion-alert')).toBeVisible();
  await page.keyboard.press('Escape');
  await chooseInAlert(page, 'Ordenar', 'Nombre A-Z');
  await expect.poll(() => JSON.stringify(reads(demo).at(-1)!.domain)).toContain('2027-01-01');
});

test('the totals include all matching records, in every grouping', async ({ page, demo }) => {
  demo.faults.next('/web/dataset/search_read', { fail: new OdooFault('', 'access_error') });
  await page.goto('/app/sales/opportunitys');
  await expect(page.locator('app-load-error-box')).toContainText('no tiene acceso');
  await expect(figures(page)).toHaveCount(0);
  await button(page, 'RECARGAR').click();
  await expect(figures(page)).toHaveText(['52.06', '$119,350.50']);
  await chooseInAlert(page, 'Agrupar', 'Etapa');
  await expect(groups(page).first()).toHaveText(/\(4\)\s*30\.00\s*\$11,930\.00/);
  await expect(figures(page)).toHaveText(['52.06', '$119,350.50']);
  // The mean leaves out zeros, so that it needs a request of its own.
  const [total, mean] = [{ fields: ['planned_revenue'] }, { fields: ['probability'] }];
  const grouped = { fields: ['stage_id', 'probability', 'planned_revenue'], context: { prefetch_fields: false } };
  const [first, second, ...later] = groupReads(demo);
  // These two leave at the same time, so that either may arrive first.
  const both = [expect.objectContaining(total), expect.objectContaining(mean)];
  expect([first, second]).toEqual(expect.arrayContaining(both));
  expect(later).toMatchObject([grouped, mean]);
});

test('a list is usable while its ids and totals load, and if the server refuses them', async ({ page, demo }) => {
  const refusal = new OdooFault('', 'access_error');
  const late = ['search', 'read_group'].map((method) =>
    demo.faults.next({ model: 'sale.order', method }, { hold: true, fail: refusal }),
  );
  await page.goto('/app/sales/quotations');
  await expect(total(page)).toHaveText('1 - 15 / 48');
  await scrollToEnd(page.locator('app-back-office-list'));
  await expect(cards(page)).toHaveCount(30);
  await expect(figures(page)).toBeEmpty();
  for (const answer of late) answer.release();
  const quotation = page.locator('app-quotation-view');
  await open(cards(page).nth(20));
  await expect(quotation.getByRole('heading', { level: 1 })).toBeVisible();
  await expect(quotation.locator('app-view-pager')).toHaveText('21/30');
  await expect(figures(page)).toBeEmpty();
  await expect(page.locator('ion-alert')).toHaveCount(0);

  const ids = demo.faults.next({ model: 'sale.order', method: 'search' }, { hold: true });
  await goBack(page);
  await expect(figures(page)).toContainText('$');
  await open(cards(page).nth(20));
  await expect(quotation.locator('app-view-pager')).toHaveText('21/30');
  ids.release();
  await expect(quotation.locator('app-view-pager')).toHaveText('21/48');
  await goBack(page);
  await page.getByRole('searchbox').fill('S0000');
  await expect(total(page)).toHaveText('1 - 9 / 9');
  await expect(figures(page)).toContainText('$');
});

test('orders and invoices are found by number and by client', async ({ page }) => {
  const search = page.getByRole('searchbox');
  for (const [path, number] of [
    ['orders', 'S00048'],
    ['invoices', '/0079'],
  ]) {
    await page.goto(`/app/sales/${path}`);
    await search.fill(number);
    await expect(total(page)).toHaveText('1 - 1 / 1');
    await expect(cards(page)).toContainText('Bodegas Tres Ríos');
    await search.fill('tres ríos');
    await expect(total(page)).not.toHaveText('1 - 1 / 1');
    await expect(cards(page).first()).toContainText('Bodegas Tres Ríos');
  }
  await button(page, 'Limpiar').click();
  await chooseInAlert(page, 'Ordenar', 'Nombre A-Z');
  await expect(cards(page).first()).toContainText('FAC/2025/0001');
});

test('records are found by client, vendor, e-mail address, code and reference', async ({ page, demo }) => {
  demo.db.model('purchase.order').write([1], { state: 'purchase', partner_id: 986, partner_ref: 'COT-ÚNICA' });
  demo.db.model('account.invoice').write([201], { reference: 'F-ÚNICA', name: 'Autobuses de junio' });
  demo.db.model('res.partner').write([957], { email: 'unico@correo.example' });
  demo.db.model('res.partner').write([956, 957, 958], { ref: 'C-ÚNICA' });
  for (const [path, text, found] of [
    ['purchases/orders', 'cot-única', 'Central Hotelera del Muelle'],
    ['purchases/orders', 'muelle hotelera', 'Central Hotelera del Muelle'],
    ['purchases/invoices', 'f-única', 'Autobuses de junio'],
    ['sales/leads', 'del istmo', 'Orquesta Juvenil del Istmo'],
    ['sales/opportunitys', 'tres ríos', 'Bodegas Tres Ríos'],
    ['sales/clients', 'unico@', 'Bruno Sandoval'],
    ['sales/products', 'prd-811', '[PRD-811] Guía impresa de la costa'],
    ['sales/reservations/true', 'tres ríos', 'Bodegas Tres Ríos'],
    ['sales/payments', 'hola@rios', 'Bodegas Tres Ríos'],
    ['sales/payment-transactions', 'almendros', 'Colegio Los Almendros'],
    ['accounting/entries', 'c-única', 'Bodegas Tres Ríos'],
  ]) {
    await page.goto(`/app/${path}`);
    await expect(cards(page).first()).not.toContainText(found);
    await page.getByRole('searchbox').fill(text);
    await expect(cards(page).first()).toContainText(found);
  }
});

test('the amounts of a list are aligned, also beside long names on a small phone', async ({ page, demo }) => {
  demo.db.model('res.partner').write([956], { name: 'Transcontinentales'.repeat(6) });
  await page.setViewportSize({ width: 320, height: 568 });
  await page.goto('/app/sales/orders');
  await expect(cards(page)).toHaveCount(15);
  const ends = await cards(page)
    .getByText(/^-?\$[\d,.]+$/)
    .evaluateAll((amounts) => amounts.map((amount) => Math.round(amount.getBoundingClientRect().right)));
  expect(ends).toEqual(Array(15).fill(290));
});

/** For each list and field, the filters and the values that they find. */
const filters: Record<string, Record<string, Record<string, unknown>>> = {
  'sales/clients': {
    user_id: { 'Mis Socios': 7 },
    is_company: { Personas: false, Compañías: true },
    opt_out: { 'Disponible para envío masivo': false },
    active: { Archivado: false },
  },
  'sales/leads': {
    user_id: { 'Mis Iniciativas': 7, 'Sin asignar': false },
    opt_out: { 'Excluir dados de baja': false },
    active: { Archivado: false },
  },
  'sales/opportunitys': {
    user_id: { 'Mis Oportunidades': 7, 'Sin asignar': false },
    date_action: { 'Actividades de Hoy': daysFromNow(0), 'Actividades Atrasadas': daysFromNow(-1) },
    active: { Perdida: false },
  },
  'purchases/invoices': {
    date_due: { Vencimiento: daysFromNow(-1) },
    tipo_factura: { Factura: 'invoice', 'Notas de Débito': 'debit_note' },
    ebi_state: { 'No Enviado': 'draft', Enviado: 'send', Autorizado: 'auth', 'No Autorizado': 'noauth' },
    state: { Borrador: 'draft', Abierto: 'open', Pagado: 'paid', 'No pagado': 'open', Cancelado: 'cancel' },
  },
  'sales/payments': {
    payment_type: { 'A pagar': 'outbound', 'A cobrar': 'inbound', Transferencias: 'transfer' },
    state: { Borrador: 'draft', Contabilizado: 'posted', Enviado: 'sent', Conciliado: 'reconciled' },
    advance_ok: { Anticipo: true },
  },
  'sales/reservations/true': {
    paid_customer: { 'Pagado por cliente': true },
    paid_supplier: { 'Pagado a proveedor': true },
    service_type: { Alojamiento: 'lodging', Transporte: 'transport', Experiencia: 'activity', Excursión: 'tour' },
    confirmation_number: { 'Con número de confirmación': 'HX0045B', 'Sin número de confirmación': false },
  },
  'sales/orders': {
    invoice_status: { 'A Facturar': 'to invoice', Upselling: 'upselling' },
    online_sale: { Online: true, Offline: false },
  },
  'purchases/orders': { invoice_status: { 'A Facturar': 'to invoice', 'Facturas Recibidas': 'invoiced' } },
};

for (const [path, fields] of Object.entries(filters)) {
  test(`the filters of ${path} find what their names say`, async ({ page, demo }) => {
    await page.goto(`/app/${path}`);
    await expect(total(page)).toContainText('1 - ');
    const { model, domain } = reads(demo)[0] as { model: string; domain: Domain };
    const records = demo.db.model(model);
    const ids = records.search([...domain, ['active', 'in', [true, false]]]);
    // An invoice is overdue only while it is open.
    records.write(ids, { active: true, ...(model === 'account.invoice' && { state: 'open' }) });
    let count = 1;
    for (const [field, names] of Object.entries(fields)) {
      for (const [name, value] of Object.entries(names)) {
        const others = Object.values(names).find((other) => other !== value) ?? !value;
        records.write(ids, { [field]: others });
        // Another number than for the last filter, whose records are still visible.
        count = 3 - count;
        records.write(ids.slice(0, count), { [field]: value });
        await chooseInAlert(page, 'Filtrar por', name);
        await expect(total(page), name).toHaveText(`1 - ${count} / ${count}`);
      }
    }
  });
}

test('won opportunities are not overdue', async ({ page }) => {
  await page.goto('/app/sales/opportunitys');
  await chooseInAlert(page, 'Filtrar por', 'Ganada');
  await expect(total(page)).toHaveText('1 - 3 / 3');
  await chooseInAlert(page, 'Filtrar por', 'Oportunidades Atrasadas');
  await expect(total(page)).toHaveText('1 - 2 / 2');
});

test('customers and suppliers have separate lists', async ({ page, demo }) => {
  await page.goto('/app/sales/partners');
  await expect(page.getByText('Proveedores')).toBeVisible();
  await expect(total(page)).toHaveText('1 - 11 / 11');
  await open(cards(page).first());
  await expect(page).toHaveURL(/\/app\/sales\/partner-view\/\d+$/);

  await page.goto('/app/sales/clients');
  await expect(total(page)).toHaveText('1 - 15 / 50');
  const clients = demo.db.model('res.partner');
  for (const id of clients.search([['customer', '=', true]])) clients.write([id], { city: `Ciudad ${id}` });
  await chooseInAlert(page, 'Agrupar', 'Ciudad');
  await expect(groups(page).last()).toBeVisible();
  expect(groupReads(demo)).toMatchObject([{ domain: [['customer', '=', true]], fields: ['city'], orderby: false }]);
  // The last groups are drawn on scrolling, and the titles of the first ones don't stay at the top.
  await scrollToEnd(page.locator('app-back-office-list'));
  await expect(groups(page)).toHaveCount(50);
  await expect(groups(page).first()).not.toBeInViewport();
});

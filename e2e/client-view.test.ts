import { Page } from '@playwright/test';
import { OdooFault } from '../demo/server/types';
import { staySignedIn } from './stay-signed-in';
import { expect, goBack, test } from './walk';

// Unlike the app, the bench build can open any page by its URL.
test.use({ app: 'dist/bench', timezoneId: 'America/Mexico_City' });
test.beforeEach(({ page }) => staySignedIn(page, 'gerente'));

const view = (page: Page) => page.locator('app-client-view');
const actions = (page: Page) => view(page).locator('app-record-actions button');
const row = (page: Page, name: string) =>
  view(page).locator('dl > div', { has: page.getByText(name, { exact: true }) });
const state = (page: Page) => page.evaluate(() => history.state);

test("a client's opportunities have the same totals in every grouping", async ({ page, demo }) => {
  const figures = page.locator('app-opportunity-list ion-footer dd');
  await page.goto('/app/sales/client-view/951');
  // The counters ignore the opportunities of other agencies, as the list does.
  await expect(actions(page)).toHaveText([/Reuniones/, /Oportunidades\s*3/, /Facturado\s*\$9,917\.65/, /Ventas\s*7/]);
  // Otherwise, the server would send the whole photo with the client.
  const [read] = demo.asked({ model: 'res.partner', method: 'read' });
  expect(read).toMatchObject({ kwargs: { context: { bin_size: true } } });
  await actions(page).filter({ hasText: 'Oportunidades' }).click();
  await expect(page.locator('app-record-card')).toHaveCount(3);
  await expect(figures).toHaveText(['40.00', '$1,750.50']);
  for (const group of ['Etapa', 'Ninguno', 'Etapa']) {
    await page.getByRole('button', { name: 'Agrupar' }).click();
    await page.getByRole('radio', { name: group, exact: true }).click();
    await page.getByRole('button', { name: 'OK' }).click();
    await expect(page.locator('ion-alert')).toHaveCount(0);
    await expect(page.locator('button.group')).toHaveCount(group === 'Etapa' ? 3 : 0);
    await expect(figures).toHaveText(['40.00', '$1,750.50']);
  }
  const groupReads = demo.asked({ method: 'read_group' }).map(({ kwargs }) => kwargs);
  const fields = ['stage_id', 'probability', 'planned_revenue'];
  const mean = { fields: ['probability'] };
  expect(groupReads).toMatchObject([{ fields }, mean, { fields }, mean]);

  await goBack(page);
  await actions(page).filter({ hasText: 'Ventas' }).click();
  await expect(page.locator('app-quotation-list app-record-card')).toHaveCount(7);
});

test("a new opportunity from a client's list belongs to this client, and appears there", async ({ page, demo }) => {
  await page.goto('/app/sales/client-view/957');
  await actions(page).filter({ hasText: 'Oportunidades' }).click();
  await expect(page.locator('app-record-card')).toHaveCount(1);
  await page.getByRole('button', { name: 'Agregar' }).click();
  const form = page.locator('app-opportunity-edit');
  await expect(form.locator('ion-item', { hasText: 'Cliente' })).toContainText('Bruno Sandoval');
  await form.getByLabel('Nombre').fill('Cata en otoño');
  await form.getByRole('button', { name: 'GUARDAR' }).click();
  await expect(page.locator('app-record-card')).toHaveCount(2);
  const [stored] = demo.db.model('crm.lead').searchRead([['name', '=', 'Cata en otoño']], ['partner_id', 'email_from']);
  expect(stored).toMatchObject({ partner_id: [957, /Bruno/], email_from: 'bruno.sandoval@rios.example' });
  // Without an amount, it would be the first of those with the highest.
  await page.getByRole('button', { name: 'Ordenar' }).click();
  await page.getByRole('radio', { name: 'Más ingresos' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.locator('app-record-card')).toHaveText([/Cata en los valles/, /Cata en otoño/]);
});

test('a client is shown while tags and figures load, and without an error if some cannot be read', async ({
  page,
  demo,
}) => {
  demo.db.model('res.partner').write([952], { dob: '1980-03-01', category_id: [[6, false, [1, 2, 3]]], lang: 'fr_FR' });
  const partner = { model: 'res.partner', method: 'read' };
  demo.faults.next(partner, {});
  const total = demo.faults.next(partner, { hold: true, fail: new OdooFault('', 'access_error') });
  const firstTag = demo.faults.next({ model: 'res.partner.category' }, { hold: true });
  demo.faults.next({ model: 'res.partner.category' }, { fail: 'connection' });
  await page.goto('/app/sales/client-view/952');
  await expect(row(page, 'Etiquetas').locator('ion-badge')).toHaveText(['Cliente frecuente']);
  const shapes = view(page).locator('ion-skeleton-text');
  await expect(shapes).toHaveCount(2);
  await expect(actions(page).nth(2)).toHaveText(/^\s*Facturado\s*$/);
  firstTag.release();
  total.release();
  await expect(row(page, 'Etiquetas').locator('ion-badge')).toHaveText(['Cliente frecuente', 'Colegios']);
  await expect(row(page, 'Fecha de nacimiento')).toContainText('01-03-1980');
  await expect(row(page, 'Idioma')).toContainText('fr_FR');
  await expect(actions(page)).toHaveText([/Reuniones/, /Oportunidades/, /Facturado\s*--/, /Ventas/]);
  await expect(actions(page).nth(2)).toBeDisabled();
  await expect(shapes).toHaveCount(0);
  await expect(page.locator('ion-alert')).toHaveCount(0);
});

test('the buttons of a supplier open its customer invoices and its bills', async ({ page, demo }) => {
  const users = demo.db.model('res.users');
  const [{ groups }] = users.read([7], ['groups']);
  // The server refuses both totals to a manager without the right "Billing".
  users.write([7], { groups: [] });
  await page.goto('/app/sales/partner-view/981');
  const [meetings, opportunities, sales] = [/^Reuniones/, /^Oportunidades/, /^Ventas/];
  const refused = [/^Facturado\s*--/, /^Facturas de Proveedor\s*--/];
  await expect(actions(page)).toHaveText([meetings, opportunities, ...refused, sales]);
  await expect(page.locator('ion-alert')).toHaveCount(0);
  users.write([7], { groups });
  await page.reload();
  await expect(actions(page).nth(3)).toHaveText(/^Facturas de Proveedor\s*17$/);
  await expect(view(page)).toContainText('Socio');
  await expect(row(page, 'Fecha de nacimiento')).toHaveCount(0);
  // Under the name of internal notes, staff would write here what the contact must not read.
  await expect(row(page, 'Descripción')).toContainText('Viajamos cada otoño');
  for (const [name, area, type, total] of [
    ['Facturado', 'sales', ['type', 'in', ['out_invoice', 'out_refund']], '1 - 10 / 10'],
    ['Facturas de Proveedor', 'purchases', ['type', '=', 'in_invoice'], '1 - 15 / 17'],
  ] as const) {
    await actions(page).filter({ hasText: name }).click();
    await expect(page).toHaveURL(`/app/${area}/invoices;of=res.partner,981`);
    expect((await state(page)).client[0]).toEqual(type);
    await expect(page.locator('app-invoice-list list-toolbar > p')).toHaveText(total);
    await goBack(page);
  }
});

import { Page } from '@playwright/test';
import { daysFromNow } from '../demo/data/values';
import { OdooFault } from '../demo/server/types';
import { pressBack } from './phone';
import { staySignedIn } from './stay-signed-in';
import { chooseInForm, closeAlert, Demo, expect, goBack, loseAnswer, press, settle, test } from './walk';

test.use({ app: 'dist/bench' });

const lead = (method: string) => ({ model: 'crm.lead', method });
const form = (page: Page) => page.locator('app-lead-edit, app-opportunity-edit');
const text = (page: Page, label: string) => form(page).getByLabel(label, { exact: true });
const list = (page: Page, label: string) => form(page).locator('ion-item', { hasText: label });
const save = (page: Page) => form(page).getByRole('button', { name: 'GUARDAR' });
const saved = (page: Page) => expect(page).toHaveURL('/app/home');

/** The arguments of each call of a method. */
const sent = (demo: Demo, method: string) => demo.asked(lead(method)).map(({ args }) => args);

/** Closes the loading overlay by a tap, so that the user can continue before the response arrives. */
async function closeOverlay(page: Page): Promise<void> {
  await page.locator('ion-loading ion-backdrop').click({ position: { x: 5, y: 5 } });
  await expect(page.locator('ion-loading')).toHaveCount(0);
}

test.beforeEach(({ page }) => staySignedIn(page, 'gerente'));

test('a new lead is saved with its defaults, the data of its client and the user’s input', async ({ page, demo }) => {
  // A state of another country, which the list must not show.
  demo.db.model('res.country.state').create({ name: 'Oaxaca', country_id: 51 });
  await page.goto('/app/sales/lead-add');
  const hint = page.getByText('El campo Nombre es obligatorio');
  await expect(hint).toBeVisible();
  await expect(list(page, 'País')).toContainText('México');
  await expect(page.getByRole('button', { name: 'Equipo de ventas Equipo principal' })).toBeDisabled();
  await chooseInForm(form(page), 'Estado', 'Oaxaca');
  await chooseInForm(form(page), 'Cliente', 'Ana Robles ana.robles@correo.example');
  await expect(text(page, 'Correo electrónico')).toHaveValue('ana.robles@correo.example');
  await text(page, 'Nombre').fill(' ');
  // The field with the focus may scroll back into view a moment later.
  await expect(async () => {
    await text(page, 'Notas Internas').scrollIntoViewIfNeeded();
    await expect(hint).not.toBeInViewport({ timeout: 1000 });
  }).toPass();
  await save(page).click();
  await expect(hint).toBeInViewport();
  await text(page, 'Nombre').fill('Viaje a la costa');
  await expect(hint).toBeHidden();
  await loseAnswer(page, /call_kw/, '"create"');
  await save(page).click();
  await closeAlert(page, 'Error al cargar');
  await save(page).click();
  await expect(page.locator('ion-alert')).toContainText('¿Guardar de nuevo?');
  const values = {
    active: true,
    company_id: 1,
    country_id: 156,
    email_from: 'ana.robles@correo.example',
    name: 'Viaje a la costa',
    partner_id: 9,
    phone: '+52 951 555 1333',
    priority: '0',
    state_id: 501,
    team_id: 2,
    type: 'lead',
    user_id: 7,
  };
  expect(sent(demo, 'create')).toEqual([[values]]);
  await press(page, 'OK');
  await saved(page);
  expect(sent(demo, 'create')).toEqual([[values], [values]]);
});

for (const timezoneId of ['America/Mexico_City', 'Asia/Tokyo']) {
  test.describe(timezoneId, () => {
    test.use({ timezoneId });

    test('sends only the changed fields', async ({ page, demo }) => {
      const leads = demo.db.model('crm.lead');
      leads.write([107], { date_deadline: '2020-05-01', country_id: false });
      leads.write([108], { date_deadline: '2020-05-01', tag_ids: [[6, false, [3, 5, 8]]] });
      await page.goto('/app/sales/lead-edit/107');
      await list(page, 'País').click();
      // Mexico is the default of new leads only.
      await expect(page.getByRole('option', { name: 'México' })).toHaveAttribute('aria-selected', 'false');
      await page.locator('ion-modal').getByRole('button', { name: 'Cerrar' }).click();
      await text(page, 'Fax').fill('5');
      await save(page).click();
      await saved(page);

      await page.goto('/app/sales/lead-edit/108');
      await chooseInForm(form(page), 'Etiquetas', 'Repite');
      await save(page).click();
      await saved(page);
      expect(sent(demo, 'write')).toEqual([
        [[107], { id: 107, fax: '5' }],
        [[108], { id: 108, tag_ids: [[6, false, [3, 8]]] }],
      ]);
    });
  });
}

test('a save repeats the fields of one without a response, and keeps the thousandths of an amount', async ({
  page,
  demo,
}) => {
  demo.db.model('crm.lead').write([31], { name: 'Bodas', planned_revenue: 12.345 });
  await page.goto('/app/sales/opportunity-edit/31');
  await text(page, 'Nombre').fill('Luna de miel');
  const probability = text(page, 'Probabilidad (%)');
  await probability.fill('60');
  await text(page, 'Ingreso Previsto').focus();
  await settle(page);
  // Not "End", which moves no cursor on a Mac.
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('Backspace');
  await page.keyboard.type('6');
  await loseAnswer(page, /call_kw/, '"write"');
  await save(page).click();
  await closeAlert(page, 'Error al cargar');
  await text(page, 'Nombre').fill('Bodas');
  await probability.fill('600');
  await save(page).click();
  await expect(form(page)).toContainText('El máximo es 100');
  await probability.fill('60');
  await save(page).click();
  await saved(page);
  expect(sent(demo, 'write')).toEqual([
    [[31], { id: 31, name: 'Luna de miel', planned_revenue: 12.346, probability: 60 }],
    [[31], { id: 31, name: 'Bodas', planned_revenue: 12.346, probability: 60 }],
  ]);
});

test('a form works if defaults and lists cannot be read, and loads them again later', async ({ page, demo }) => {
  const outage = demo.faults.next({ model: 'res.partner', method: 'search_read' }, { fail: 'page', times: Infinity });
  await page.goto('/app/sales/lead-edit/101');
  const [{ partner_id }] = demo.db.model('crm.lead').read([101], ['partner_id']);
  const name = (partner_id as [number, string])[1];
  await expect(list(page, 'Cliente')).toContainText(name);
  await list(page, 'Cliente').click();
  await expect(page.getByText('Error al cargar')).toBeVisible();
  outage.release();
  await page.getByRole('button', { name: 'RECARGAR' }).click();
  await page.getByRole('option', { name: 'Ana Robles' }).click();
  await press(page, 'OK');
  await expect(list(page, 'Cliente')).toContainText('Ana Robles');

  // Defaults that could not be read are loaded again when saving, and are saved too.
  const tag_ids = [[6, false, [3]]];
  const late = { type: 'lead', name: 'L-001', phone: '951', partner_id: 9, tag_ids, invoice_ids: [[4, 8, null]] };
  demo.faults.next(lead('default_get'), { fail: new OdooFault('Sin valores') });
  demo.faults.next(lead('default_get'), { answer: late });
  demo.faults.next(lead('create'), { fail: new OdooFault('No hay sitio') });
  demo.faults.next(lead('create'), { answer: 1 });
  await page.goto('/app/sales/lead-add');
  await page.getByRole('button', { name: 'OK' }).click();
  await chooseInForm(form(page), 'País', 'Cuba');
  await text(page, 'Nombre').fill('Viaje a la costa');
  await text(page, 'Fax').fill('5');
  await page.keyboard.press('Backspace');
  await save(page).click();
  await closeAlert(page, 'No hay sitio');
  await expect(list(page, 'Cliente')).toContainText('Ana Robles');
  await text(page, 'Teléfono').fill('');
  await save(page).click();
  await saved(page);
  const record = { ...late, name: 'Viaje a la costa', country_id: 51, priority: '0' };
  expect(sent(demo, 'create')).toEqual([[record], [{ ...record, phone: '' }]]);
});

test('another client replaces the e-mail and phone of the previous one, but not what the user has typed', async ({
  page,
  demo,
}) => {
  demo.db.model('res.partner').write([957], { email: false, phone: false });
  demo.db.model('crm.lead').write([101], { partner_id: 9, phone: '951 555 1333' });
  await page.goto('/app/sales/lead-edit/101');
  await text(page, 'Correo electrónico').fill('ana@viajes.example');
  await list(page, 'Cliente').click();
  await page.locator('ion-modal').getByRole('button', { name: 'Cerrar' }).click();
  await expect(page.locator('ion-modal.show-modal')).toHaveCount(0);
  await expect(text(page, 'Teléfono')).toHaveValue('951 555 1333');
  await chooseInForm(form(page), 'Cliente', 'Bodegas Tres Ríos, Bruno Sandoval');
  await expect(text(page, 'Teléfono')).toHaveValue('');
  await expect(text(page, 'Correo electrónico')).toHaveValue('ana@viajes.example');
  // The stored client brings back the stored phone, which is not the client's.
  await chooseInForm(form(page), 'Cliente', 'Ana Robles ana.robles@correo.example');
  await expect(text(page, 'Teléfono')).toHaveValue('951 555 1333');

  // After a lost response, the save requests the client's data again.
  demo.faults.next(lead('onchange'), { fail: 'wi-fi' });
  await chooseInForm(form(page), 'Cliente', 'Bodegas Tres Ríos hola@rios.example');
  await closeAlert(page, 'verifique su conexión');
  await save(page).click();
  await saved(page);
  expect(sent(demo, 'onchange')).toHaveLength(3);
  expect(demo.db.model('crm.lead').read([101], ['email_from', 'phone'])).toMatchObject([
    { email_from: 'ana@viajes.example', phone: '+52 951 555 2110' },
  ]);
});

test('a lead keeps the e-mail of its caller if the chosen client has none', async ({ page, demo }) => {
  demo.db.model('res.partner').write([9, 957], { email: false, phone: false });
  demo.db.model('crm.lead').write([101], { partner_id: false, email_from: 'ana@viajes.example' });
  await page.goto('/app/sales/lead-edit/101');
  const email = text(page, 'Correo electrónico');
  for (const [client, address] of [
    ['Bodegas Tres Ríos, Bruno Sandoval', 'ana@viajes.example'],
    ['Bodegas Tres Ríos hola@rios.example', 'hola@rios.example'],
    ['Ana Robles', 'ana@viajes.example'],
  ]) {
    await chooseInForm(form(page), 'Cliente', client);
    await expect(email).toHaveValue(address);
    // The next client can fill in an empty field, which then no longer counts as typed.
    if (client.includes('Bruno')) await email.fill('');
  }
});

test('another next activity gets its own day and text, or none', async ({ page, demo }) => {
  const proposed = { title_action: 'Propuesta con precios por persona', date_action: daysFromNow(5) };
  const activities: [string, object][] = [
    ['Enviar propuesta', { next_activity_id: 3, ...proposed }],
    ['Correo electrónico', { next_activity_id: 2, title_action: false, date_action: false }],
  ];
  for (const [activity, values] of activities) {
    await page.goto('/app/sales/opportunity-edit/31');
    await chooseInForm(form(page), 'Próxima Actividad', activity);
    await save(page).click();
    await saved(page);
    expect(sent(demo, 'write').at(-1)).toEqual([[31], { id: 31, ...values }]);
  }
});

test('clients with the same name differ by their company and e-mail', async ({ page, demo }) => {
  const client = { name: 'María García', customer: true };
  demo.db.model('res.partner').create({ ...client, email: 'maria@norte.example' });
  demo.db.model('res.partner').create({ ...client, email: 'garcia@sur.example', parent_id: 956 });
  await page.goto('/app/sales/lead-add');
  await list(page, 'Cliente').click();
  const search = page.locator('ion-modal').getByRole('searchbox');
  await search.fill('García');
  const options = page.getByRole('option');
  await expect(options).toHaveText([
    /^\s*Bodegas Tres Ríos, María García\s+garcia@sur\.example/,
    /^\s*María García\s+maria@norte\.example/,
  ]);
  await search.fill('garcia@');
  await expect(options).toHaveCount(1);
  await options.click();
  await press(page, 'OK');
  await expect(list(page, 'Cliente')).toContainText('Bodegas Tres Ríos, María García');
});

test('lists that are loaded at once have more than a hundred entries', async ({ page, demo }) => {
  for (const model of ['res.country', 'crm.lead.tag', 'res.partner', 'travel.zone']) {
    const names = [...Array<string>(100).fill('Ana'), 'Zulema'];
    names.forEach((name) => demo.db.model(model).create({ name }));
  }
  const find = async (field: string) => {
    await page.locator('ion-item', { hasText: field }).click();
    await page.locator('ion-modal').getByRole('searchbox').last().fill('Zul');
    await page.getByRole('option', { name: 'Zulema' }).click();
    await page.keyboard.press('Escape');
    await expect(page.locator('app-search-select ion-modal.show-modal')).toHaveCount(0);
  };
  await page.goto('/app/sales/lead-add');
  await expect(list(page, 'País')).toContainText('México');
  await find('País');
  await find('Etiquetas');
  await page.goto('/app/sales/lead-view/101');
  await page.locator('ion-segment-button', { hasText: 'Mensajes' }).click();
  await page.getByRole('button', { name: 'Nuevo Mensaje' }).click();
  await find('Destinatarios');
  await page.goto('/app/destiny');
  await page.getByRole('button', { name: 'Filtrar por Todos' }).click();
  await expect(page.getByRole('radio', { name: 'Zulema' })).toBeAttached();
});

test('a lead of a sales team without members can be assigned to any employee', async ({ page, demo }) => {
  const team_id = demo.db.model('crm.team').create({ name: 'Cruceros', use_leads: true });
  demo.db.model('crm.lead').write([101], { team_id });
  await page.goto('/app/sales/lead-edit/101');
  await chooseInForm(form(page), 'Comercial', 'Carmen Ibarra');
  await expect(list(page, 'Comercial')).toContainText('Carmen Ibarra');
});

test('keeps the input after slow responses, a refused save and a visit to another tab', async ({ page, demo }) => {
  const name = text(page, 'Nombre');
  const phone = text(page, 'Teléfono');
  const defaults = demo.faults.next(lead('default_get'), { hold: true });
  await page.goto('/app/sales/lead-add');
  await closeOverlay(page);
  await name.fill('Viaje a la costa');
  defaults.release();
  await expect(list(page, 'Equipo de ventas')).toContainText('Equipo principal');

  const onchange = demo.faults.next(lead('onchange'), { hold: true });
  await chooseInForm(form(page), 'Cliente', 'Ana Robles ana.robles@correo.example');
  await closeOverlay(page);
  await phone.fill('5551234');
  onchange.release();
  await expect(text(page, 'Correo electrónico')).toHaveValue('ana.robles@correo.example');

  demo.faults.next(lead('create'), { fail: new OdooFault('No hay sitio') });
  await save(page).click();
  await expect(page.getByText('No hay sitio')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByRole('tab', { name: 'Hoteles' }).click();
  await expect(page).toHaveURL(/lodging/);
  await goBack(page);
  await expect(name).toHaveValue('Viaje a la costa');
  await expect(phone).toHaveValue('5551234');

  // While the form is being saved, it can't be changed or left.
  const create = demo.faults.next(lead('create'), { hold: true });
  await save(page).click();
  const overlay = page.locator('ion-loading');
  await overlay.locator('ion-backdrop').click({ position: { x: 5, y: 5 } });
  await pressBack(page);
  await settle(page);
  await expect(overlay).toContainText('Salvando');
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await expect(page).toHaveURL('/app/sales/lead-add');
  create.release();
  await saved(page);
  expect(sent(demo, 'create')).toHaveLength(2);
});

test('a save waits for the default values: it needs them, asks again after a refusal, and ends without a response', async ({
  page,
  demo,
}) => {
  const refusal = new OdooFault('');
  const created = [{ name: 'Viaje a la costa', type: 'lead' }];
  for (const [fail, requests, records] of [
    [refusal, 2, [created]],
    ['connection', 1, []],
  ] as const) {
    demo.requests.length = 0;
    const defaults = demo.faults.next(lead('default_get'), { hold: true, fail });
    await page.goto('/app/sales/lead-add');
    await closeOverlay(page);
    await text(page, 'Nombre').fill('Viaje a la costa');
    await save(page).click();
    await expect(page.locator('ion-loading')).toContainText('Salvando');
    defaults.release();
    if (fail === refusal) await saved(page);
    else await closeAlert(page, 'Error al cargar');
    expect(sent(demo, 'default_get')).toHaveLength(requests);
    expect(sent(demo, 'create')).toMatchObject([...records]);
  }
  await save(page).click();
  await saved(page);
  expect(sent(demo, 'create')).toMatchObject([created]);
});

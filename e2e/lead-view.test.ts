import { Page } from '@playwright/test';
import { OdooFault } from '../demo/server/types';
import { staySignedIn } from './stay-signed-in';
import { arrive, closeAlert, expect, goBack, loseAnswer, press, scrollToEnd, settle, test } from './walk';

// Unlike the app, the bench build can open any page by its URL.
test.use({ app: 'dist/bench' });
test.beforeEach(({ page }) => staySignedIn(page, 'gerente'));

const view = (page: Page) => page.locator('app-lead-view');
const title = (page: Page) => view(page).getByRole('heading', { level: 1 });
const rows = (page: Page) => view(page).locator('app-record-rows');
const step = (page: Page, direction: 'Siguiente' | 'Anterior') => view(page).getByLabel(direction).click();

const lead = { model: 'crm.lead', method: 'read' };
const tags = { model: 'crm.lead.tag', method: 'read' };

/** Opens one of the first leads of the list, whose ids begin with 101. */
async function openFromList(page: Page, id: number): Promise<void> {
  await page.goto('/app/sales/leads');
  await page
    .locator('app-record-card')
    .nth(id - 101)
    .getByLabel('Abrir')
    .click();
  await expect(view(page)).toContainText(`${id - 100}/42`);
}

test('a lead becomes an opportunity, after which Back skips the lead', async ({ page, demo }) => {
  const wizard = 'crm.lead2opportunity.partner';
  const convert = async (answer: 'OK' | 'CANCELAR') => {
    await press(page, 'Convertir en oportunidad');
    await expect(page.getByText('Convertir en oportunidad?')).toBeVisible();
    await press(page, answer);
  };
  await openFromList(page, 102);
  const name = await title(page).innerText();
  await convert('CANCELAR');
  expect(demo.asked({ model: wizard })).toEqual([]);

  demo.faults.next({ model: wizard, method: 'action_apply' }, { fail: new OdooFault('Sin equipo') });
  await convert('OK');
  await expect(page.getByText('Sin equipo')).toBeVisible();
  await press(page, 'OK');
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await expect(page).toHaveURL('/app/sales/lead-view/102');

  demo.requests.length = 0;
  const create = demo.faults.next({ model: wizard, method: 'create' }, { hold: true });
  await convert('OK');
  await step(page, 'Siguiente');
  await expect(title(page)).not.toHaveText(name);
  await expect(page.getByRole('button', { name: 'Convertir en oportunidad' })).toBeDisabled();
  create.release();
  await expect(page).toHaveURL('/app/sales/opportunitys');
  const context = { active_id: 102, active_ids: [102], active_model: 'crm.lead' };
  expect(demo.asked({ model: wizard })).toMatchObject([
    { method: 'default_get', kwargs: { context } },
    { method: 'create', args: [{ name: 'convert', opportunity_ids: [[6, false, []]] }], kwargs: { context } },
    { method: 'action_apply', context_id: 7, args: [[expect.any(Number)], context] },
  ]);

  await goBack(page);
  await expect(page).toHaveURL('/app/sales/leads');
  await expect(page.locator('app-lead-list list-toolbar')).toContainText('1 - 15 / 41');
});

test('a lead with only a name gets a contact of its own, whose description lacks the internal notes', async ({
  page,
  demo,
}) => {
  const [leads, partners] = ['crm.lead', 'res.partner'].map((model) => demo.db.model(model));
  // Both names are part of the names of other contacts.
  const names = { contact_name: 'Ana', partner_name: 'Bodegas' };
  leads.write([102], { ...names, partner_id: false, email_from: false, description: '<p>Paga tarde</p>' });
  await page.goto('/app/sales/lead-view/102');
  demo.faults.next({ model: 'res.partner', method: 'write' }, { fail: 'wi-fi' });
  await press(page, 'Convertir en oportunidad');
  await press(page, 'OK');
  await expect(page).toHaveURL('/app/sales/opportunitys');
  expect(leads.read([102], ['partner_id'])).toEqual([{ id: 102, partner_id: [expect.any(Number), 'Bodegas, Ana'] }]);
  await expect.poll(() => partners.searchRead([['comment', 'ilike', 'Paga tarde']], ['name'])).toEqual([]);
});

test('an archived lead becomes an opportunity too, at the second attempt and without access to all contacts', async ({
  page,
  demo,
}) => {
  const leads = demo.db.model('crm.lead');
  leads.write([102], { active: false });
  const refusal = new OdooFault('Sin permiso', 'access_error');
  demo.faults.next({ model: 'res.partner', method: 'search_read' }, { fail: refusal, times: 2 });
  demo.faults.next({ method: 'action_apply' }, { fail: new OdooFault('Sin equipo') });
  const lateTags = demo.faults.next(tags, { hold: true });
  await page.goto('/app/sales/lead-view/102');
  await press(page, 'Convertir en oportunidad');
  await arrive(page, lateTags, tags.model);
  await press(page, 'OK');
  await closeAlert(page, 'Sin equipo');
  await press(page, 'Convertir en oportunidad');
  await press(page, 'OK');
  await expect(page).toHaveURL('/app/sales/opportunitys');
  expect(leads.read([102], ['type', 'active'])).toEqual([{ id: 102, type: 'opportunity', active: true }]);
});

test('record, position and tags always match, whichever response arrives late', async ({ page, demo }) => {
  await openFromList(page, 102);
  await expect(rows(page)).toContainText('Montaña');

  const late = demo.faults.next(lead, { hold: true });
  await step(page, 'Siguiente');
  await expect(page.locator('ion-loading')).toHaveCount(1);
  await page.locator('ion-loading ion-backdrop').click({ position: { x: 5, y: 5 } });
  const lateTags = demo.faults.next(tags, { hold: true });
  await step(page, 'Siguiente');
  await expect(rows(page)).toContainText('Damián Ortega');
  late.release();
  await step(page, 'Anterior');
  await expect(rows(page)).toContainText('Camila Cisneros');
  await arrive(page, lateTags, tags.model);
  await expect(rows(page)).toContainText('Camila Cisneros');
  await expect(view(page)).toContainText('3/42');

  demo.faults.next(lead, { fail: 'connection' });
  await step(page, 'Siguiente');
  await press(page, 'OK');
  await expect(view(page)).toContainText('3/42');
  await expect(rows(page)).toContainText('Camila Cisneros');

  demo.db.model('crm.lead').unlink([104]);
  await step(page, 'Siguiente');
  await closeAlert(page, 'ya no está disponible');
  await expect(view(page)).toContainText('3/41');
  await step(page, 'Siguiente');
  await expect(view(page)).toContainText('4/41');
});

test('a view and a form say why their record cannot be read', async ({ page, demo }) => {
  const failsWith = async (reason: string) => {
    await closeAlert(page, reason);
    await expect(page.locator('app-load-error-box')).toContainText(reason);
  };
  demo.faults.next(lead, { fail: new OdooFault('Iniciativa bloqueada') });
  await page.goto('/app/sales/lead-view/102');
  await failsWith('Iniciativa bloqueada');
  demo.db.model('crm.lead').unlink([102]);
  await press(page, 'RECARGAR');
  await failsWith('ya no está disponible');
  await page.goto('/app/sales/lead-edit/102');
  await failsWith('ya no está disponible');
});

test('a lead whose tags cannot be read shows an error instead of no tags', async ({ page, demo }) => {
  demo.faults.next(tags, { fail: 'connection' });
  await page.goto('/app/sales/lead-view/102');
  await press(page, 'OK');
  await expect(title(page)).toHaveCount(0);
  await press(page, 'RECARGAR');
  await expect(rows(page)).toContainText('Montaña');
});

test('a new message reaches the client, and appears in the discussion, which is still open after Back', async ({
  page,
  demo,
}) => {
  demo.db.model('crm.lead').write([102], { partner_id: 9 });
  const file = { id: 1, name: 'Lista <b>.pdf' };
  demo.db.model('mail.message').create({ model: 'crm.lead', res_id: 102, body: '', attachment_ids: [file] });
  /** Begins to load the next record, which stops as soon as the user does something with the visible one. */
  const beginStep = async () => {
    const next = demo.faults.next(lead, { hold: true });
    await step(page, 'Siguiente');
    await page.locator('ion-loading ion-backdrop').click({ position: { x: 5, y: 5 } });
    return next;
  };
  await openFromList(page, 101);
  await step(page, 'Siguiente');
  await expect(rows(page)).toContainText('Montaña');
  await view(page).locator('ion-segment-button', { hasText: 'Mensajes' }).click();
  await expect(view(page).locator('article')).toContainText(file.name);
  const third = await beginStep();
  await press(page, 'Nuevo Mensaje');
  await arrive(page, third, '"read"');
  await expect(page.locator('ion-item', { hasText: 'Destinatarios' })).toContainText('Ana Robles');
  await page.getByRole('textbox', { name: 'Mensaje' }).fill('Hay plazas en mayo');
  await page.goBack();
  await page.getByRole('alertdialog').getByRole('button', { name: 'CANCELAR' }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await press(page, 'Enviar');
  await expect(view(page).locator('article').first()).toContainText('Hay plazas en mayo');
  const [message] = demo.db.model('mail.message').searchRead([['res_id', '=', 102]], ['partner_ids', 'reply_to']);
  expect(message).toMatchObject({ partner_ids: [9], reply_to: expect.stringContaining('valeria') });

  const again = await beginStep();
  await press(page, 'Editar');
  await expect(page).toHaveURL('/app/sales/lead-edit/102');
  await arrive(page, again, '"read"');
  demo.db.model('crm.lead').write([102], { name: 'Bodas de plata' });
  const lateTags = demo.faults.next(tags, { hold: true });
  await goBack(page);
  await expect(title(page)).toHaveText('Bodas de plata');
  await expect(view(page)).toContainText('Hay plazas en mayo');
  await arrive(page, lateTags, tags.model);
  await expect(view(page)).toContainText('Hay plazas en mayo');
  await expect(view(page)).toContainText('2/42');
});

test('a message to a lead without a client reaches its e-mail address, for which a contact is created', async ({
  page,
  demo,
}) => {
  const email = 'benito.bustamante@correo.example';
  const recipients = page.locator('ion-item', { hasText: 'Destinatarios' });
  await page.goto('/app/sales/lead-view/102');
  await view(page).locator('ion-segment-button', { hasText: 'Mensajes' }).click();
  await press(page, 'Nuevo Mensaje');
  await expect(recipients).toContainText(email);
  await recipients.click();
  await page.locator('ion-modal').getByRole('searchbox').fill('celia');
  await page.getByRole('option', { name: 'Celia Montero' }).click();
  await press(page, 'OK');
  await expect(recipients).toContainText(`${email}; Bodegas Tres Ríos, Celia Montero`);
  // The contact is created although the response is lost. The second attempt finds it.
  await loseAnswer(page, /call_kw/, 'name_create');
  await press(page, 'Enviar');
  await closeAlert(page, 'conexión');
  await press(page, 'Enviar');
  await expect(view(page).locator('article')).toHaveCount(1);
  const contacts = demo.db.model('res.partner').searchRead([['email', '=', email]], ['name']);
  expect(contacts).toMatchObject([{ name: 'Benito Bustamante' }]);
  const [message] = demo.db.model('mail.message').searchRead([['res_id', '=', 102]], ['partner_ids']);
  expect(message['partner_ids']).toEqual([contacts[0].id, 958]);
});

for (const [refused, fail] of [
  ['message_partner_info_from_emails', 'page'],
  ['name_create', new OdooFault('No')],
] as const) {
  test(`a message to a lead without a client is sent although the server refuses "${refused}"`, async ({
    page,
    demo,
  }) => {
    demo.faults.next({ method: refused }, { fail });
    await page.goto('/app/sales/lead-view/102');
    await view(page).locator('ion-segment-button', { hasText: 'Mensajes' }).click();
    await press(page, 'Nuevo Mensaje');
    await expect(page.locator('ion-item', { hasText: 'Destinatarios' })).toContainText('benito');
    await press(page, 'Enviar');
    await expect(view(page).locator('article')).toHaveCount(1);
  });
}

test('a message that is sent at once still reaches the suggested recipients', async ({ page, demo }) => {
  demo.db.model('crm.lead').write([102], { partner_id: 9 });
  const suggestions = { model: 'crm.lead', method: 'message_get_suggested_recipients' };
  const late = demo.faults.next(suggestions, { hold: true, fail: 'connection' });
  await page.goto('/app/sales/lead-view/102');
  await view(page).locator('ion-segment-button', { hasText: 'Mensajes' }).click();
  await press(page, 'Nuevo Mensaje');
  await page.getByRole('textbox', { name: 'Asunto' }).fill('Mayo');
  await press(page, 'Enviar');
  // Meanwhile, nobody can change the message, and no alert covers it.
  const overlay = page.locator('ion-loading');
  await overlay.locator('ion-backdrop').click({ position: { x: 5, y: 5 } });
  await settle(page);
  await expect(overlay).toHaveCount(1);
  late.release();
  await expect(view(page).locator('article')).toHaveCount(1);
  await expect(page.locator('ion-alert')).toHaveCount(0);
  const [message] = demo.db.model('mail.message').searchRead([['res_id', '=', 102]], ['partner_ids']);
  expect(message['partner_ids']).toEqual([9]);
});

test('a message names the followers who get it without being chosen, before it is sent', async ({ page, demo }) => {
  const [bruno, carmen, irene, aurora, notes, news] = [957, 15, 4, 952, 2, 3];
  const followers = demo.db.model('mail.followers');
  const follow = (partner_id: number, subtypes = {}) =>
    followers.create({ res_model: 'crm.lead', res_id: 102, partner_id, ...subtypes });
  follow(carmen);
  follow(bruno);
  follow(irene, { subtype_ids: [notes] });
  follow(aurora, { subtype_ids: [news] });
  const others = page.locator('app-mail-message-add-page').getByText('También lo reciben');
  const write = async () => {
    await press(page, 'Nuevo Mensaje');
    await page.getByRole('textbox', { name: 'Asunto' }).fill('Descuento');
  };
  await page.goto('/app/sales/lead-view/102');
  await view(page).locator('ion-segment-button', { hasText: 'Mensajes' }).click();
  await write();
  await expect(others).toHaveText('También lo reciben: Carmen Ibarra; Bodegas Tres Ríos, Bruno Sandoval');
  await page.locator('ion-item', { hasText: 'Destinatarios' }).click();
  await page.locator('ion-modal').getByRole('searchbox').fill('carmen');
  await page.getByRole('option', { name: 'Carmen Ibarra' }).click();
  await press(page, 'OK');
  await expect(others).toHaveText('También lo reciben: Bodegas Tres Ríos, Bruno Sandoval');
  await press(page, 'Enviar');
  await expect(view(page).locator('article')).toHaveCount(1);

  const late = demo.faults.next({ model: 'mail.followers' }, { hold: true });
  await write();
  await press(page, 'Enviar');
  late.release();
  await expect(page.getByRole('alertdialog')).toContainText('Bruno Sandoval');
  await press(page, 'CANCELAR');
  await expect(others).toContainText('Bruno Sandoval');
  await press(page, 'Enviar');
  await expect(view(page).locator('article')).toHaveCount(2);

  demo.faults.next({ model: 'mail.followers' }, { fail: new OdooFault('No', 'access_error') });
  await write();
  await press(page, 'Enviar');
  await expect(view(page).locator('article')).toHaveCount(3);
});

test('shows "--" for empty fields, and opens the profile of the linked user', async ({ page, demo }) => {
  const known = {
    partner_id: false,
    contact_name: false,
    email_from: false,
    phone: false,
    mobile: '951 555 0001',
    street2: 'Local 4',
    city: 'Tulum',
    state_id: false,
    country_id: false,
    priority: '9',
    tag_ids: [[6, false, []]],
    description: 'false',
  };
  demo.db.model('crm.lead').write([102], known);
  await page.goto('/app/sales/lead-view/102');
  const empty = ['Cliente', 'Nombre del contacto', 'Correo electrónico', 'Teléfono', 'Etiquetas', 'Notas Internas'];
  const facts = [
    ...empty.map((label) => [label, '--']),
    ['Móvil', known.mobile],
    ['Dirección', 'Local 4, Tulum,'],
    ['Valoración', ''],
  ];
  for (const [label, fact] of facts) await expect(rows(page).locator(`dt:text-is("${label}") + dd`)).toHaveText(fact);

  await rows(page).getByRole('button').last().click();
  await expect(page).toHaveURL(/community-view/);
});

test('messages load 40 at a time, a new one with as many as were visible, and name whom they missed', async ({
  page,
  demo,
}) => {
  const messages = demo.db.model('mail.message');
  for (let number = 0; number < 130; number++)
    messages.create({ model: 'crm.lead', res_id: 102, body: `Día ${number}` });
  const articles = view(page).locator('article');
  const sizes = () => demo.asked({ method: 'message_format' }).map(({ args }) => (args as [number[]])[0].length);
  await page.goto('/app/sales/lead-view/102');
  await view(page).locator('ion-segment-button', { hasText: 'Mensajes' }).click();
  await expect(articles).toHaveCount(40);
  demo.faults.next({ method: 'message_format' }, { fail: 'wi-fi' });
  await scrollToEnd(view(page));
  await press(page, 'RECARGAR');
  await expect(articles).toHaveCount(80);
  await expect(articles.last()).toContainText('Día 50');
  const customer_email_data = [
    [9, 'Eva', 'sent'],
    [6, 'Nina', 'bounce'],
    [7, 'Luis', 'exception'],
  ];
  messages.create({ model: 'crm.lead', res_id: 102, body: 'Nuevo', customer_email_data });
  await press(page, 'Nuevo Mensaje');
  await press(page.locator('app-mail-message-add-page'), 'Volver');
  await expect(articles.first()).toContainText(/Nuevo.*No ha llegado a: Nina; Luis/);
  await expect(articles).toHaveCount(80);
  expect(sizes()).toEqual([40, 40, 40, 80]);
});

test('long mails fit the screen, and a wide table in the notes scrolls by itself', async ({ page, demo }) => {
  const layout = (content: string) => `<table width="600"><tr><td height="20" nowrap>${content}</td></tr></table>`;
  const thread = `${'<blockquote>'.repeat(9)}Confirmado${'</blockquote>'.repeat(9)}`;
  const spacer = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAAAAACH5BAEAAAAALAAAAAABAAEAAAICRAEAOw==';
  const body = layout(
    `<img src="${spacer}" width="600">${layout(`https://hotel.example/${'a1b2'.repeat(20)}`)}${thread}`,
  );
  const messages = demo.db.model('mail.message');
  messages.create({ model: 'crm.lead', res_id: 102, author_id: 9, body });
  for (let newer = 0; newer < 50; newer++) messages.create({ model: 'crm.lead', res_id: 102, body: '' });
  const description = `<table><tr>${'<td>Desayuno</td>'.repeat(9)}</tr></table>`;
  demo.db.model('crm.lead').write([102], { description });
  await page.goto('/app/sales/lead-view/102');

  const text = view(page).locator('app-outside-html');
  const getHiddenWidth = () => text.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth);
  await expect(text).toContainText('Desayuno');
  expect(await getHiddenWidth()).toBeGreaterThan(0);
  expect((await text.boundingBox())!.width).toBeLessThan(390);

  await view(page).locator('ion-segment-button', { hasText: 'Mensajes' }).click();
  await expect(view(page).locator('article')).toHaveCount(40);
  await scrollToEnd(view(page));
  const oldest = text.getByText('Confirmado');
  expect((await oldest.boundingBox())!.width).toBeGreaterThan(200);
  expect(await getHiddenWidth()).toBe(0);
  await expect(text.locator('img')).toHaveCount(0);
});

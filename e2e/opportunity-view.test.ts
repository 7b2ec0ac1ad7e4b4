import { Page } from '@playwright/test';
import { staySignedIn } from './stay-signed-in';
import { arrive, expect, goBack, press, test } from './walk';

// Unlike the app, the bench build can open any page by its URL.
test.use({ app: 'dist/bench', timezoneId: 'America/Mexico_City' });
test.beforeEach(({ page }) => staySignedIn(page, 'gerente'));

const view = (page: Page) => page.locator('app-opportunity-view');
const head = (page: Page) => view(page).locator('.head');
const rows = (page: Page) => view(page).locator('app-record-rows dd');
const buttons = (page: Page) => view(page).locator('app-view-toolbar button');

const stages = { model: 'crm.stage', method: 'search_read' };

async function answer(page: Page, button: 'OK' | 'CANCELAR', option?: string): Promise<void> {
  // The previous alert may still be closing.
  await expect(page.locator('ion-alert')).toHaveCount(1);
  if (option) await page.getByRole('radio', { name: option, exact: true }).click();
  await press(page, button);
  await expect(page.locator('ion-alert')).toHaveCount(0);
}

test('an opportunity can be marked as won, then as lost with a reason, and be reopened with a new stage', async ({
  page,
  demo,
}) => {
  await page.goto('/app/sales/opportunity-view/24');
  await expect(head(page)).toContainText('$8,400.00 al 70%');
  const [quotation, won, lost, stage] = [
    'Nuevo Presupuesto',
    'Marcar como Ganada',
    'Marcar como Perdida',
    'Cambiar Etapa',
  ];
  await expect(buttons(page)).toHaveText([quotation, won, lost, stage]);
  await press(page, won);
  await answer(page, 'OK');
  await expect(head(page)).toContainText('Ganada');
  await expect(buttons(page)).toHaveText([quotation, lost, stage]);

  await press(page, lost);
  await press(page, 'OK');
  await expect(page.getByText('Motivo de la pérdida')).toBeVisible();
  await answer(page, 'CANCELAR');
  expect(demo.asked({ model: 'crm.lead.lost' })).toEqual([]);
  await press(page, lost);
  await press(page, 'OK');
  await answer(page, 'OK', 'Fechas sin plazas');
  await expect(head(page)).toContainText('Perdida');
  await expect(buttons(page)).toHaveText([quotation, stage]);
  const context = { default_lead_id: 24, active_id: 24, active_ids: [24], active_model: 'crm.lead' };
  expect(demo.asked({ model: 'crm.lead.lost' })).toMatchObject([
    { method: 'create', args: [{ lost_reason_id: 3 }], kwargs: { context } },
    { method: 'action_lost_reason_apply', context_id: 7, args: [[expect.any(Number)], context] },
  ]);

  await press(page, stage);
  await answer(page, 'OK', 'Propuesta');
  await expect(head(page)).toContainText('Propuesta');
  await expect(buttons(page)).toHaveText([quotation, won, lost, stage]);
});

test('an opportunity moves to a stage of its own team', async ({ page, demo }) => {
  await page.goto('/app/sales/opportunitys');
  await page.locator('app-record-card', { hasText: 'Gira de otoño' }).getByLabel('Abrir').click();
  await press(page, 'Cambiar Etapa');
  await expect(page.getByRole('radio', { name: 'Visita de grupo' })).toBeChecked();
  await answer(page, 'OK', 'Ganada');
  await expect(head(page)).toContainText('al 100%');
  await expect(buttons(page)).toHaveText(['Nuevo Presupuesto', 'Marcar como Perdida', 'Cambiar Etapa']);
  expect(demo.asked({ model: 'crm.lead' })).toContainEqual(
    expect.objectContaining({ method: 'write', args: [[26], { stage_id: 5, active: true }] }),
  );
  // The stages have loaded. Otherwise the next lines would hold their response instead of that for the previous record.
  await expect(buttons(page).last()).toBeEnabled();

  // The button for the stage is there while the stages load. A late response for the previous record is ignored.
  const late = demo.faults.next(stages, { hold: true });
  await view(page).getByLabel('Anterior').click();
  await expect(head(page)).toContainText('Cata en los valles');
  await expect(buttons(page)).toHaveCount(4);
  await expect(buttons(page).last()).toBeDisabled();
  demo.faults.next(stages, { fail: 'connection' });
  await view(page).getByLabel('Siguiente').click();
  await expect(head(page)).toContainText('Gira de otoño');
  await arrive(page, late, stages.model);
  await expect(buttons(page)).toHaveCount(3);
  await expect(buttons(page).last()).toBeDisabled();
});

test('a new quotation contains the data of its opportunity', async ({ page, demo }) => {
  await page.goto('/app/sales/opportunity-view/24');
  await press(page, 'Nuevo Presupuesto');
  await answer(page, 'OK');
  await expect(page).toHaveURL('/app/sales/quotation-edit/0');
  const context = { active_id: 24, default_opportunity_id: 24, default_partner_id: 956, default_team_id: 2 };
  expect(demo.asked({ model: 'sale.order' })).toMatchObject([{ method: 'default_get', kwargs: { context } }]);
  const { dataauto } = await page.evaluate(() => history.state);
  expect(dataauto).toMatchObject({ opportunity_id: 24, partner_id: [956, 'Bodegas Tres Ríos'], supervisory: 10 });
});

test('shows the next activity, and opens the meetings and quotations', async ({ page, demo }) => {
  const known = { next_activity_id: 1, date_action: '2020-05-01', title_action: 'Pedir fechas', date_deadline: false };
  demo.db.model('crm.lead').write([24], { ...known, partner_id: false, priority: '2' });
  await page.goto('/app/sales/opportunity-view/24');
  await expect(rows(page).nth(3)).toHaveText('Llamada el 01-05-2020 Pedir fechas');
  await expect(rows(page).nth(4)).toHaveText('--');
  await expect(rows(page).nth(7)).toHaveText('Alta');
  // All rows fit on the screen of a phone.
  await expect(rows(page).last()).toBeInViewport();
  for (const [name, route, state] of [
    [/^Reuniones/, 'meetings', { data: 24 }],
    [/^Presupuestos/, 'quotations', { opportunity: 24 }],
  ] as const) {
    await page.getByRole('button', { name }).click();
    await expect(page).toHaveURL(`/app/sales/${route};of=crm.lead,24`);
    expect(await page.evaluate(() => history.state)).toMatchObject(state);
    await goBack(page);
  }
});

test('the quotations of an opportunity can still be opened after the client has accepted them all', async ({
  page,
  demo,
}) => {
  const orders = demo.db.model('sale.order');
  const own = orders.search([['opportunity_id', '=', 24]]);
  orders.write(own, { state: 'cancel' });
  const quotations = page.getByRole('button', { name: /^Presupuestos\s*0/ });
  await page.goto('/app/sales/opportunity-view/24');
  await expect(quotations).toBeDisabled();

  orders.write(own, { state: 'sale' });
  await page.reload();
  await quotations.click();
  await expect(page.locator('app-quotation-list app-record-card')).toHaveCount(own.length);
});

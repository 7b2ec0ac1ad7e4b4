import { Page, Route } from '@playwright/test';
import { OdooFault } from '../demo/server/types';
import type { Services } from './bench/main';
import { staySignedIn } from './stay-signed-in';
import { chooseInForm, closeAlert, Demo, expect, goBack, press, scrollToEnd, test, turnWheel } from './walk';

declare const services: Services;

// Unlike the app, the bench build can open any page by its URL.
test.use({ app: 'dist/bench' });

const list = (page: Page) => page.locator('app-meeting-list');
const cards = (page: Page) => list(page).locator('app-record-card');
const view = (page: Page) => page.locator('app-meeting-view');
const form = (page: Page) => page.locator('app-meeting-edit');
const field = (page: Page, label: string) => form(page).locator('ion-item', { hasText: label });
const save = (page: Page) => form(page).getByRole('button', { name: 'GUARDAR' }).click();

const sent = (demo: Demo, method: string) => demo.asked({ model: 'calendar.event', method });

/** Opens the meetings of an opportunity or a client from its view. */
async function openMeetings(page: Page, address: string): Promise<void> {
  await page.goto(address);
  await page.getByRole('button', { name: 'Reuniones' }).click();
}

/** Sets the wheels of a date dialog. */
async function pick(page: Page, label: string, turns: Record<string, string>): Promise<void> {
  await field(page, label).click();
  for (const [name, option] of Object.entries(turns)) await turnWheel(page, name, option);
  await press(page, 'Aceptar');
  await expect(page.locator('ion-modal.show-modal')).toHaveCount(0);
}

test.beforeEach(({ page }) => staySignedIn(page, 'gerente'));

for (const [timezoneId, start, stop, firstDay, lastDay] of [
  ['America/Mexico_City', '2024-05-14 16:00:00', '2024-05-14 17:30:00', '2024-05-14 6:00:00', '2024-05-16 06:00:00'],
  ['Asia/Tokyo', '2024-05-14 1:00:00', '2024-05-14 02:30:00', '2024-05-13 15:00:00', '2024-05-15 15:00:00'],
]) {
  test.describe(timezoneId, () => {
    test.use({ timezoneId });

    test('a meeting is created with a duration in hours, then changed to whole days', async ({ page, demo }) => {
      await openMeetings(page, '/app/sales/opportunity-view/31');
      await expect(cards(page)).toHaveCount(2);
      await press(page, 'Agregar');
      await expect(field(page, 'Asistentes')).toContainText('Valeria Montes');
      await form(page).getByLabel('Nombre', { exact: true }).fill('Cata de vinos');
      await chooseInForm(form(page), 'Asistentes', 'Bodegas Tres Ríos, Bruno Sandoval bruno.sandoval@rios.example');
      await pick(page, 'Fecha de Inicio', { año: '2024', mes: '05', día: '14', hora: '10', minuto: '00' });
      await form(page).getByLabel('Duración').fill('1.5');
      await save(page);
      await expect(cards(page)).toHaveCount(3);
      expect(sent(demo, 'create')).toMatchObject([
        {
          args: [{ start, start_datetime: start, stop, stop_datetime: stop, partner_ids: [[6, false, [10, 957]]] }],
          kwargs: { context: { default_opportunity_id: 31, active_model: 'crm.lead' } },
        },
      ]);

      const card = cards(page).filter({ hasText: 'Cata de vinos' });
      await expect(card).toContainText('14/05/24 10:00:00');
      await card.getByLabel('Abrir').click();
      await expect(view(page)).toContainText('14/05/2024 10:00:00');
      await expect(view(page)).toContainText('3/3');

      // An attendee who can't be selected any more stays in the meeting.
      demo.db.model('res.partner').write([957], { active: false });
      await view(page).getByRole('button', { name: 'Editar' }).click();
      await form(page).getByText('Todo el día').click();
      await save(page);
      await expect(form(page)).toContainText('El campo Fecha de Inicio es obligatorio');
      await expect(form(page)).toContainText('El campo Fecha de Fin es obligatorio');
      await expect(form(page).getByRole('button', { name: 'Fecha de Fin' })).toBeDisabled();
      await pick(page, 'Fecha de Inicio', { día: '30', mes: '04', año: '2024' });
      await pick(page, 'Fecha de Fin', { día: '02', mes: '05', año: '2024' });
      // The visit moves as a whole.
      await pick(page, 'Fecha de Inicio', { día: '14', mes: '05' });
      await save(page);
      await expect(view(page)).toContainText('16/05/2024');

      await view(page).getByRole('button', { name: 'Editar' }).click();
      await expect(form(page).getByRole('checkbox', { name: 'Todo el día' })).toBeChecked();
      await form(page).getByLabel('Nombre', { exact: true }).fill('Cata de quesos');
      await save(page);
      await expect(view(page)).toContainText('Cata de quesos');
      const [[id]] = sent(demo, 'write')[0]['args'] as [[number]];
      const days = { start_date: '2024-05-14', stop_date: '2024-05-16', start: firstDay, stop: lastDay };
      expect(sent(demo, 'write').map(({ args }) => args)).toEqual([
        [[id], { id, allday: true, ...days, start_datetime: false, stop_datetime: false }],
        [[id], { id, name: 'Cata de quesos' }],
      ]);
    });
  });
}

test('one day of a recurrent meeting is changed alone, and keeps start and end together', async ({ page, demo }) => {
  await openMeetings(page, '/app/sales/opportunity-view/24');
  await expect(cards(page)).toHaveCount(4);
  const day = (await cards(page).nth(2).innerText()).match(/\d\d\/\d\d\//)![0];
  await cards(page).nth(2).getByLabel('Abrir').click();
  await expect(view(page)).toContainText(day);
  await expect(view(page)).toContainText('3/4');
  await view(page).getByRole('button', { name: 'Editar' }).click();
  await save(page);
  await expect(form(page)).toHaveCount(0);
  // Any other value would take the day out of its series.
  const [[[unchanged], values]] = sent(demo, 'write').map(({ args }) => args as [string[], object]);
  expect(values).toEqual({ id: unchanged });
  await view(page).getByRole('button', { name: 'Editar' }).click();
  await form(page).getByLabel('Nombre', { exact: true }).fill('Repaso final');
  // The response to the first save is lost. The second save must not store the day again.
  const isWrite = (route: Route) => route.request().postData()?.includes('"method":"write"');
  await page.route(/call_kw/, (route) => (isWrite(route) ? route.fetch().then(() => route.abort()) : route.continue()));
  await save(page);
  await closeAlert(page, 'Error al cargar');
  await page.unroute(/call_kw/);
  await save(page);
  await expect(view(page)).toContainText('Repaso final');
  await expect(view(page)).toContainText('3/4');
  await expect(view(page)).toContainText('1 hora antes');
  await expect(view(page)).toContainText(/Recurrente\s*NO/);
  const meetings = demo.db.model('calendar.event');
  const [{ id, start, stop: end }] = meetings.searchRead([['name', '=', 'Repaso final']], ['start', 'stop']);
  // With `start_datetime`, the server would tell all attendees about a new date.
  const change = { id: unchanged, name: 'Repaso final', start, stop: end, alarm_ids: [[6, false, [2]]] };
  expect(sent(demo, 'write')[1]['args']).toEqual([[unchanged], change]);

  // Meanwhile, a colleague moves the meeting.
  await view(page).getByRole('button', { name: 'Editar' }).click();
  await form(page).getByLabel('Duración').fill('2');
  const moved = { start: '2030-01-05 10:00:00', stop: '2030-01-05 10:30:00' };
  meetings.write([id], { ...moved, start_datetime: moved.start, stop_datetime: moved.stop });
  await save(page);
  await expect(view(page)).toContainText('2\u00a0horas');
  const [stored] = meetings.read([id], ['start', 'stop', 'start_datetime', 'stop_datetime']);
  const stop = String(start).replace(' 14:', ' 16:');
  expect(stored).toEqual({ id, start, start_datetime: start, stop, stop_datetime: stop });
  await goBack(page);
  await expect(cards(page)).toHaveCount(4);
  await expect(cards(page).filter({ hasText: 'Repaso semanal' })).toHaveCount(3);
  await expect(cards(page).nth(2)).toContainText('Repaso final');

  // A colleague deletes a day while its form is open.
  await cards(page).nth(0).getByLabel('Abrir').click();
  await view(page).getByRole('button', { name: 'Editar' }).click();
  await form(page).getByLabel('Nombre', { exact: true }).fill('Repaso anulado');
  meetings.write(meetings.search([['opportunity_id', '=', 24]], { limit: 1 }), { active: false });
  await save(page);
  await closeAlert(page, 'ya no está disponible');
  await page.reload();
  await closeAlert(page, 'ya no está disponible');
});

test('one day of a series that lasts whole days keeps its length', async ({ page, demo }) => {
  const meetings = demo.db.model('calendar.event');
  meetings.write(meetings.search([['opportunity_id', '=', 24]]), {
    allday: true,
    start_date: '2030-05-14',
    stop_date: '2030-05-15',
  });
  await openMeetings(page, '/app/sales/opportunity-view/24');
  await cards(page).first().getByLabel('Abrir').click();
  await view(page).getByRole('button', { name: 'Editar' }).click();
  await form(page).getByLabel('Nombre', { exact: true }).fill('Excursión');
  await save(page);
  await expect(view(page)).toContainText('Excursión');
  expect(sent(demo, 'write')).toMatchObject([
    { args: [expect.anything(), { start_datetime: false, stop_datetime: false }] },
  ]);
});

test('the list shows all meetings of one opportunity or one client', async ({ page, demo }) => {
  await openMeetings(page, '/app/sales/opportunity-view/28');
  await expect(cards(page)).toHaveCount(15);
  await scrollToEnd(list(page));
  await expect(cards(page)).toHaveCount(16);
  await expect(page.locator('app-list-end')).toHaveCount(0);
  const domain = [['opportunity_id', '=', 28]];
  expect(sent(demo, 'search_read')).toMatchObject(
    [0, 15, 16].map((offset) => ({ domain, offset, limit: 15, sort: '' })),
  );

  await list(page).getByRole('searchbox').fill('6');
  await expect(cards(page)).toHaveCount(2);
  expect(sent(demo, 'search_read').at(-1)).toMatchObject({ context: { show_sale: true, bin_size: true } });

  await openMeetings(page, '/app/sales/client-view/957');
  await expect(cards(page)).toHaveCount(2);
  const late = demo.faults.next({ model: 'calendar.event', method: 'default_get' }, { hold: true });
  await press(page, 'Agregar');
  await page.locator('ion-loading ion-backdrop').click({ position: { x: 5, y: 5 } });
  await field(page, 'Asistentes').click();
  await page.locator('ion-modal').getByRole('searchbox').fill('tres ríos');
  const people = page.getByRole('option');
  await expect(people).toHaveText([/Tres Ríos/, /Bruno Sandoval/, /Celia Montero/]);
  // The proposed attendees join the people that the search has found.
  late.release();
  await expect(people).toHaveText([/Bruno Sandoval/, /Valeria Montes/, /Tres Ríos/, /Celia Montero/]);
  await press(page, 'Cerrar');
  await expect(field(page, 'Asistentes')).toContainText('Valeria Montes');
  await expect(field(page, 'Asistentes')).toContainText('Bruno Sandoval');
  await expect(form(page).getByRole('checkbox', { name: 'Recurrente' })).toBeDisabled();
  // The last day is the first one or later.
  await form(page).getByText('Todo el día').click();
  await pick(page, 'Fecha de Inicio', { año: '2030' });
  await pick(page, 'Fecha de Fin', {});
  await expect(field(page, 'Fecha de Fin')).toContainText('28/12/2030');
  const [defaults] = sent(demo, 'default_get');
  expect(defaults['kwargs']).toEqual({
    context: { lang: 'es_ES', tz: false, uid: 7, search_disable_custom_filters: true },
  });
});

test('the time of a private meeting is shown, although the server hides some of its fields', async ({ page, demo }) => {
  const times = { start: '2024-05-14 10:00:00', stop: '2024-05-15 10:00:00' };
  const meetings = demo.db.model('calendar.event');
  const ids = meetings.search([['opportunity_id', '=', 31]]);
  meetings.write(ids, { ...times, start_datetime: false, start_date: false, stop_date: false });
  await openMeetings(page, '/app/sales/opportunity-view/31');
  const card = cards(page).filter({ hasText: 'Llamada de presentación' });
  await expect(card).toContainText('14/05/24 12:00:00');
  await card.getByLabel('Abrir').click();
  await expect(view(page)).toContainText('14/05/2024 12:00:00');
  await view(page).getByLabel('Siguiente').click();
  await expect(view(page)).toContainText(/Visita a la bodega.*14\/05\/2024.*15\/05\/2024/s);
});

test.describe('in Quito', () => {
  test.use({ timezoneId: 'America/Guayaquil' });

  test('a whole day that was entered in Madrid is the same day', async ({ page, demo }) => {
    const meetings = demo.db.model('calendar.event');
    const times = { start: '2024-05-13 22:00:00', stop: '2024-05-14 22:00:00' };
    const days = { start_date: '2024-05-14', stop_date: '2024-05-15' };
    meetings.write(meetings.search([['name', '=', 'Visita a la bodega']]), { ...times, ...days });
    await openMeetings(page, '/app/sales/opportunity-view/31');
    await expect(cards(page).filter({ hasText: 'Visita a la bodega' })).toContainText(/14\/05\/24.*15\/05\/24/s);
  });
});

test('a day of a recurrent meeting opens even if the server refuses to search for its changes', async ({
  page,
  demo,
}) => {
  await openMeetings(page, '/app/sales/opportunity-view/24');
  await expect(cards(page)).toHaveCount(4);
  const refusal = new OdooFault('Sin permiso', 'access_error');
  demo.faults.next({ model: 'calendar.event', method: 'search_read' }, { fail: refusal, times: 2 });
  await cards(page).first().getByLabel('Abrir').click();
  await expect(view(page)).toContainText('Repaso semanal');
});

test('a deleted meeting is not mistaken for a lost connection', async ({ page, demo }) => {
  const read = { model: 'calendar.event', method: 'read' };
  demo.faults.next(read, { fail: new OdooFault('unsupported operand', 'internal_error') });
  await page.goto('/app/sales/meeting-view/1');
  await closeAlert(page, 'El servidor ha fallado');
  demo.db.model('calendar.event').unlink([1]);
  await press(page, 'RECARGAR');
  await closeAlert(page, 'Este contenido ya no está disponible.');
  await page.goto('/app/sales/meeting-edit/1');
  await closeAlert(page, 'Este contenido ya no está disponible.');
});

test('the list goes back at once if it is opened without an opportunity or a client', async ({ page }) => {
  await page.goto('/app/sales/leads');
  await expect(page.locator('app-lead-list')).toBeVisible();
  await page.evaluate(() => services.users['navController'].navigateForward('/app/sales/meetings', { state: {} }));
  await expect(page).toHaveURL('/app/sales/leads');
});

import { Page } from '@playwright/test';
import { OdooFault } from '../demo/server/types';
import { staySignedIn } from './stay-signed-in';
import { arrive, closeAlert, expect, press, settle, stopClock, test, turnWheel } from './walk';

test.use({ app: 'dist/bench' });

const events = (page: Page) => page.locator('output');

test.beforeEach(({ page }) =>
  page.addInitScript(() => localStorage.setItem('user_context', '{"lang":"es_ES","tz":"Europe/Madrid","uid":7}')),
);

test('the toolbar reports a choice only if it has changed', async ({ page }) => {
  await page.goto('/bench/office');
  const choose = async (button: string, option: string, end = 'OK') => {
    await page.getByRole('button', { name: button }).click();
    await page.getByRole('radio', { name: option }).click();
    await press(page, end);
    await expect(page.locator('ion-alert')).toHaveCount(0);
  };
  await choose('Ordenar', 'Name A-Z', 'CANCELAR');
  await choose('Ordenar', 'More recent');
  await choose('Agrupar', 'Sales Team');
  await choose('Agrupar', 'Sales Team');
  await choose('Agrupar', 'Ninguno');
  await expect(events(page)).toHaveText('Sales Team, COMUN_GROUPSBY_NONE');
});

test('all toolbar buttons are visible on a small screen with large text', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await page.goto('/bench/office');
  await page.addStyleTag({ content: 'body { text-size-adjust: 130% }' });
  const buttons = page.locator('list-toolbar button, app-view-toolbar button');
  await expect(buttons).toHaveCount(7);
  for (const button of await buttons.all()) await expect(button).toBeInViewport({ ratio: 1 });
});

test('an action starts after its confirmation, and blocks the others until it ends', async ({ page }) => {
  await page.goto('/bench/office');
  const won = page.getByRole('button', { name: 'Mark Won' });
  await won.click();
  await expect(page.getByText('Mark Won?')).toBeVisible();
  await press(page, 'CANCELAR');
  await expect(won).toBeFocused();

  await stopClock(page);
  await page.getByRole('button', { name: 'Mark Lost' }).dblclick();
  await page.clock.runFor(100);
  await expect(won).toBeDisabled();
  await page.clock.resume();
  // This click waits until "Mark Lost" has failed and the button is enabled again.
  await won.click();
  await press(page, 'OK');
  await expect(events(page)).toHaveText('Mark Lost, Mark Won');
});

test('HTML from the server runs no scripts, and its links open outside the app', async ({ page, demo }) => {
  const over = '<dialog open class="ion-page"><a class="ion-page" href="/elsewhere">over</a></dialog>';
  const body = `<img src="/missing.png" onerror="document.title = 'run'"><a href="/web#id=3">sale</a>${over}`;
  const tracking_value_ids = [{ changed_field: 'Team', old_value: '', new_value: body }];
  demo.faults.next({ model: 'mail.message' }, { answer: [{ id: 1, date: '2024-05-01', body, tracking_value_ids }] });
  await page.goto('/bench/office');
  const opened = page.waitForEvent('popup');
  await page.getByRole('link', { name: 'sale' }).nth(1).click();
  expect((await opened).url()).toBe(`${demo.address}/web#id=3`);
  await expect(page).toHaveURL('/bench/office');
  await expect(page).not.toHaveTitle('run');
});

test.describe('a new message', () => {
  const defaults = { body: '', is_log: false, model: 'crm.lead', parent_id: false, partner_ids: [], res_id: 31 };
  const subject = (page: Page) => page.getByLabel('Asunto');
  const wizard = (method: string) => ({ model: 'mail.compose.message', method });

  test.beforeEach(({ demo }) => {
    const records = [{ id: 6, display_name: 'Luis', email: 'luis@example.com' }];
    demo.faults.next({ model: 'res.partner', method: 'search_read' }, { answer: { length: 1, records } });
    demo.faults.next({ model: 'mail.followers' }, { answer: [] });
    demo.faults.next({ model: 'ir.model.data' }, { answer: 1 });
  });

  test('is kept after each refusal, and sent as it was typed', async ({ page, demo }) => {
    const refuse = (method: string) => demo.faults.next(wizard(method), { fail: new OdooFault(`No ${method}`) });
    refuse('default_get');
    refuse('default_get');
    demo.faults.next(wizard('default_get'), { answer: defaults });
    refuse('create');
    demo.faults.next(wizard('create'), { answer: 8 });
    demo.faults.next(wizard('send_mail_action'), { fail: 'connection' });
    demo.faults.next(wizard('create'), { answer: 9 });
    demo.faults.next(wizard('send_mail_action'), { answer: true });

    await page.goto('/bench/office');
    await press(page, 'Nuevo Mensaje');
    await closeAlert(page, 'No default_get');
    await press(page, 'Enviar');
    await expect(page.getByText('El campo Asunto es obligatorio')).toBeVisible();
    await subject(page).fill('Offer');
    await page.getByRole('textbox', { name: 'Mensaje' }).fill('2 < 3\nBye');
    await press(page, 'Enviar');
    await closeAlert(page, 'No default_get');
    await press(page, 'Enviar');
    await closeAlert(page, 'No create');
    await press(page, 'Enviar');
    await closeAlert(page, 'Error al cargar');
    // The message may have arrived.
    for (const answer of ['CANCELAR', 'OK']) {
      await press(page, 'Enviar');
      await expect(page.locator('ion-alert')).toContainText('¿Enviar de nuevo?');
      await press(page, answer);
    }
    await expect(events(page)).toHaveText('reload');

    const sent = demo.asked({ model: 'mail.compose.message' });
    expect(sent.map(({ method }) => method)).toEqual([
      ...['default_get', 'default_get', 'default_get', 'create', 'create', 'send_mail_action'],
      ...['create', 'send_mail_action'],
    ]);
    const context = {
      default_attachment_ids: [],
      default_body: '',
      default_is_log: false,
      default_model: 'crm.lead',
      default_parent_id: false,
      default_partner_ids: [],
      default_res_id: 31,
      mail_post_autofollow: true,
      params: {},
      uid: 7,
    };
    const values = {
      attachment_ids: [],
      body: '2 &lt; 3<br>Bye',
      composition_mode: 'comment',
      is_log: false,
      mail_server_id: false,
      model: 'crm.lead',
      no_auto_thread: false,
      notify: false,
      parent_id: false,
      partner_ids: [[6, false, []]],
      reply_to: false,
      res_id: 31,
      subject: 'Offer',
      template_id: false,
      use_active_domain: false,
    };
    expect(sent.slice(-2)).toEqual([
      {
        ...wizard('create'),
        args: [values],
        kwargs: { context: { ...context, lang: 'es_ES', tz: 'Europe/Madrid' } },
      },
      { ...wizard('send_mail_action'), domain_id: null, context_id: 7, args: [[9], { ...context, lang: 'es_ES' }] },
    ]);
  });

  test('keeps the input when suggestions of the server arrive later', async ({ page, demo }) => {
    const late = demo.faults.next(wizard('default_get'), { answer: { ...defaults, subject: 'Re: trip' }, hold: true });
    const suggestions = { model: 'crm.lead', method: 'message_get_suggested_recipients' };
    const suggested = demo.faults.next(suggestions, { answer: { 31: [[5, 'Ana', 'Customer']] }, hold: true });
    const recipients = page.locator('ion-item', { hasText: 'Destinatarios' });

    await page.goto('/bench/office');
    await press(page, 'Nuevo Mensaje');
    await subject(page).fill('Offer');
    late.release();
    await recipients.click();
    await page.getByRole('option', { name: 'Luis' }).click();
    await arrive(page, suggested, suggestions.method);
    await press(page, 'OK');
    await expect(recipients).toContainText('Luis');
    await expect(recipients).not.toContainText('Ana');
    await expect(subject(page)).toHaveValue('Offer');
  });
});

test('a form opens as a dialog, and sends the values that it derives from its fields', async ({ page, demo }) => {
  await staySignedIn(page, 'gerente');
  // The dialog creates a new record, although the URL contains the id of another one.
  await page.goto('/bench/form/28');
  const [shown, answer] = [page.locator('ion-modal.form-page'), page.locator('app-form-sample output')];
  await press(page, 'Open');
  await press(page, 'Cerrar');
  await expect(answer).toHaveText('nothing');
  await press(page, 'Open');
  await expect(shown).toContainText('15/05/2024');

  await press(page, 'GUARDAR');
  await expect(page.locator('ion-alert')).toContainText('Faltan campos por llenar');
  await press(page, 'OK');
  await shown.getByLabel('Name').fill('Cata');
  // Typed digits replace the 0.
  await shown.getByLabel('Duration').tap({ position: { x: 1, y: 20 } });
  await settle(page);
  await page.keyboard.type('125');
  await expect(shown.locator('output')).toHaveText('');
  // `first`, because Ionic shows a copy of the field while the keyboard opens.
  await shown.getByLabel('Name').first().focus();
  await expect(shown).toContainText('El máximo es 23');
  await press(page, 'GUARDAR');
  await expect(shown.getByLabel('Duration').first()).toHaveValue('125');
  await expect(shown.locator('output')).toHaveText('');
  await shown.getByLabel('Duration').first().fill('12');
  await shown.getByLabel('Name').first().focus();
  await expect(shown).not.toContainText('El máximo es 23');
  await expect(shown.locator('output')).toHaveText('12');

  // The local time in Madrid stays 04:30 when the day changes.
  await shown.getByRole('button', { name: /^Start/ }).click();
  await turnWheel(page, 'mes', '07');
  await press(page, 'Aceptar');
  await expect(shown).toContainText('15/07/2024');
  await press(page, 'GUARDAR');
  await expect(answer).toHaveText('{"refresh":true}');
  const sent = demo.asked({ model: 'calendar.event' }).flatMap(({ args }) => args);
  const attendee_ids = [[0, false, { partner_id: 10 }]];
  const values = {
    name: 'Cata',
    start: '2024-07-15 02:30:00',
    stop: '2024-05-15 04:00:00',
    duration: 12,
    attendee_ids,
  };
  expect(sent).toEqual([values, [expect.any(Number)], { show_as: 'free' }]);
});

import { Page } from '@playwright/test';
import { OdooFault } from '../demo/server/types';
import { staySignedIn } from './stay-signed-in';
import { arrive, closeAlert, Demo, expect, followLink, openPage, settle, signIn, test } from './walk';

const authenticate = '/web/session/app/authenticate';
const marina = 'marina.escudero@correo.example';

/** The visible page, not those below it. */
const on = (page: Page) => page.locator('.auth-page:not(.ion-page-hidden)');
const button = (page: Page, name: string) => on(page).getByRole('button', { name, exact: true });

async function fill(page: Page, fields: Record<string, string>): Promise<void> {
  for (const [label, value] of Object.entries(fields)) {
    const field = on(page).getByLabel(label, { exact: true });
    // During a page transition both pages are visible.
    await expect(field).toHaveCount(1);
    await field.fill(value);
  }
}

async function expectAlert(page: Page, text: string): Promise<void> {
  await expect(page.locator('ion-alert')).toContainText(text);
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await expect(page.locator('ion-loading')).toHaveCount(0);
}

/** Submits a form, and tries to change it while the server handles each of these requests. */
async function submitLocked(page: Page, demo: Demo, submit: string, routes: string[]): Promise<void> {
  const answers = routes.map((route) => [route, demo.faults.next(route, { hold: true })] as const);
  const earlier = demo.requests.length;
  await button(page, submit).click();
  for (const [route, answer] of answers) {
    await expect.poll(() => demo.requests.slice(earlier).map(({ route }) => route)).toContain(route);
    const overlay = page.locator('ion-loading').last();
    await overlay.locator('ion-backdrop').click({ position: { x: 5, y: 5 } });
    await settle(page);
    await expect(overlay).toBeVisible();
    answer.release();
  }
}

test('a login is sent once, and returns to the page that asked for it', async ({ page, demo }) => {
  const recoveryPosition = { isDirectPage: true, pageName: '/app/chat' };
  await openPage(page, '/login', { recoveryPosition });
  const menu = page.locator('ion-menu');
  await expect(menu).toHaveJSProperty('disabled', true);
  await expect(button(page, 'INGRESAR')).toBeDisabled();
  // A keyboard has added a blank after the name.
  await fill(page, { Usuario: 'cliente ' });
  // An iPhone fills in a saved password without the event on which Ionic relies.
  await on(page)
    .getByLabel('Contraseña', { exact: true })
    .evaluate((field: HTMLInputElement) => {
      field.value = 'cliente';
      field.dispatchEvent(new Event('change', { bubbles: true }));
    });

  const answer = demo.faults.next(authenticate, { hold: true });
  demo.faults.next({ model: 'res.users', method: 'read' }, { hold: true, times: Infinity });
  await on(page).getByLabel('Contraseña', { exact: true }).press('Enter');
  await on(page).locator('form').dispatchEvent('submit');
  await expect(page.locator('ion-loading')).toBeVisible();
  await expect.poll(() => demo.asked(authenticate)).toHaveLength(1);

  answer.release();
  await expect(page).toHaveURL('/app/chat/communication-messenger');
  await expect(menu).toHaveJSProperty('disabled', false);
  await page.getByRole('tab', { name: 'Inicio' }).click();
  await expect(page).toHaveURL('/app/home');
});

// The server refuses the name with a capital, so that the app tries it in small letters, too.
for (const slow of ['Cliente', 'cliente']) {
  test(`a user who continues as a guest during a slow login as "${slow}" stays a guest`, async ({ page, demo }) => {
    await openPage(page, '/login');
    await fill(page, { Usuario: 'Cliente', Contraseña: 'cliente' });
    const late = demo.faults.next(({ login }) => login === slow, { hold: true });
    await button(page, 'INGRESAR').click();
    await expect.poll(() => demo.asked(authenticate).at(-1)).toMatchObject({ login: slow });
    const overlay = page.locator('ion-loading');
    await overlay.locator('ion-backdrop').click({ position: { x: 5, y: 5 } });
    await expect(overlay).toHaveCount(0);
    await button(page, 'Ver como invitado').click();
    await page.getByRole('tab', { name: 'Mensajes' }).click();
    await arrive(page, late, authenticate);
    // A login also stores the user's record, which takes longer than the response.
    await page.getByRole('tab', { name: 'Paquetes' }).click();
    await expect(page.locator('app-offer-card').first()).toBeVisible();
    await expect(page).toHaveURL(/package/);
    await page.getByRole('tab', { name: 'Mensajes' }).click();
    await expect(page.locator('need-login')).toBeVisible();
    expect(await page.evaluate(() => localStorage.getItem('pass') || '')).toBe('');
    expect(demo.asked(authenticate).at(-1)).toMatchObject({ login: slow });
  });
}

for (const [typed, stored] of [
  ['Cliente', 'cliente'],
  ['Eva', 'Eva'],
]) {
  test(`"${typed}" signs in as "${stored}", and a wrong password is sent twice`, async ({ page, demo }) => {
    const params = { login: 'Eva', name: 'Eva', password: 'Eva', confirm_password: 'Eva', accepted_legal_terms: 'on' };
    await page.request.post('/web/app/signup', { data: { params } });
    await openPage(page, '/login');
    await fill(page, { Usuario: typed, Contraseña: 'wrong' });
    await button(page, 'INGRESAR').click();
    await expectAlert(page, 'Error al iniciar sesión. Verifique su usuario y contraseña.');
    const tried = () => demo.asked(authenticate).map(({ login }) => login);
    expect(tried()).toEqual([typed, typed.toLowerCase()]);

    await fill(page, { Contraseña: stored });
    await button(page, 'INGRESAR').click();
    await expect(page).toHaveURL('/app/home');
    expect(tried().slice(2)).toEqual([...new Set([typed, stored])]);
    expect(await page.evaluate(() => localStorage.getItem('user'))).toBe(stored);
  });
}

test('a refused stored password opens the login page, but keeps unsaved input until then', async ({ page, demo }) => {
  await staySignedIn(page, 'gerente');
  await openPage(page, '/app/sales/lead-view/102');
  await page.locator('ion-segment-button', { hasText: 'Mensajes' }).click();
  await page.getByRole('button', { name: 'Nuevo Mensaje' }).click();
  // What is still loading when the session ends would be refused too, with an alert of its own.
  await expect(page.locator('ion-item', { hasText: 'Destinatarios' })).toContainText('benito');
  await page.getByRole('textbox', { name: 'Mensaje' }).fill('Hola');
  demo.sessions.end();
  demo.faults.next(authenticate, { answer: { uid: false }, times: 2 });
  await page.getByRole('button', { name: 'Enviar' }).click();
  await closeAlert(page, 'ya no acepta su contraseña');
  await expect(page.getByRole('textbox', { name: 'Mensaje' })).toHaveValue('Hola');
  await page.getByRole('button', { name: 'Volver' }).last().click();
  await page.locator('ion-alert').getByRole('button', { name: 'OK' }).click();
  await expect(page).toHaveURL('/login');
  await expect(page.locator('ion-modal, ion-alert')).toHaveCount(0);
  await signIn(page, 'gerente');
  await expect(page).toHaveURL('/app/home');
});

test('after a refused stored password, the next page leads to the login, unless a form must stay open', async ({
  page,
  demo,
}) => {
  const phone = page.locator('app-profile-edit').getByLabel('Teléfono');
  const question = page.locator('ion-alert', { hasText: '¿Salir sin guardar?' });
  const openAccount = async () => {
    await page.locator('ion-menu').evaluate((menu: HTMLIonMenuElement) => menu.open());
    await page.locator('ion-menu').getByText('Mi cuenta').click();
  };
  await staySignedIn(page, 'cliente');
  await openPage(page, '/app/myaccount');
  await page.getByRole('button', { name: 'Editar' }).click();
  await phone.fill('556');
  demo.sessions.end();
  demo.faults.next(authenticate, { answer: { uid: false }, times: Infinity });
  await page.getByRole('button', { name: 'GUARDAR' }).click();
  await closeAlert(page, 'ya no acepta su contraseña');
  await openAccount();
  await question.getByRole('button', { name: 'CANCELAR' }).click();
  await expect(phone).toHaveValue('556');
  await openAccount();
  await question.getByRole('button', { name: 'OK' }).click();
  await expect(page).toHaveURL('/login');
  await expect(page.locator('ion-alert')).toHaveCount(0);
});

test('a failed login shows the reason and keeps the input', async ({ page, demo }) => {
  await openPage(page, '/login');
  await fill(page, { Usuario: 'cliente', Contraseña: 'clienta' });
  await button(page, 'INGRESAR').click();
  await expectAlert(page, 'Error al iniciar sesión. Verifique su usuario y contraseña.');

  for (const fail of ['connection', 'wi-fi', 'page'] as const) {
    demo.faults.next(authenticate, { fail });
    await button(page, 'INGRESAR').click();
    await expectAlert(page, 'Error al iniciar sesión. Verifique su conexión a Internet.');
  }

  demo.faults.next(authenticate, { fail: new OdooFault('no_version 1.0.0') });
  await button(page, 'INGRESAR').click();
  await expect(page.getByRole('alertdialog', { name: 'Actualizar' })).toBeVisible();
  await page.keyboard.press('Escape');

  await expect(on(page).getByLabel('Usuario')).toHaveValue('cliente');
  await expect(on(page).getByLabel('Contraseña', { exact: true })).toHaveValue('clienta');
  expect(await page.evaluate(() => localStorage.getItem('pass') || '')).toBe('');

  await button(page, 'Ver como invitado').click();
  await expect(page).toHaveURL('/app/home');
});

test('a login with an external account works, unless the user or the server refuses', async ({ page, demo }) => {
  demo.faults.next('/web/app/oauth/providers', { fail: 'connection' });
  const providers = demo.faults.next('/web/app/oauth/providers', { hold: true });
  await openPage(page, '/login');
  await expect(page.locator('.auth-logo')).toHaveJSProperty('complete', true);
  await button(page, 'REGISTRARSE').click({ trial: true });
  const place = await button(page, 'REGISTRARSE').boundingBox();
  providers.release();
  await expect(button(page, 'Facebook')).toBeVisible();
  expect(await button(page, 'REGISTRARSE').boundingBox()).toEqual(place);

  page.once('dialog', (dialog) => dialog.dismiss());
  await button(page, 'Facebook').click();

  page.on('dialog', (dialog) => dialog.accept());
  demo.faults.next('/web/app/oauth/signin', { answer: { error: 'Su cuenta está bloqueada.' } });
  await button(page, 'Facebook').click();
  await expectAlert(page, 'Su cuenta está bloqueada.');
  expect(demo.asked('/web/app/oauth/signin')).toHaveLength(1);

  // The server names the account exactly.
  demo.faults.next('/web/app/oauth/signin', { answer: { login: 'Cliente', access_token: 'cliente' } });
  await button(page, 'Facebook').click();
  await expectAlert(page, 'Verifique su usuario y contraseña.');

  await button(page, 'Facebook').click();
  await expect(page).toHaveURL('/app/home');
  expect(await page.evaluate(() => localStorage.getItem('user'))).toBe(marina);
});

test('a new customer is registered and returns to the page that asked for it; a refusal shows the server’s reason', async ({
  page,
  demo,
}) => {
  const recoveryPosition = { isDirectPage: true, pageName: '/app/lodging/lodging-view/2' };
  await openPage(page, '/login', { recoveryPosition });
  await button(page, 'REGISTRARSE').click();
  await fill(page, { Nombre: 'Ana', Contraseña: 'secreta', 'Correo Electrónico': marina });
  await expect(button(page, 'REGISTRARSE')).toBeDisabled();
  await on(page).getByRole('checkbox').click();
  await button(page, 'REGISTRARSE').click();
  await expectAlert(page, 'Ya existe una cuenta con este correo.');

  demo.faults.next('/web/app/signup', { answer: false });
  await button(page, 'REGISTRARSE').click();
  await expectAlert(page, 'Error al iniciar sesión.');

  await fill(page, { 'Correo Electrónico': 'Ana@Correo.example' });
  await submitLocked(page, demo, 'REGISTRARSE', ['/web/app/signup', authenticate]);
  await expect(page).toHaveURL(recoveryPosition.pageName);
  expect(await page.evaluate(() => localStorage.getItem('user'))).toBe('ana@correo.example');
  expect(demo.asked('/web/app/signup').at(-1)).toMatchObject({ name: 'Ana', login: 'ana@correo.example' });
});

test('a forgotten password is reset with the link in a mail', async ({ page, demo }) => {
  await openPage(page, '/login');
  await button(page, '¿Olvidaste tu contraseña?').click();
  await fill(page, { 'Correo Electrónico': 'Nadie@correo.example' });
  await button(page, 'RESTABLECER').click();
  await expectAlert(page, 'No hay ninguna cuenta con este correo.');
  // Marina has changed the address in her profile. Her login name is still the old one.
  const mine = 'marina@correo.example';
  const [{ partner_id }] = demo.db.model('res.users').searchRead([['login', '=', marina]], ['partner_id']);
  demo.db.model('res.partner').write([(partner_id as [number])[0]], { email: mine });
  await fill(page, { 'Correo Electrónico': 'Marina@correo.example' });
  await button(page, 'RESTABLECER').click();
  await expectAlert(page, 'Revise su correo para reiniciar su contraseña.');
  await expect(page).toHaveURL('/login');

  const [mail] = demo.db.model('mail.mail').searchRead([['email_to', '=', mine]], ['body']);
  await page.goto(String(mail['body']));
  await fill(page, { Contraseña: 'nueva', 'Repetir contraseña': 'nuevo' });
  await on(page).getByLabel('Repetir contraseña').blur();
  await expect(on(page).getByRole('alert')).toHaveText(['Las contraseñas no coinciden.']);
  await fill(page, { Contraseña: 'nuevo' });
  await submitLocked(page, demo, 'RESTABLECER', ['/web/app/reset_password']);
  await expectAlert(page, 'Su contraseña ha cambiado. Ya puede iniciar sesión.');

  await expect(on(page).getByLabel('Usuario')).toHaveValue(marina);
  await fill(page, { Contraseña: 'nuevo' });
  await button(page, 'INGRESAR').click();
  await expect(page).toHaveURL('/app/home');
});

test('a user who has set a new password can continue as a guest', async ({ page, demo }) => {
  await staySignedIn(page, 'cliente');
  await openPage(page, '/reset-password', { token: 'secret' });
  await fill(page, { Contraseña: 'nueva', 'Repetir contraseña': 'nueva' });
  demo.faults.next('/web/app/token_user', { fail: 'page' });
  demo.faults.next('/web/app/reset_password', { answer: 1 });
  await button(page, 'RESTABLECER').click();
  await expectAlert(page, 'Su contraseña ha cambiado.');
  await expect(on(page).getByLabel('Usuario')).toHaveValue('cliente');
  await button(page, 'Ver como invitado').click();
  await page.getByRole('tab', { name: 'Mensajes' }).click();
  await expect(page.locator('need-login')).toBeVisible();
});

test('a guest’s language holds for a new user, while a returning user gets their own back', async ({ page, demo }) => {
  const hotel = '/app/lodging/lodging-view/2';
  const logIn = async () => {
    await followLink(page, '/login', { recoveryPosition: { isDirectPage: true, pageName: hotel } });
    await on(page).locator('input[autocomplete=username]').fill('cliente');
    await on(page).locator('input[autocomplete=current-password]').fill('cliente');
    await on(page).locator('ion-button[type=submit]').click();
    await expect(page).toHaveURL(hotel);
  };
  const choose = async (field: string, language: string) => {
    await followLink(page, '/config');
    await page.getByRole('button', { name: field }).press('Enter');
    await page.getByRole('radio', { name: language }).click();
    await page.getByRole('button', { name: 'OK' }).click();
    await expect(page.locator('ion-alert')).toHaveCount(0);
  };
  const ana = () => demo.db.model('res.users').searchRead([['login', '=', 'cliente']], ['lang'])[0];

  await openPage(page, hotel);
  await choose('Idioma', 'English');
  await logIn();
  await expect.poll(ana).toMatchObject({ lang: 'en_US' });
  await expect(page.locator('html')).toHaveAttribute('lang', 'en');

  await page.locator('ion-menu').evaluate((menu: HTMLIonMenuElement) => menu.open());
  await page.locator('ion-menu').getByText('Exit').click();
  await expect(page).toHaveURL('/login');
  await choose('Language', 'Español');
  await expect(page.locator('html')).toHaveAttribute('lang', 'es');
  await logIn();
  await expect(page.locator('html')).toHaveAttribute('lang', 'en');
  await expect
    .poll(() => demo.requests.findLast(({ route }) => route.startsWith('/website/lang'))?.route)
    .toMatch('en_US');
  expect(ana()).toMatchObject({ lang: 'en_US' });
});

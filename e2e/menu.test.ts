import { Page } from '@playwright/test';
import { staySignedIn } from './stay-signed-in';
import { expect, settle, signIn, test } from './walk';

const menuOf = (page: Page) => page.locator('ion-menu');
const openMenu = (page: Page) => menuOf(page).evaluate((menu: HTMLIonMenuElement) => menu.open());
/** The visible entries, without those of closed groups. */
const entriesOf = (page: Page) => menuOf(page).locator('ion-item:visible');

const areas = ['Inicio', 'Destinos', 'Lugares', 'Asistencias', 'Experiencias', 'Alojamientos', 'Transporte'];
const management = [
  ...['Gestión', 'Iniciativas', 'Oportunidades', 'Presupuestos', 'Pedidos de Venta'],
  ...['Transacciones de pago', 'Facturas de Cliente', 'Reservaciones', 'Clientes'],
];

test('a guest can open every area and the login page', async ({ page, demo }) => {
  await page.goto('/');
  await openMenu(page);
  const menu = menuOf(page);
  await expect(menu.getByRole('heading')).toHaveText('Invitado');
  await expect(entriesOf(page)).toHaveText([...areas, 'Contáctenos']);

  await menu.getByText('Transporte').click();
  await menu.getByText('Vuelos').click();
  await expect(page).toHaveURL(/\/app\/transport\/flight$/);
  await expect(menu).toBeHidden();

  await openMenu(page);
  await expect(menu.locator('[aria-current]')).toHaveText('Vuelos');
  await expect(menu.getByText('Vuelos')).toBeVisible();
  await menu.getByText('INICIA SESIÓN').click();
  await expect(page).toHaveURL(/\/login$/);
  await expect(menu).toBeHidden();
  expect(demo.asked({ method: 'authenticate' })).toEqual([]);
});

test('the menu updates its counts each time it opens, also after the session has ended', async ({ page, demo }) => {
  await staySignedIn(page, 'gerente');
  const login = demo.faults.next('/web/session/app/authenticate', { hold: true });
  await page.goto('/');
  const badges = menuOf(page).locator('ion-badge');
  await openMenu(page);
  await expect(menuOf(page).getByRole('heading')).toHaveText('gerente');
  await expect(menuOf(page).getByRole('button', { name: 'Salir' })).toBeVisible();
  login.release();
  await expect(badges).toHaveText(['3', '3']);

  await page.keyboard.press('Escape');
  await expect(menuOf(page)).toBeHidden();
  demo.faults.next('/website_social_notification/inbox/news_count', { answer: 5 });
  demo.sessions.end();
  await openMenu(page);
  await expect(badges).toHaveText(['5', '3']);
  await expect(menuOf(page).getByRole('heading')).toHaveText('Valeria Montes');
  await expect.poll(() => demo.asked('/longpolling/poll')).toHaveLength(1);
});

test('after a manager signs out, the next user sees nothing of theirs', async ({ page, demo }) => {
  const menu = menuOf(page);
  const logIn = async (account: string) => {
    await openMenu(page);
    await menu.getByText('INICIA SESIÓN').click();
    await signIn(page, account);
    await expect(page).toHaveURL('/app/home');
  };

  Object.assign(demo.sessions, { onePerUser: true, inCookie: true });
  await page.goto('/');
  const language = { name: 'frontend_lang', value: 'es_ES' };
  await page.context().addCookies([{ ...language, url: page.url() }]);
  await logIn('gerente');
  await expect(page.getByRole('tab', { name: 'Mensajes 3' })).toBeVisible();
  const count = (method: string) => demo.asked({ method }).length;
  await expect.poll(() => [count('authenticate'), count('has_groups')]).toEqual([1, 1]);
  await openMenu(page);
  await menu.getByText('Gestión').click();
  await expect(menu.getByText('Clientes')).toBeInViewport();
  await expect(entriesOf(page)).toHaveText([...areas, 'Mi cuenta', ...management, 'Contáctenos']);

  // The manager signs out while the menu is still loading the user record.
  await page.keyboard.press('Escape');
  await expect(menu).toBeHidden();
  const late = demo.faults.next({ model: 'res.users', method: 'read' }, { hold: true, times: Infinity });
  await openMenu(page);
  await menu.getByText('Salir').click();
  await expect(page).toHaveURL('/login');
  expect(await menu.evaluate((menu: HTMLIonMenuElement) => menu.open())).toBe(false);
  late.release();

  await page.getByText('Ver como invitado').click();
  await expect(page).toHaveURL('/app/home');
  const newest = () => demo.requests.findLast(({ method }) => method === 'POST')?.headers;
  await expect.poll(() => [newest()?.['x-openerp-session-id'], newest()?.cookie]).toEqual(['', undefined]);
  // The website keeps its own settings.
  expect(await page.context().cookies()).toContainEqual(expect.objectContaining(language));
  await openMenu(page);
  await expect(menu.getByRole('heading')).toHaveText('Invitado');
  await expect(entriesOf(page)).toHaveText([...areas, 'Contáctenos']);
  await page.keyboard.press('Escape');
  await expect(menu).toBeHidden();

  await logIn('cliente');
  await openMenu(page);
  await expect(menu.getByRole('heading')).toHaveText('Ana Robles');
  await expect(entriesOf(page)).toHaveText([...areas, 'Mi cuenta', 'Contáctenos']);
});

test('the menu works after a failed login at the start, and signs in when it opens', async ({ page, demo }) => {
  demo.faults.next('/web/session/app/authenticate', { fail: 'page' });
  await staySignedIn(page, 'cliente');
  const failure = page.waitForResponse(/authenticate/);
  await page.goto('/');
  await failure;
  await expect(menuOf(page).locator('ion-item', { hasText: 'Mi cuenta' })).toBeAttached();
  // A refused password or an old version of the app would otherwise be reported twice.
  expect(demo.asked({ method: 'authenticate' })).toHaveLength(1);
  await openMenu(page);
  await expect(menuOf(page).getByRole('heading')).toHaveText('Ana Robles');
});

test('two quick taps on the moon change the theme once', async ({ page }) => {
  await page.goto('/');
  await openMenu(page);
  const moon = menuOf(page).getByRole('button', { name: 'Oscuro' });
  await moon.evaluate((button: HTMLElement) => [1, 2].forEach(() => button.click()));
  await expect(page.locator('body')).toHaveClass(/dark/);
  await expect(moon).toHaveAttribute('aria-pressed', 'true');
  await settle(page);
  await expect(page.locator('body')).toHaveClass(/dark/);
});

test('a tap on the menu button before the menu has loaded opens it', async ({ page }) => {
  let loadMenu = () => {};
  const tapped = new Promise<void>((resolve) => (loadMenu = resolve));
  await page.route('**/chunk-*.js', async (route) => {
    const response = await route.fetch();
    if ((await response.text()).includes('app-side-menu')) await tapped;
    await route.fulfill({ response });
  });
  await page.goto('/');
  await page.getByRole('button', { name: 'Menú' }).click();
  await expect(page.locator('ion-menu')).toHaveCount(0);
  loadMenu();
  const menu = page.locator('ion-menu');
  await expect(menu).toBeFocused();

  // An entry can be tapped while the menu is still opening.
  await page.keyboard.press('Escape');
  await expect(menu).toBeHidden();
  await menu.evaluate((menu: HTMLIonMenuElement) => {
    const entry = [...menu.querySelectorAll('ion-item')].find((item) => item.textContent.includes('Destinos'))!;
    menu.addEventListener('ionWillOpen', () => entry.click(), { once: true });
    void menu.open();
  });
  await expect(page).toHaveURL(/destin/);
  await expect(menu).toBeHidden();
});

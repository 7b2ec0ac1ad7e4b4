import { BrowserContextOptions, Locator, Page, Request, Route } from '@playwright/test';
import { ask } from '../demo/ask';
import { postMessage } from '../demo/data/post-message';
import { OdooFault } from '../demo/server/types';
import { staySignedIn } from './stay-signed-in';
import { arrive, closeAlert, Demo, expect, goBack, listen, scrollToEnd, settle, signIn, test } from './walk';

const list = (page: Page) => page.locator('com-messenger');
const rows = (page: Page) => list(page).locator('app-channel-row');
const chat = (page: Page) => page.locator('com-messenger-view');
const bubbles = (page: Page) => chat(page).locator('.bubble p');
const field = (page: Page) => chat(page).getByPlaceholder('Escriba algo...');

const [ana, valeria] = [9, 10];

const fetching = { model: 'mail.message', method: 'message_fetch' };
const searchingUsers = { model: 'res.users', method: 'search_read' };
const posts = (demo: Demo) => demo.asked({ method: 'message_post' });

/** The page's calls of this method that have no response yet. */
function watchCalls(page: Page, method: string): Set<Request> {
  const running = new Set<Request>();
  page.on('request', (request) => request.postData()?.includes(method) && running.add(request));
  page.on('requestfinished', (request) => running.delete(request));
  return running;
}

async function openMessages(page: Page): Promise<void> {
  await page.goto('/');
  await page.getByRole('tab', { name: 'Mensajes' }).click();
}

/** Opens a conversation from the list. */
async function openChat(page: Page, name: string): Promise<void> {
  await openMessages(page);
  await rows(page).filter({ hasText: name }).click();
  await expect(chat(page).locator('ion-title')).toHaveText(name);
}

/** Writes like a phone's keyboard, which still composes the last word when "Send" is pressed. */
async function write(page: Page, text: string): Promise<void> {
  await field(page).fill('');
  const keyboard = await page.context().newCDPSession(page);
  await keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  await field(page).press('Enter');
  await expect(field(page)).toHaveValue('');
}

/**
 * Lets one of three requests fail, half of them only after the server has handled them, and delays the others by up to
 * three seconds. The order is irregular: retries in step with a regular one would fail for ever.
 */
async function weaken(page: Page): Promise<void> {
  let count = 0;
  await page.route(/call_kw|client_action|longpolling|search_read/, async (route: Route) => {
    const number = ++count;
    const luck = (number * 0.618) % 1;
    if (luck < 1 / 6) return route.abort('connectionreset');
    const response = await route.fetch({ timeout: 0 }).catch(() => undefined);
    if (!response || luck < 1 / 3) return route.abort('connectionreset').catch(() => undefined);
    await new Promise((resolve) => setTimeout(resolve, (number * 700) % 3000));
    await route.fulfill({ response }).catch(() => undefined);
  });
}

test('two people write to each other through a bad network: each message arrives once, in the same order', async ({
  browser,
  demo,
}) => {
  demo.db.model('mail.channel').create({ channel_type: 'chat', channel_partner_ids: [ana, valeria] });
  const enter = async (login: string, other: string) => {
    const options: BrowserContextOptions = { baseURL: demo.address };
    const page = await (await browser.newContext(options)).newPage();
    await staySignedIn(page, login);
    await openChat(page, other);
    await expect(chat(page)).toContainText('No hay chats');
    await weaken(page);
    return page;
  };
  const pages = [await enter('cliente', 'Valeria Montes'), await enter('gerente', 'Ana Robles')];
  const texts = pages.map((_, writer) => Array.from({ length: 10 }, (_, index) => `${'AV'[writer]} ${index % 5}`));
  await Promise.all(
    pages.map(async (page, writer) => {
      for (const text of texts[writer]) await write(page, text);
    }),
  );

  await expect.poll(async () => (await bubbles(pages[0]).allTextContents()).length, { timeout: 120_000 }).toBe(20);
  // `getByRole` would not find the icons behind an alert about the bad network.
  for (const page of pages) await expect(chat(page).locator('.bubble ion-icon')).toHaveCount(0, { timeout: 120_000 });
  await expect(bubbles(pages[1])).toHaveCount(20, { timeout: 120_000 });
  const [first, second] = await Promise.all(pages.map((page) => bubbles(page).allTextContents()));
  expect(first).toEqual(second);
  for (const written of texts) expect(first.filter((text) => text[0] === written[0][0])).toEqual(written);
  await Promise.all(pages.map((page) => page.context().close()));
});

test('an unsent message is sent once its author signs in again, not by others who use the phone meanwhile', async ({
  page,
  demo,
}) => {
  const chooseInMenu = async (entry: string) => {
    await page.locator('ion-menu').evaluate((menu: HTMLIonMenuElement) => menu.open());
    await page.locator('ion-menu').getByRole('button', { name: entry }).click();
    await expect(page).toHaveURL('/login');
  };
  const writeTo = async (name: string, text: string) => {
    await page.getByRole('tab', { name: 'Mensajes' }).click();
    await rows(page).filter({ hasText: name }).click();
    await expect(field(page)).toBeFocused();
    await write(page, text);
  };
  const channel = demo.db.model('mail.channel').create({ channel_type: 'chat', channel_partner_ids: [ana, valeria] });
  const sent = () => {
    const messages = demo.db.model('mail.message').searchRead([['channel_ids', '=', channel]], ['body', 'author_id']);
    return messages.map(({ body, author_id }) => `${author_id} ${body}`).reverse();
  };
  await page.goto('/login');
  await signIn(page, 'cliente');
  const cut = demo.faults.next({ method: 'message_post' }, { times: Infinity, fail: 'connection' });
  await writeTo('Valeria Montes', '¿Quedamos?');
  await expect.poll(() => posts(demo)).toHaveLength(1);
  await page.goto('about:blank');
  cut.release();

  demo.sessions.end();
  demo.faults.next('/web/session/app/authenticate', { answer: { uid: false } });
  await page.goto('/');
  await expect(page).toHaveURL('/login');
  await signIn(page, 'gerente');
  await writeTo('Ana Robles', 'Hola');
  await expect.poll(sent).toEqual(['10,Valeria Montes <p>Hola</p>']);
  await chooseInMenu('Salir');
  await page.getByRole('button', { name: 'Ver como invitado' }).click();
  await expect(page).toHaveURL('/app/home');
  await chooseInMenu('INICIA SESIÓN');
  await signIn(page, 'cliente');
  await expect.poll(sent).toEqual(['10,Valeria Montes <p>Hola</p>', '9,Ana Robles <p>¿Quedamos?</p>']);
});

test('an iPhone asks whether the icon may show a number only at the first unread message', async ({ page, demo }) => {
  let permission = 'prompt';
  let shown = 0;
  const calls: string[] = [];
  await page.exposeFunction('callBadge', (method: string, options?: { count: number }) => {
    calls.push(method);
    // As on an iPhone, `set` asks too.
    if (method !== 'checkPermissions') permission = 'granted';
    if (options) shown = options.count;
    return { display: permission };
  });
  await page.addInitScript(() => {
    const methods = ['checkPermissions', 'requestPermissions', 'set'].map((name) => ({ name, rtype: 'promise' }));
    const { callBadge } = globalThis as unknown as { callBadge: (method: string, options?: object) => unknown };
    const nativePromise = (_plugin: string, method: string, options?: object) => callBadge(method, options);
    const Capacitor = { PluginHeaders: [{ name: 'Badge', methods }], nativePromise };
    Object.assign(globalThis, { CapacitorCustomPlatform: { name: 'phone' }, Capacitor });
  });
  const messages = demo.db.model('mail.message');
  messages.write(messages.search([['message_type', '=', 'comment']]), { unread_partner_ids: [[5]] });
  await page.goto('/login');
  await signIn(page, 'cliente');
  // Ana has unread news.
  await expect.poll(() => calls).toContain('checkPermissions');
  expect(permission).toBe('prompt');
  postMessage(demo.db, demo.events, 1, 12, '<p>Hola</p>');
  await expect.poll(() => shown).toBe(4);
});

test.describe('Ana', () => {
  test.beforeEach(({ page }) => staySignedIn(page, 'cliente'));

  test('sees new messages at once, keeps her draft, and gets an error if a message is refused', async ({
    page,
    demo,
  }) => {
    const luis = rows(page).filter({ hasText: 'Luis Carrasco' });
    const late = demo.faults.next({ model: 'mail.channel', method: 'channel_fetch_preview' }, { hold: true });
    const messages = demo.db.model('mail.message');
    messages.create({ author_id: 12, channel_ids: [1], attachment_ids: [{ id: 1, name: 'Guía.pdf' }] });
    // A logged change, which the conversation leaves out.
    messages.create({ author_id: 12, channel_ids: [1] });
    await openMessages(page);
    await expect(luis.locator('ion-badge')).toHaveText('1');
    const body = '<img src=x onerror="document.title = 1"><p>¡Mire <b>esto</b>!</p>';
    postMessage(demo.db, demo.events, 1, 12, body);
    await expect(luis.locator('ion-badge')).toHaveText('2');
    await expect(luis).toContainText('¡Mire esto!');
    await arrive(page, late, 'channel_fetch_preview');
    await expect(luis).toContainText('¡Mire esto!');

    await luis.click();
    await expect(bubbles(page).last()).toHaveText('¡Mire esto!');
    await expect(bubbles(page).nth(-2)).toHaveText('Guía.pdf');
    await expect(chat(page).locator('.bubble img')).toHaveCount(0);
    // Between the messages, only screen readers find the names.
    const authors = chat(page).getByRole('log').locator('strong');
    await expect(authors).toHaveText([
      'Luis Carrasco',
      'Ana Robles',
      'Luis Carrasco',
      'Luis Carrasco',
      'Luis Carrasco',
    ]);
    for (const author of await authors.all()) expect((await author.boundingBox())!.width).toBeLessThan(2);
    await field(page).fill('a medias');
    await chat(page).getByRole('button', { name: 'Volver' }).click();
    await expect(luis.locator('ion-badge')).toHaveCount(0);
    await luis.click();
    await expect(field(page)).toHaveValue('a medias');

    demo.faults.next({ model: 'mail.channel', method: 'message_post' }, { fail: new OdooFault('Canal cerrado.') });
    await write(page, 'x < y\n<b>');
    await expect(page.locator('ion-alert')).toContainText('Canal cerrado.');
    await page.getByRole('button', { name: 'OK' }).click();
    await expect(page.locator('ion-alert')).toHaveCount(0);
    const refused = chat(page).locator('.bubble').last();
    await expect(refused.getByRole('img', { name: 'El mensaje no se ha enviado.' })).toBeVisible();
    await field(page).press('Enter');
    await write(page, '¿Y ahora?');
    // Luis is offline, so the demo server replies for him.
    await expect(chat(page).locator('.bubble:not(.own)').last()).not.toHaveText(/Mire esto/);
    expect(posts(demo).map(({ kwargs }) => (kwargs as { body: string }).body)).toEqual([
      'x &lt; y\n&lt;b&gt;',
      '¿Y ahora?',
    ]);
  });

  test('loads only new messages while she looks at the list, also her own from another phone', async ({
    page,
    demo,
  }) => {
    const previews = () => demo.asked({ method: 'channel_fetch_preview' });
    const lists = () => demo.asked('/mail/client_action');
    await openMessages(page);
    await list(page).getByText('Canales').click();
    await expect(rows(page)).toHaveText([/sopla el viento/, /Creo el grupo/]);
    await list(page).locator('ion-segment-button', { hasText: 'Mensajes' }).click();
    await expect(rows(page)).toHaveText([/Lucía.*cerca del mar/, /Luis.*el contacto del guía/]);
    const before = previews().length;

    postMessage(demo.db, demo.events, 1, ana, '<p>Ya reservé</p>');
    await expect(rows(page)).toHaveText([/Luis.*Ya reservé/, /Lucía/]);
    const chat = demo.db.model('mail.channel').create({ channel_type: 'chat', channel_partner_ids: [ana, valeria] });
    postMessage(demo.db, demo.events, chat, valeria, '<p>Buenos días</p>');
    await expect(rows(page)).toHaveText([/Valeria.*Buenos días/, /Luis/, /Lucía/]);
    await expect(page.getByRole('tab', { name: 'Mensajes 4' })).toBeVisible();
    const loaded = previews().slice(before);
    expect(loaded.map(({ args }) => args)).toEqual([[[1]], [[chat]]]);
    // The list of all conversations costs the server seconds.
    expect(lists()).toHaveLength(1);

    // A tap closes a row that she has swiped open by mistake.
    const lucia = rows(page).filter({ hasText: 'Lucía' });
    const leave = lucia.getByText('Abandonar', { exact: true });
    const { x, y } = (await lucia.boundingBox())!;
    await page.mouse.move(x + 300, y + 30);
    await page.mouse.down();
    await page.mouse.move(x + 100, y + 30, { steps: 10 });
    await page.mouse.up();
    await expect(leave).toBeVisible();
    await page.touchscreen.tap(x + 60, y + 30);
    await expect(leave).toBeHidden();
    // A conversation that was removed comes back with a new message, here her own.
    const late = demo.faults.next('/mail/client_action', { hold: true, times: Infinity });
    await leave.dispatchEvent('click');
    await expect(rows(page)).toHaveCount(2);
    late.release();
    demo.db.model('mail.channel').write([2], { away_partner_ids: [[5]] });
    demo.events.notify('res.partner', ana);
    await expect(rows(page).last()).toContainText('cerca del mar');

    const messages = demo.db.model('mail.message');
    messages.write(messages.search([['body', 'ilike', 'cerca del mar']]), { body: '<p>Cerca del lago</p>' });
    await page.getByRole('tab', { name: 'Inicio' }).click();
    // While the list closes, its own tab "Mensajes" is still there.
    await page.locator('ion-tab-button', { hasText: 'Mensajes' }).click();
    await expect(rows(page).last()).toContainText('Cerca del lago');
  });

  test('sees what she does on another phone, also after a refused request', async ({ page, demo }) => {
    const lists = () => demo.asked('/mail/client_action');
    const login = { login: 'cliente', password: 'cliente' };
    const { session_id } = (await ask(demo.address, '/web/session/app/authenticate', login)).result;
    const onOtherPhone = (method: string, ...args: unknown[]) =>
      ask(demo.address, '/web/dataset/call_kw', { model: 'mail.channel', method, args }, session_id);
    await openMessages(page);
    await expect(rows(page)).toHaveText([/Lucía.*cerca del mar.*2/, /Luis.*el contacto del guía.*1/]);
    await expect(page.getByRole('tab', { name: 'Mensajes 3' })).toBeVisible();

    await onOtherPhone('channel_seen', [2]);
    await expect(rows(page).first().locator('ion-badge')).toHaveCount(0);
    await expect(page.getByRole('tab', { name: 'Mensajes 1' })).toBeVisible();
    expect(lists()).toHaveLength(1);

    // An unread message of a conversation that was removed doesn't count.
    const [{ uuid }] = demo.db.model('mail.channel').read([1], ['uuid']);
    await onOtherPhone('channel_pin', [uuid]);
    await expect(rows(page)).toHaveText([/Lucía/]);
    const tabs = page.getByRole('navigation');
    await expect(tabs.getByRole('tab', { name: 'Mensajes', exact: true })).toBeVisible();

    // Odoo refuses all rows if the user may no longer read one of them.
    demo.faults.next({ method: 'channel_info' }, { fail: new OdooFault('Grupo privado.', 'access_error') });
    postMessage(demo.db, demo.events, 2, 13, '<p>¿Reservaron?</p>');
    await expect(rows(page)).toHaveText([/Lucía.*¿Reservaron\?.*1/]);
    // The removed conversation is still open there.
    await onOtherPhone('channel_seen', [1]);
    postMessage(demo.db, demo.events, 2, 13, '<p>¿Para mayo?</p>');
    await expect(rows(page)).toHaveText([/Lucía.*¿Para mayo\?.*2/]);
  });

  test('reads the messages of somebody who was deleted, so that they no longer count', async ({ page, demo }) => {
    demo.db.model('res.users').unlink([9]);
    demo.db.model('res.partner').unlink([12]);
    await openMessages(page);
    await expect(page.getByRole('tab', { name: 'Mensajes 3' })).toBeVisible();
    const names = rows(page).locator('h3');
    await expect(names).toHaveText(['Lucía Ferrer', 'Ana Robles, Luis Carrasco']);
    await names.last().click();
    await expect(chat(page).locator('ion-title')).toHaveText('Ana Robles, Luis Carrasco');
    await expect(chat(page).locator('ion-header img')).toHaveAttribute('src', 'assets/imgs/user-avatar.png');
    await expect(bubbles(page).last()).toHaveText('Si van, les paso el contacto del guía.');
    await expect(page.getByRole('tab', { name: 'Mensajes 2' })).toBeVisible();
    await goBack(page);
    await expect(rows(page)).toHaveText([/Lucía.*2/, /Luis.*el contacto del guía\.\s*Abandonar/]);
  });

  test('sees new messages while the list of conversations is on its way', async ({ page, demo }) => {
    const late = demo.faults.next('/mail/client_action', { hold: true });
    await openMessages(page);
    await expect.poll(() => demo.asked('/mail/client_action')).toHaveLength(1);
    postMessage(demo.db, demo.events, 1, 12, '<p>¿Hola?</p>');
    await expect(rows(page)).toHaveText([/Luis.*¿Hola\?.*2/]);
    // The list is older than the message, so its row is loaded again.
    await arrive(page, late, 'client_action');
    await expect(rows(page)).toHaveText([/Luis.*¿Hola\?.*2/, /Lucía.*cerca del mar/]);
    expect(demo.asked('/mail/client_action')).toHaveLength(1);
  });

  test('sees that there is a new message although the session has ended, which the bus does not report', async ({
    page,
    demo,
  }) => {
    const quiet = demo.faults.next('/longpolling/poll', { hold: true, answer: [] });
    await page.clock.install();
    await page.goto('/');
    await expect(page.getByRole('tab', { name: 'Mensajes 3' })).toBeVisible();
    // Before the session ends: if another request has already started the new login, that would time out.
    await page.clock.fastForward(50_000);
    demo.sessions.end();
    postMessage(demo.db, demo.events, 1, 12, '<p>¿Hola?</p>');
    quiet.release();
    await expect(page.getByRole('tab', { name: 'Mensajes 4' })).toBeVisible();
  });

  test('sees new messages after a break in which the phone’s clock was set back', async ({ page, demo }) => {
    demo.faults.next('/longpolling/poll', { hold: true });
    await page.goto('/');
    await expect(page.getByRole('tab', { name: 'Mensajes 3' })).toBeVisible();
    await expect.poll(() => demo.asked('/longpolling/poll')).toHaveLength(1);
    await page.clock.setFixedTime(Date.now() - 3_600_000);
    postMessage(demo.db, demo.events, 1, 12, '<p>¿Hola?</p>');
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await expect(page.getByRole('tab', { name: 'Mensajes 4' })).toBeVisible();
  });

  test('sees 60 conversations sorted after two requests for their last messages', async ({ page, demo }) => {
    const messages = demo.db.model('mail.message');
    const chats = Array.from({ length: 58 }, (_, index) => {
      const partner = demo.db.model('res.partner').create({ name: `Viajero ${index}` });
      const chat = demo.db.model('mail.channel').create({ channel_type: 'chat', channel_partner_ids: [ana, partner] });
      const date = `2026-12-01 10:${String(index).padStart(2, '0')}:00`;
      // The last two share their last message.
      if (index < 57)
        messages.create({ body: `<p>Número ${index}</p>`, date, author_id: partner, channel_ids: [chat] });
      else messages.write([messages.search([['body', 'like', 'Número 56']])[0]], { channel_ids: [[4, chat]] });
      return chat;
    });
    // Both requests leave at the same time, so that either may arrive first.
    const previews = () =>
      demo
        .asked({ method: 'channel_fetch_preview' })
        .map(({ args }) => (args as [number[]])[0])
        .sort((one, other) => other.length - one.length);
    const late = demo.faults.next({ method: 'channel_fetch_preview' }, { times: 2, hold: true });
    await openMessages(page);
    await expect.poll(() => previews().map(({ length }) => length)).toEqual([50, 12]);
    expect(previews()[0].slice(0, 2)).toEqual([chats[57], chats[56]]);
    late.release();
    await expect(rows(page).first()).toContainText('cerca del mar');
    await expect(rows(page).nth(2)).toContainText('Número 56');
    await expect(rows(page).nth(3)).toContainText('Número 56');
    await expect(rows(page).nth(4)).toContainText('Número 55');
  });

  test('finds a conversation in its place although the server refuses its last message', async ({ page, demo }) => {
    await page.route(/call_kw/, async (route) => {
      const { method, args } = route.request().postDataJSON().params;
      if (method !== 'channel_fetch_preview' || !args[0].includes(2)) return route.continue();
      await route.fulfill({ json: { error: { data: { exception_type: 'access_error' } } } });
    });
    // After an error page, the request is repeated.
    demo.faults.next({ method: 'channel_fetch_preview' }, { fail: 'page' });
    await openMessages(page);
    await expect(rows(page)).toHaveText([/Lucía.*Error al cargar/, /Luis.*el contacto del guía/]);
    await page.unroute(/call_kw/);
    postMessage(demo.db, demo.events, 1, 12, '<p>¿Hola?</p>');
    await expect(rows(page)).toHaveText([/Luis.*¿Hola\?/, /Lucía.*cerca del mar/]);
  });

  test('sends a message once that was written during the first load, and retries a failed load', async ({
    page,
    demo,
  }) => {
    demo.db.model('mail.message').create({ body: '<p>Sí</p>', author_id: ana, channel_ids: [1] });
    const late = demo.faults.next(fetching, { times: 2, hold: true });
    await openChat(page, 'Luis Carrasco');
    const isPost = (route: Route) => route.request().postData()?.includes('message_post');
    let lost = 0;
    await page.route(/call_kw/, async (route) => {
      if (!isPost(route) || lost++) return route.continue();
      await route.fetch();
      await route.abort('connectionreset');
    });
    await write(page, 'Sí');
    await expect(chat(page).locator('.own')).toHaveText(/^Sí/);
    late.release();
    await expect(chat(page).locator('.own', { hasText: 'Sí' })).toHaveCount(2);
    await expect(chat(page).locator('.bubble ion-icon')).toHaveCount(0);
    expect(posts(demo)).toHaveLength(1);

    await chat(page).getByRole('button', { name: 'Volver' }).click();
    // While the page is open, it could still load messages and use up the next fault.
    await expect(chat(page)).toHaveCount(0);
    demo.faults.next(fetching, { fail: 'page' });
    await rows(page).filter({ hasText: 'Luis Carrasco' }).click();
    await page.getByRole('button', { name: 'OK' }).click();
    postMessage(demo.db, demo.events, 1, 12, '<p>Nuevo</p>');
    // A reply of Luis to her message may follow.
    await expect(bubbles(page).filter({ hasText: 'Nuevo' })).toBeVisible();
    // The messages of other conversations are still unread.
    await expect(page.getByRole('tab', { name: 'Mensajes 2' })).toBeVisible();
  });

  test('sends unsent messages once after the app was closed, and deletes them at sign-out', async ({ page, demo }) => {
    await openChat(page, 'Luis Carrasco');
    const isPost = (route: Route) => route.request().postData()?.includes('message_post');
    const cut = async (route: Route) => {
      if (!isPost(route)) return route.continue();
      // The server receives the first message; only its response is lost.
      if (!posts(demo).length) await route.fetch();
      await route.abort('connectionreset');
    };
    const waiting = chat(page).getByRole('img', { name: 'Cargando' });
    await page.route(/call_kw/, cut);
    await write(page, 'Uno');
    await expect.poll(() => posts(demo)).toHaveLength(1);
    await write(page, 'Dos');
    await expect(waiting).toHaveCount(1);
    await page.reload();
    await expect(waiting).toHaveCount(1);
    // Closes the app. While it runs, it stores the messages again at any time.
    await page.goto('/assets/imgs/user-avatar.png');
    await page.unroute(/call_kw/);

    await page.goto('/');
    const sent = () => posts(demo).map(({ kwargs }) => (kwargs as { body: string }).body);
    await expect.poll(sent).toEqual(['Uno', 'Dos']);
    await page.getByRole('tab', { name: 'Mensajes' }).click();
    await rows(page).filter({ hasText: 'Luis Carrasco' }).click();
    await expect(chat(page).locator('.own', { hasText: /Uno|Dos/ })).toHaveText([/^Uno/, /^Dos/]);

    await page.route(/call_kw/, cut);
    await write(page, 'Tres');
    const kept = () => page.evaluate(() => localStorage.getItem('unsent-messages 6'));
    await goBack(page);
    for (const answer of ['CANCELAR', 'OK']) {
      expect(await kept()).toContain('Tres');
      await list(page).getByRole('button', { name: 'Menú' }).click();
      await page.getByRole('button', { name: 'Salir' }).click();
      const question = page.locator('ion-alert', { hasText: 'Se perderán los mensajes' });
      await question.getByRole('button', { name: answer }).click();
      await expect(question).toHaveCount(0);
    }
    await expect(page).toHaveURL('/login');
    expect(await kept()).toBeNull();
  });

  test('marks messages as read that arrived while the phone slept, once the app is visible again', async ({
    page,
    demo,
  }) => {
    const marks = watchCalls(page, 'channel_seen');
    await openChat(page, 'Luis Carrasco');
    // The list is hidden once the conversation has the focus.
    await expect(field(page)).toBeFocused();
    const previews = () => demo.asked({ method: 'channel_fetch_preview' }).length;
    const before = previews();
    const setHidden = (isHidden: boolean) =>
      page.evaluate((isHidden) => {
        Object.defineProperty(document, 'hidden', { value: isHidden, configurable: true });
        document.dispatchEvent(new Event('visibilitychange'));
      }, isHidden);
    await setHidden(true);
    // One that arrives after the next message would mark it, too.
    await expect.poll(() => marks.size).toBe(0);
    const id = postMessage(demo.db, demo.events, 1, 12, '<p>Buenas noches</p>');
    await expect(bubbles(page).last()).toHaveText('Buenas noches');
    const isUnread = () =>
      demo.db.model('mail.message').count([
        ['id', '=', id],
        ['unread_partner_ids', '=', ana],
      ]);
    await settle(page);
    expect(isUnread()).toBe(1);
    await setHidden(false);
    await expect.poll(isUnread).toBe(0);
    // The hidden list below the conversation requests no previews.
    expect(previews()).toBe(before);
  });

  test('sees only one error if she may not read a conversation', async ({ page, demo }) => {
    demo.faults.next(fetching, { times: Infinity, fail: new OdooFault('Canal cerrado.') });
    await openChat(page, 'Luis Carrasco');
    await expect(page.locator('ion-alert')).toContainText('Canal cerrado.');
    const asked = () => demo.asked(fetching).length;
    const before = asked();
    postMessage(demo.db, demo.events, 1, 12, '<p>Nuevo</p>');
    await expect.poll(asked).toBeGreaterThan(before);
    await settle(page);
    await expect(page.locator('ion-alert')).toHaveCount(1);
  });

  test('scrolls through hundreds of messages', async ({ page, demo }) => {
    await openChat(page, 'Luis Carrasco');
    await expect(bubbles(page)).toHaveCount(5);
    // The focus scrolls to the end.
    await expect(field(page)).toBeFocused();
    const messages = demo.db.model('mail.message');
    for (let number = 1; number <= 700; number++) {
      messages.create({ body: `<p>${number}</p>`, author_id: 12, date: '2024-05-01 10:00:00', channel_ids: [1] });
    }
    demo.events.notify('mail.channel', 1);
    await expect(bubbles(page).last()).toHaveText('700');
    await expect(bubbles(page).last()).toBeInViewport();
    await expect(async () => {
      await chat(page)
        .locator('app-message-list')
        .evaluate((list) => (list.scrollTop = -list.scrollHeight));
      await expect(chat(page).getByText('¡Hola! Vi sus fotos')).toBeInViewport({ timeout: 50 });
    }).toPass({ intervals: [50], timeout: 60_000 });
    // The server returns only 20 messages at once.
    await expect(bubbles(page)).toHaveCount(705);
    postMessage(demo.db, demo.events, 1, 12, '<p>Nuevo</p>');
    await expect(bubbles(page).last()).toHaveText('Nuevo');
    await expect(chat(page).getByText('¡Hola! Vi sus fotos')).toBeInViewport();
  });

  test('reads on in place after a look at another app or tab, and while messages arrive', async ({ page, demo }) => {
    for (let number = 1; number <= 19; number++) postMessage(demo.db, demo.events, 1, 12, `<p>Número ${number}</p>`);
    await openChat(page, 'Luis Carrasco');
    await expect(field(page)).toBeFocused();
    const scrollTo = (place: number) =>
      chat(page)
        .locator('app-message-list')
        .evaluate((list, place) => (list.scrollTop = place), place);
    // The touch of a thumb moves the list a little.
    await scrollTo(-40);
    postMessage(demo.db, demo.events, 1, 12, '<p>Número 20</p>');
    await expect(bubbles(page).last()).toHaveText('Número 20');
    await expect(bubbles(page).last()).toBeInViewport();

    await scrollTo(-300);
    const top = async () => (await chat(page).getByText('Número 12').boundingBox())!.y;
    const place = await top();
    // The browser reports this when another app comes to the front and goes again.
    for (const event of ['blur', 'focus']) await field(page).dispatchEvent(event);
    await page.getByRole('tab', { name: 'Inicio' }).click();
    await expect(page).toHaveURL('/app/home');
    await page.getByRole('tab', { name: 'Mensajes' }).click();
    await expect(chat(page)).toBeVisible();
    await settle(page);
    expect(await top()).toBeCloseTo(place, -1);
    for (const text of ['Nuevo', `Largo ${'y más palabras '.repeat(200)}`]) {
      postMessage(demo.db, demo.events, 1, 12, `<p>${text}</p>`);
      await expect(bubbles(page).last()).toContainText(text.trim());
      // Browsers round the scroll position.
      expect(await top()).toBeCloseTo(place, -1);
    }
    for (const text of ['Hola', 'Aquí', 'Ana', 'otra vez']) {
      await write(page, text);
      await expect(bubbles(page).last()).toHaveText(text);
      await expect(bubbles(page).last()).toBeInViewport();
    }

    // After the reload, the conversation starts with another message.
    await goBack(page);
    const reload = demo.faults.next({ model: 'mail.message', method: 'message_fetch' }, { hold: true });
    await rows(page).filter({ hasText: 'Luis Carrasco' }).click();
    await expect(bubbles(page).last()).toBeInViewport();
    await scrollTo(-300);
    const read = chat(page).getByText('Largo');
    await expect(read).toBeInViewport();
    await arrive(page, reload, 'message_fetch');
    await expect(read).toBeInViewport();
  });

  test('reads back to the first message while the text stays in place, also after a failed load', async ({
    page,
    demo,
  }) => {
    const running = watchCalls(page, fetching.method);
    await openChat(page, 'Luis Carrasco');
    await expect(bubbles(page)).toHaveCount(5);
    await goBack(page);
    // A request for new messages would still load all of the following ones.
    await expect.poll(() => running.size).toBe(0);
    const messages = demo.db.model('mail.message');
    for (let number = 1; number <= 65; number++) {
      messages.create({ body: `<p>Número ${number}</p>`, author_id: 12, channel_ids: [1] });
    }
    const asked = '["id","<"';
    const loadingOlder = (params: object) => JSON.stringify(params).includes(asked);
    const loads = () => demo.asked(loadingOlder).length;
    const scrollUp = () =>
      chat(page)
        .locator('app-message-list')
        .evaluate((list) => (list.scrollTop = -list.scrollHeight));
    const reload = chat(page).getByRole('button', { name: 'Recargar' });
    await rows(page).filter({ hasText: 'Luis Carrasco' }).click();
    await expect(bubbles(page)).toHaveCount(20);
    await expect(field(page)).toBeFocused();
    await settle(page);
    expect(loads()).toBe(0);

    for (const first of [46, 26]) {
      const late = demo.faults.next(loadingOlder, { hold: true });
      await scrollUp();
      const read = chat(page).getByText(`Número ${first + 2}`, { exact: true });
      await expect(read).toBeInViewport();
      const top = async () => (await read.boundingBox())!.y;
      const place = await top();
      postMessage(demo.db, demo.events, 1, 12, `<p>Llega ${first}</p>`);
      await expect(bubbles(page).last()).toHaveText(`Llega ${first}`);
      await arrive(page, late, asked);
      await expect(chat(page).getByText(`Número ${first - 1}`, { exact: true })).toBeAttached();
      expect(await top()).toBeCloseTo(place, -1);
    }
    demo.faults.next(loadingOlder, { fail: 'connection' });
    await scrollUp();
    await reload.click();
    await expect(chat(page).getByText('Número 6', { exact: true })).toBeAttached();
    const first = chat(page).getByText('¡Hola! Vi sus fotos');
    await expect(async () => {
      await scrollUp();
      await expect(first).toBeInViewport({ timeout: 50 });
    }).toPass({ intervals: [50], timeout: 30_000 });
    await settle(page);
    const before = loads();

    // The older messages are still there after a reload.
    await goBack(page);
    await rows(page).filter({ hasText: 'Luis Carrasco' }).click();
    await expect(async () => {
      await scrollUp();
      await expect(first).toBeInViewport({ timeout: 50 });
    }).toPass({ intervals: [50], timeout: 30_000 });
    await settle(page);
    expect(loads()).toBe(before);
  });

  test('hears what others write while she is in a conversation, and nothing else', async ({ page, demo }) => {
    const messages = demo.db.model('mail.message');
    for (let number = 1; number <= 30; number++) {
      messages.create({ body: `<p>Número ${number}</p>`, author_id: 12, channel_ids: [1] });
    }
    await openChat(page, 'Luis Carrasco');
    await expect(field(page)).toBeFocused();
    const said = await listen(page);
    await expect(async () => {
      await chat(page)
        .locator('app-message-list')
        .evaluate((list) => (list.scrollTop = -list.scrollHeight));
      await expect(bubbles(page)).toHaveCount(35, { timeout: 50 });
    }).toPass({ intervals: [50], timeout: 30_000 });

    const late = demo.faults.next({ method: 'message_post' }, { hold: true });
    await write(page, 'Hola');
    messages.create({ body: '<p>Mire:</p>', author_id: 12, channel_ids: [1] });
    messages.create({ author_id: 12, channel_ids: [1], attachment_ids: [{ id: 1, name: 'Guía.pdf' }] });
    demo.events.notify('mail.channel', 1);
    await expect(bubbles(page).filter({ hasText: 'Guía.pdf' })).toBeVisible();
    await expect(bubbles(page).last()).toHaveText('Hola');
    await arrive(page, late, 'message_post');
    // Luis is offline, so the demo server replies for him.
    await expect(bubbles(page)).toHaveCount(39);
    const reply = await bubbles(page).last().textContent();
    expect(await said()).toEqual(['Luis Carrasco: Mire: Luis Carrasco: Guía.pdf', `Luis Carrasco: ${reply}`]);
  });

  test('can read all unread messages, and those before many logged changes', async ({ page, demo }) => {
    const messages = demo.db.model('mail.message');
    const [luis, lucia] = [1, 2];
    for (let number = 1; number <= 45; number++) {
      const body = `<p>Número ${number}</p>`;
      messages.create({ body, author_id: 12, channel_ids: [luis], unread_partner_ids: [ana] });
    }
    for (let number = 1; number <= 20; number++) messages.create({ author_id: 13, channel_ids: [lucia] });
    await openChat(page, 'Luis Carrasco');
    await expect(bubbles(page).last()).toHaveText('Número 45');
    await expect(async () => {
      await chat(page)
        .locator('app-message-list')
        .evaluate((list) => (list.scrollTop = -list.scrollHeight));
      await expect(chat(page).getByText('Número 1', { exact: true })).toBeVisible({ timeout: 50 });
    }).toPass({ intervals: [50], timeout: 30_000 });
    await goBack(page);
    await rows(page).filter({ hasText: 'Lucía' }).click();
    await expect(bubbles(page).last()).toContainText('cerca del mar');
  });

  test('finds each row in its place when people and channels arrive, and sees far down that channels load', async ({
    page,
    demo,
  }) => {
    const channels = demo.db.model('mail.channel');
    for (let number = 1; number <= 30; number++) channels.create({ name: `Canal ${number}` });
    const search = { method: 'channel_search_to_join' };
    const found = list(page).locator('app-channel-search ion-item');
    const staysInPlace = async (row: Locator, late: { release(): void }, news: Locator) => {
      await expect(row).toBeVisible();
      await settle(page);
      const place = await row.boundingBox();
      late.release();
      await expect(news).toBeVisible();
      expect(await row.boundingBox()).toEqual(place);
    };
    const people = demo.faults.next(searchingUsers, { hold: true });
    await openMessages(page);
    await staysInPlace(rows(page).first(), people, list(page).locator('.online app-presence-avatar').first());

    await list(page).getByText('Canales').click();
    const late = demo.faults.next(search, { hold: true });
    await list(page).getByRole('button', { name: 'Canales disponibles' }).click();
    await staysInPlace(found.first(), late, found.nth(1));

    demo.faults.next(search, { fail: 'page' });
    await list(page).getByPlaceholder('Buscar').fill('canal');
    const again = demo.faults.next(search, { hold: true });
    await list(page).getByRole('button', { name: 'Recargar' }).click();
    await expect(found.first()).not.toBeInViewport();
    await expect(list(page).getByLabel('Cargando')).toBeInViewport();
    again.release();
    await expect(list(page).getByLabel('Cargando')).toHaveCount(0);
  });

  test('types on while people load, and sees that a failed list loads again', async ({ page, demo }) => {
    const contacts = page.locator('app-messenger-add');
    const people = contacts.locator('ion-item');
    const name = contacts.getByPlaceholder('Buscar');
    await openMessages(page);
    await expect(list(page).locator('.online app-presence-avatar').first()).toBeVisible();
    demo.faults.next(searchingUsers, { fail: 'page' });
    const again = demo.faults.next(searchingUsers, { hold: true });
    await list(page).getByRole('button', { name: 'Contactos' }).click();
    await contacts.getByRole('button', { name: 'Recargar' }).click();
    await expect(contacts.getByText('Cargando')).toBeVisible();
    again.release();
    await expect(people).toHaveCount(15);

    await name.fill('tomás');
    await expect(people).toHaveText([/Tomás Quiroga/]);
    const asked = () => demo.asked(searchingUsers).length;
    const before = asked();
    const late = demo.faults.next(searchingUsers, { hold: true });
    await name.fill('');
    await expect.poll(asked).toBeGreaterThan(before);
    await settle(page);
    await page.keyboard.type('lucía');
    await expect(name).toHaveValue('lucía');
    late.release();
    await expect(people).toHaveText([/Lucía/]);
  });

  test('creates a channel, invites a member and leaves it; finds a user to write to', async ({ page, demo }) => {
    await openMessages(page);
    await list(page).getByText('Canales').click();
    await list(page).getByRole('button', { name: 'Canales disponibles' }).click();
    // Phone keyboards add a space after a word.
    await list(page).getByPlaceholder('Buscar').fill('viaje ');
    await expect(list(page).locator('app-channel-search ion-item')).toHaveText([/Nuevo Canal/, /Recetas de viaje/]);
    // A channel that is joined after the user has gone to another page does not open.
    const joining = demo.faults.next({ method: 'channel_join_and_get_info' }, { hold: true });
    await list(page).getByText('Recetas de viaje').click();
    await page.getByRole('tab', { name: 'Inicio' }).click();
    await expect(page).toHaveURL('/app/home');
    await arrive(page, joining, 'channel_join_and_get_info');
    await expect(page).toHaveURL('/app/home');
    await page.getByRole('tab', { name: 'Mensajes' }).click();
    await expect(rows(page).filter({ hasText: 'Recetas de viaje' })).toBeVisible();
    await list(page).getByRole('button', { name: 'Canales disponibles' }).click();
    await list(page).getByText('Nuevo Canal').click();
    await page.getByLabel('Nombre').fill('Montañas');
    await page.getByRole('button', { name: 'Crear' }).click();
    await expect(chat(page).locator('ion-title')).toHaveText('Montañas');

    const members = page.locator('app-channel-add-members');
    await chat(page).getByRole('button', { name: 'Miembros' }).click();
    await members.getByText('Agregar Miembros').click();
    await page.getByRole('option', { name: 'Luis Carrasco' }).click();
    await page.getByRole('button', { name: 'OK' }).click();
    const reload = demo.faults.next(fetching, { times: Infinity, hold: true });
    await members.getByRole('button', { name: 'CONFIRMAR' }).click();
    await expect(members).toHaveCount(0);
    await chat(page).getByRole('button', { name: 'Miembros' }).click();
    await expect(members).toBeVisible();
    await arrive(page, reload, fetching.method);
    const channels = demo.db.model('mail.channel');
    const [channel] = channels.search([['name', '=', 'Montañas']]);
    const partners = () => channels.read([channel], ['channel_partner_ids'])[0]['channel_partner_ids'];
    await expect(members.locator('ion-item-sliding')).toHaveText([/Ana Robles/, /Luis Carrasco/]);
    // A member who joins meanwhile is not removed.
    channels.write([channel], { channel_partner_ids: [[4, 13]] });
    const messages = demo.db.model('mail.message');
    messages.create({ author_id: 12, channel_ids: [channel] });
    demo.faults.next({ model: 'mail.channel', method: 'write' }, { fail: new OdooFault('Canal cerrado.') });
    await members.locator('ion-item-option').nth(1).dispatchEvent('click');
    await closeAlert(page, 'Canal cerrado.');
    await members.locator('ion-item-option').nth(1).dispatchEvent('click');
    await expect(members.locator('ion-item-sliding')).toHaveText([/Ana Robles/, /Lucía Ferrer/]);
    expect(partners()).toEqual([ana, 13]);
    // What the others have read stays read.
    const unread = [
      ['channel_ids', '=', channel],
      ['unread_partner_ids', '!=', false],
    ];
    expect(messages.count(unread)).toBe(0);
    await members.getByRole('button', { name: 'CANCELAR' }).click();
    await expect(members).toHaveCount(0);
    for (const author of [12, 12, ana, 13]) postMessage(demo.db, demo.events, channel, author, '<p>Hola</p>');
    await expect(chat(page).getByRole('log')).toHaveText(
      /^\s*Hoy\s*Luis Carrasco\s*Hola[^A-Z]*Hola[^A-Z]*Ana Robles\s*Hola[^A-Z]*Lucía Ferrer\s*Hola[^A-Z]*$/,
    );

    await chat(page).getByRole('button', { name: 'Volver' }).click();
    const row = rows(page).filter({ hasText: 'Montañas' });
    for (const answer of ['CANCELAR', 'OK']) {
      expect(partners()).toEqual([ana, 13]);
      await row.locator('ion-item-option').dispatchEvent('click');
      await page
        .locator('ion-alert', { hasText: '¿Abandonar este grupo privado?' })
        .getByRole('button', { name: answer })
        .click();
      await expect(page.locator('ion-alert')).toHaveCount(0);
    }
    await expect(row).toHaveCount(0);
    expect(partners()).toEqual([13]);

    await list(page).locator('ion-segment-button', { hasText: 'Mensajes' }).click();
    const avatars = list(page).locator('.online app-presence-avatar');
    await expect(avatars.first().locator('i')).toHaveClass('online');
    await expect(avatars.last().locator('i')).toHaveClass('away');
    await expect(avatars.first().locator('img')).toHaveAttribute('src', /image_medium/);
    await list(page).getByRole('button', { name: 'Contactos' }).click();
    const people = page.locator('app-messenger-add ion-item');
    await expect(people).toHaveCount(15);
    await expect(people.first().locator('img')).toHaveAttribute('src', /^data:image.*base64/);
    await scrollToEnd(page.locator('app-messenger-add'));
    await expect(people).toHaveCount(30);
    demo.faults.next(searchingUsers, { fail: 'page' });
    await page.locator('app-messenger-add').getByPlaceholder('Buscar').fill('quiroga tomás ');
    await page.locator('app-messenger-add').getByRole('button', { name: 'Recargar' }).click();
    await expect(people).toHaveText([/Tomás Quiroga/]);
    // A conversation that loads after the user has gone back does not open.
    const late = demo.faults.next({ method: 'channel_get_and_minimize' }, { hold: true });
    await people.click();
    await goBack(page);
    await expect(page).toHaveURL('/app/chat/communication-messenger');
    await arrive(page, late, 'channel_get_and_minimize');
    await expect(page).toHaveURL('/app/chat/communication-messenger');
    await list(page).getByRole('button', { name: 'Contactos' }).click();
    await page.locator('app-messenger-add').getByPlaceholder('Buscar').fill('ana');
    await expect(people.first()).toContainText(/ana/i);
    await expect(people.filter({ hasText: 'Ana Robles' })).toHaveCount(0);
    // The person who was tapped last is the right one, although the other conversation is loaded first.
    const [first, last] = [0, 1].map(() => demo.faults.next({ method: 'channel_get_and_minimize' }, { hold: true }));
    await people.first().click();
    // The next page of people may load meanwhile, so that the last one would be somebody else.
    const name = await people.nth(1).locator('h3').innerText();
    await people.nth(1).click();
    await arrive(page, first, 'channel_get_and_minimize');
    last.release();
    await expect(chat(page).locator('ion-title')).toHaveText(name);
    await chat(page).getByRole('button', { name: 'Volver' }).click();
    await expect(page).toHaveURL('/app/chat/communication-messenger');
  });
});

import { Page } from '@playwright/test';
import type { Services } from './bench/main';
import { expect, test } from './walk';

declare const services: Services;
declare const keepCookie: (url: string, name: string, value: string) => Promise<void>;
declare const dropCookie: (name: string) => Promise<void>;

test.use({ app: 'dist/bench' });

test.beforeEach(async ({ page }) => {
  await page.goto('/');
  await page.waitForFunction(() => 'services' in globalThis);
});

const logIn = (page: Page, login: string, password: string) =>
  page.evaluate(
    ([login, password]) => services.users.login(services.localConfig.getServer(), login, password, '1.0.0'),
    [login, password],
  );

test('private calls need a login, and a wrong password is refused', async ({ page, demo }) => {
  const guest = page.evaluate(() => services.odoo.call('res.users', 'read', [[1], ['name']]));
  await expect(guest).rejects.toThrow();

  const { uid } = await logIn(page, 'cliente', 'cliente');
  await page.evaluate((uid) => services.odoo.objectupdate('res.users', uid, { lang: 'en_US' }), uid as number);
  expect(demo.db.model('res.users').read([uid as number], ['lang'])[0].lang).toBe('en_US');

  const wrong = page.evaluate(() =>
    services.users.login(services.localConfig.getServer(), 'cliente', 'no', '').catch((error) => error.title),
  );
  expect(await wrong).toBe('wrong_login');
});

test('lists are filtered by a domain, in JSON-RPC and in form requests', async ({ page }) => {
  await logIn(page, 'cliente', 'cliente');
  const { rows, reply } = await page.evaluate(async () => ({
    rows: await services.odoo.searchRead<{ name: string }>('res.country', [['name', 'ilike', 'cuba']], ['name'], 5),
    reply: await services.odoo.sendRequestNormal<{ items: { name: string }[]; search_count: number }>('/app/agencies', {
      fields: JSON.stringify({ items: ['id', 'name'], pager: [] }),
      search: JSON.stringify(['|', ['name', 'ilike', 'Vostrel'], ['name', 'ilike', 'Tirelda']]),
      step: '3',
      page: '1',
    }),
  }));
  expect(rows.records.map(({ name }) => name)).toEqual(['Cuba']);
  expect(reply.items.map(({ name }) => name)).toEqual([
    expect.stringContaining('Vostrel'),
    expect.stringContaining('Tirelda'),
  ]);
});

test('a download returns the unchanged file', async ({ page }) => {
  const start = await page.evaluate(async () => {
    const file = await services.odoo.sendRequestGet<Blob>('/web/image/travel.destiny/1/image');
    return { type: file.type, text: (await file.text()).slice(0, 4) };
  });
  expect(start).toEqual({ type: expect.stringContaining('image/svg+xml'), text: '<svg' });
});

test('the long poll reports a new message', async ({ page, demo }) => {
  await logIn(page, 'cliente', 'cliente');
  const heard = page.evaluate(
    () =>
      new Promise((resolve) => {
        services.communication.getChatEvents().subscribe(resolve);
        services.communication.poll();
      }),
  );
  await expect.poll(() => demo.asked('/longpolling/poll')).toHaveLength(1);
  demo.events.notify('mail.channel', 1);
  expect(await heard).toEqual({ event: 'communication:poll_update', channels: [1], seen: [] });
});

/**
 * Plays Android's plugins for requests and cookies after their source, with a server whose cookies scripts can read. The
 * browser's own cookies are those that the phone sends to the server.
 */
async function playAndroid(page: Page): Promise<void> {
  const context = page.context();
  await page.exposeFunction('keepCookie', (url: string, name: string, value: string) =>
    context.addCookies([{ url, name, value }]),
  );
  await page.exposeFunction('dropCookie', (name: string) => context.clearCookies({ name }));
  await page.addInitScript(() => {
    const native = {
      request: async ({ url, data, readTimeout, ...options }: RequestInit & Record<string, string>) => {
        const signal = Number.isInteger(readTimeout) ? AbortSignal.timeout(Number(readTimeout)) : null;
        const body = options.method === 'GET' ? undefined : JSON.stringify(data);
        const response = await fetch(url, { ...options, body, credentials: 'same-origin', signal });
        const text = await response.text();
        // Android copies the server's cookies to the app's own address.
        const session = /"session_id":"([^"]*)/.exec(text)?.[1];
        if (session) document.cookie = `copy=${session}`;
        return { status: response.status, headers: {}, data: text };
      },
      getCookies: async () => ({ session_id: /copy=([^;]*)/.exec(document.cookie)?.[1] }),
      setCookie: ({ url, key, value }: Record<string, string>) => keepCookie(url, key, value),
      deleteCookie: async ({ url, key }: Record<string, string>) =>
        url ? dropCookie(key) : void (document.cookie = 'copy=; max-age=0'),
    };
    const methods = Object.keys(native).map((name) => ({ name, rtype: 'promise' }));
    Object.assign(globalThis, {
      CapacitorCustomPlatform: { name: 'android' },
      Capacitor: {
        PluginHeaders: ['CapacitorCookies', 'CapacitorHttp'].map((name) => ({ name, methods })),
        nativePromise: (_plugin: string, method: keyof typeof native, options: never) => native[method](options),
      },
    });
  });
  await page.reload();
  await page.waitForFunction(() => 'services' in globalThis);
}

test('on Android, the next start no longer uses the session of a user who has logged out', async ({ page }) => {
  await playAndroid(page);
  const nextSession = async () => {
    await page.reload();
    await page.waitForFunction(() => 'services' in globalThis);
    const request = page.waitForRequest(/get_session_info/);
    await page.evaluate(() => services.odoo.sendRequest('/web/session/get_session_info', {}).catch(() => undefined));
    return (await request).headers()['x-openerp-session-id'];
  };
  await logIn(page, 'cliente', 'cliente');
  await page.evaluate(() => services.localConfig.setPass('cliente'));
  expect(await nextSession()).toMatch(/./);
  await page.evaluate(() => services.users.logout(services.odoo));
  expect(await nextSession()).toBe('');
});

test('on a phone, guests keep their currency, and read offers in the language of the app', async ({ page, demo }) => {
  demo.sessions.inCookie = true;
  await playAndroid(page);
  await page.evaluate(() => services.localConfig.setLang('en'));
  await page.reload();
  await page.waitForFunction(() => 'services' in globalThis);
  const shown = page.evaluate(async () => {
    await services.odoo.sendRequestGetChangeWebsiteCurrency('/app/shop/change_pricelist/3');
    // The server refuses this to guests as if their session had ended.
    await services.odoo.call('travel.destiny', 'set_app_viewed', [[1]]).catch(() => undefined);
    const { current } = await services.odoo.sendRequest<{ current: object }>('/app/shop/available_pricelist', {});
    const places = await services.odoo.sendRequestGetNormal('/lodging/select2_places_hotels?name=');
    return { current, places };
  });
  const groups = ['', 'Zones', 'Destinations', 'Places', 'Lodging'].map((text) => ({ text }));
  expect(await shown).toMatchObject({ current: { id: 3 }, places: groups });
});

test('a phone ends a request soon after the app has given it up', async ({ page, demo }) => {
  await playAndroid(page);
  const route = '/web/app/oauth/providers';
  demo.faults.next(route, { hold: true });
  const ended = page.waitForEvent('requestfailed');
  const answer = page.evaluate((route) => services.odoo.sendRequest(route, {}, 300), route);
  await expect(answer).rejects.toThrow('did not answer in time');
  await ended;
});

import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { ask as askServer } from './ask';
import { OdooFault } from './server/types';
import { startDemo } from './start-demo';

let app: string;
let demo: Awaited<ReturnType<typeof startDemo>>;

beforeEach(async () => {
  app = mkdtempSync(join(tmpdir(), 'app-'));
  writeFileSync(join(app, 'index.html'), 'the app');
  writeFileSync(join(app, 'main.js'), 'code');
  demo = await startDemo({ port: 0, app });
});

afterEach(async () => {
  await demo.close();
  rmSync(app, { recursive: true });
});

const ask = (route: string, params: unknown, session?: string) => askServer(demo.address, route, params, session);

const signIn = async (login: string, password = login) =>
  (await ask('/web/session/app/authenticate', { login, password })).result;

const call = async (session: string, model: string, method: string, args: unknown[] = [], kwargs = {}) =>
  ask('/web/dataset/call_kw', { model, method, args, kwargs }, session);

test('guests, customers and staff can only call what they have rights to', async () => {
  const sessions: Record<string, string> = { guest: '', stranger: 'gone' };
  for (const login of ['cliente', 'gerente']) sessions[login] = (await signIn(login)).session_id;
  const expired = 'Odoo Session Expired';
  const refused = 'Odoo Server Error';
  const cases: [who: string, model: string, method: string, args: unknown[], error: string | undefined][] = [
    ['guest', 'travel.zone', 'name_search', [], undefined],
    ['guest', 'travel.zone', 'write', [[1], { name: 'x' }], expired],
    ['guest', 'res.partner', 'read', [[9]], expired],
    ['stranger', 'res.users', 'read', [[6]], expired],
    ['cliente', 'res.partner', 'read', [[9], ['name']], undefined],
    ['cliente', 'travel.zone', 'write', [[1], { name: 'x' }], refused],
    ['cliente', 'res.users', 'write', [[7], { lang: 'en_US' }], refused],
    ['cliente', 'mail.mail', 'search_read', [], refused],
    ['gerente', 'mail.mail', 'search_read', [], refused],
    ['gerente', 'travel.zone', 'write', [[1], { name: 'x' }], undefined],
  ];
  for (const [who, model, method, args, error] of cases) {
    const reply = await call(sessions[who], model, method, args);
    expect([who, model, method, reply.error?.message]).toEqual([who, model, method, error]);
  }

  const promoted = await call(sessions['cliente'], 'res.users', 'write', [[6], { lang: 'en_US', share: false }]);
  expect(promoted.result).toBe(true);
  expect(demo.db.model('res.users').read([6], ['lang', 'share'])).toEqual([{ id: 6, lang: 'en_US', share: true }]);

  const inPairs = [['channel_ids.channel_type', '=', 'chat']];
  const { result: chats } = await call(sessions['gerente'], 'mail.message', 'search_read', [inPairs, ['author_id']]);
  const { result: others } = await call(sessions['cliente'], 'mail.message', 'read', [
    chats.map(({ id }: { id: number }) => id),
  ]);
  expect([chats.length > 0, others]).toEqual([true, []]);
});

test('texts come in the language of the context, of the website or of the user', async () => {
  const { session_id } = await signIn('gerente');
  const stage = async (lang?: string) =>
    (await call(session_id, 'crm.stage', 'read', [[1], ['name']], { context: { lang } })).result[0].name;
  const country = async (session?: string) => {
    const body = JSON.stringify({ fields: { items: ['country_id'] }, search: [['country_id', '=', 68]] });
    const headers = { 'Content-Type': 'application/json', 'X-Openerp-Session-Id': session ?? '' };
    const reply = await fetch(`${demo.address}/app/place`, { method: 'POST', headers, body });
    return (await reply.json()).items[0].country_id[1];
  };
  expect([await stage(), await stage('en_US'), await country(), await country(session_id)]).toEqual([
    ...['Nueva', 'New', 'España', 'España'],
  ]);
  demo.db.model('res.users').write([7], { lang: 'en_US' });
  expect([await stage(), await stage('es_ES'), await country(), await country(session_id)]).toEqual([
    ...['New', 'Nueva', 'España', 'Spain'],
  ]);
  await fetch(`${demo.address}/website/lang/en_US?r=%2F`);
  expect(await country()).toBe('Spain');
});

test('only the current password or a social sign-in opens an account', async () => {
  const account = { login: 'eva@correo.example', name: 'Eva', password: 'uno', accepted_legal_terms: 'on' };
  const signUp = (confirm_password: string) => ask('/web/app/signup', { ...account, confirm_password });
  expect((await signUp('dos')).result).toEqual(expect.any(String));
  await fetch(`${demo.address}/website/lang/en_US?r=%2F`);
  expect((await signUp('uno')).result).toBe(1);
  expect((await signUp('uno')).result).toEqual(expect.any(String));
  expect(await signIn(account.login, 'otra')).toEqual({ uid: false });

  const { uid, session_id, user_context } = await signIn(account.login, 'uno');
  expect(user_context).toMatchObject({ lang: 'en_US' });
  const everything = await call(session_id, 'res.users', 'read', [[uid]]);
  expect(everything.result[0]).toMatchObject({ display_name: 'Eva', login: account.login });
  expect(JSON.stringify(everything)).not.toContain('uno');

  expect((await ask('/web/app/reset_password', { login: account.login })).result).toBe(1);
  const [mail] = demo.db.model('mail.mail').searchRead([['email_to', '=', account.login]]);
  const reset = { token: String(mail['body']).split('token=')[1], password: 'tres', confirm_password: 'tres' };
  expect((await ask('/web/app/reset_password', reset)).result).toBe(1);
  expect((await ask('/web/app/reset_password', reset)).result).toEqual(expect.any(String));
  expect([await signIn(account.login, 'uno'), (await signIn(account.login, 'tres')).uid]).toEqual([
    { uid: false },
    uid,
  ]);

  // Ana's login name is "cliente".
  expect((await ask('/web/app/reset_password', { login: 'ana.robles@correo.example' })).result).toBe(1);

  const { login, access_token } = (await ask('/web/app/oauth/signin', { state: 'google', access_token: 'x' })).result;
  expect((await signIn(login, access_token)).username).toBe(login);
  expect((await ask('/web/app/oauth/signin', { state: 'google' })).result).toEqual({ error: expect.any(String) });
});

test('planned faults delay, replace or fail the next responses', async () => {
  const ping = () => ask('/website_search/public/call_kw', { model: 'travel.zone', method: 'search_count', args: [] });
  const match = { model: 'travel.zone' };
  demo.faults.next({ model: 'travel.zone', method: 'read' }, { fail: 'page' });
  demo.faults.next(match, { fail: new OdooFault('No publicado', 'access_error') });
  demo.faults.next(/public/, { fail: 'page' });
  demo.faults.next('/website_search/public/call_kw/', { fail: 'connection' });
  demo.faults.next(match, { answer: 42, times: 2 });

  expect((await ping()).error.data).toMatchObject({ message: 'No publicado\nNone', exception_type: 'access_error' });
  expect(await ping()).toBe(500);
  await expect(ping()).rejects.toThrow();
  expect([(await ping()).result, (await ping()).result, (await ping()).result]).toEqual([42, 42, 7]);

  const { release } = demo.faults.next(match, { hold: true, times: Infinity });
  const answers: string[] = [];
  const held = ping().then(() => answers.push('held'));
  await expect.poll(() => demo.requests.length).toBe(7);
  await ask('/web/app/oauth/providers', {}).then(() => answers.push('free'));
  release();
  await held;
  await ping();
  expect(answers).toEqual(['free', 'held']);
});

test('somebody who writes to themselves gets a conversation without other members', async () => {
  const { session_id } = await signIn('cliente');
  const params = { model: 'mail.channel', method: 'channel_get_and_minimize', args: [[9]] };
  const { result } = await ask('/web/dataset/call_kw', params, session_id);
  expect(result).toMatchObject({ name: 'Ana Robles', direct_partner: [] });
});

test('a long poll returns only notifications after the last one, and only those for the user', async () => {
  const { session_id } = await signIn('cliente');
  const poll = async (last: number) => (await ask('/longpolling/poll', { channels: [], last }, session_id)).result;
  const open = () => demo.requests.filter(({ route }) => route === '/longpolling/poll').length;

  const first = poll(0);
  await expect.poll(open).toBe(1);
  demo.events.notify('res.partner', 10);
  demo.events.notify('mail.channel', 1);
  const news = await first;
  expect(news).toEqual([{ id: expect.any(Number), channel: ['demo', 'mail.channel', 1] }]);
  const [{ id }] = news as { id: number }[];
  demo.events.notify('res.partner', 9);
  expect(await poll(id)).toEqual([{ id: id + 1, channel: ['demo', 'res.partner', 9] }]);

  const last = expect(poll(id + 1)).rejects.toThrow();
  await expect.poll(open).toBe(3);
  await demo.close();
  await last;
});

test.each([
  ['/', 200, 'the app'],
  ['/app/home', 200, 'the app'],
  ['/app/sales/orders;of=res.partner,951', 200, 'the app'],
  ['/main.js', 200, 'code'],
  ['/old.js', 404, 'Not Found'],
  ['/app/shop/nothing', 404, 'Not Found'],
  ['/web/image/travel.destiny/1/image', 200, '<svg'],
  ['/web/image/travel.destiny/999/image', 404, 'Not Found'],
  ['/website/share/shop/product/hotel-las-caracolas-2', 200, '<h1>Hotel Las Caracolas</h1>'],
  ['/website/share/shop/product/gone-999', 404, 'Not Found'],
])('GET %s returns %i', async (path, status, text) => {
  const reply = await fetch(demo.address + path);
  expect([reply.status, await reply.text()]).toEqual([status, expect.stringContaining(text)]);
});

test('a shared page shows what its owner wrote as text', async () => {
  demo.db.model('res.partner').write([9], { name: '<script>a</script>', comment: '<img onerror="b">' });
  const page = await (await fetch(`${demo.address}/website/share/partners/ana-robles-9`)).text();
  expect(page).toContain('&#60;script&#62;');
  expect(page).not.toMatch(/<script|<img onerror/);
});

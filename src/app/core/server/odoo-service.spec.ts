/*
 * Runs the service together with the real client beneath it and replaces only the device's HTTP
 * layer, so the checks cover the path from a public method to the request and back to the value or
 * error. A test sets the reply in http.answer, makes a call, and then looks at the result, at the
 * recorded requests in http.sent or at the stored cookie in http.session. The reply stays in force
 * until it is replaced, so its assignment has to come before the call it is meant for. Services,
 * local storage and fake are new for each test.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { environment } from '../../../environments/environment';
import { LocalDataCleaner } from '../database/local-data-cleaner';
import { DeviceHttp, DeviceRequest, DeviceResponse } from '../device/http';
import { FakeServer } from './fake-server';
import { OdooService } from './odoo-service';
import { unreadable } from './server-error';

/** Responds to every request with `answer`. */
class FakeHttp extends FakeServer {
  /**
   * Copies, in the order of sending, so that a later change to a request object can't alter what a
   * test compares.
   */
  readonly sent: DeviceRequest[] = [];
  /**
   * Laid over a successful default reply: with only a status of 500 set, the data is still a true
   * result.
   */
  answer: Partial<DeviceResponse> = {};

  /**
   * Replaces the inherited method completely, so the inherited answers and requests play no part
   * here. The session field changes only when the client writes or deletes the cookie, which lets
   * tests check that separately from the header.
   */
  override async send(request: DeviceRequest): Promise<DeviceResponse> {
    this.sent.push(structuredClone(request));
    return { status: 200, headers: {}, data: { result: true }, ...this.answer };
  }
}

describe('OdooService', () => {
  const server = location.origin;
  let http: FakeHttp;
  let odoo: OdooService;

  // Storage must be empty before the service is injected, because service and client read the
  // server address and the user context while they are constructed.
  beforeEach(() => {
    localStorage.clear();
    http = new FakeHttp();
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: DeviceHttp, useValue: http }],
    });
    odoo = TestBed.inject(OdooService);
  });

  // The environment is one object shared by the tests, so a flag left on would make later logouts
  // clear tables.
  afterEach(() => {
    vi.restoreAllMocks();
    environment.wipeLocalDataOnLogout = false;
  });

  // The given values override the defaults: a uid of false turns the reply into a refusal. The
  // login reply remains set afterwards and also answers the requests that follow, until a test
  // assigns another.
  const logIn = (answer: object) => {
    http.answer = {
      data: { result: { uid: 7, session_id: 'mine', user_context: { lang: 'es_ES', uid: 7 }, ...answer } },
    };
    return odoo.login('ana', 'secret', '1.0.0');
  };

  // The limit is 60,000 ms plus a tenth of a millisecond for each character of the JSON body. The
  // small envelope has 46 characters and ends after 60,004.6 ms; the large one has 600,045 and
  // ends after 120,004.5 ms. The checks at 59, 61 and 121 seconds lie around these two points.
  it('rejects a request after a minute without a response, a large one later', async () => {
    vi.useFakeTimers();
    // A promise that never settles leaves the timer as the only way for a request to end.
    vi.spyOn(http, 'send').mockReturnValue(new Promise(() => undefined));
    const ended: string[] = [];
    const send = (name: string, body: string) => odoo.sendRequest('/rpc', body).catch(() => ended.push(name));
    void send('small', 'a');
    void send('large', 'a'.repeat(600_000));
    await vi.advanceTimersByTimeAsync(59_000);
    expect(ended).toEqual([]);
    await vi.advanceTimersByTimeAsync(2_000);
    expect(ended).toEqual(['small']);
    await vi.advanceTimersByTimeAsync(60_000);
    expect(ended).toEqual(['small', 'large']);
  });

  it('sends JSON-RPC, form and page requests with the headers and bodies that the server expects', async () => {
    await odoo.sendRequest('/rpc', { a: 1 });
    await odoo.sendRequestNormal('/form', { search: '[]' });
    await odoo.sendRequestGetChangeWebsiteLang('/website/lang/', 'en_US');
    const session = { 'X-Openerp-Session-Id': '' };
    // The limit grows with the length of the body, so only its type is compared.
    const timeout = expect.any(Number);
    // toEqual ignores properties that are undefined, which is why neither bytes nor the body of
    // the GET request is listed.
    expect(http.sent).toEqual([
      {
        method: 'POST',
        timeout,
        url: `${server}/rpc`,
        headers: { ...session, 'Content-Type': 'application/json' },
        body: { jsonrpc: '2.0', method: 'call', params: { a: 1 } },
      },
      {
        method: 'POST',
        timeout,
        url: `${server}/form`,
        headers: { ...session, 'Content-Type': 'application/x-www-form-urlencoded', Accept: 'application/json' },
        body: { search: '[]' },
      },
      {
        method: 'GET',
        timeout,
        url: `${server}/website/lang/en_US?r=%2F`,
        headers: { ...session, 'Content-Type': '*/*', Accept: expect.stringContaining('text/html') },
      },
    ]);
  });

  it("sends the user's context with every model call, and asAdmin only where asked for", async () => {
    await logIn({});
    // One reply has to suit both kinds of call: the searches reject a reply without a list, but
    // take false for an empty one.
    http.answer = { data: { result: { length: 0, records: false } } };
    // The language conflicts with the user's on purpose. The user's context is spread last, so
    // es_ES wins, while perm_action has no counterpart and is kept.
    const kwargs = { context: { lang: 'fr_FR', perm_action: 'chat' } };
    await odoo.call('res.users', 'read', [[7]], kwargs, true);
    await odoo.call('res.users', 'read', [[7]], kwargs);
    await odoo.searchRead('res.users', [], ['name'], 1, true);
    await odoo.searchRead4List('res.users', [], ['name'], undefined, 'name desc', 0, 15);
    await odoo.getXmlId('sales.team');

    const user = { lang: 'es_ES', uid: 7 };
    // The first request is the login, which carries no context.
    const sent = http.sent.slice(1).map(({ body }) => (body as { params: { kwargs?: object } }).params);
    expect(sent).toMatchObject([
      { kwargs: { context: { ...user, perm_action: 'chat', asAdmin: true } } },
      { kwargs: { context: { ...user, perm_action: 'chat' } } },
      { context: { ...user, asAdmin: true } },
      { context: user, sort: 'name desc', offset: 0, limit: 15 },
      { kwargs: {} },
    ]);
    // toMatchObject tolerates additional properties, so it can't show that asAdmin is absent
    // elsewhere. Two occurrences in total match the two calls that asked for it.
    expect(JSON.stringify(sent).match(/asAdmin/g)).toHaveLength(2);
    // getXmlId builds its own call and bypasses the code that adds the context. An exact
    // comparison is needed, since an empty object above matches any kwargs.
    expect(sent[4].kwargs).toEqual({});
  });

  // The type matters: a download of type text/html counts as a login page and leads to a session
  // check instead of being returned at once.
  const pdf = new Blob(['%PDF'], { type: 'application/pdf' });
  it.each([
    ['a false result', { data: { result: false } }, false],
    ['a result in a text', { data: '{"result":{"id":1}}' }, { id: 1 }],
    ['a bare number in a text', { data: '1' }, 1],
    ['a decoded reply without envelope', { data: { items: [] } }, { items: [] }],
    ['a reply whose error is false', { data: { items: [], error: false } }, { items: [], error: false }],
    ['a file', { data: pdf }, pdf],
    ['a null result', { data: { jsonrpc: '2.0', result: null } }, false],
    ['a reply without a result', { data: { jsonrpc: '2.0', id: null } }, false],
    ['a null in a text', { data: 'null' }, false],
  ])('extracts the value of %s', async (_, answer, value) => {
    http.answer = answer;
    expect(await odoo.sendRequestGet('/any')).toEqual(value);
  });

  const list = () => odoo.callList('res.country', 'name_search', []);
  const records = () => odoo.read('res.partner', [7], ['name', { tag_ids: ['name'] }]);
  const search = () => odoo.searchRead('res.partner', [], [{ tag_ids: ['name'] }], 5);
  // The last column is the expected value; undefined stands for a rejection. False becomes an
  // empty list only for a field requested as a relation, so the name stays false.
  it.each([
    ['an empty list', list, false, []],
    [
      'a relation without records',
      records,
      [{ id: 7, name: false, tag_ids: false }],
      [{ id: 7, name: false, tag_ids: [] }],
    ],
    ['a search without records', search, { length: 0, records: false }, { length: 0, records: [] }],
    ['an object as a list', list, {}, undefined],
    ['a record without an id', records, [{ name: 'Ana' }], undefined],
    ['a record as a relation', search, { length: 1, records: [{ id: 7, tag_ids: { id: 1 } }] }, undefined],
    ['a search without a list', search, {}, undefined],
  ])('reads %s, or rejects when it is malformed', async (_, ask, result, read) => {
    http.answer = { data: { result } };
    // An empty list is truthy, so it takes the first branch. Checking for a title tells a
    // deliberate server error from an accidental TypeError.
    if (read) expect(await ask()).toEqual(read);
    else await expect(ask()).rejects.toHaveProperty('title');
  });

  const odooError = { code: 200, message: 'Odoo Server Error' };
  // Columns are the error in the reply, then title and message. In the fault code only the first
  // separator splits: "Warning" becomes the title, and the later " -- x" stays in the message.
  it.each([
    [{ ...odooError, data: { name: 'werkzeug.exceptions.NotFound' } }, 'page_not_found', 'HTTP Error'],
    [{ code: 100, message: 'Odoo Session Expired' }, 'session_expired', ''],
    [
      { code: 300, message: 'OpenERP WebClient Error', data: { debug: 'x SessionExpiredException' } },
      'session_expired',
      '',
    ],
    [
      { ...odooError, data: { message: 'FATAL:  database "x" does not exist' } },
      'database_not_found',
      'FATAL:  database "x" does not exist',
    ],
    [{ ...odooError, data: { name: 'openerp.exceptions.AccessError', message: 'No' } }, 'AccessError', 'No'],
    [{ ...odooError, data: { fault_code: 'Warning -- One\nTwo -- x' } }, 'Warning', 'One<br />Two -- x'],
    [{ ...odooError, data: { debug: 'One\nTwo' } }, 'Odoo Server Error', 'One<br />Two'],
    [{ ...odooError }, 'Odoo Server Error', 'Odoo Server Error'],
  ])('rejects with title and message of the server error %o', async (error, title, message) => {
    // The status stays 200, so the error object alone causes the rejection. No renewal is
    // registered, so an expired session reaches the caller without a second attempt.
    http.answer = { data: { error } };
    await expect(odoo.sendRequest('/any', {})).rejects.toMatchObject({ title, message, fullTrace: error });
  });

  it.each(['<h1>Welcome to the hotel</h1>', '', '{"items": [{"id"'])(
    'rejects %j where JSON is expected, and accepts it where a page is expected',
    async (data) => {
      http.answer = { data };
      for (const request of [
        odoo.sendRequest('/any', {}),
        odoo.sendRequestNormal('/any', {}),
        odoo.sendRequestGetNormal('/any'),
      ]) {
        await expect(request).rejects.toEqual(unreadable('JSON'));
      }
      // These two accept a page, so the same data must not make them reject; a rejection would
      // fail the test.
      await odoo.sendRequestGetChangeWebsiteLang('/website/lang/', 'en_US');
      await odoo.sendRequestGetChangeWebsiteCurrency('/app/shop/change_pricelist/1');
    },
  );

  it('rejects when only the HTTP status reports a failure', async () => {
    http.answer = { status: 500, data: '<h1>Sorry</h1>' };
    const statusText = 'Internal Server Error';
    await expect(odoo.sendRequest('/any', {})).rejects.toMatchObject({ title: statusText, message: '', statusText });
    // A readable error takes precedence for the title, and the status text is still passed along.
    http.answer = { status: 500, data: { error: { message: 'Broken' } } };
    await expect(odoo.sendRequest('/any', {})).rejects.toMatchObject({ title: 'Broken', statusText });
  });

  it('reports a wrong login only when the server has refused it, not for HTML or an empty response', async () => {
    await logIn({});
    // HTML fails while the reply is read, and a null result arrives as false. Neither says
    // anything about the password, so the session must survive both.
    for (const data of ['<html></html>', { result: null }]) {
      http.answer = { data };
      await expect(odoo.login('ana', 'secret')).rejects.not.toMatchObject({ title: 'wrong_login' });
    }
    expect(http.session).toBe('mine');
    await expect(logIn({ uid: false })).rejects.toMatchObject({ title: 'wrong_login', fullTrace: { uid: false } });
    expect(http.session).toBe('');
  });

  it('sends the session with every request until it expires, the user signs out or the server changes', async () => {
    const sentSession = async () => {
      // Some replies are errors on purpose; only the header that was sent matters here.
      await odoo.sendRequestNormal('/any', {}).catch(() => {});
      return http.sent.at(-1)!.headers['X-Openerp-Session-Id'];
    };
    await logIn({});
    expect(await sentSession()).toBe('mine');
    await odoo.logout();
    expect(await sentSession()).toBe('');

    await logIn({});
    http.answer = { data: { error: { code: 100, message: 'Odoo Session Expired' } } };
    // The request that learns of the expiry still carries the old session. Its failure empties the
    // session and deletes the cookie, which the next request shows.
    expect(await sentSession()).toBe('mine');
    expect([await sentSession(), http.session]).toEqual(['', '']);

    await logIn({});
    odoo.setOdooServer('https://other.example');
    expect(await sentSession()).toBe('');
  });

  it('remembers the user context for the next start', async () => {
    await logIn({});
    // Discards the services but keeps local storage and the fake, as a restart would. The new
    // client can have the context only from storage.
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({ providers: [provideTranslateService(), { provide: DeviceHttp, useValue: http }] });
    expect(TestBed.inject(OdooService).getContext()).toEqual({ lang: 'es_ES', uid: 7 });
  });

  it('clears the local tables only in builds configured for it, and not when the server has refused', async () => {
    // Both cleaners are stubbed, so the test counts calls without touching tables.
    const all = vi.spyOn(LocalDataCleaner, 'cleanData').mockReturnValue();
    const otherThanUsers = vi.spyOn(LocalDataCleaner, 'cleanDataNoUser').mockReturnValue();
    await odoo.logout();
    expect(await odoo.setCompany(7, 2)).toBe(1);
    expect([all, otherThanUsers].map(({ mock }) => mock.calls.length)).toEqual([0, 0]);

    environment.wipeLocalDataOnLogout = true;
    // The first of the two requests fails, and setCompany returns 0 before it gets to the
    // cleaning.
    http.answer = { status: 500 };
    expect(await odoo.setCompany(7, 2)).toBe(0);
    expect(otherThanUsers).not.toHaveBeenCalled();
    http.answer = {};
    expect(await odoo.setCompany(7, 2)).toBe(1);
    await odoo.logout();
    // The successful change of company accounts for the one partial cleaning, the logout for the
    // full one.
    expect([all, otherThanUsers].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
  });
});

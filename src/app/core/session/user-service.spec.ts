/*
 * Runs the user service with the real server and settings services on top of a fake HTTP layer,
 * and checks what reaches that fake server, what stays stored and which login states are emitted.
 * Each test sets answers by route or by model and method, starts calls, then compares the recorded
 * requests. An answer may be a value, a function or a promise that the test resolves itself, which
 * fixes the order in which competing logins end. The setup before each test empties the storage
 * and creates new services, so tests begin logged out and log in themselves if they need a user.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { lastValueFrom } from 'rxjs';
import { environment } from '../../../environments/environment';
import { LocalDataCleaner } from '../database/local-data-cleaner';
import { localDatabase } from '../database/local-database';
import { LocalUser } from '../database/local-user';
import { LoadingService } from '../dialogs/loading-service';
import { UserText } from '../dialogs/user-text';
import { DeviceHttp } from '../device/http';
import { LangUtils } from '../language/lang-utils';
import { PageNavController } from '../navigation/page-nav-controller';
import { LocalConfigService } from '../settings/local-config-service';
import { OdooService } from '../server/odoo-service';
import { FakeServer } from '../server/fake-server';
import { UserService } from './user-service';

describe('UserService', () => {
  const authenticate = '/web/session/app/authenticate';
  const accepted = {
    uid: 7,
    username: 'ana',
    company_id: 1,
    partner_id: 70,
    session_id: 'mine',
    user_context: { uid: 7, lang: 'en_US' },
  };
  // A copy of the values, since tests change the shared `environment` object itself. `afterEach`
  // writes them back.
  const settings = { ...environment };
  const navigateRoot = vi.fn();
  const hasChanges = vi.fn();
  let server: FakeServer;
  let users: UserService;
  let odoo: OdooService;
  let localConfig: LocalConfigService;
  let states: boolean[];

  beforeEach(async () => {
    // Failed logins and failed parts of a reload are logged with `console.error`, and many tests
    // cause them on purpose.
    vi.spyOn(console, 'error').mockReturnValue();
    navigateRoot.mockReset();
    hasChanges.mockReset();
    localStorage.clear();
    LocalDataCleaner.cleanData();
    server = new FakeServer();
    // The login answer names company 1 but the user's record names company 2, so a test can tell
    // whether the record was loaded after the login.
    server.answers = {
      [authenticate]: accepted,
      'res.users read': [{ id: 7, display_name: 'Ana', image_medium: 'iVBOR', company_id: [2, 'Vostrel'] }],
      'res.company name_search': [[2, 'Vostrel']],
      '/web/dataset/call_kw/res.users/has_groups': { [environment.managementGroup]: true },
    };
    // `hasChanges` also serves as `isEditing`, so one mocked value changes both. After the reset
    // it returns undefined, which counts as a page without input. `mayClose` agrees at once, so
    // `goToLogin` goes through to `navigateRoot`.
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: DeviceHttp, useValue: server },
        {
          provide: PageNavController,
          useValue: { navigateRoot, hasChanges, isEditing: hasChanges, mayClose: async () => true },
        },
      ],
    });
    users = TestBed.inject(UserService);
    odoo = TestBed.inject(OdooService);
    localConfig = TestBed.inject(LocalConfigService);
    states = [];
    // The current state is emitted on subscription, so the list starts as [false], and one login
    // makes it [false, true].
    users.getUserState().subscribe((state) => states.push(state));
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
    Object.assign(environment, settings);
  });

  // `login` stores no password. A test that needs a renewal with the stored password has to call
  // `setPass` itself.
  const logIn = (login = 'ana') => users.login(location.origin, login, 'secret', '1.0.0');
  // A reload of the user reads `res.users` once, so this number equals the number of reloads.
  const reloads = () => server.sentTo('res.users read').length;

  // The columns are the server's answer, the password stored afterwards, the last state and the
  // calls of `navigateRoot`. Only a refusal may delete the password: after a lost connection the
  // user still counts as logged in and can try again.
  it.each([
    ['logs in when the server accepts the stored password', accepted, 'secret', true, []],
    ['opens the login page when the server refuses the stored password', { uid: false }, '', false, [['/login', {}]]],
    ['keeps the stored password when the server is unreachable', undefined, 'secret', false, []],
  ])('at startup, %s', async (_, answer, password, state, opened) => {
    localConfig.setUser('ana');
    localConfig.setPass('secret');
    server.answers[authenticate] = answer;
    await users.initializeUser();
    expect(server.sentTo(authenticate)).toEqual([
      { login: 'ana', password: 'secret', version: environment.appVersion },
    ]);
    expect([localConfig.getPass(), states.at(-1)]).toEqual([password, state]);
    expect(navigateRoot.mock.calls).toEqual(opened);
  });

  it('does not wait for the database of the phone', async () => {
    // The save never ends. `authenticate` keeps its promise in `storing` without awaiting it, so
    // only a later read of the local user would wait.
    vi.spyOn(LocalUser.prototype, 'save').mockReturnValue(new Promise(() => undefined));
    await logIn();
    expect(states.at(-1)).toBe(true);
  });

  it.each([
    ['a new account after the last user has chosen English', false, 1, 'en'],
    ['a new account after a guest has chosen English', true, 1, 'en'],
    ['no account that has existed before', false, 'Already registered', 'es'],
  ])('gives the language of the sign-up form to %s, and not to the next user', async (_, isGuest, reply, lang) => {
    const inSpanish = (uid: number) => ({ ...accepted, uid, user_context: { uid, lang: 'es_ES' } });
    // The login has no answer at first, so Ana's first attempt after the sign-up fails. That
    // attempt must not use up the language she has chosen.
    Object.assign(server.answers, { '/web/app/signup': reply, 'res.users write': true, [authenticate]: undefined });
    localConfig.setLang('en');
    if (isGuest) LangUtils.keepChoice(odoo, localConfig, 'en_US');
    await users.registerPassword('ana', 'Ana', 'secret');
    await expect(logIn('ana')).rejects.toBeDefined();

    // Eva logs in between Ana's sign-up and Ana's first successful login. She must get Spanish
    // from her own account, although a choice is still kept for Ana.
    server.answers[authenticate] = inSpanish(8);
    await logIn('eva');
    expect(localConfig.getLang()).toBe('es');
    server.answers[authenticate] = inSpanish(7);
    await logIn('ana');
    expect(localConfig.getLang()).toBe(lang);
    // The kept choice is written to the server once, for the new account. A text as the sign-up
    // reply keeps no choice, so nothing is written then.
    expect(server.sentTo('res.users write')).toHaveLength(lang === 'en' ? 1 : 0);
  });

  it('sends one request if several listeners ask for the conversations at once, and a new one for a later call', async () => {
    // The request never ends, so a second request proves that sharing stops after the current
    // microtasks and not with the response.
    server.answers['/mail/client_action'] = () => new Promise(() => undefined);
    for (const calls of [2, 1]) {
      for (let call = 0; call < calls; call++) void users.getUserChatInfo();
      // A timer runs after all queued microtasks, so `chatInfo` is empty again before the next
      // round. Two calls and then one call make 2 requests.
      await new Promise((resolve) => setTimeout(resolve));
    }
    expect(server.sentTo('/mail/client_action')).toHaveLength(2);
  });

  it('stays logged out when the user logs out while a login is running', async () => {
    localConfig.setPass('secret');
    // Not awaited, so that the logout overlaps with it. `setUser(0)` clears `runningLogin`, and a
    // login that no longer finds itself there doesn't publish its user id.
    const login = users.initializeUser();
    await users.logout(odoo);
    await login;
    expect([server.session, states.at(-1)]).toEqual(['', false]);
  });

  it('sends nothing in the name of the next user that has waited for the login of the previous one', async () => {
    let answer!: (value: unknown) => void;
    server.answers = { [authenticate]: new Promise((resolve) => (answer = resolve)), '/like': true };
    localConfig.setPass('secret');
    const login = users.initializeUser();
    void odoo.sendRequestNormal('/like', {});
    // The first login must have taken the pending promise before the answer is replaced below.
    // Otherwise it would get Eva's answer.
    await expect.poll(() => server.sentTo(authenticate)).toHaveLength(1);
    await users.logout(odoo);
    server.answers[authenticate] = { ...accepted, uid: 8, session_id: 'hers', user_context: { uid: 8 } };
    await logIn('eva');
    answer(accepted);
    await login;
    // Gives the waiting request a chance to be sent, so that the empty list below means something.
    await new Promise((resolve) => setTimeout(resolve));
    expect([server.session, server.sentTo('/like')]).toEqual(['hers', []]);
  });

  // The late answer is a success, a refusal or a failure. None of them may change the session, the
  // stored login or the open page.
  it.each([accepted, { uid: false }, undefined])(
    'keeps the newest login when an older one gets its response later: %o',
    async (late) => {
      let answer!: (value: unknown) => void;
      server.answers[authenticate] = new Promise((resolve) => (answer = resolve));
      localConfig.setPass('secret');
      const older = users.initializeUser();
      await expect.poll(() => server.sentTo(authenticate)).toHaveLength(1);
      server.answers[authenticate] = {
        ...accepted,
        uid: 8,
        username: 'eva',
        session_id: 'hers',
        user_context: { uid: 8 },
      };
      await logIn('eva');
      answer(late);
      // The result comes from `signedIn` and not from the older login's own answer, so it is true
      // because Eva is logged in.
      expect(await older).toBe(true);
      expect([server.session, odoo.getContext().uid, localConfig.getUser(), localConfig.getPass()]).toEqual([
        'hers',
        8,
        'eva',
        'secret',
      ]);
      expect([states, navigateRoot.mock.calls]).toEqual([[false, true], []]);
    },
  );

  describe('after the session has expired', () => {
    const expired = { error: { code: 100, message: 'Odoo Session Expired' } };
    // Includes the login in `beforeEach`, so 1 means no renewal and 2 means one.
    const logins = () => server.sentTo(authenticate).length;

    beforeEach(async () => {
      await logIn();
      localConfig.setPass('secret');
      // Refuses until a second login request has been sent, as a server does whose session must be
      // renewed.
      server.answers['/save'] = () => (logins() > 1 ? 'saved' : expired);
    });

    it('logs in once for all refused requests, and sends each of them again', async () => {
      const saves = [1, 2, 3].map(() => odoo.sendRequest('/save', {}));
      expect(await Promise.all(saves)).toEqual(['saved', 'saved', 'saved']);
      // Three refused requests and three repeated ones make 6. The states don't change, because
      // `setUser` emits nothing when the same user logs in again.
      expect([logins(), server.sentTo('/save').length, states]).toEqual([2, 6, [false, true]]);
    });

    it('sends a refused request again without a login if another login has succeeded meanwhile', async () => {
      let refuse!: (answer: object) => void;
      server.answers['/save'] = new Promise((resolve) => (refuse = resolve));
      const save = odoo.sendRequest('/save', {});
      server.answers[authenticate] = { ...accepted, session_id: 'new' };
      await logIn();
      // Must be set before the refusal arrives, because the request is repeated right after it.
      server.answers['/save'] = 'saved';
      refuse(expired);
      expect([await save, logins(), server.session]).toEqual(['saved', 2, 'new']);
    });

    it('rejects a request that is refused again after the login', async () => {
      server.answers['/save'] = expired;
      await expect(odoo.sendRequest('/save', {})).rejects.toMatchObject({ title: 'session_expired' });
      // One renewal and one repetition are the limit; without it, a server that keeps refusing
      // would cause an endless loop.
      expect([logins(), server.sentTo('/save').length]).toEqual([2, 2]);
    });

    const ask = 'res.users read';
    const list = '/app/lodging';
    it('takes nobody for signed in whose password is refused while a form is open', async () => {
      // With unsaved input, `loginPassive` passes the refusal on instead of opening the login
      // page, so the caller sees `wrong_login`.
      hasChanges.mockReturnValue(true);
      Object.assign(server.answers, { 'res.users read': expired, [authenticate]: { uid: false } });
      await expect(odoo.checkSession()).rejects.toMatchObject({ title: 'wrong_login' });
    });

    // Used up by `shift`: the first question finds the session expired, the one after the login
    // succeeds.
    const answers = [expired, []];
    // The last column lists the requests of two loads in order. The question comes once if the
    // first check settles the matter, so the second load sends just the list. Without a connection
    // nothing is settled: both loads ask, and neither gets as far as the list.
    it.each([
      ['renews it', { [ask]: () => answers.shift() }, [ask, authenticate, ask, list, list]],
      ['goes on if the server refuses the question', { [ask]: { error: {} } }, [ask, list, list]],
      [
        'goes on if the server refuses the login',
        { [ask]: expired, [authenticate]: { error: {} } },
        [ask, authenticate, list, list],
      ],
      ['stops without a connection', { [ask]: () => Promise.reject(new Error()) }, [ask, ask]],
    ])('asks for the session after an hour, before it loads a list, and %s', async (_, answers, sent) => {
      Object.assign(server.answers, { [list]: [], ...answers });
      // The clock then stands still at 61 minutes later, so no further hour passes between the two
      // loads.
      vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 61 * 60_000);
      // Drops the requests of the login in `beforeEach`, which would otherwise appear in the
      // expected order.
      server.requests.length = 0;
      for (let load = 0; load < 2; load++) await odoo.sendRequestNormal(list, {}).catch(() => undefined);
      const routes = server.requests.map(({ route }) => route);
      expect(routes.filter((route) => [ask, authenticate, list].includes(route))).toEqual(sent);
    });

    it('checks the session of the next user even if the server refused the login during the previous check', async () => {
      Object.assign(server.answers, { [list]: [], [ask]: expired, [authenticate]: { uid: false } });
      const start = Date.now();
      const clock = vi.spyOn(Date, 'now').mockReturnValue(start + 61 * 60_000);
      // Not awaited, because a request that ends at the login page stays pending.
      void odoo.sendRequestNormal(list, {});
      await expect.poll(() => navigateRoot.mock.calls).toEqual([['/login', {}]]);

      Object.assign(server.answers, { [ask]: [], [authenticate]: accepted });
      await logIn();
      // The refusal has deleted the stored password, and `login` doesn't store one.
      localConfig.setPass('new');
      // 61 minutes after the new login, so another check is due. It must not wait for the first
      // one, which never ended.
      clock.mockReturnValue(start + 122 * 60_000);
      expect(await odoo.sendRequestNormal(list, {})).toEqual([]);
    });

    it('does not log in again for a background request', async () => {
      await expect(lastValueFrom(odoo.sendRequestObservable('/save', {}))).rejects.toBeDefined();
      expect(logins()).toBe(1);
    });

    it('opens the login page when the server refuses the stored password, and leaves all requests pending', async () => {
      Object.assign(server.answers, { [authenticate]: { uid: false }, '/save': expired });
      const onSettled = vi.fn();
      const save = () => void odoo.sendRequest('/save', {}).then(onSettled, onSettled);
      const wait = () => new Promise((resolve) => setTimeout(resolve));
      const dialog = document.createElement('ion-modal');
      // The page that opened the dialog sends a request when it closes.
      const dismiss = () => wait().then(save).then(wait);
      // `goToLogin` closes open dialogs before it logs out, so this one sends a fourth request in
      // the middle of the change to the login page.
      document.body.append(Object.assign(dialog, { dismiss }));
      localConfig.setObject('unsent-messages', 'kept for the next login');
      for (let request = 0; request < 3; request++) save();
      await expect.poll(() => navigateRoot.mock.calls).toEqual([['/login', {}]]);
      dialog.remove();
      await wait();
      // The 2 logins are the first one and a single refused renewal shared by the requests. No
      // request settles, not even the dialog's, so no page shows an error over the login page.
      expect([localConfig.getPass(), logins(), onSettled.mock.calls]).toEqual(['', 2, []]);
      expect(localConfig.getObject('unsent-messages')).toBe('kept for the next login');
    });

    it.each([
      ['a form has unsaved input', true, false],
      ['another page is being saved above such a form', false, true],
    ])('sends a refused password only once while %s', async (_, isEditing, isLocked) => {
      Object.assign(server.answers, { [authenticate]: { uid: false }, '/save': expired });
      hasChanges.mockReturnValue(true);
      // Replaces the shared mock for `isEditing` alone, so that a form can have changes without
      // being the page in use.
      Object.assign(TestBed.inject(PageNavController), { isEditing: () => isEditing });
      vi.spyOn(TestBed.inject(LoadingService), 'isLocked', 'get').mockReturnValue(isLocked);
      // The first round sends the password and stores the refusal. The next two get that same
      // error from `renew` without a login request, since many wrong attempts could lock the
      // account.
      for (let request = 0; request < 3; request++) {
        await expect(odoo.sendRequest('/save', {})).rejects.toMatchObject({ title: 'wrong_login' });
      }
      expect([localConfig.getPass(), logins(), navigateRoot.mock.calls]).toEqual(['secret', 2, []]);
    });
  });

  it('returns the stored user five times, then reloads it; reloads it at once when forced', async () => {
    await logIn();
    expect(await users.getUser()).toMatchObject({
      ...{ uid: 7, username: 'ana', display_name: 'Ana', image: 'iVBOR', company_id: 2, partner_id: 70 },
      ...{ companys: [[2, 'Vostrel']], grups: { [environment.managementGroup]: true } },
    });
    // The first call had to reload, as the login stores no display name, and it set the counter to
    // 0. These five raise it to 5, so the next call reloads.
    for (let read = 0; read < 5; read++) await users.getUser();
    expect(reloads()).toBe(1);
    await users.getUser();
    expect(reloads()).toBe(2);
    await users.getUser(true);
    expect(reloads()).toBe(3);
  });

  it('finds the stored user when the login name was typed in upper case', async () => {
    await logIn('ANA');
    // Set after the login, because `authenticate` stores the name as the server writes it. The
    // user is then found by id.
    localConfig.setUser('ANA');
    expect((await users.getUser()).uid).toBe(7);
  });

  it('keeps the fields whose requests fail', async () => {
    // Leaves only the companies with an answer, so the user's record and the groups fail and keep
    // their old values.
    server.answers = { 'res.company name_search': [[3, 'Tirelda']] };
    const user = new LocalUser(7, 'ana', 1, 70, undefined, 'iVBOR', 'Ana', 2, 1, ['sales']);
    expect({ ...(await users.getUserInfo(user)) }).toMatchObject({
      ...{ display_name: 'Ana', image: 'iVBOR', userMail: 2, userChat: 1, grups: ['sales'] },
      companys: [[3, 'Tirelda']],
    });
    await expect(users.getUserInfo(null)).rejects.toBeInstanceOf(UserText);
  });

  it('does not store the user when a reload ends after a logout that deletes the local data', async () => {
    environment.wipeLocalDataOnLogout = true;
    await logIn();
    // Logs out while the reload waits for this answer, so the reload goes on after the local data
    // has been deleted.
    server.answers['res.users read'] = () => users.logout(odoo).then(() => []);
    void users.getUser(true);
    await expect.poll(() => states.at(-1)).toBe(false);
    // The reload handles its responses without timers, so it would end before this one.
    await new Promise((resolve) => setTimeout(resolve));
    expect(await LocalUser.get(7)).toBeNull();
  });

  it.each([
    ['fails', () => Promise.reject(new Error('Connection to Indexed Database server lost'))],
    ['never responds', () => new Promise(() => undefined)],
  ])('keeps the users apart and loads them without a delay after the database %s', async (_, respond) => {
    await logIn();
    await users.getUser();
    // Ana was loaded while the database still worked. From here on, reads and transactions fail or
    // hang.
    vi.spyOn(await localDatabase(), 'table').mockReturnValue({ get: respond, db: { transaction: respond } } as never);
    // No timer fires by itself now, so the next `getUser` would hang if it waited for a time
    // limit.
    vi.useFakeTimers();
    localConfig.setUser('Ana');
    expect(await users.getUser()).toMatchObject({ uid: 7, display_name: 'Ana' });

    server.answers[authenticate] = { ...accepted, uid: 8, username: 'eva', user_context: { uid: 8 } };
    server.answers['res.users read'] = [{ id: 8, display_name: 'Eva', image_medium: false, company_id: false }];
    await logIn('eva');
    const eva = users.getUser();
    // Eva has never been loaded, so her first call may wait up to three seconds for the database.
    // The call after it gets no such time.
    await vi.advanceTimersByTimeAsync(3000);
    expect(await eva).toMatchObject({ uid: 8, display_name: 'Eva' });
    expect(await users.getUser()).toMatchObject({ uid: 8, display_name: 'Eva' });
  });

  it('sends one request for each group and returns those that the user belongs to', async () => {
    const answers: Record<string, boolean> = { sales: false, crm: true };
    // The group "unknown" has no answer, which must count as not belonging and must not spoil the
    // result for the others.
    server.answers['/web/dataset/call_kw/res.users/has_group'] = ({ args }: { args: string[] }) => answers[args[0]];
    expect(await users.hasGroup('res.users', 'has_group', ['sales', 'unknown', 'crm'])).toEqual(['crm']);
  });

  // Groups are a list when asked one by one, and an object with a boolean for each group when
  // asked in a single request. Before they are loaded they are undefined, which means no
  // membership.
  it.each([
    [undefined, false],
    [['crm'], true],
    [['sales'], false],
    [{ crm: true }, true],
    [{ sales: true }, false],
  ])('reports whether the groups %o contain "crm": %s', (grups, belongs) => {
    expect(users.belongsGroup(Object.assign(new LocalUser(7, 'ana'), { grups }), 'crm')).toBe(belongs);
  });
});

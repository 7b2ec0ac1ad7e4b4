import 'fake-indexeddb/auto';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { lastValueFrom } from 'rxjs';
import { environment } from '../../../environments/environment';
import { localDatabase } from '../database/local-database';
import { LocalUser } from '../database/local-user';
import { DeviceHttp } from '../device/http';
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
  const settings = { ...environment };
  const navigateRoot = vi.fn();
  let server: FakeServer;
  let users: UserService;
  let odoo: OdooService;
  let localConfig: LocalConfigService;
  let states: boolean[];

  beforeEach(async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    navigateRoot.mockReset();
    localStorage.clear();
    await (await localDatabase()).table('users').clear();
    server = new FakeServer();
    server.answers = {
      [authenticate]: accepted,
      'res.users read': [{ id: 7, display_name: 'Ana', image: false, company_id: [2, 'Vostrel'] }],
      'res.company name_search': [[2, 'Vostrel']],
      '/mail/client_action': {
        needaction_inbox_counter: 3,
        channel_slots: {
          channel_direct_message: [{ message_unread_counter: 4 }],
          channel_channel: [],
          channel_private_group: [],
        },
      },
      '/web/dataset/call_kw/res.users/has_groups': { [environment.managementGroup]: true },
    };
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: DeviceHttp, useValue: server },
        { provide: PageNavController, useValue: { navigateRoot, hasChanges: () => false, mayClose: async () => true } },
      ],
    });
    users = TestBed.inject(UserService);
    odoo = TestBed.inject(OdooService);
    localConfig = TestBed.inject(LocalConfigService);
    states = [];
    users.getUserState().subscribe((state) => states.push(state));
  });

  afterEach(() => void Object.assign(environment, settings));

  const logIn = (login = 'ana') => users.login(location.origin, login, 'secret', '1.0.0');
  const reloads = () => server.sentTo('res.users read').length;

  it.each([
    ['accepts', accepted, 'secret', true, []],
    ['refuses', { uid: false }, '', false, [['/login', {}]]],
    ['cannot check', undefined, 'secret', false, []],
  ])('signs in at the start: the server %s the stored password', async (_, answer, password, state, opened) => {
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

  it('stays signed out when the user leaves before the server has answered', async () => {
    localConfig.setPass('secret');
    const login = users.initializeUser();
    await users.logout(odoo);
    await login;
    expect([server.session, states.at(-1)]).toEqual(['', false]);
  });

  it.each([accepted, { uid: false }, undefined])(
    'knows who came last, whatever an older login answers: %o',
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

  describe('after the end of the session', () => {
    const expired = { error: { code: 100, message: 'Odoo Session Expired' } };
    const logins = () => server.sentTo(authenticate).length;

    beforeEach(async () => {
      await logIn();
      localConfig.setPass('secret');
      server.answers['/save'] = () => (logins() > 1 ? 'saved' : expired);
    });

    it('signs in once for all requests, and sends each again', async () => {
      const saves = [1, 2, 3].map(() => odoo.sendRequest('/save', {}));
      expect(await Promise.all(saves)).toEqual(['saved', 'saved', 'saved']);
      expect([logins(), server.sentTo('/save').length, states]).toEqual([2, 6, [false, true]]);
    });

    it('needs no login where another has followed already', async () => {
      let refuse!: (answer: object) => void;
      server.answers['/save'] = new Promise((resolve) => (refuse = resolve));
      const save = odoo.sendRequest('/save', {});
      server.answers[authenticate] = { ...accepted, session_id: 'new' };
      await logIn();
      server.answers['/save'] = 'saved';
      refuse(expired);
      expect([await save, logins(), server.session]).toEqual(['saved', 2, 'new']);
    });

    it('gives up after one more try', async () => {
      server.answers['/save'] = expired;
      await expect(odoo.sendRequest('/save', {})).rejects.toMatchObject({ title: 'session_expired' });
      expect([logins(), server.sentTo('/save').length]).toEqual([2, 2]);
    });

    it('leaves the login to somebody who waits for an answer', async () => {
      await expect(lastValueFrom(odoo.sendRequestObservable('/save', {}))).rejects.toBeDefined();
      expect(logins()).toBe(1);
    });

    it('asks for a password that the server refuses, and tells nothing else', async () => {
      Object.assign(server.answers, { [authenticate]: { uid: false }, '/save': expired });
      const tell = vi.fn();
      const save = () => void odoo.sendRequest('/save', {}).then(tell, tell);
      const wait = () => new Promise((resolve) => setTimeout(resolve));
      const dialog = document.createElement('ion-modal');
      // Whoever has opened it asks for something once it leaves.
      const dismiss = () => wait().then(save).then(wait);
      document.body.append(Object.assign(dialog, { dismiss }));
      for (let request = 0; request < 3; request++) save();
      await expect.poll(() => navigateRoot.mock.calls).toEqual([['/login', {}]]);
      dialog.remove();
      await wait();
      expect([localConfig.getPass(), logins(), tell.mock.calls]).toEqual(['', 2, []]);
    });
  });

  it('reads the user from the phone five times, then from the server, or at once when forced', async () => {
    await logIn();
    expect(await users.getUser()).toMatchObject({
      ...{ uid: 7, username: 'ana', display_name: 'Ana', company_id: 2, partner_id: 70, userMail: 3, userChat: 1 },
      ...{ companys: [[2, 'Vostrel']], grups: { [environment.managementGroup]: true } },
    });
    for (let read = 0; read < 5; read++) await users.getUser();
    expect(reloads()).toBe(1);
    await users.getUser();
    expect(reloads()).toBe(2);
    await users.getUser(true);
    expect(reloads()).toBe(3);
  });

  it('finds the user whose login was typed in another way than the server writes it', async () => {
    await logIn('ANA');
    localConfig.setUser('ANA');
    expect((await users.getUser()).uid).toBe(7);
  });

  it('keeps what the server does not answer', async () => {
    server.answers = { 'res.company name_search': [[3, 'Tirelda']] };
    const user = new LocalUser(7, 'ana', 1, 70, undefined, 'iVBOR', 'Ana', 2, 1, ['sales']);
    expect({ ...(await users.getUserInfo(user)) }).toMatchObject({
      ...{ display_name: 'Ana', image: 'iVBOR', userMail: 2, userChat: 1, grups: ['sales'] },
      companys: [[3, 'Tirelda']],
    });
    await expect(users.getUserInfo(null)).rejects.toBeNull();
  });

  it('leaves nothing behind when a reload ends after an exit that wipes the phone', async () => {
    environment.wipeLocalDataOnLogout = true;
    await logIn();
    server.answers['res.users read'] = () => users.logout(odoo).then(() => []);
    void users.getUser(true);
    await expect.poll(() => states.at(-1)).toBe(false);
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(await LocalUser.get(7)).toBeNull();
  });

  it('asks group by group which of them the user holds', async () => {
    const answers: Record<string, boolean> = { sales: false, crm: true };
    server.answers['/web/dataset/call_kw/res.users/has_group'] = ({ args }: { args: string[] }) => answers[args[0]];
    expect(await users.hasGroup('res.users', 'has_group', ['sales', 'unknown', 'crm'])).toEqual(['crm']);
  });

  it.each([
    [undefined, false],
    [['crm'], true],
    [['sales'], false],
    [{ crm: true }, true],
    [{ sales: true }, false],
  ])('finds the group "crm" in %o: %s', (grups, belongs) => {
    expect(users.belongsGroup(Object.assign(new LocalUser(7, 'ana'), { grups }), 'crm')).toBe(belongs);
  });
});

/*
 * Tests the provider buttons against a fake server, with the platform and the error dialog mocked.
 * `buttonsFor` sets the platform and the server's providers, loads them as a page would and
 * returns the visible buttons. No translations are provided, so texts and errors appear as their
 * translation keys. The server and `showError` are shared by the tests, so what earlier tests left
 * behind has to be counted or cleared.
 */
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { provideTranslateService } from '@ngx-translate/core';
import { LoadingService } from '../core/dialogs/loading-service';
import { DeviceHttp } from '../core/device/http';
import { FakeServer } from '../core/server/fake-server';
import { OdooService } from '../core/server/odoo-service';
import { OAuthService } from './oauth-service';
import { ProviderButtons } from './provider-buttons';

describe('ProviderButtons', () => {
  const server = new FakeServer();
  const showError = vi.fn();

  const providers = '/web/app/oauth/providers';

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: DeviceHttp, useValue: server },
        { provide: LoadingService, useValue: { showError } },
      ],
    });
  });

  async function buttonsFor(platform: string, names: string[]) {
    vi.spyOn(Capacitor, 'getPlatform').mockReturnValue(platform);
    server.answers[providers] = names.map((name) => ({ name, state: `state of ${name}` }));
    const fixture = TestBed.createComponent(ProviderButtons);
    // The component doesn't load its providers by itself.
    await fixture.componentInstance.getLoginNetworks();
    await fixture.whenStable();
    const host = fixture.nativeElement as HTMLElement;
    // Before the providers are known, the buttons exist but the host is invisible, which counts as
    // no buttons here.
    const buttons = host.style.visibility === 'hidden' ? [] : [...host.querySelectorAll('ion-button')];
    return { buttons, texts: buttons.map(({ textContent }) => textContent.trim()), fixture };
  }

  afterEach(() => {
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
  });

  // Names match by a word within them in any case, so 'MyGoogle' is Google and 'Correo' is
  // nothing. Apple's button is missing on the web, and Apple alone doesn't make the host visible.
  it.each([
    ['web', ['Log in with FACEBOOK', 'MyGoogle', 'Apple'], ['LOGIN_BTN_FACEBOOK', 'LOGIN_BTN_GOOGLEPLUS']],
    ['ios', ['Correo', 'google', 'apple'], ['LOGIN_BTN_GOOGLEPLUS', 'LOGIN_BTN_APPLE']],
    ['ios', ['Apple'], []],
  ])('on %s, shows for the providers %j the buttons %j', async (platform, names, expected) => {
    expect((await buttonsFor(platform, names)).texts).toEqual(expected);
  });

  it('knows the providers on all pages when the phone is online again, after a single request', async () => {
    // Earlier tests have already asked for the providers, so just the requests from here on are
    // counted.
    const sent = server.sentTo(providers).length;
    server.answers[providers] = () => Promise.reject(new Error('offline'));
    const oauth = TestBed.inject(OAuthService);
    const pages = [oauth.oauthProviders(), oauth.oauthProviders()];
    await expect.poll(() => server.sentTo(providers)).toHaveLength(sent + 1);
    // Lets the rejection settle before the `online` event, which is to bring about the second
    // request.
    await new Promise((resolve) => setTimeout(resolve));
    let answer!: (list: object[]) => void;
    // Stays open until `answer` is called, so that the logout falls into the running request.
    server.answers[providers] = new Promise((resolve) => (answer = resolve));
    dispatchEvent(new Event('online'));
    await expect.poll(() => server.sentTo(providers)).toHaveLength(sent + 2);
    // As when somebody leaves the login page while a login is running.
    await TestBed.inject(OdooService).logout();
    answer([{ name: 'Google' }]);
    expect(await Promise.all(pages)).toEqual([[{ name: 'Google' }], [{ name: 'Google' }]]);
    // One failed and one repeated request served both callers, and the logout caused no further
    // one.
    expect(server.sentTo(providers)).toHaveLength(sent + 2);
  });

  it.each([
    ['android', 'LOGIN_NETWORK_LOADING_ERR'],
    ['ios', 'LOGIN_MSG_ERROR'],
  ])("on %s, shows %s when Google's sign-in fails", async (platform, text) => {
    // Makes the sign-in of the provider fail before anything is sent to the server.
    vi.stubGlobal('confirm', () => {
      throw new Error('No Google account');
    });
    const { buttons } = await buttonsFor(platform, ['Google']);
    // The expectation compares the whole list of calls, so those of earlier tests must go.
    showError.mockClear();
    buttons[0].click();
    await expect.poll(() => showError.mock.calls).toEqual([[text]]);
  });

  it("exchanges a provider's token for an account, and shows an error when that fails", async () => {
    vi.stubGlobal('confirm', () => true);
    const { buttons, fixture } = await buttonsFor('ios', ['Google', 'Apple']);
    const exchanged = vi.fn();
    fixture.componentInstance.exchanged.subscribe(exchanged);

    server.answers['/web/app/oauth/signin'] = { login: 'ana', access_token: 'token' };
    // The second button is Apple's, because the template draws it after Google's.
    buttons[1].click();
    await expect.poll(() => exchanged.mock.calls).toContainEqual([{ login: 'ana', password: 'token' }]);
    // Expects exactly one exchange, which holds because no earlier test gets as far as this
    // request.
    expect(server.sentTo('/web/app/oauth/signin')).toEqual([
      expect.objectContaining({ state: 'state of Apple', id_token: expect.any(String), user: expect.any(String) }),
    ]);

    // A login without a token is no account, and without an error text the general message
    // appears.
    server.answers['/web/app/oauth/signin'] = { login: 'ana' };
    buttons[1].click();
    await expect.poll(() => showError.mock.calls).toContainEqual(['LOGIN_MSG_ERROR']);
    expect(exchanged).toHaveBeenCalledOnce();
  });
});

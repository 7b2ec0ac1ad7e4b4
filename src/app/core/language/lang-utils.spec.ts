/*
 * Runs `LangUtils` with the injected `OdooService` and `LocalConfigService`, while a `FakeServer`
 * stands in for `DeviceHttp`, answers by route or model method and records the requests. The first
 * group switches the language directly, the second goes through a login. Both compare the app's
 * language with what reaches the server. All tests share the one fake, so each sets its answers
 * before it calls anything.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { DeviceHttp } from '../device/http';
import { OdooService } from '../server/odoo-service';
import { FakeServer } from '../server/fake-server';
import { LocalConfigService } from '../settings/local-config-service';
import { LangUtils } from './lang-utils';

describe('LangUtils', () => {
  const http = new FakeServer();
  let odoo: OdooService;
  let localConfig: LocalConfigService;

  beforeEach(() => {
    vi.spyOn(console, 'error').mockReturnValue();
    localStorage.clear();
    localStorage.setItem('user_context', '{"uid":7,"lang":"es_ES"}');
    // Empties the shared list itself; requests of an earlier test would break the counts below.
    http.requests.length = 0;
    TestBed.configureTestingModule({ providers: [provideTranslateService(), { provide: DeviceHttp, useValue: http }] });
    odoo = TestBed.inject(OdooService);
    localConfig = TestBed.inject(LocalConfigService);
  });

  // In the second row the write fails: the app is already in English, but the context keeps es_ES
  // because `setContextLang` runs only after a successful write.
  it.each([
    ['en_US', true, 'en', 'en_US'],
    ['en_US', undefined, 'en', 'es_ES'],
    ['fr_FR', true, 'es', 'fr_FR'],
  ])('switches to %s when the write returns %s: app in %s, server in %s', async (lang, answer, app, server) => {
    http.answers = { 'res.users write': answer };
    // Not awaited, so the next line sees the app switched while the context still waits for the
    // server.
    void LangUtils.setLang(odoo, localConfig, lang);
    expect([localConfig.getLang(), odoo.getContext().lang]).toEqual([app, 'es_ES']);
    await expect.poll(() => http.requests).toHaveLength(2);
    // The requests are recorded before their answers are handled; a timer lets those promise
    // callbacks finish first.
    await new Promise((resolve) => setTimeout(resolve));
    expect(odoo.getContext().lang).toBe(server);
    expect(http.sentTo('res.users write')).toMatchObject([{ args: [[7], { lang }] }]);
    expect(http.sentTo(`/website/lang/${lang}`)).toHaveLength(1);
  });

  it.each([
    ['the language that the server names', 'en_US', undefined, 'en', []],
    ['no language without texts in the app', 'fr_FR', undefined, 'es', []],
    ['a choice that the server has saved without a response', 'en_US', 'en_US', 'en', []],
    ['a choice that the server has not saved', 'es_ES', 'en_US', 'en', ['en_US']],
    ['a choice if the server names no language', false, 'en_US', 'en', ['en_US']],
  ])('applies at a login %s, and writes only a choice that differs', async (_, lang, choice, app, written) => {
    http.answers = {
      '/web/session/app/authenticate': { uid: 7, user_context: { uid: 7, lang } },
      'res.users write': true,
    };
    if (choice) {
      // `keepChoice` uses the user's key only if `isLogin()` holds; `setLoginLang` doesn't read
      // the guest's key.
      localConfig.setPass('secret');
      LangUtils.keepChoice(odoo, localConfig, choice);
    }
    const logIn = async () => LangUtils.setLoginLang(odoo, localConfig, await odoo.login('ana', 'secret'));
    await logIn();
    expect(localConfig.getLang()).toBe(app);
    const writes = written.map((lang) => ({ args: [[7], { lang }] }));
    // Lengths must match too, so an empty list demands that nothing was written.
    expect(http.sentTo('res.users write')).toMatchObject(writes);

    // The choice has reached the server, so another phone's newer one holds.
    http.answers['/web/session/app/authenticate'] = { uid: 7, user_context: { uid: 7, lang: 'es_ES' } };
    await logIn();
    expect(localConfig.getLang()).toBe('es');
    expect(http.sentTo('res.users write')).toMatchObject(writes);
  });
});

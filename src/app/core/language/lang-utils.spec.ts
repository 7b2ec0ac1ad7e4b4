import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { DeviceHttp } from '../device/http';
import { OdooService } from '../server/odoo-service';
import { FakeServer } from '../server/fake-server';
import { LocalConfigService } from '../settings/local-config-service';
import { LangUtils } from './lang-utils';

describe('LangUtils', () => {
  it.each([
    ['en_US', true, 'en', 'en_US'],
    ['en_US', undefined, 'en', 'es_ES'],
    ['fr_FR', true, 'es', 'fr_FR'],
  ])('switches to %s when the write returns %s: app in %s, server in %s', async (lang, answer, app, server) => {
    vi.spyOn(console, 'error').mockReturnValue();
    localStorage.clear();
    localStorage.setItem('user_context', '{"uid":7,"lang":"es_ES"}');
    const http = new FakeServer();
    http.answers = { 'res.users write': answer };
    TestBed.configureTestingModule({ providers: [provideTranslateService(), { provide: DeviceHttp, useValue: http }] });
    const odoo = TestBed.inject(OdooService);
    const localConfig = TestBed.inject(LocalConfigService);

    LangUtils.setLang(odoo, localConfig, lang);
    expect([localConfig.getLang(), odoo.getContext().lang]).toEqual([app, 'es_ES']);
    await expect.poll(() => http.requests).toHaveLength(2);
    await new Promise((resolve) => setTimeout(resolve));
    expect(odoo.getContext().lang).toBe(server);
    expect(http.sentTo('res.users write')).toMatchObject([{ args: [[7], { lang }] }]);
    expect(http.sentTo(`/website/lang/${lang}`)).toHaveLength(1);
  });
});

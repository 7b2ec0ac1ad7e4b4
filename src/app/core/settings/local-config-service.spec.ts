import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { environment } from '../../../environments/environment';
import { LocalConfigService } from './local-config-service';

describe('LocalConfigService', () => {
  let config: LocalConfigService;

  beforeEach(() => {
    localStorage.clear();
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    config = TestBed.inject(LocalConfigService);
  });

  it('has a guest, Spanish and notifications as defaults', () => {
    expect([config.getLang(), config.getUser(), config.isLogin()]).toEqual(['es', '', false]);
    expect([config.getNotifications(), config.getFlag('any'), config.getObject('any')]).toEqual([true, false, null]);
    expect([config.getNumberAutoIncrementOffline(), config.getNumberAutoIncrementOffline()]).toEqual([-2, -3]);
  });

  it('encrypts the password with the passphrase of the build, and differently each time', () => {
    config.setPass('clave ñ€');
    const first = localStorage.getItem('pass');
    config.setPass('clave ñ€');
    expect(localStorage.getItem('pass')).not.toBe(first);
    expect([config.getPass(), config.isLogin()]).toEqual(['clave ñ€', true]);

    const { passwordPassphrase } = environment;
    environment.passwordPassphrase = 'another';
    expect([config.getPass(), config.isLogin()]).toEqual(['', false]);
    environment.passwordPassphrase = passwordPassphrase;

    config.setPass('');
    expect([localStorage.getItem('pass'), config.isLogin()]).toEqual(['', false]);
  });

  it('uses the stored server unless the build has a fixed one', () => {
    config.setServer('https://other.example');
    expect(config.getServer()).toBe('https://other.example');
    environment.serverFixed = true;
    expect(config.getServer()).toBe(environment.defaultServer);
    environment.serverFixed = false;
  });

  it('returns stored objects and flags, and null for invalid JSON', () => {
    config.setObject('ids', [8, 3]);
    config.setFlag('on', true);
    config.setFlag('off', false);
    localStorage.setItem('broken', '{"lang":');
    expect([config.getObject('ids'), config.getObject('broken')]).toEqual([[8, 3], null]);
    expect([config.getFlag('on'), config.getFlag('off')]).toEqual([true, false]);
  });
});

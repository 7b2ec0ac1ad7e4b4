/*
 * Tests the settings service together with the real encryption and storage classes, using the
 * browser's localStorage as the store. The outer tests share the service that `beforeEach` creates
 * and look into localStorage to see what was written. The iPhone tests mock the platform and
 * imitate restarts by building the services anew over the same stored data.
 */
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { Directory, Encoding, Filesystem } from '@capacitor/filesystem';
import { FilesystemWeb } from '@capacitor/filesystem/dist/esm/web';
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
    // With nothing stored, counting starts from -1, so the first id is -1 - 1 = -2; it is stored,
    // and the next call gives -3.
    expect([config.getNumberAutoIncrementOffline(), config.getNumberAutoIncrementOffline()]).toEqual([-2, -3]);
  });

  it('encrypts the password with the passphrase of the build, and differently each time', () => {
    config.setPass('clave ñ€');
    const first = localStorage.getItem('pass');
    config.setPass('clave ñ€');
    // Each encryption draws a new random salt, so equal passwords give different texts.
    expect(localStorage.getItem('pass')).not.toBe(first);
    expect([config.getPass(), config.isLogin()]).toEqual(['clave ñ€', true]);

    const { passwordPassphrase } = environment;
    environment.passwordPassphrase = 'another';
    // Decryption fails with the other passphrase; `read()` turns that into null and `getPass()`
    // into '', so the user counts as signed out.
    expect([config.getPass(), config.isLogin()]).toEqual(['', false]);
    // Later tests read the same `environment` object, so the old value has to return.
    environment.passwordPassphrase = passwordPassphrase;

    config.setPass('');
    expect([localStorage.getItem('pass'), config.isLogin()]).toEqual(['', false]);
  });

  it('reads a password that OpenSSL has encrypted', () => {
    // Pins the stored format: with another key derivation or salt position, passwords already on
    // devices would become unreadable.
    localStorage.setItem('pass', 'U2FsdGVkX1+0MWlOVKH0v6G1YFE4xjcfUTA/o/2suQU=');
    expect(config.getPass()).toBe('clave ñ€');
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

  describe('on an iPhone', () => {
    afterEach(() => vi.restoreAllMocks());

    const notes = { text: 'Ana, X123' };
    // A new injector gives services that hold no key yet, as after a restart, while stored data
    // stays. `load()` doesn't wait for `encryptAnew()`, which may still be running when this
    // returns.
    const start = async () => {
      TestBed.resetTestingModule();
      TestBed.configureTestingModule({ providers: [provideTranslateService()] });
      const config = TestBed.inject(LocalConfigService);
      await config.load();
      return { config, login: config.getPass(), notes: config.getObject('objectordernotes7') };
    };

    /** The notes were stored before the phone could create its key. */
    const startOnIphone = async () => {
      // The outer `config` never loaded a device key, so this text is encrypted with the
      // passphrase alone.
      config.setObject('objectordernotes7', notes);
      const stored = localStorage.getItem('objectordernotes7')!;
      localStorage.setItem('CapacitorStorage.objectordernotes7', stored);
      vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
      vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('ios');
      const settings = await start();
      // The text changes once `encryptAnew()` has rewritten it with the device key, so the key
      // exists before a test goes on.
      await expect.poll(() => localStorage.getItem('CapacitorStorage.objectordernotes7')).not.toBe(stored);
      return settings;
    };

    it('keeps the user signed in, but not on a phone with a copy of the settings', async () => {
      config.setPass('secret');
      localStorage.setItem('CapacitorStorage.pass', localStorage.getItem('pass')!);
      const file = { path: 'device-key', directory: Directory.LibraryNoCloud, encoding: Encoding.UTF8 };

      expect(await startOnIphone()).toMatchObject({ login: 'secret', notes });
      const { data } = await Filesystem.readFile(file);
      await Filesystem.deleteFile(file);
      // While a password is stored but unreadable, `encryptAnew()` creates no key and leaves both
      // texts untouched, so they can be read again once the file is back.
      await start();
      expect(await start()).toMatchObject({ login: '', notes: null });

      // The file may have been unreadable only for a while, so there must be no new one.
      await expect(Filesystem.readFile(file)).rejects.toThrow();
      await Filesystem.writeFile({ ...file, data, recursive: true });
      expect(await start()).toMatchObject({ login: 'secret', notes });
    });

    it("keeps the notes of a signed-out user if the phone can't read its key at one start", async () => {
      await startOnIphone();
      const reading = vi.spyOn(FilesystemWeb.prototype, 'readFile').mockRejectedValue(new Error('The phone is locked'));
      vi.spyOn(console, 'error').mockReturnValue();
      expect(await start()).toMatchObject({ notes: null });
      // Without a stored password, `encryptAnew()` asks for a key although loading it failed,
      // which causes the second read. The mock must stay until then.
      await expect.poll(() => reading.mock.calls.length).toBe(2);
      reading.mockRestore();
      expect(await start()).toMatchObject({ notes });
    });
  });
});

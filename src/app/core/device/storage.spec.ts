import { Capacitor } from '@capacitor/core';
import { DeviceStorage } from './storage';

describe('DeviceStorage', () => {
  beforeEach(() => localStorage.clear());
  afterEach(() => vi.restoreAllMocks());

  it('has the texts of the last start once it is loaded on a phone', async () => {
    vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
    const before = new DeviceStorage();
    before.set('user', 'ana');
    before.set('pass', 'x');
    before.remove('pass');
    expect([before.get('user'), before.get('pass')]).toEqual(['ana', null]);

    const nextStart = async () => {
      const storage = new DeviceStorage();
      await storage.load();
      return [storage.get('user'), storage.get('pass')];
    };
    await expect.poll(nextStart).toEqual(['ana', null]);
  });

  it('works in a browser that refuses storage, as long as the page is open', () => {
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('Refused', 'SecurityError');
    });
    const storage = new DeviceStorage();
    storage.set('lang', 'en');
    expect(storage.get('lang')).toBe('en');
  });
});

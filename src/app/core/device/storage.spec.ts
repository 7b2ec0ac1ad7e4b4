/*
 * Checks that on a phone the stored texts outlive the object that wrote them, and that texts can
 * still be read back where the browser refuses to store them.
 */
import { Capacitor } from '@capacitor/core';
import { DeviceStorage } from './storage';

describe('DeviceStorage', () => {
  beforeEach(() => localStorage.clear());
  afterEach(() => vi.restoreAllMocks());

  it('restores the stored texts after a restart on a phone', async () => {
    vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
    const before = new DeviceStorage();
    before.set('user', 'ana');
    before.set('pass', 'x');
    before.remove('pass');
    expect([before.get('user'), before.get('pass')]).toEqual(['ana', null]);

    // `set` and `remove` don't wait for the phone's store, so a new instance is loaded again and
    // again until the writes have arrived.
    const nextStart = async () => {
      const storage = new DeviceStorage();
      await storage.load();
      return [storage.get('user'), storage.get('pass')];
    };
    await expect.poll(nextStart).toEqual(['ana', null]);
  });

  it('keeps texts in memory in a browser that refuses storage', () => {
    // Must come before the constructor, whose trial write then throws and leaves only the map.
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('Refused', 'SecurityError');
    });
    const storage = new DeviceStorage();
    storage.set('lang', 'en');
    expect(storage.get('lang')).toBe('en');
  });
});

import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Preferences } from '@capacitor/preferences';

/** The phone's key-value store of texts, with synchronous reads. */
@Injectable({ providedIn: 'root' })
export class DeviceStorage {
  private readonly isPhone = Capacitor.isNativePlatform();
  private readonly browser = this.isPhone ? undefined : browserStorage();
  /** A copy in memory: the phone's store can only be read asynchronously. */
  private readonly texts = new Map<string, string>();

  /** Must be awaited before the app reads its first setting. */
  async load(): Promise<void> {
    if (!this.isPhone) return;
    const { keys } = await Preferences.keys();
    await Promise.all(keys.map(async (key) => this.texts.set(key, (await Preferences.get({ key })).value ?? '')));
  }

  keys(): string[] {
    return this.browser ? Object.keys(this.browser) : [...this.texts.keys()];
  }

  get(key: string): string | null {
    return this.browser ? this.browser.getItem(key) : (this.texts.get(key) ?? null);
  }

  set(key: string, value: string): void {
    if (this.browser) return this.browser.setItem(key, value);
    this.texts.set(key, value);
    if (this.isPhone) void Preferences.set({ key, value });
  }

  remove(key: string): void {
    if (this.browser) return this.browser.removeItem(key);
    this.texts.delete(key);
    if (this.isPhone) void Preferences.remove({ key });
  }
}

/** Undefined if the browser refuses storage: settings are then lost when the page closes. */
function browserStorage(): Storage | undefined {
  try {
    localStorage.setItem('storage-check', '');
    localStorage.removeItem('storage-check');
    return localStorage;
  } catch {
    return undefined;
  }
}

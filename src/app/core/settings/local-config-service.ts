import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { environment } from '../../../environments/environment';
import { DeviceStorage } from '../device/storage';
import { setDateLanguage } from '../language/dates';
import { CryptoService } from './crypto-service';

export type AppLanguage = 'es' | 'en';

/** The password and the notes for orders, which contain names and passport numbers. They are stored encrypted. */
const isSecret = (key: string) => /^(pass|objectordernotes\d+)$/.test(key);

/** Settings that survive a restart. A user counts as signed in while a password is stored. */
@Injectable({ providedIn: 'root' })
export class LocalConfigService {
  private readonly storage = inject(DeviceStorage);
  private readonly crypto = inject(CryptoService);
  private readonly translate = inject(TranslateService);

  /** Must be awaited before the app reads its first setting. */
  async load(): Promise<void> {
    await Promise.all([this.storage.load(), this.crypto.loadDeviceKey()]);
    void this.encryptAnew();
  }

  setServer(address: string): void {
    this.storage.set('server', address);
  }

  getServer(): string {
    return (!environment.serverFixed && this.storage.get('server')) || environment.defaultServer;
  }

  setDB(name: string): void {
    this.storage.set('db', name);
  }

  getDB(): string {
    return this.storage.get('db') ?? '';
  }

  setUser(login: string): void {
    this.storage.set('user', login);
  }

  getUser(): string {
    return this.storage.get('user') ?? '';
  }

  setPass(password: string): void {
    this.write('pass', password);
  }

  getPass(): string {
    return this.read('pass') ?? '';
  }

  isLogin(): boolean {
    return this.getPass() !== '';
  }

  setLang(lang: AppLanguage): void {
    this.storage.set('lang', lang);
    setDateLanguage(lang);
    document.documentElement.lang = lang;
    this.translate.use(lang);
  }

  getLang(): AppLanguage {
    return this.storage.get('lang') === 'en' ? 'en' : 'es';
  }

  /** The app's language, as the server names it. */
  getServerLang(): string {
    return this.getLang() === 'en' ? 'en_US' : 'es_ES';
  }

  setNotifications(wanted: boolean): void {
    this.setFlag('notifications', wanted);
  }

  getNotifications(): boolean {
    return (this.storage.get('notifications') ?? '1') === '1';
  }

  /** A provisional id for a record that isn't on the server yet. */
  getNumberAutoIncrementOffline(): number {
    const id = Number(this.storage.get('autodecrement') ?? -1) - 1;
    this.storage.set('autodecrement', String(id));
    return id;
  }

  setObject(key: string, value: unknown): void {
    this.write(key, JSON.stringify(value));
  }

  /** Null when nothing or invalid JSON is stored. */
  getObject<T = unknown>(key: string): T | null {
    try {
      return JSON.parse(this.read(key) || 'null');
    } catch {
      return null;
    }
  }

  removeObject(key: string): void {
    this.storage.remove(key);
  }

  setFlag(key: string, value: boolean): void {
    this.storage.set(key, value ? '1' : '0');
  }

  getFlag(key: string): boolean {
    return (this.storage.get(key) || '0') !== '0';
  }

  removeFlag(key: string): void {
    this.storage.remove(key);
  }

  private write(key: string, text: string): void {
    this.storage.set(key, text && isSecret(key) ? this.crypto.encryptStringAES(text) : text);
  }

  private read(key: string): string | null {
    const stored = this.storage.get(key);
    if (!stored || !isSecret(key)) return stored;
    try {
      return this.crypto.decryptStringAES(stored);
    } catch {
      // Encrypted by another build or on another phone: the user has to sign in again.
      return null;
    }
  }

  /** Encrypts with the device key what an iPhone has stored without it, because it could not create the key before. */
  private async encryptAnew(): Promise<void> {
    // If the password can't be read now, the device key may be readable at the next start.
    if (this.isLogin() || !this.storage.get('pass')) await this.crypto.createDeviceKey();
    for (const key of this.storage.keys().filter(isSecret)) {
      const text = this.read(key);
      if (text && !this.crypto.isUpToDate(this.storage.get(key)!)) this.write(key, text);
    }
  }
}

import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { environment } from '../../../environments/environment';
import { DeviceStorage } from '../device/storage';
import { setDateLanguage } from '../language/dates';
import { CryptoService } from './crypto-service';

export type AppLanguage = 'es' | 'en';

/** Settings that survive a restart. A user counts as signed in while a password is stored. */
@Injectable({ providedIn: 'root' })
export class LocalConfigService {
  private readonly storage = inject(DeviceStorage);
  private readonly crypto = inject(CryptoService);
  private readonly translate = inject(TranslateService);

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
    this.storage.set('pass', password && this.crypto.encryptStringAES(password));
  }

  getPass(): string {
    const stored = this.storage.get('pass');
    try {
      return stored ? this.crypto.decryptStringAES(stored) : '';
    } catch {
      // Encrypted with the passphrase of another build: the user has to sign in again.
      return '';
    }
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
    this.storage.set(key, JSON.stringify(value));
  }

  /** Null when nothing or invalid JSON is stored. */
  getObject<T = unknown>(key: string): T | null {
    try {
      return JSON.parse(this.storage.get(key) || 'null');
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
}

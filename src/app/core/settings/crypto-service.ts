import { Injectable } from '@angular/core';
import { cbc } from '@noble/ciphers/aes.js';
import { md5 } from '@noble/hashes/legacy.js';
import { concatBytes, utf8ToBytes } from '@noble/hashes/utils.js';
import { environment } from '../../../environments/environment';
import { createDeviceKey, readDeviceKey } from '../device/device-key';

const mark = utf8ToBytes('Salted__');
/** Precedes texts that were encrypted with the device key. */
const deviceMark = 'device:';

/**
 * Encrypts texts in the format of `openssl enc -aes-256-cbc -md md5 -a`. Without a device key this only hides them from
 * a glance: the passphrase is part of the app.
 */
@Injectable({ providedIn: 'root' })
export class CryptoService {
  private deviceKey = '';

  async loadDeviceKey(): Promise<void> {
    this.deviceKey = await readDeviceKey();
  }

  /** Does nothing if there is a key. Otherwise, texts that were encrypted with a lost key can never be read again. */
  async createDeviceKey(): Promise<void> {
    this.deviceKey ||= await createDeviceKey();
  }

  encryptStringAES(text: string): string {
    const salt = crypto.getRandomValues(new Uint8Array(8));
    const bytes = concatBytes(mark, salt, cipher(salt, this.deviceKey).encrypt(utf8ToBytes(text)));
    return (this.deviceKey && deviceMark) + btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
  }

  /** Whether a text was encrypted with the device key. True if there is no key. */
  isUpToDate(encrypted: string): boolean {
    return !this.deviceKey || encrypted.startsWith(deviceMark);
  }

  /** Throws when the text was encrypted with another passphrase or device key, or not at all. */
  decryptStringAES(encrypted: string): string {
    const deviceKey = encrypted.startsWith(deviceMark) ? this.deviceKey : '';
    const bytes = Uint8Array.from(atob(encrypted.replace(deviceMark, '')), (char) => char.charCodeAt(0));
    const text = cipher(bytes.subarray(8, 16), deviceKey).decrypt(bytes.subarray(16));
    return new TextDecoder('utf-8', { fatal: true }).decode(text);
  }
}

/** Derives key and initialisation vector as OpenSSL does: by repeated MD5 hashes of passphrase and salt. */
function cipher(salt: Uint8Array, deviceKey: string) {
  const secret = concatBytes(utf8ToBytes(environment.passwordPassphrase + deviceKey), salt);
  const first = md5(secret);
  const second = md5(concatBytes(first, secret));
  const third = md5(concatBytes(second, secret));
  return cbc(concatBytes(first, second), third);
}

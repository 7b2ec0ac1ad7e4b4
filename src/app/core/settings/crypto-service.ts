import { Injectable } from '@angular/core';
import { cbc } from '@noble/ciphers/aes.js';
import { md5 } from '@noble/hashes/legacy.js';
import { concatBytes, utf8ToBytes } from '@noble/hashes/utils.js';
import { environment } from '../../../environments/environment';

const mark = utf8ToBytes('Salted__');

/**
 * Encrypts texts in the format of `openssl enc -aes-256-cbc -md md5 -a`. This only hides the stored password from a
 * glance: the passphrase is part of the app.
 */
@Injectable({ providedIn: 'root' })
export class CryptoService {
  encryptStringAES(text: string): string {
    const salt = crypto.getRandomValues(new Uint8Array(8));
    const bytes = concatBytes(mark, salt, cipher(salt).encrypt(utf8ToBytes(text)));
    return btoa(String.fromCharCode(...bytes));
  }

  /** Throws when the text was encrypted with another passphrase, or not at all. */
  decryptStringAES(encrypted: string): string {
    const bytes = Uint8Array.from(atob(encrypted), (char) => char.charCodeAt(0));
    const text = cipher(bytes.subarray(8, 16)).decrypt(bytes.subarray(16));
    return new TextDecoder('utf-8', { fatal: true }).decode(text);
  }
}

/** Derives key and initialisation vector as OpenSSL does: by repeated MD5 hashes of passphrase and salt. */
function cipher(salt: Uint8Array) {
  const secret = concatBytes(utf8ToBytes(environment.passwordPassphrase), salt);
  const first = md5(secret);
  const second = md5(concatBytes(first, secret));
  const third = md5(concatBytes(second, secret));
  return cbc(concatBytes(first, second), third);
}

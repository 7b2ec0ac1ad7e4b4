import { Injectable } from '@angular/core';
import { cbc } from '@noble/ciphers/aes.js';
import { md5 } from '@noble/hashes/legacy.js';
import { concatBytes, utf8ToBytes } from '@noble/hashes/utils.js';
import { environment } from '../../../environments/environment';

const mark = utf8ToBytes('Salted__');

/** Keeps a text in the form that `openssl enc -aes-256-cbc -md md5 -a` writes. */
@Injectable({ providedIn: 'root' })
export class CryptoService {
  encryptStringAES(text: string): string {
    const salt = crypto.getRandomValues(new Uint8Array(8));
    const bytes = concatBytes(mark, salt, cipher(salt).encrypt(utf8ToBytes(text)));
    return btoa(String.fromCharCode(...bytes));
  }

  /** Throws for what another passphrase, or nobody, has encrypted. */
  decryptStringAES(encrypted: string): string {
    const bytes = Uint8Array.from(atob(encrypted), (sign) => sign.charCodeAt(0));
    const text = cipher(bytes.subarray(8, 16)).decrypt(bytes.subarray(16));
    return new TextDecoder('utf-8', { fatal: true }).decode(text);
  }
}

/** OpenSSL hashes passphrase and salt until there is enough for key and initialisation vector. */
function cipher(salt: Uint8Array) {
  const secret = concatBytes(utf8ToBytes(environment.passwordPassphrase), salt);
  const first = md5(secret);
  const second = md5(concatBytes(first, secret));
  const third = md5(concatBytes(second, secret));
  return cbc(concatBytes(first, second), third);
}

import { inject, Injectable } from '@angular/core';
import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { LocalConfigService } from './local-config-service';

const key = 'objectresetlinks';

/** Remembers with which links of reset mails a password was set. Stores only hashes of their tokens. */
@Injectable({ providedIn: 'root' })
export class ResetLinks {
  private readonly localConfig = inject(LocalConfigService);

  private get used(): string[] {
    return this.localConfig.getObject(key) ?? [];
  }

  setUsed(token: string): void {
    this.localConfig.setObject(key, [...this.used, hash(token)]);
  }

  isUsed(token: string): boolean {
    return this.used.includes(hash(token));
  }
}

const hash = (token: string) => bytesToHex(md5(utf8ToBytes(token)));

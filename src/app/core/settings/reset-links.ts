import { inject, Injectable } from '@angular/core';
import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { LocalConfigService } from './local-config-service';

const key = 'objectresetlinks';

/** Remembers which links of reset mails are used. Stores no token, as it would let others set a new password. */
@Injectable({ providedIn: 'root' })
export class ResetLinks {
  private readonly localConfig = inject(LocalConfigService);

  /** Whether each link that was opened is used, by the hash of its token. */
  private get links(): Record<string, boolean> {
    return this.localConfig.getObject(key) ?? {};
  }

  open(token: string): void {
    this.localConfig.setObject(key, { ...this.links, [hash(token)]: false });
  }

  /** Marks all links as used: a newer mail makes the older ones invalid. */
  close(): void {
    this.localConfig.setObject(key, Object.fromEntries(Object.keys(this.links).map((link) => [link, true])));
  }

  isUsed(token: string): boolean {
    return !!this.links[hash(token)];
  }
}

const hash = (token: string) => bytesToHex(md5(utf8ToBytes(token)));

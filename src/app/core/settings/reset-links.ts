import { inject, Injectable } from '@angular/core';
import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { LocalConfigService } from './local-config-service';

const key = 'objectresetlinks';

/** Remembers which links of reset mails are no longer needed. Stores only hashes of their tokens. */
@Injectable({ providedIn: 'root' })
export class ResetLinks {
  private readonly localConfig = inject(LocalConfigService);
  /** The hashes of the links that were opened since the app started. */
  private readonly opened = new Set<string>();

  private get used(): string[] {
    return this.localConfig.getObject(key) ?? [];
  }

  open(token: string): void {
    this.opened.add(hash(token));
  }

  /** Call when the user has set a password: the server then refuses the links of all earlier mails. */
  close(): void {
    this.localConfig.setObject(key, [...this.used, ...this.opened]);
  }

  isUsed(token: string): boolean {
    return this.used.includes(hash(token));
  }
}

const hash = (token: string) => bytesToHex(md5(utf8ToBytes(token)));

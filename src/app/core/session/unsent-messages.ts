import { inject, Injectable } from '@angular/core';
import { OdooService } from '../server/odoo-service';
import { LocalConfigService } from '../settings/local-config-service';

/** A message of a conversation that the server has not answered yet. */
export interface UnsentMessage {
  /** In HTML. */
  body: string;
  date: string | false;
  /** The newest message that was known when it was sent; missing before that. */
  after?: number;
}

interface StoredMessages {
  uid?: number;
  /** By the id of the conversation. */
  channels: Record<number, readonly UnsentMessage[]>;
}

const storeKey = 'unsent-messages';

/** Keeps unsent messages on the phone, which may close the app at any time. */
@Injectable({ providedIn: 'root' })
export class UnsentMessages {
  private readonly odoo = inject(OdooService);
  private readonly localConfig = inject(LocalConfigService);

  /** Conversations that have some. */
  getChannels(): number[] {
    return Object.keys(this.read().channels).map(Number);
  }

  get(channel: number): readonly UnsentMessage[] {
    return this.read().channels[channel] ?? [];
  }

  set(channel: number, messages: readonly UnsentMessage[]): void {
    const { uid, channels } = this.read();
    if (messages.length) channels[channel] = messages.map(({ body, date, after }) => ({ body, date, after }));
    else delete channels[channel];
    this.localConfig.setObject(storeKey, { uid, channels });
  }

  clear(): void {
    this.localConfig.removeObject(storeKey);
  }

  /** Nobody sends what somebody else has written. */
  private read(): StoredMessages {
    const { uid } = this.odoo.getContext();
    const stored = this.localConfig.getObject<StoredMessages>(storeKey);
    return stored?.uid === uid && stored ? stored : { uid, channels: {} };
  }
}

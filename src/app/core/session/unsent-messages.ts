import { inject, Injectable } from '@angular/core';
import { OdooService } from '../server/odoo-service';
import { LocalConfigService } from '../settings/local-config-service';

/** A message that the server has not confirmed yet. */
export interface UnsentMessage {
  /** In HTML. */
  body: string;
  date: string | false;
  /** Id of the newest known message when this one was first sent; missing until then. */
  after?: number;
  /** When the last request was sent, in milliseconds since 1970. Missing if it can't arrive any more. */
  sentAt?: number;
  /** When to send the message again if that request has not arrived by then. Missing until the network is back. */
  resendAt?: number;
}

interface StoredMessages {
  uid?: number;
  /** Keyed by conversation id. */
  channels: Record<number, readonly UnsentMessage[]>;
}

const storeKey = 'unsent-messages';

/** Stores unsent messages on the device, since the phone may close the app at any time. */
@Injectable({ providedIn: 'root' })
export class UnsentMessages {
  private readonly odoo = inject(OdooService);
  private readonly localConfig = inject(LocalConfigService);

  /** Ids of the conversations with unsent messages. */
  getChannels(): number[] {
    const ids = Object.keys(this.read().channels).map(Number);
    return ids.filter((id) => this.get(id).length);
  }

  /** Leaves out blank messages, which earlier versions of the app have stored. */
  get(channel: number): readonly UnsentMessage[] {
    return (this.read().channels[channel] ?? []).filter(({ body }) => body.trim());
  }

  set(channel: number, messages: readonly UnsentMessage[]): void {
    const { uid, channels } = this.read();
    if (messages.length)
      channels[channel] = messages.map(({ body, date, after, sentAt, resendAt }) => ({
        body,
        date,
        after,
        sentAt,
        resendAt,
      }));
    else delete channels[channel];
    this.localConfig.setObject(storeKey, { uid, channels });
  }

  clear(): void {
    this.localConfig.removeObject(storeKey);
  }

  /** Ignores messages of another user, which must not be sent in the name of this one. */
  private read(): StoredMessages {
    const { uid } = this.odoo.getContext();
    const stored = this.localConfig.getObject<StoredMessages>(storeKey);
    return stored?.uid === uid && stored ? stored : { uid, channels: {} };
  }
}

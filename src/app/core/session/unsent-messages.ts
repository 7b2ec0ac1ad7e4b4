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

/** Keyed by conversation id. */
type StoredMessages = Record<number, readonly UnsentMessage[]>;

/** Stores each user's unsent messages on the device, since the phone may close the app at any time. */
@Injectable({ providedIn: 'root' })
export class UnsentMessages {
  private readonly odoo = inject(OdooService);
  private readonly localConfig = inject(LocalConfigService);

  /** Ids of the conversations with unsent messages. */
  getChannels(): number[] {
    return Object.keys(this.read()).map(Number);
  }

  get(channel: number): readonly UnsentMessage[] {
    return this.read()[channel] ?? [];
  }

  set(channel: number, messages: readonly UnsentMessage[]): void {
    const channels = this.read();
    if (messages.length)
      channels[channel] = messages.map(({ body, date, after, sentAt, resendAt }) => ({
        body,
        date,
        after,
        sentAt,
        resendAt,
      }));
    else delete channels[channel];
    this.localConfig.setObject(this.key, channels);
  }

  /** Deletes the messages of the current user, or of the last one after a sign-out. */
  clear(): void {
    this.localConfig.removeObject(this.key);
  }

  private read(): StoredMessages {
    return this.localConfig.getObject<StoredMessages>(this.key) ?? {};
  }

  private get key(): string {
    return `unsent-messages ${this.odoo.getContext().uid}`;
  }
}

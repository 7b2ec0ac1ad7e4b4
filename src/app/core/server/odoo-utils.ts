import { ArrayUtils } from '../lists/array-utils';
import type { OdooService } from './odoo-service';

export interface ChatSlot {
  message_unread_counter: number;
}

/** The open conversations of a user, as returned by "/mail/client_action". */
export interface ChannelSlots {
  channel_direct_message: ChatSlot[];
  channel_channel: ChatSlot[];
  channel_private_group: ChatSlot[];
}

type Values = Record<string, unknown>;

export class OdooUtils {
  /** Counts conversations with unread messages, not the messages. */
  static countUnreadChat(slots: ChannelSlots): number {
    const chats = [...slots.channel_direct_message, ...slots.channel_channel, ...slots.channel_private_group];
    return chats.filter((chat) => chat.message_unread_counter > 0).length;
  }

  /** Removes fields that are false, which the server sends for empty ones. */
  static objectRemoveFalse<T extends object>(record: T): Partial<T> {
    return Object.fromEntries(Object.entries(record).filter(([, value]) => value !== false)) as Partial<T>;
  }

  /** The values for `create`. Pass ids for many-to-one fields, not pairs: every list becomes a many-to-many command. */
  static savePreparateData(values: object, numeric: readonly string[] = []): Values {
    const payload: Values = {};
    for (const [name, value] of Object.entries(values)) {
      payload[name] = Array.isArray(value) ? ArrayUtils.prepareArrayIds4Remplace(value) : value;
    }
    for (const name of numeric) payload[name] = Number(payload[name]);
    delete payload['syncdate'];
    return payload;
  }

  /** The values for `write`: the id, and the fields that differ from the record as it was read. */
  static updatePreparateData(read: object, edited: object): Values {
    const before = read as Values;
    const payload: Values = JSON.parse(JSON.stringify(edited));
    for (const [name, value] of Object.entries(payload)) {
      if (name === 'id') continue;
      const old = before[name];
      if (asText(value) === asText(old)) delete payload[name];
      // A list in a field that was never read already contains commands.
      else if (Array.isArray(value) && old !== undefined) payload[name] = ArrayUtils.prepareArrayIds4Remplace(value);
    }
    delete payload['ids'];
    delete payload['syncdate'];
    return payload;
  }

  /** Calls a method without the user's context. */
  static getMethod<T = unknown>(odoo: OdooService, model: string, method: string, args: unknown[]): Promise<T> {
    return odoo.sendRequest<T>('/web/dataset/call_kw/', { model, method, args, kwargs: {} });
  }

  static callButton<T = unknown>(odoo: OdooService, params: object, timeout?: number): Promise<T> {
    return odoo.sendRequest<T>('/web/dataset/call_button', params, timeout);
  }
}

/** For comparison: an empty text equals false, and a number equals its text. */
const asText = (value: unknown) => (value === false ? '' : String(value ?? ''));

/*
 * Stores the notifications that the phone has received and tracks which ones are unread. Counting
 * and marking all as read work in the table, while `markRead` changes the object as well as its
 * row.
 */
import { TableRecord, tableOf } from './table-record';

export class PushNotificationRecord extends TableRecord {
  body = '';
  type = '';
  idevent = '';
  date = '';
  /** 0 unread, 1 read: the database can't index booleans. */
  read: 0 | 1 = 0;

  constructor(public title: string) {
    super();
  }

  protected table() {
    return notifications();
  }

  /** Newest first. */
  static async all(): Promise<PushNotificationRecord[]> {
    return (await notifications()).reverse().toArray();
  }

  static async countUnread(): Promise<number> {
    return (await notifications()).where({ read: 0 }).count();
  }

  /**
   * Resolves with 1 even if there was nothing to mark.
   */
  static async markAllRead(): Promise<1> {
    await (await notifications()).where({ read: 0 }).modify({ read: 1 });
    return 1;
  }

  static async deleteAll(): Promise<void> {
    await (await notifications()).clear();
  }

  async markRead(): Promise<void> {
    this.read = 1;
    // A record without a key has no row to change. `save` would not do here, because it adds a row
    // and fails if the key exists.
    if (this.id) await (await notifications()).update(this.id, { read: 1 });
  }
}

const notifications = () => tableOf('notificationPush', PushNotificationRecord);

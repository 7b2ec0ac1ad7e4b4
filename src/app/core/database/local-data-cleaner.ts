import { localDatabase } from './local-database';
import { LocalUser } from './local-user';

/** Clears the tables with data of a user. Callers need not wait: the database runs later requests afterwards. */
export class LocalDataCleaner {
  static cleanData(): void {
    LocalUser.forgetAll();
    void empty('users');
    LocalDataCleaner.cleanDataNoUser();
  }

  static cleanDataNoUser(): void {
    ['odooData', 'notificationPush', 'offlineData', 'offlineIdRecord'].forEach(empty);
  }
}

async function empty(table: string): Promise<void> {
  try {
    await (await localDatabase()).table(table).clear();
  } catch (error) {
    console.error(error);
  }
}

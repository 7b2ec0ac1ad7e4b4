import { localDatabase } from './local-database';

/** Empties what belongs to a user. Nobody waits for it: later reads and writes come after it by themselves. */
export class LocalDataCleaner {
  static cleanData(): void {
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

/*
 * Runs the record classes against a real local database: order and counting of notifications,
 * selection of offline changes, replacement of cached responses, and what the cleaner leaves. Most
 * checks read through the same static methods that the app can use, so they cover the queries as
 * well as the writing.
 */
import { InstanceRecord } from './instance-record';
import { LocalDataCleaner } from './local-data-cleaner';
import { localDatabase } from './local-database';
import { LocalUser } from './local-user';
import { OfflineIdRecord } from './offline-id-record';
import { OfflineOperation } from './offline-operation';
import { PushNotificationRecord } from './push-notification-record';
import { RequestCacheRecord } from './request-cache-record';

describe('records of the local database', () => {
  beforeEach(async () => {
    // `cleanData` would not do here: it keeps the saved servers and does not wait for the
    // database. This list contains every table.
    const { tables } = await localDatabase();
    await Promise.all(tables.map((table) => table.clear()));
  });

  it('lists notifications newest first, and counts the unread ones', async () => {
    // Saved one after another, because the order of the keys decides which one is newest.
    for (const title of ['first', 'second', 'third']) await new PushNotificationRecord(title).save();
    const [third, second] = await PushNotificationRecord.all();
    expect([third.title, second.title]).toEqual(['third', 'second']);

    // Of three unread ones, reading the third leaves 2, deleting the second leaves 1, and marking
    // the rest leaves 0.
    await third.markRead();
    expect(await PushNotificationRecord.countUnread()).toBe(2);
    await second.delete();
    expect(await PushNotificationRecord.countUnread()).toBe(1);
    await PushNotificationRecord.markAllRead();
    expect(await PushNotificationRecord.countUnread()).toBe(0);
  });

  it('finds the offline changes of one account', async () => {
    const add = (user: string, method: 'create' | 'write', id: number) =>
      new OfflineOperation('https://vostrel.example', 'db', user, 'crm.lead', method, '[]', '{}', id).save();
    await Promise.all([add('ana', 'create', -2), add('ana', 'write', 5), add('eva', 'create', -3)]);
    // `as const` makes this a tuple, which TypeScript requires for spreading it into separate
    // parameters.
    const account = ['https://vostrel.example', 'db', 'ana'] as const;
    const idsOf = (operations: OfflineOperation[]) => operations.map(({ idRecord }) => idRecord);
    expect(idsOf(await OfflineOperation.allCreate(...account))).toEqual([-2]);
    expect(idsOf(await OfflineOperation.getDataOffline(...account, 'write', 'crm.lead'))).toEqual([5]);

    await OfflineOperation.deleteByIdRecord(-2);
    // The row is gone by now; a repeated call must neither fail nor delete another change.
    await OfflineOperation.deleteByIdRecord(-2);
    expect(idsOf(await OfflineOperation.all(...account))).toEqual([5]);
  });

  it('stores one response for each request, and replaces it when the request is repeated', async () => {
    const remember = async (domain: string, requestData: string) => {
      const request = new RequestCacheRecord('https://vostrel.example', 'db', 'ana', 'travel.place');
      await Object.assign(request, { domain, requestData }).save();
      return request;
    };
    await remember('[]', 'Havana');
    await remember('[1]', 'Trinidad');
    // Has the same domain as the first request, so it replaces "Havana". The one with `[1]` keeps
    // a row of its own.
    const request = await remember('[]', 'Viñales');
    expect((await request.search())?.requestData).toBe('Viñales');
    // The search ignores the domain and upper or lower case, so "TRINI" finds "Trinidad". "havana"
    // finds nothing, since that response was replaced.
    const found = await request.searchList(['TRINI', 'havana']);
    expect(found.map(({ requestData }) => requestData)).toEqual(['Trinidad']);
  });

  it("clears a user's data and keeps the saved servers; the user record only when asked to", async () => {
    await Promise.all([
      new LocalUser(7, 'ana').save(),
      new OfflineIdRecord(-2, 12).save(),
      new InstanceRecord('Office').save(),
    ]);
    // Reads the user, the mapped id and the saved server, in this order.
    const left = async () => [await LocalUser.get(7), await OfflineIdRecord.get(-2), (await InstanceRecord.all())[0]];
    const user = expect.objectContaining({ uid: 7 });
    const instance = expect.objectContaining({ title: 'Office' });

    expect(await left()).toEqual([user, expect.objectContaining({ idRecordOnline: 12 }), instance]);
    // Not awaited on purpose: the reads that follow must already see the tables empty.
    LocalDataCleaner.cleanDataNoUser();
    expect(await left()).toEqual([user, undefined, instance]);
    LocalDataCleaner.cleanData();
    // `cleanData` also clears the users in memory, so null shows that the row itself is gone.
    expect(await left()).toEqual([null, undefined, instance]);
  });
});

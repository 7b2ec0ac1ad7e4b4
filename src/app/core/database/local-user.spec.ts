/*
 * Checks that `LocalUser` merges records of the same user and reports the outcome of each change
 * as a number. The tests share one database and the users in memory, so each starts with
 * `cleanData`.
 */
import { LocalDataCleaner } from './local-data-cleaner';
import { localDatabase } from './local-database';
import { LocalUser } from './local-user';

describe('LocalUser', () => {
  beforeEach(() => LocalDataCleaner.cleanData());

  it('keeps one row for a user, with the stored fields that a later record leaves out', async () => {
    // The first two compete for the same row. The second leaves out the partner and the image, so
    // those stay, while company 1 becomes 2.
    await Promise.all([
      new LocalUser(7, 'ana', 1, 70, undefined, 'iVBOR').save(),
      new LocalUser(7, 'ana', 2).save(),
      new LocalUser(8, 'eva').save(),
    ]);
    expect(await (await localDatabase()).table('users').count()).toBe(2);
    expect(await LocalUser.getByUsername('ana')).toMatchObject({
      uid: 7,
      company_id: 2,
      partner_id: 70,
      image: 'iVBOR',
    });
    expect(await LocalUser.getByUsername('leo')).toBeNull();
  });

  it('returns 1 when a favourite is added or removed, and 0 when nothing changes', async () => {
    const user = new LocalUser(7, 'ana');
    const answers = [];
    // 3 is new, then known already, and 4 is new: 1, 0, 1. Removing 3 twice adds 1 and 0.
    for (const id of [3, 3, 4]) answers.push(await user.addFavorite(id));
    for (const id of [3, 3]) answers.push(await user.deleteFavorite(id));
    expect(answers).toEqual([1, 0, 1, 1, 0]);
    expect((await LocalUser.get(7))?.patientFavorite).toEqual([4]);
  });

  it('returns -1 when there is nothing to delete or the database fails', async () => {
    await new LocalUser(7, 'ana').save();
    expect([await LocalUser.delete(7), await LocalUser.delete(7)]).toEqual([1, -1]);

    const log = vi.spyOn(console, 'error').mockReturnValue();
    const database = await localDatabase();
    // After an explicit `close`, Dexie rejects requests instead of opening the database again.
    database.close();
    expect([await new LocalUser(7, 'ana').save(), await LocalUser.delete(7)]).toEqual([-1, -1]);
    expect(log).toHaveBeenCalledTimes(2);
    // Other tests would fail without this, because `localDatabase` returns the same object to
    // them.
    await database.open();
    log.mockRestore();
  });
});

import type { Table } from 'dexie';
import { withTimeout } from '../async/with-timeout';
import { Many2onePair } from '../server/records';
import { localDatabase } from './local-database';
import { matching } from './table-record';

/** The names of the user's groups, or whether the user is a member, by name of the group. */
export type UserGroups = string[] | Record<string, boolean>;

/**
 * The users that were read or saved since the start of the app, by `uid`. They are read from here first: an iPhone may
 * end the process that holds the database while the app is in the background.
 */
let known = new Map<number, LocalUser>();

/** A user who has signed in on this phone. For guests, pages use one with `uid` 0 and an empty name. */
export class LocalUser {
  // `declare` adds no property. An unknown field must be absent, or `save` would overwrite the stored value.
  declare company_id?: number;
  declare partner_id?: number;
  /** Key of the row; undefined before the first `save`. */
  declare id?: number;
  /** The picture as base64 text. */
  declare image?: string | false;
  declare display_name?: string;
  declare grups?: UserGroups;
  /** The companies that the user may switch to. */
  declare companys?: Many2onePair[];
  declare patientFavorite?: number[];

  constructor(
    public uid: number,
    public username: string,
    company_id?: number,
    partner_id?: number,
    id?: number,
    image?: string | false,
    display_name?: string,
    /** Messages in the inbox that need action. Not loaded, since no page shows it and the server needs seconds for it. */
    public userMail = 0,
    /** Conversations with unread messages. Not loaded, for the same reason. */
    public userChat = 0,
    grups?: UserGroups,
    companys?: Many2onePair[],
  ) {
    Object.assign(this, withoutEmpty({ company_id, partner_id, id, image, display_name, grups, companys }));
  }

  static parseIUsers(row: LocalUser): LocalUser {
    return Object.assign(new LocalUser(row.uid, row.username), withoutEmpty(row));
  }

  static get(uid: number): Promise<LocalUser | null> {
    return find({ uid });
  }

  static getByUsername(username: string): Promise<LocalUser | null> {
    return find({ username });
  }

  /** Resolves with 1, or -1 when there was nothing to delete or the database failed. */
  static async delete(uid: number): Promise<1 | -1> {
    known.delete(uid);
    try {
      return (await useTable((users) => users.where({ uid }).delete())) ? 1 : -1;
    } catch (error) {
      console.error(error);
      return -1;
    }
  }

  /** Clears the memory, but not the database. */
  static forgetAll(): void {
    known = new Map();
  }

  /** Resolves with 1, or -1 when the database failed. */
  async save(): Promise<1 | -1> {
    const user = Object.assign(known.get(this.uid) ?? new LocalUser(this.uid, this.username), this);
    known.set(this.uid, user);
    try {
      // The transaction keeps two simultaneous calls from creating two rows for a user.
      await useTable((users) =>
        users.db.transaction('rw', users, async () => {
          const row = await users.get({ uid: this.uid });
          Object.assign(user, { ...row, ...user });
          await users.put({ ...row, ...this, id: row?.id });
        }),
      );
      return 1;
    } catch (error) {
      console.error(error);
      return -1;
    }
  }

  /** Resolves with 1, 0 when the record was a favourite already, or -1 when the database failed. */
  async addFavorite(id: number): Promise<1 | 0 | -1> {
    const favorites = this.patientFavorite ?? [];
    if (favorites.includes(id)) return 0;
    this.patientFavorite = [...favorites, id];
    return this.save();
  }

  async deleteFavorite(id: number): Promise<1 | 0 | -1> {
    const favorites = this.patientFavorite ?? [];
    if (!favorites.includes(id)) return 0;
    this.patientFavorite = favorites.filter((favorite) => favorite !== id);
    return this.save();
  }
}

async function find(values: Partial<LocalUser>): Promise<LocalUser | null> {
  // A logout may clear the memory while the database responds.
  const users = known;
  const user = [...users.values()].find(matching(values)) ?? (await useTable((table) => table.get(values)));
  if (!user) return null;
  if (!users.has(user.uid)) users.set(user.uid, user);
  return LocalUser.parseIUsers(user);
}

/** Rejects if the database fails or takes longer than 3 s, because it may never respond. */
function useTable<T>(action: (users: Table<LocalUser, number>) => PromiseLike<T>): Promise<T> {
  const answer = localDatabase().then((database) => action(database.table('users')));
  return withTimeout(3000, answer, new Error('The database does not respond.'));
}

function withoutEmpty(fields: object): object {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value));
}

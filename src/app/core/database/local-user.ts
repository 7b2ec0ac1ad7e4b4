import { Many2onePair } from '../server/records';
import { localDatabase } from './local-database';

/** The names of the user's groups, or whether the user is a member, by name of the group. */
export type UserGroups = string[] | Record<string, boolean>;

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
    /** Messages in the inbox that need action. */
    public userMail = 0,
    /** Conversations with unread messages. */
    public userChat = 0,
    grups?: UserGroups,
    companys?: Many2onePair[],
  ) {
    Object.assign(this, withoutEmpty({ company_id, partner_id, id, image, display_name, grups, companys }));
  }

  static parseIUsers(row: LocalUser): LocalUser {
    return Object.assign(new LocalUser(row.uid, row.username), withoutEmpty(row));
  }

  static async get(uid: number): Promise<LocalUser | null> {
    const row = await (await users()).get({ uid });
    return row ? LocalUser.parseIUsers(row) : null;
  }

  static async getByUsername(username: string): Promise<LocalUser | null> {
    const row = await (await users()).get({ username });
    return row ? LocalUser.parseIUsers(row) : null;
  }

  /** Resolves with 1, or -1 when there was nothing to delete or the database failed. */
  static async delete(uid: number): Promise<1 | -1> {
    try {
      return (await (await users()).where({ uid }).delete()) ? 1 : -1;
    } catch (error) {
      console.error(error);
      return -1;
    }
  }

  /** Resolves with 1, or -1 when the database failed. */
  async save(): Promise<1 | -1> {
    try {
      // The transaction keeps two simultaneous calls from creating two rows for a user.
      const table = await users();
      await table.db.transaction('rw', table, async () => {
        const row = await table.get({ uid: this.uid });
        await table.put({ ...row, ...this, id: row?.id });
      });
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

const users = async () => (await localDatabase()).table<LocalUser, number>('users');

function withoutEmpty(fields: object): object {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value));
}

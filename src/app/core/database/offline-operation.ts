/*
 * Keeps the queue of changes that wait for the server, one row for each, with the account, the
 * call and the record concerned. Saving and deleting come from `TableRecord`, and the static
 * queries select rows by account, method and model.
 */
import { dayjs } from '../language/dates';
import { matching, TableRecord, tableOf } from './table-record';

/** A change made offline, to be sent once the server is reachable. */
export class OfflineOperation extends TableRecord {
  /**
   * Dexie restores rows without running the constructor, so a stored time is kept. The text starts
   * with the day and doesn't sort by time.
   */
  createdate = dayjs().format('DD/MM/YYYY hh:mm A');
  attempts = 0;

  constructor(
    public odooServer: string,
    public odooDB: string,
    public odooUser: string,
    public model: string,
    public method: 'create' | 'write',
    public args: string,
    public kwargs: string,
    public idRecord: number,
  ) {
    super();
  }

  protected table() {
    return operations();
  }

  static async countDataSync(): Promise<number> {
    return (await operations()).count();
  }

  /**
   * Deletes the first row found for the record, and does nothing if there is none.
   */
  static async deleteByIdRecord(idRecord: number): Promise<void> {
    await (await (await operations()).get({ idRecord }))?.delete();
  }

  static all(odooServer: string, odooDB: string, odooUser: string): Promise<OfflineOperation[]> {
    return find({ odooServer, odooDB, odooUser });
  }

  static allCreate(odooServer: string, odooDB: string, odooUser: string): Promise<OfflineOperation[]> {
    return find({ odooServer, odooDB, odooUser, method: 'create' });
  }

  static allUpdate(odooServer: string, odooDB: string, odooUser: string): Promise<OfflineOperation[]> {
    return find({ odooServer, odooDB, odooUser, method: 'write' });
  }

  static getDataOffline(
    odooServer: string,
    odooDB: string,
    odooUser: string,
    method: 'create' | 'write',
    model: string,
  ): Promise<OfflineOperation[]> {
    return find({ odooServer, odooDB, odooUser, method, model });
  }
}

const operations = () => tableOf('offlineData', OfflineOperation);

/**
 * Compares all rows in code and returns them in the order of their keys, so the oldest change
 * comes first.
 */
const find = async (values: Partial<OfflineOperation>) => (await operations()).filter(matching(values)).toArray();

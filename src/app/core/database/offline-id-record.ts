import { TableRecord, tableOf } from './table-record';

/** Tells which id the server gave to a record that was created offline. */
export class OfflineIdRecord extends TableRecord {
  constructor(
    /** Provisional, below 0. */
    public idRecordOffline: number,
    public idRecordOnline: number,
  ) {
    super();
  }

  protected table() {
    return ids();
  }

  static async get(idRecordOffline: number): Promise<OfflineIdRecord | undefined> {
    return (await ids()).get({ idRecordOffline });
  }
}

const ids = () => tableOf('offlineIdRecord', OfflineIdRecord);

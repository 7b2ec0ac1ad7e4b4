import { TableRecord, tableOf } from './table-record';

/** Maps the provisional id of a record created offline to its id on the server. */
export class OfflineIdRecord extends TableRecord {
  constructor(
    /** Provisional and negative. */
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

import { TableRecord, tableOf } from './table-record';

/** A server with the account to use there. */
export class InstanceRecord extends TableRecord {
  user = '';
  /** Encrypted by `CryptoService`, never in the clear. */
  password = '';
  server = '';
  imagen = '';

  constructor(public title: string) {
    super();
  }

  protected table() {
    return instances();
  }

  /** Newest first. */
  static async all(): Promise<InstanceRecord[]> {
    return (await instances()).reverse().toArray();
  }
}

const instances = () => tableOf('multiInstances', InstanceRecord);

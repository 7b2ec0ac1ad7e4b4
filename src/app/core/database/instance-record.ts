import { TableRecord, tableOf } from './table-record';

/** A server with the account to use there. */
export class InstanceRecord extends TableRecord {
  user = '';
  /** Only ever as `CryptoService` has encrypted it. */
  password = '';
  server = '';
  imagen = '';

  constructor(public title: string) {
    super();
  }

  protected table() {
    return instances();
  }

  /** The newest first. */
  static async all(): Promise<InstanceRecord[]> {
    return (await instances()).reverse().toArray();
  }
}

const instances = () => tableOf('multiInstances', InstanceRecord);

import { matching, TableRecord, tableOf } from './table-record';

/** A request with its stored response, `requestData`. */
export class RequestCacheRecord extends TableRecord {
  method = '';
  args = '';
  kwargs = '';
  domain = '';
  fields = '';
  sort = '';
  offset = 0;
  limit = 0;
  requestData = '';

  constructor(
    public odooServer: string,
    public odooDB: string,
    public odooUser: string,
    public model: string,
  ) {
    super();
  }

  protected table() {
    return requests();
  }

  /** The stored record of the same request. */
  async search(): Promise<RequestCacheRecord | undefined> {
    const { odooServer, odooDB, odooUser, model, method, args, kwargs, domain, fields, sort, offset, limit } = this;
    const request = { odooServer, odooDB, odooUser, model, method, args, kwargs, domain, fields, sort, offset, limit };
    return (await requests()).get(request);
  }

  /** Stored calls of the same method with the same arguments whose response contains one of the words. */
  async searchList(words: string[]): Promise<RequestCacheRecord[]> {
    const { odooServer, odooDB, odooUser, model, method, args } = this;
    return (await requests())
      .filter(matching({ odooServer, odooDB, odooUser, model, method, args }))
      .and(({ requestData }) => words.some((word) => requestData.toLowerCase().includes(word.toLowerCase())))
      .toArray();
  }

  /** Resolves with 1, or -1 when the record could not be written. */
  override async save(): Promise<1 | -1> {
    const row = await this.search().catch((error) => {
      console.error('OdooData.Save Error: ', error);
      throw error;
    });
    try {
      await (await requests()).put({ ...row, ...this, id: row?.id });
      return 1;
    } catch (error) {
      console.error(error);
      return -1;
    }
  }
}

const requests = () => tableOf('odooData', RequestCacheRecord);

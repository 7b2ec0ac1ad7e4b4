/** A record with its id and the requested fields. */
export type Row = { id: number; [field: string]: unknown };
export type Values = Record<string, unknown>;

/** Terms `[field, operator, value]`, with "|", "&" and "!" in front of the terms that they apply to. */
export type Domain = unknown[];

/** Field names. `{ relation: [fields] }` returns the related records instead of pairs or ids. */
export type FieldList = (string | { [relation: string]: FieldList })[];

/**
 * A relation, date, number or selection, or a field with a default or a computed value. Models need not list other
 * fields: these are plain values, and false while unset.
 */
export type Field = (
  | { type: 'value' | 'number' | 'date' | 'datetime' }
  | { type: 'selection'; codes: readonly string[] }
  | { type: 'many2one' | 'many2many'; model: string }
  | { type: 'one2many'; model: string; inverse: string }
) & {
  /** A value, or a function without parameters that makes one for each new record. */
  default?: unknown;
  /**
   * Called at each read. The field can be searched, sorted and grouped like any other, but not written. For a relation,
   * return an id or a list of ids.
   */
  compute?: (row: Row, db: Database) => unknown;
  /** Only users with this right may read the field. */
  group?: string;
  /** Groups show the mean of this number instead of its sum. */
  mean?: boolean;
};

/** Whom a notification reaches: the members of a conversation that has a new message, or one person. */
export type BusChannel = [model: 'mail.channel' | 'res.partner', id: number];

export interface Events {
  /** Answers the long polls of the apps concerned, which then load what is new. `message` says what has happened. */
  notify(...event: [...channel: BusChannel, message?: object]): void;
  /** Whether this user's app is polling, or was a moment ago. */
  isOnline(uid: number): boolean;
}

export interface MethodCall {
  db: Database;
  session: Session;
  events: Events;
  args: unknown[];
  /** `context` is always set, also for buttons. */
  kwargs: Values & { context: Values };
}

export interface ModelDefinition {
  name: string;
  fields?: Record<string, Field>;
  /** Further values of a new record, which depend on the user or on the page that creates it. */
  defaults?: (call: { db: Database; session: Session; context: Values }) => Values;
  /** Throws an `OdooFault` for invalid values: all values of a new record, or the changed values of an existing one. */
  check?: (values: Values) => void;
  /** Returns values that follow from a change. `row` is the changed record, `written` are the changed values. */
  onWrite?: (row: Row, written: Values, db: Database) => Values;
  /** Fields whose texts depend on the language of the request. All others are the same for everybody. */
  translated?: string[];
  /** The default order of lists. */
  order?: string;
  /** Who may read the model: everybody, signed-in users, only the staff (the default), or no request at all. */
  access?: 'public' | 'user' | 'staff' | 'nobody';
  /**
   * Methods for `call_kw` and `call_button`. They override general methods of the same name. Everybody who may read the
   * model may call them, whereas the general methods that change records are only for the staff.
   */
  methods?: Record<string, (call: MethodCall) => unknown>;
  /** Limits the records that a user sees through the general methods. `partner` is the user's partner id. */
  visible?: (partner: number, isCustomer: boolean) => Domain;
  /** The initial records, with many-to-many fields as plain lists of ids. */
  records?: Values[];
  /** New records get ids that no earlier start of the server has given, because the app remembers them. */
  idsFromClock?: boolean;
}

export interface ReadOptions {
  order?: string;
  offset?: number;
  /** Without a limit, or with 0, all records are returned. */
  limit?: number;
}

/** A group's value under the name of the grouped field, `<field>_count`, sums, and the domain of its records. */
export interface Group {
  __domain: Domain;
  [member: string]: unknown;
}

export interface Model {
  readonly definition: ModelDefinition;
  search(domain?: Domain, options?: ReadOptions): number[];
  count(domain?: Domain): number;
  /** Returns records in the order of the ids, without unknown ones. Reads all fields unless `fields` names some. */
  read(ids: number[], fields?: FieldList): Row[];
  searchRead(domain?: Domain, fields?: FieldList, options?: ReadOptions): Row[];
  readGroup(domain: Domain, fields: string[], groupBy: string, options?: ReadOptions): Group[];
  /** The number of records and the sums of their number fields, like groups without a grouped field. */
  totals(domain: Domain, fields: string[]): Values;
  nameGet(ids: number[]): [number, string][];
  /** Returns at most 100 by default; a limit of 0 means all. */
  nameSearch(name: string, domain?: Domain, limit?: number): [number, string][];
  /** The default values of a new record. */
  defaults(): Values;
  /** Lists take Odoo's commands, or plain ids to link. */
  create(values: Values): number;
  write(ids: number[], values: Values): void;
  unlink(ids: number[]): void;
}

export interface Database {
  /** Throws when there is no such model. */
  model(name: string): Model;
  /** Returns what `act` returns, which reads and writes texts in this language, such as "en_US", until its first `await`. */
  inLanguage<T>(lang: string, act: () => T): T;
  /** Translates a Spanish text to the current language. */
  translate(text: string): string;
}

export interface Session {
  id: string;
  /** 0 for a guest. */
  uid: number;
  /** For example the cart and the price list. */
  data: Values;
}

/** A record as it goes over the wire: its id and whatever was asked for. */
export type Row = { id: number; [field: string]: unknown };
export type Values = Record<string, unknown>;

/** `[field, operator, value]` leaves; "|", "&" and "!" stand before the terms that they join. */
export type Domain = unknown[];

/** Field names; a relation named as `{ relation: [...] }` answers records of its own in place of pairs or ids. */
export type FieldList = (string | { [relation: string]: FieldList })[];

/**
 * What a value alone does not tell. A field that a model does not name here is a plain value, false while it is unset:
 * so a model only lists its relations, dates, numbers, defaults and computed fields.
 */
export type Field = (
  | { type: 'value' | 'number' | 'date' | 'datetime' }
  | { type: 'many2one' | 'many2many'; model: string }
  | { type: 'one2many'; model: string; inverse: string }
) & {
  /** A value, or a function without parameters that makes one for each new record. */
  default?: unknown;
  /**
   * Worked out at each read; such a field can be searched, sorted and grouped like any other, but not written.
   * Relations answer an id or ids.
   */
  compute?: (row: Row, db: Database) => unknown;
  /** Groups tell the mean of this number, not its sum. */
  mean?: boolean;
};

/** Tells the apps that wait for news that they should look again. */
export interface Events {
  notify(): void;
  /** Whether this user's app is listening, or was a moment ago. */
  isThere(uid: number): boolean;
}

export interface MethodCall {
  db: Database;
  session: Session;
  events: Events;
  args: unknown[];
  /** `context` is always there, also when a button was pressed. */
  kwargs: Values & { context: Values };
}

export interface ModelDefinition {
  name: string;
  fields?: Record<string, Field>;
  /** What a new record holds besides its fields' defaults, where that depends on who makes it and from which page. */
  defaults?: (call: { db: Database; session: Session; context: Values }) => Values;
  /** Refuses, by an `OdooFault`, what nobody may store: all of a new record, or what is changed of an old one. */
  check?: (values: Values) => void;
  /** Further values that follow from a change: `row` is the record as it is now, `written` what was changed. */
  onWrite?: (row: Row, written: Values, db: Database) => Values;
  /** How lists are sorted that ask for nothing else. */
  order?: string;
  /** Who may read it: everybody, whoever is signed in, the staff alone (as without this), or no request at all. */
  access?: 'public' | 'user' | 'staff' | 'nobody';
  /**
   * What `call_kw` and `call_button` can run besides the general methods, by method name. One that bears the name of a
   * general method takes its place. Whoever may read the model may call them; general methods that change it are the
   * staff's.
   */
  methods?: Record<string, (call: MethodCall) => unknown>;
  /** Narrows what a user, known by their partner, sees through the general methods to records meant for them. */
  visible?: (partner: number) => Domain;
  /** The records that the server starts with; many-to-many fields as plain lists of ids. */
  records?: Values[];
}

export interface ReadOptions {
  order?: string;
  offset?: number;
  /** 0 and absent mean all. */
  limit?: number;
  /** For the names of months, such as "es_ES". */
  lang?: string;
}

/** The value under the name that it was grouped by, `<field>_count`, sums, and the domain of its records. */
export interface Group {
  __domain: Domain;
  [member: string]: unknown;
}

export interface Model {
  readonly definition: ModelDefinition;
  search(domain?: Domain, options?: ReadOptions): number[];
  count(domain?: Domain): number;
  /** Records in the order of the ids; unknown ids are left out. Without fields: all that the record holds. */
  read(ids: number[], fields?: FieldList): Row[];
  searchRead(domain?: Domain, fields?: FieldList, options?: ReadOptions): Row[];
  readGroup(domain: Domain, fields: string[], groupBy: string, options?: ReadOptions): Group[];
  nameGet(ids: number[]): [number, string][];
  /** At most 100 unless told otherwise, 0 means all. */
  nameSearch(name: string, domain?: Domain, limit?: number): [number, string][];
  /** What a new record holds unless it is told otherwise. */
  defaults(): Values;
  /** Lists take Odoo's commands; a plain id in one links that record. */
  create(values: Values): number;
  write(ids: number[], values: Values): void;
  unlink(ids: number[]): void;
}

export interface Database {
  /** Throws when there is no such model. */
  model(name: string): Model;
}

export interface Session {
  id: string;
  /** 0 for a guest. */
  uid: number;
  /** What a visit keeps on the server: the cart, the price list. */
  data: Values;
}

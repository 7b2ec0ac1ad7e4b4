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
  /** A value, or a function that makes one for each new record. */
  default?: unknown;
  /** Worked out at each read; such a field can be searched, sorted and grouped like any other. */
  compute?: (row: Row, db: Database) => unknown;
};

export interface MethodCall {
  db: Database;
  session: Session;
  args: unknown[];
  kwargs: Values;
}

export interface ModelDefinition {
  name: string;
  fields?: Record<string, Field>;
  /** How lists are sorted that ask for nothing else. */
  order?: string;
  /** Who may read it through the private routes; guests only ever see what is public. */
  access?: 'public' | 'user' | 'staff';
  /** What `call_kw` and `call_button` can run besides the general methods, by method name. */
  methods?: Record<string, (call: MethodCall) => unknown>;
  /** The records that the server starts with. */
  records?: Values[];
}

export interface ReadOptions {
  order?: string;
  offset?: number;
  /** 0 and absent mean all. */
  limit?: number;
}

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
  nameSearch(name: string, domain?: Domain, limit?: number): [number, string][];
  create(values: Values): number;
  write(ids: number[], values: Values): void;
  unlink(ids: number[]): void;
}

export interface Database {
  model(name: string): Model;
}

export interface Session {
  id: string;
  /** 0 for a guest. */
  uid: number;
  /** What a visit keeps on the server: the cart, the price list. */
  data: Values;
}

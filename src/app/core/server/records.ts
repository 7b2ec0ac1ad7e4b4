/** A many-to-one value as the server reads it out; it takes the bare id back. */
export type Many2onePair = [id: number, name: string];

/** A list of `[field, operator, value]` leaves with "|" and "&" before the terms that they join. */
export type Domain = (string | [field: string, operator: string, value: unknown])[];

/** Field names; a relation named as `{ relation: [...] }` answers records of its own in place of pairs or ids. */
export type FieldList = readonly (string | { readonly [relation: string]: FieldList })[];

/** A change of an x-to-many field: `[6, false, ids]` replaces all links, `[4, id, null]` adds one. */
export type X2manyCommand = [code: number, id: number | false, value: unknown];

/** The keyword arguments of a model call. */
export interface KeywordArguments {
  context?: Record<string, unknown>;
  [name: string]: unknown;
}

/** What a method of a model is called with. */
export type ModelCall = [
  model: string,
  method: string,
  args: unknown[],
  kwargs?: KeywordArguments,
  /** Asks the server to answer beyond the user's own rights, where it allows that. */
  asAdmin?: boolean,
];

/** What a search that reads its records is called with. */
export type SearchCall = [model: string, domain: Domain, fields: FieldList, limit: number, asAdmin?: boolean];

/** The part of every model call's context that belongs to the user. The server may send further members. */
export interface UserContext {
  lang?: string;
  tz?: string | false;
  uid?: number;
  [member: string]: unknown;
}

/** The error object of a JSON-RPC reply. */
export interface ServerFault {
  code?: number;
  message?: string;
  data?: {
    name?: string;
    message?: string;
    debug?: string;
    exception_type?: string;
    fault_code?: string;
    [member: string]: unknown;
  };
  /** Name of the exception, once it has been taken out of `data.fault_code`. */
  type?: string;
}

/** What every failed server call rejects with. */
export interface ServerError {
  title: string;
  /** For people; newlines have become "<br />". */
  message: string;
  /** The server's own error object, or the login answer that names no user. */
  fullTrace?: ServerFault | AuthenticateAnswer;
  /** Set when the HTTP status told of the failure, for example "Internal Server Error". */
  statusText?: string;
}

export interface AuthenticateAnswer {
  uid?: number | false;
  username?: string;
  company_id?: number;
  partner_id?: number;
  user_context?: UserContext;
  session_id?: string;
  [member: string]: unknown;
}

export interface SearchReadResult<T> {
  /** How many records match, all pages together. */
  length: number;
  records: T[];
}

/** Where to return to: a route, or a product with the ids of the list that it was opened from. */
export type PositionRecord =
  { isDirectPage: true; pageName: string } | { isDirectPage: false; id: number; itemsPages?: readonly number[] };

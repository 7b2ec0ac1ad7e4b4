/** A many-to-one value as the server sends it; writing takes the id alone. */
export type Many2onePair = [id: number, name: string];

/** A list of `[field, operator, value]` leaves with "|" and "&" before the terms that they join. */
export type Domain = (string | [field: string, operator: string, value: unknown])[];

/** Field names; a relation given as `{ relation: [...] }` is read as records instead of pairs or ids. */
export type FieldList = readonly (string | { readonly [relation: string]: FieldList })[];

/** A change of an x-to-many field: `[6, false, ids]` replaces all links, `[4, id, null]` adds one. */
export type X2manyCommand = [code: number, id: number | false, value: unknown];

/** The keyword arguments of a model call. */
export interface KeywordArguments {
  context?: Record<string, unknown>;
  [name: string]: unknown;
}

/** The arguments of a model call. */
export type ModelCall = [
  model: string,
  method: string,
  args: unknown[],
  kwargs?: KeywordArguments,
  /** Asks the server to ignore the user's access rights, where it allows that. */
  asAdmin?: boolean,
  /** Milliseconds without a response after which the request fails. */
  timeout?: number,
];

/** The arguments of `searchRead`. */
export type SearchCall = [model: string, domain: Domain, fields: FieldList, limit: number, asAdmin?: boolean];

/** The user's part of the context of every model call. The server may send further members. */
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
    /** The arguments of the exception; the first is its text. */
    arguments?: [text?: string, ...others: unknown[]];
    debug?: string;
    exception_type?: string;
    fault_code?: string;
    [member: string]: unknown;
  };
  /** Name of the exception, which `toServerError` extracts from `data.fault_code`. */
  type?: string;
}

/** A text for the user in a successful response. */
export interface ServerWarning {
  title?: string | false;
  message?: string | false;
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
  /** The number of matching records on all pages. */
  length: number;
  records: T[];
}

/**
 * The page to reopen after a login: a route, a product with the ids of the list that it was opened from, or the chosen
 * flights.
 */
export type PositionRecord =
  | { isDirectPage: true; pageName: string }
  | { isDirectPage: false; id: number; itemsPages?: readonly number[]; hab_selected?: number }
  | { flights: readonly number[] };

import { Database, Events, Session, Values } from '../orm/types';

export interface RouteCall<Params = Values> {
  db: Database;
  session: Session;
  events: Events;
  /** JSON-RPC: `params`. Form: its fields, with JSON already parsed. GET: the query. */
  params: Params;
  /** Values of the `:name` parts of the route's path. */
  path: Record<string, string>;
  /** The server's address, as the caller knows it. */
  address: string;
}

export type Handler = (call: RouteCall) => unknown;

/** Registers the handlers in `demo/routes`. */
export interface Routes {
  /** A JSON-RPC POST; what the handler returns becomes `result`. Guests are refused unless `guests` is set. */
  rpc(path: string, handler: Handler, options?: { guests: boolean }): void;
  /** A form-encoded POST, open to guests; what the handler returns is the whole reply. */
  form(path: string, handler: Handler): void;
  /** A GET that returns JSON, or the bytes and type of a `Download`; a `missing_error` becomes status 404. */
  get(path: string, handler: Handler): void;
}

export interface Download {
  type: string;
  content: Buffer | string;
}

export type FaultKind =
  | 'user_error'
  | 'validation_error'
  | 'access_error'
  | 'access_denied'
  | 'missing_error'
  | 'internal_error'
  | 'session_expired';

/** An error for a handler to throw. The app receives it in Odoo's format. */
export class OdooFault extends Error {
  constructor(
    message: string,
    readonly kind: FaultKind = 'user_error',
  ) {
    super(message);
  }
}

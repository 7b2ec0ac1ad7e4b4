/*
 * Turns a thrown error into an error object in the form of Odoo's JSON-RPC. `toOdooError` picks
 * the code, exception name and arguments by the fault's kind, and `odooError` derives the message
 * and a traceback from them. Errors of other classes become `internal_error` with their own
 * message.
 */
import { FaultKind, OdooFault } from './types';

const names: Record<FaultKind, string> = {
  user_error: 'odoo.exceptions.UserError',
  validation_error: 'odoo.exceptions.ValidationError',
  access_error: 'odoo.exceptions.AccessError',
  access_denied: 'odoo.exceptions.AccessDenied',
  missing_error: 'odoo.exceptions.MissingError',
  internal_error: 'builtins.Exception',
  session_expired: 'odoo.http.SessionExpiredException',
};

/** Python's form of the arguments that follow the text of an exception. */
const rests: Partial<Record<FaultKind, (string | null)[]>> = {
  user_error: [''],
  internal_error: [],
  session_expired: [],
};

const odooError = (code: number, title: string, name: string, args: (string | null)[], exception_type: string) => {
  // A null argument is written as Python's `None`, so an access error with the text `No` gives
  // `No`, a line break and `None`.
  const message = args.map((arg) => arg ?? 'None').join('\n');
  const debug = `Traceback (most recent call last):\n${name}: ${message}`;
  return { code, message: title, data: { name, message, arguments: args, exception_type, debug } };
};

/** Returns the error in Odoo's format, which the app expects. */
export function toOdooError(error: unknown) {
  const { kind, message } =
    error instanceof OdooFault ? error : new OdooFault((error as Error).message, 'internal_error');
  // An expired session differs from the rest: code 100, a fixed text, and `internal_error` as its
  // type.
  if (kind === 'session_expired') {
    return odooError(100, 'Odoo Session Expired', names[kind], ['Session expired'], 'internal_error');
  }
  return odooError(200, 'Odoo Server Error', names[kind], [message, ...(rests[kind] ?? [null])], kind);
}

export const notFound = odooError(
  200,
  'Odoo Server Error',
  'werkzeug.exceptions.NotFound',
  ['404: Not Found'],
  'internal_error',
);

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

const odooError = (code: number, title: string, name: string, args: (string | null)[], exception_type: string) => {
  const message = args.map((arg) => arg ?? 'None').join('\n');
  const debug = `Traceback (most recent call last):\n${name}: ${message}`;
  return { code, message: title, data: { name, message, arguments: args, exception_type, debug } };
};

/** Returns the error in Odoo's format, which the app expects. */
export function toOdooError(error: unknown) {
  const { kind, message } =
    error instanceof OdooFault ? error : new OdooFault((error as Error).message, 'internal_error');
  if (kind === 'session_expired') {
    return odooError(100, 'Odoo Session Expired', names[kind], ['Session expired'], 'internal_error');
  }
  // Odoo's own exceptions have a second argument, which is of no use.
  const args = kind === 'internal_error' ? [message] : [message, kind === 'user_error' ? '' : null];
  return odooError(200, 'Odoo Server Error', names[kind], args, kind);
}

export const notFound = odooError(
  200,
  'Odoo Server Error',
  'werkzeug.exceptions.NotFound',
  ['404: Not Found'],
  'internal_error',
);

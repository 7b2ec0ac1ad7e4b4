import { FaultKind, OdooFault } from './types';

const names: Record<FaultKind, string> = {
  user_error: 'openerp.exceptions.UserError',
  access_error: 'openerp.exceptions.AccessError',
  access_denied: 'openerp.exceptions.AccessDenied',
  missing_error: 'openerp.exceptions.MissingError',
  internal_error: 'builtins.Exception',
  session_expired: 'openerp.http.SessionExpiredException',
};

const odooError = (code: number, title: string, name: string, message: string, exception_type: string) => ({
  code,
  message: title,
  data: { name, message, debug: message, exception_type },
});

/** Returns the error in Odoo's format, which the app expects. */
export function toOdooError(error: unknown) {
  const { kind, message } =
    error instanceof OdooFault ? error : new OdooFault((error as Error).message, 'internal_error');
  return kind === 'session_expired'
    ? odooError(100, 'Odoo Session Expired', names[kind], 'Session expired', 'internal_error')
    : odooError(200, 'Odoo Server Error', names[kind], message, kind);
}

export const notFound = odooError(
  200,
  'Odoo Server Error',
  'werkzeug.exceptions.NotFound',
  '404: Not Found',
  'internal_error',
);

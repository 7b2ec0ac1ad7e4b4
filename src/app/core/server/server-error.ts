import { ServerError, ServerFault } from './records';

/** What callers get of the server's own error object. */
export function toServerError(fault: ServerFault): ServerError {
  const [title = '', message = ''] = describe(fault);
  return { title, message: message.replaceAll('\n', '<br />'), fullTrace: fault };
}

/** Whether a call has failed since the user lacks the rights for it. */
export const isAccessError = (error: unknown): boolean =>
  (Object(error) as { fullTrace?: ServerFault }).fullTrace?.data?.exception_type === 'access_error';

/** Whether the server has understood, and says no: it would say so again. */
export const isRefusal = (error: unknown): boolean => {
  const { title, fullTrace } = Object(error) as ServerError & { fullTrace?: ServerFault };
  const type = fullTrace?.data?.exception_type;
  return !!type && type !== 'internal_error' && title !== 'session_expired';
};

/** Whether the server has answered with an error, other than an ended session: not a gateway before it that waits. */
export const isAnswered = (error: unknown): boolean => {
  const { title, fullTrace, statusText = '' } = Object(error) as ServerError;
  return title !== 'session_expired' && (!!fullTrace || /^(Internal|HTTP 4)/.test(statusText));
};

function describe(fault: ServerFault): [title?: string, message?: string] {
  const { code, message, data } = fault;
  const isOdooError = message === 'Odoo Server Error';
  if (code === 200 && isOdooError && data?.name === 'werkzeug.exceptions.NotFound') {
    return ['page_not_found', 'HTTP Error'];
  }
  if (
    (code === 100 && message === 'Odoo Session Expired') ||
    (code === 300 && message === 'OpenERP WebClient Error' && data?.debug?.includes('SessionExpiredException'))
  ) {
    return ['session_expired'];
  }
  if (isOdooError && /FATAL: {2}database "(.+)" does not exist/.test(data?.message ?? '')) {
    return ['database_not_found', data?.message];
  }
  if (data?.name === 'openerp.exceptions.AccessError') return ['AccessError', data.message];

  // Some exceptions carry their name at the head of their text: "AccessDenied -- Wrong token".
  const type = /^(.*?) -- /.exec(String(data?.fault_code))?.[1];
  if (data && type) {
    fault.type = type;
    data.fault_code = String(data.fault_code).slice(type.length + 4);
    if (code === 200) return [type, data.fault_code];
  }
  return [message, data?.debug ?? message];
}

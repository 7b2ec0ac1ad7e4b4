import { AuthenticateAnswer, ServerFault } from './records';

/*
 * The ways in which a request fails (`FailureKind`), and what the functions below say about the error:
 *
 * |                 | Refused  | Crash    | Error page | Gateway | Wrong format | No response | Signed out |
 * | --------------- | -------- | -------- | ---------- | ------- | ------------ | ----------- | ---------- |
 * | `isRefusal`     | yes      |          |            |         |              |             |            |
 * | `isAccessError` | some     |          |            |         |              |             |            |
 * | `isAnswered`    | yes      | yes      | yes        |         |              |             |            |
 * | `isCrash`       |          | yes      |            |         |              |             |            |
 * | `isRolledBack`  | yes      | yes      |            |         |              |             | yes        |
 * | `isUnreadable`  |          |          |            |         | yes          |             |            |
 * | `isSignedOut`   |          |          |            |         |              |             | yes        |
 * | `hasResponse`   | yes      | yes      | yes        | yes     | yes          |             | yes        |
 * | `unlessRefused` | resolves | resolves | resolves   | rejects | resolves     | rejects     | rejects    |
 *
 * - Refused: Odoo gives a reason for the user, such as a missing value or access right.
 * - Crash: Odoo reports any other exception, such as a mistake in its code.
 * - Error page: status 500 or 4xx without an error object.
 * - Gateway: any other error status, such as 502 while Odoo restarts.
 * - Wrong format: status 200 with a web page, such as the login page of a public Wi-Fi, or with unexpected JSON.
 * - No response: the phone is offline, or the time limit has passed (`TimeoutError`).
 * - Signed out: the session has expired and could not be renewed, or the password is wrong.
 *
 * Use `unlessRefused` to go on without an optional request, `isRefusal` to know that repeating a request is
 * pointless, and `isRolledBack` to know that the server has changed nothing.
 */

type FailureKind = 'refused' | 'crash' | 'error page' | 'gateway' | 'wrong format' | 'no response' | 'signed out';

/** Every failed request to the server rejects with this. */
export class ServerError extends Error {
  constructor(
    readonly kind: FailureKind,
    /** Says what has failed: a text of the server, or for example "session_expired" or "wrong_login". */
    readonly title: string,
    /** For developers; line breaks are "<br />". `LoadingService` chooses what users see. */
    message = '',
    /** The error object of the server, or the response to a refused login. */
    readonly fullTrace?: ServerFault | AuthenticateAnswer,
    /** Set when the HTTP status was an error, for example "Internal Server Error". */
    readonly statusText?: string,
  ) {
    super(message);
  }
}

/** A request got no response in time. It may still reach the server. */
export class TimeoutError extends ServerError {
  constructor() {
    super('no response', 'timeout', 'The server did not answer in time.');
  }
}

/** Converts the error object of the server for callers and users. */
export function toServerError(fault: ServerFault, statusText?: string): ServerError {
  const [title = '', message = ''] = describe(fault);
  const type = fault.data?.exception_type;
  const isCrash = !type || type === 'internal_error';
  const kind = title === 'session_expired' ? 'signed out' : isCrash ? 'crash' : 'refused';
  return new ServerError(kind, title, message.replaceAll('\n', '<br />'), fault, statusText);
}

/** The error for an HTTP status of 400 or more, without an error object of the server. */
export function toStatusError(status: number, statusText: string): ServerError {
  return new ServerError(status <= 500 ? 'error page' : 'gateway', statusText, '', undefined, statusText);
}

/** The error for a response in another format than expected. */
export const unreadable = (expected: string): ServerError => new ServerError('wrong format', `No ${expected}`);

/**
 * The server's text for users, if there is one: a crash only has a text for developers. The `message` also lists the
 * other arguments of the exception, such as "None".
 */
export function getServerText(fault?: ServerFault): string | undefined {
  const { exception_type, arguments: [text] = [], message } = fault?.data ?? {};
  return exception_type === 'internal_error' ? undefined : text || message;
}

const isOneOf =
  (...kinds: FailureKind[]) =>
  (error: unknown): boolean =>
    error instanceof ServerError && kinds.includes(error.kind);

/** Whether the server has deliberately rejected the request, so that sending it again is pointless. */
export const isRefusal = isOneOf('refused');

/** Whether the call failed because the user lacks the access rights. */
export const isAccessError = (error: unknown): boolean =>
  isRefusal(error) && ((error as ServerError).fullTrace as ServerFault).data?.exception_type === 'access_error';

/** Whether the session has expired and could not be renewed. */
export const isSignedOut = isOneOf('signed out');

/** Whether the server itself responded with an error other than an expired session; gateway errors don't count. */
export const isAnswered = isOneOf('refused', 'crash', 'error page');

/** Whether Odoo has reported a mistake in its code. */
export const isCrash = isOneOf('crash');

/** Whether the server has certainly changed nothing: it undoes all changes of a request that it answers with an error. */
export const isRolledBack = isOneOf('refused', 'crash', 'signed out');

/** Whether the response had another format than expected. */
export const isUnreadable = isOneOf('wrong format');

/** Whether any response arrived, be it from the server or from something on the way to it. */
export const hasResponse = (error: unknown): boolean => error instanceof ServerError && error.kind !== 'no response';

/**
 * For a request that only makes the next one safer: resolves with `instead` if the server refuses it, or responds with
 * something else, such as a web page. Rejects without a response, because the next request would fail too.
 */
export async function unlessRefused<Answer, Instead = undefined>(
  request: Promise<Answer>,
  instead?: Instead,
): Promise<Answer | Instead> {
  try {
    return await request;
  } catch (error) {
    if (isAnswered(error) || isUnreadable(error)) return instead as Instead;
    throw error;
  }
}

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

  // Some exception texts start with the name of the exception: "AccessDenied -- Wrong token".
  const type = /^(.*?) -- /.exec(String(data?.fault_code))?.[1];
  if (data && type) {
    fault.type = type;
    data.fault_code = String(data.fault_code).slice(type.length + 4);
    if (code === 200) return [type, data.fault_code];
  }
  return [message, data?.debug ?? message];
}

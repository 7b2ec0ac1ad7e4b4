import { inject, Injectable } from '@angular/core';
import { DeviceHttp, DeviceRequest, DeviceResponse } from '../device/http';
import { LatestLoad, overtaken } from '../lists/latest-load';
import { LocalConfigService } from '../settings/local-config-service';
import { AuthenticateAnswer, ModelCall, SearchCall, ServerError, ServerFault, UserContext } from './records';
import { toServerError } from './server-error';

export interface RequestOptions extends Partial<Pick<DeviceRequest, 'method' | 'headers' | 'bytes'>> {
  /** Send the params as they are, without the JSON-RPC envelope. */
  raw?: boolean;
  /** The answer may be a page, which nobody reads. Anywhere else it comes from a hotel's Wi-Fi, and is a failure. */
  page?: boolean;
  /** No page waits for the answer: it counts whoever has left, and an ended session is no reason to sign in anew. */
  inBackground?: boolean;
  /** After how many milliseconds without an answer the request fails. */
  limit?: number;
}

/** What the server wraps its answers in; a method that returns nothing leaves the result out. */
interface Envelope {
  jsonrpc?: string;
  error?: ServerFault | false | null;
  result?: unknown;
}

const defaultContext: UserContext = { lang: 'en_US' };

const second = 1000;
/** How long the app waits at its start, where every page needs the answer. */
export const startLimit = 20 * second;
/** A report may be long, and the server writes it only when it is asked for. */
const downloadLimit = 5 * 60 * second;
/** The slowest upload that a request allows for, in bytes per millisecond. */
const slowestUpload = 10;

/** Speaks JSON-RPC with the server and keeps the session. Everybody else goes through `OdooService`. */
@Injectable({ providedIn: 'root' })
export class OdooRpcClient {
  private readonly http = inject(DeviceHttp);
  private readonly localConfig = inject(LocalConfigService);

  private odoo_server = '';
  private http_auth: string | null = null;
  private context = this.localConfig.getObject<UserContext>('user_context') ?? defaultContext;
  /** Kept here, since a phone takes the cookie but does not always tell it. Undefined until somebody asks. */
  private session?: string;
  private readonly logins = new LatestLoad();
  /** Another one begins when the user leaves or somebody else comes. */
  private visit = 0;
  private signInAnew = async (): Promise<boolean> => false;

  init({ odoo_server, http_auth = null }: { odoo_server: string; http_auth?: string | null }): void {
    this.setOdooServer(odoo_server);
    this.http_auth = http_auth;
  }

  setOdooServer(address: string): void {
    // The session is no other server's business.
    if (this.odoo_server && address !== this.odoo_server) this.session = '';
    this.odoo_server = address;
  }

  getServer(): string {
    return this.odoo_server;
  }

  setHttpAuth(auth: string): void {
    this.http_auth = auth;
  }

  getContext(): UserContext {
    return this.context;
  }

  setContextLang(lang: string): void {
    if (this.context.lang) this.context = { ...this.context, lang };
  }

  async updateContext(context: UserContext): Promise<void> {
    this.localConfig.setObject('user_context', context);
    try {
      await this.call('res.users', 'write', [[this.context.uid], context]);
    } finally {
      this.context = context;
    }
  }

  /** Tells how to sign in with what the phone remembers; the answer is whether the server knows the user again. */
  onSessionEnd(signInAnew: () => Promise<boolean>): void {
    this.signInAnew = signInAnew;
  }

  async sendRequest<T = unknown>(path: string, params: unknown, options: RequestOptions = {}): Promise<T> {
    if (options.inBackground) return this.send(path, params, options);
    const { session, visit } = this;
    // Pages that were left have no news for whoever is there now: they wait for ever.
    const stopIfLeft = async () => void (visit !== this.visit && (await new Promise(() => undefined)));
    try {
      return await this.send<T>(path, params, options).catch(async (error: ServerError) => {
        if (error.title !== 'session_expired') throw error;
        // Another request may have found out before, and a login have followed.
        const isRenewed = (this.session && this.session !== session) || (await this.signInAnew());
        await stopIfLeft();
        if (!isRenewed) throw error;
        // The server has done nothing yet of what it refused.
        return this.send<T>(path, params, options);
      });
    } finally {
      await stopIfLeft();
    }
  }

  /**
   * In the place of a file, who has no session gets the page of the login, or an error that says nothing of it. Asking
   * who is signed in tells, and signs in anew: then the file is asked for again.
   */
  async download<T>(path: string): Promise<T> {
    const session = await this.getSession();
    const get = () =>
      this.sendRequest<T>(path, undefined, {
        method: 'GET',
        headers: { 'Content-Type': '*/*' },
        bytes: true,
        limit: downloadLimit,
      });
    const answer = get();
    const isRefused = await answer.then(
      (file) => file instanceof Blob && file.type.startsWith('text/html'),
      ({ statusText }: ServerError) => !!statusText,
    );
    if (!isRefused) return answer;
    await this.getSessionInfo().catch(() => undefined);
    return this.session && this.session !== session ? get() : answer;
  }

  private async send<T>(
    path: string,
    params: unknown,
    { method = 'POST', headers, raw, bytes, page, limit = 60 * second }: RequestOptions,
  ): Promise<T> {
    const url = this.odoo_server + path;
    const session = await this.getSession();
    const body = raw || method === 'GET' ? params : this.buildRequest(params);
    const uploadTime = (JSON.stringify(body)?.length ?? 0) / slowestUpload;
    const answer = this.http.send({ method, url, headers: this.buildHeaders(session, headers), body, bytes });
    const response = await endAfter(limit + uploadTime, answer);
    return this.handleOdooErrors<T>(response, session, page);
  }

  getServerInfo(): Promise<unknown> {
    return this.sendRequest('/web/webclient/version_info', {});
  }

  getSessionInfo(): Promise<unknown> {
    return this.sendRequest('/web/session/get_session_info', {});
  }

  async login(login: string, password: string, version?: string): Promise<AuthenticateAnswer> {
    const params = { login, password, ...(version && { version }) };
    const answer = await this.logins.run(() =>
      this.sendRequest<AuthenticateAnswer | false>('/web/session/app/authenticate', params, {
        inBackground: true,
        limit: startLimit,
      }),
    );
    // By a newer login, or an exit.
    if (answer === overtaken) {
      await this.keepCookie();
      throw { title: 'overtaken', message: '' } satisfies ServerError;
    }
    if (answer && answer.uid) {
      if (this.context.uid && this.context.uid !== answer.uid) this.visit++;
      this.context = answer.user_context ?? defaultContext;
      this.localConfig.setObject('user_context', this.context);
      this.session = answer.session_id ?? '';
      await this.keepCookie();
      return answer;
    }
    // Nothing at all says nothing about the password.
    if (!answer) throw { title: '', message: '' } satisfies ServerError;
    await this.dropSession();
    const message = "Username and password don't match";
    throw { title: 'wrong_login', message, fullTrace: answer } satisfies ServerError;
  }

  /** Forgets the session; the server is not told. */
  logout(): Promise<void> {
    this.visit++;
    this.logins.drop();
    return this.dropSession();
  }

  searchRead(...[model, domain, fields, limit, asAdmin]: SearchCall): Promise<unknown> {
    const context = this.buildContext(undefined, asAdmin);
    return this.sendRequest('/web/dataset/search_read', { model, domain, fields, limit, context });
  }

  /** Runs a method of a model in the user's context and answers what it returns. */
  call<T = unknown>(...call: ModelCall): Promise<T> {
    return this.callKw<T>('/web/dataset/call_kw', ...call);
  }

  /** The same for guests too, where the server allows it. */
  callPublic<T = unknown>(...call: ModelCall): Promise<T> {
    return this.callKw<T>('/website_search/public/call_kw', ...call);
  }

  private callKw<T>(path: string, ...[model, method, args, kwargs, asAdmin]: ModelCall): Promise<T> {
    const context = this.buildContext(kwargs?.context, asAdmin);
    return this.sendRequest<T>(path, { model, method, args, kwargs: { ...kwargs, context } });
  }

  /** The user's own members win over the caller's. */
  private buildContext(context?: Record<string, unknown>, asAdmin = false): Record<string, unknown> {
    return { ...context, ...this.context, ...(asAdmin && { asAdmin }) };
  }

  private buildRequest(params: unknown) {
    return { jsonrpc: '2.0', method: 'call', params };
  }

  private buildHeaders(session: string, headers?: Record<string, string>): Record<string, string> {
    return {
      'Content-Type': 'application/json',
      ...headers,
      'X-Openerp-Session-Id': session,
      ...(this.http_auth && { Authorization: `Basic ${btoa(this.http_auth)}` }),
    };
  }

  /** Unwraps the answer to a request that carried this session. What is empty is false, however the server says it. */
  private async handleOdooErrors<T>(response: DeviceResponse, session: string, isPage = false): Promise<T> {
    const { status } = response;
    const reply = readReply(response);
    const { error, jsonrpc, result }: Envelope = Object(reply);
    if (!error && status < 400 && (reply !== undefined || isPage)) {
      return ((jsonrpc || result !== undefined ? result : reply) ?? false) as T;
    }
    const title = status >= 400 ? httpError(status) : 'No JSON';
    const failure: ServerError = error ? toServerError(error) : { title, message: '' };
    // Somebody may have signed in again since this request went out.
    if (failure.title === 'session_expired' && session === this.session) await this.dropSession();
    if (status >= 400) failure.statusText = httpError(status);
    throw failure;
  }

  /** A page that is loaded again has only the cookie left. */
  private async getSession(): Promise<string> {
    if (this.session !== undefined) return this.session;
    const kept = await this.http.getCookie(this.cookieUrl, 'session_id');
    return (this.session ??= kept);
  }

  private dropSession(): Promise<void> {
    this.session = '';
    return this.keepCookie();
  }

  /** A phone takes the cookie of each answer, also of one that came too late: the session that counts replaces it. */
  private async keepCookie(): Promise<void> {
    if (this.session) await this.http.setCookie(this.cookieUrl, 'session_id', this.session);
    else await this.http.clearCookies(this.cookieUrl);
  }

  private get cookieUrl(): string {
    return `${this.odoo_server}/cookie`;
  }
}

/** Rejects when there is no answer in time: neither the browser nor a phone gives a request up by itself. */
function endAfter<T>(limit: number, answer: Promise<T>): Promise<T> {
  let timer: ReturnType<typeof setTimeout>;
  const end = new Promise<never>((_resolve, reject) => {
    timer = setTimeout(() => reject(new Error('The server did not answer in time.')), limit);
  });
  return Promise.race([answer, end]).finally(() => clearTimeout(timer));
}

/** The phone's HTTP layer tells the status as a bare number. */
function httpError(status: number): string {
  return status === 500 ? 'Internal Server Error' : `HTTP ${status}`;
}

/** The value of a JSON answer, or a downloaded file; undefined when it is neither. */
function readReply({ data }: DeviceResponse): unknown {
  if (typeof data !== 'string') return data ?? false;
  try {
    // The server's own routes often send JSON as text.
    return JSON.parse(data);
  } catch {
    return undefined;
  }
}

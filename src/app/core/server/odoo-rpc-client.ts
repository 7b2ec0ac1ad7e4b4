import { inject, Injectable } from '@angular/core';
import { DeviceHttp, DeviceRequest, DeviceResponse } from '../device/http';
import { LocalConfigService } from '../settings/local-config-service';
import {
  AuthenticateAnswer,
  ModelCall,
  SearchCall,
  SearchReadResult,
  ServerError,
  ServerFault,
  UserContext,
} from './records';
import { toServerError } from './server-error';

interface RequestOptions extends Partial<Pick<DeviceRequest, 'method' | 'headers' | 'bytes'>> {
  /** Send the params as they are, without the JSON-RPC envelope. */
  raw?: boolean;
}

const defaultContext: UserContext = { lang: 'en_US' };

/** Speaks JSON-RPC with the server and keeps the session. Everybody else goes through `OdooService`. */
@Injectable({ providedIn: 'root' })
export class OdooRpcClient {
  private readonly http = inject(DeviceHttp);
  private readonly localConfig = inject(LocalConfigService);

  private odoo_server = '';
  private http_auth: string | null = null;
  private context = this.localConfig.getObject<UserContext>('user_context') ?? defaultContext;

  init({ odoo_server, http_auth = null }: { odoo_server: string; http_auth?: string | null }): void {
    this.odoo_server = odoo_server;
    this.http_auth = http_auth;
  }

  setOdooServer(address: string): void {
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

  async sendRequest<T = unknown>(
    path: string,
    params: unknown,
    { method = 'POST', headers, raw, bytes }: RequestOptions = {},
  ): Promise<T> {
    const url = this.odoo_server + path;
    const session = await this.getSession();
    const response = await this.http.send({
      method,
      url,
      headers: this.buildHeaders(session, headers),
      body: raw || method === 'GET' ? params : this.buildRequest(params),
      bytes,
    });
    return this.handleOdooErrors<T>(response, session);
  }

  getServerInfo(): Promise<unknown> {
    return this.sendRequest('/web/webclient/version_info', {});
  }

  getSessionInfo(): Promise<unknown> {
    return this.sendRequest('/web/session/get_session_info', {});
  }

  async login(login: string, password: string, version?: string): Promise<AuthenticateAnswer> {
    const answer = await this.sendRequest<AuthenticateAnswer | null>('/web/session/app/authenticate', {
      login,
      password,
      ...(version && { version }),
    });
    if (answer?.uid) {
      this.context = answer.user_context ?? defaultContext;
      this.localConfig.setObject('user_context', this.context);
      await this.http.setCookie(this.cookieUrl, 'session_id', answer.session_id ?? '');
      return answer;
    }
    // A page, such as the sign-in of a hotel's Wi-Fi, says nothing about the password.
    if (!answer || typeof answer['data'] === 'string') throw { title: '', message: '' } satisfies ServerError;
    await this.logout();
    const message = "Username and password don't match";
    throw { title: 'wrong_login', message, fullTrace: answer } satisfies ServerError;
  }

  /** Forgets the session; the server is not told. */
  logout(): Promise<void> {
    return this.http.clearCookies(this.cookieUrl);
  }

  searchRead<T = unknown>(...[model, domain, fields, limit, asAdmin]: SearchCall): Promise<SearchReadResult<T>> {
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

  /** Unwraps the answer to a request that carried this session. */
  private async handleOdooErrors<T>(response: DeviceResponse, session: string): Promise<T> {
    const reply = readReply(response);
    const { error, result }: { error?: ServerFault | false | null; result?: T | null } = Object(reply);
    const { status } = response;
    if (!error && status < 400) return (result === undefined ? reply : (result ?? response)) as T;

    const failure: ServerError = error ? toServerError(error) : { title: httpError(status), message: '' };
    // Somebody may have signed in again since this request went out.
    if (failure.title === 'session_expired' && session === (await this.getSession())) await this.logout();
    if (status >= 400) failure.statusText = httpError(status);
    throw failure;
  }

  private getSession(): Promise<string> {
    return this.http.getCookie(this.cookieUrl, 'session_id');
  }

  private get cookieUrl(): string {
    return `${this.odoo_server}/cookie`;
  }
}

/** The phone's HTTP layer tells the status as a bare number. */
function httpError(status: number): string {
  return status === 500 ? 'Internal Server Error' : `HTTP ${status}`;
}

/** The value of a JSON answer, a downloaded file, or else the whole answer: a page, for example. */
function readReply(response: DeviceResponse): unknown {
  if (typeof response.data !== 'string') return response.data;
  try {
    // The server's own routes often send JSON as text.
    return JSON.parse(response.data);
  } catch {
    return response;
  }
}

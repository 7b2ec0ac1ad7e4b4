import { inject, Injectable } from '@angular/core';
import { environment } from '../../../environments/environment';
import { LatestLoad, overtaken } from '../async/latest-load';
import { timeSince } from '../async/time-since';
import { withTimeout } from '../async/with-timeout';
import { isPhone } from '../device/app';
import { DeviceHttp, DeviceRequest, DeviceResponse } from '../device/http';
import { LocalConfigService } from '../settings/local-config-service';
import { AuthenticateAnswer, ModelCall, SearchCall, ServerFault, UserContext } from './records';
import {
  isRolledBack,
  isSignedOut,
  ServerError,
  TimeoutError,
  toServerError,
  toStatusError,
  unlessRefused,
  unreadable,
} from './server-error';

export interface RequestOptions extends Partial<Pick<DeviceRequest, 'method' | 'headers' | 'bytes'>> {
  /** Send the params as they are, without the JSON-RPC envelope. */
  raw?: boolean;
  /** Accept an HTML page. Otherwise HTML is an error: it may be the login page of a public Wi-Fi. */
  page?: boolean;
  /** No page waits for the response. It is returned even after a change of user; an expired session isn't renewed. */
  inBackground?: boolean;
  /** Milliseconds without a response after which the request fails. */
  timeout?: number;
}

/** The JSON-RPC envelope of a response. `result` is missing when the called method returns nothing. */
interface Envelope {
  jsonrpc?: string;
  error?: ServerFault | false | null;
  result?: unknown;
}

const second = 1000;
/** For requests at the start of the app, whose responses every page needs. */
export const startTimeout = 20 * second;
/** The server creates reports on request, which can take minutes. */
export const reportTimeout = 5 * 60 * second;
/** For requests whose responses are files. */
export const fileRequest = {
  method: 'GET',
  headers: { 'Content-Type': '*/*' },
  bytes: true,
} satisfies RequestOptions;
/** Refuses guests, so a response shows that the session is valid. */
const userRoute = '/mail/client_action';
const checkInterval = 60 * 60 * second;
/**
 * The routes of the website also serve guests, and treat a user with an expired session as one, without an error. Other
 * routes report it, or are the same for everybody.
 */
const isOpenToGuests = (path: string) => !/^\/(web|mail|longpolling)\//.test(path);
/** Bytes per millisecond. Requests get as much extra time as their upload takes at this speed. */
const minUploadSpeed = 10;

/** Sends JSON-RPC requests and keeps the session. Pages and services use `OdooService` instead. */
@Injectable({ providedIn: 'root' })
export class OdooRpcClient {
  private readonly http = inject(DeviceHttp);
  private readonly localConfig = inject(LocalConfigService);

  private odoo_server = '';
  private http_auth: string | null = null;
  private context = this.getStoredContext();
  /** Kept in memory: a phone stores the session cookie but can't always read it. Undefined until the first request. */
  private session?: string;
  private readonly logins = new LatestLoad();
  /** Counts logouts and logins of another user. */
  private userChanges = 0;
  private renewSession?: () => Promise<boolean>;
  /** When the server has last confirmed the session, or has refused to. 0 while there is none. */
  checkedAt = 0;
  private checking?: Promise<void>;

  init({ odoo_server, http_auth = null }: { odoo_server: string; http_auth?: string | null }): void {
    this.setOdooServer(odoo_server);
    this.http_auth = http_auth;
  }

  setOdooServer(address: string): void {
    // Never send the session to another server.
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

  /** Sets what runs when the session has expired: it signs in again and resolves with its success. */
  onSessionEnd(renewSession: () => Promise<boolean>): void {
    this.renewSession = renewSession;
  }

  async sendRequest<T = unknown>(path: string, params: unknown, options: RequestOptions = {}): Promise<T> {
    if (options.inBackground) return this.send(path, params, options);
    const { userChanges } = this;
    // A page of the previous user must not act in the name of the next one: its request stays pending for ever.
    const stopIfUserChanged = async () =>
      void (userChanges !== this.userChanges && (await new Promise(() => undefined)));
    try {
      if (isOpenToGuests(path)) await this.checkSessionHourly().then(stopIfUserChanged);
      const { session } = this;
      return await this.send<T>(path, params, options).catch(async (error: ServerError) => {
        if (error.title !== 'session_expired') throw error;
        // Another request may have renewed the session already.
        const isRenewed = (this.session && this.session !== session) || (await this.renewSession?.());
        await stopIfUserChanged();
        if (!isRenewed) throw error;
        // The server has not processed the refused request, so it is safe to send it again.
        return this.send<T>(path, params, options);
      });
    } finally {
      await stopIfUserChanged();
    }
  }

  /**
   * Renews the session if it has expired. Otherwise, after a week, a list would show no likes, and a tap on one would
   * remove it.
   */
  private async checkSessionHourly(): Promise<void> {
    if (timeSince(this.checkedAt) < checkInterval || !this.renewSession || !this.localConfig.isLogin()) return;
    this.checking ??= this.askForSession().finally(() => (this.checking = undefined));
    await this.checking;
  }

  private async askForSession(): Promise<void> {
    try {
      // At the start of the app, a login is running already.
      await ((await this.getSession()) ? unlessRefused(this.checkSession()) : this.renewSession?.());
    } catch (error) {
      // If the login fails, the user still sees what guests see.
      if (!isSignedOut(error)) throw error;
    }
  }

  /**
   * Asks for something that the server tells only signed-in users, which renews an expired session. Every server knows
   * this request, because the app sends it at each start. One that refuses it has checked the session first. Rejects if
   * the server doesn't respond, also if a public Wi-Fi responds in its place.
   */
  async checkSession(): Promise<void> {
    await this.call('res.users', 'read', [[this.context.uid], ['display_name']]).catch((error: ServerError) => {
      if (isSignedOut(error) || !isRolledBack(error)) throw error;
    });
    this.checkedAt = Date.now();
  }

  /**
   * Without a session the server sends the login page instead of the file, or an error that doesn't name the reason.
   * `checkSession` then renews an expired session, and the file is requested again.
   */
  async download<T>(path: string): Promise<T> {
    const session = await this.getSession();
    const get = () => this.sendRequest<T>(path, undefined, { ...fileRequest, timeout: reportTimeout });
    const answer = get();
    const isRefused = await answer.then(
      (file) => file instanceof Blob && file.type.startsWith('text/html'),
      ({ statusText }: ServerError) => !!statusText,
    );
    if (!isRefused) return answer;
    await this.checkSession().catch(() => undefined);
    return this.session && this.session !== session ? get() : answer;
  }

  private async send<T>(
    path: string,
    params: unknown,
    { method = 'POST', headers, raw, bytes, page, timeout = 60 * second }: RequestOptions,
  ): Promise<T> {
    const url = this.odoo_server + path;
    const session = await this.getSession();
    const body = raw || method === 'GET' ? params : this.buildRequest(params);
    const limit = timeout + (JSON.stringify(body)?.length ?? 0) / minUploadSpeed;
    const answer = this.http.send({
      method,
      url,
      headers: this.buildHeaders(session, headers),
      body,
      bytes,
      timeout: limit,
    });
    // Neither browsers nor phones end a request that gets no response.
    const response = await withTimeout(limit, answer, new TimeoutError()).catch((error: unknown) => {
      throw error instanceof TimeoutError ? error : new ServerError('no response', 'unreachable', String(error));
    });
    const result = await this.handleOdooErrors<T>(response, session, page);
    if (path === userRoute) this.checkedAt = Date.now();
    return result;
  }

  getServerInfo(): Promise<unknown> {
    return this.sendRequest('/web/webclient/version_info', {}, { inBackground: true, timeout: startTimeout });
  }

  async login(login: string, password: string, version?: string): Promise<AuthenticateAnswer> {
    const params = { login, password, ...(version && { version }) };
    const answer = await this.logins.run(() =>
      this.sendRequest<AuthenticateAnswer | false>('/web/session/app/authenticate', params, {
        inBackground: true,
        timeout: startTimeout,
      }).catch((error) => {
        // For example because the app is too old: asking again would show the same message with each list.
        if (isRolledBack(error)) this.checkedAt = Date.now();
        throw error;
      }),
    );
    // A newer login or a logout has replaced this login.
    if (answer === overtaken) {
      await this.writeCookie();
      throw new ServerError('no response', 'overtaken');
    }
    if (answer && answer.uid) {
      if (this.context.uid && this.context.uid !== answer.uid) this.changeUser();
      this.context = answer.user_context ?? { lang: this.localConfig.getServerLang() };
      this.localConfig.setObject('user_context', this.context);
      this.session = answer.session_id ?? '';
      this.checkedAt = Date.now();
      await this.writeCookie();
      return answer;
    }
    // An empty response doesn't mean that the password is wrong.
    if (!answer) throw unreadable('login');
    await this.dropSession();
    // Otherwise each request that also serves guests would send the refused password again.
    this.checkedAt = Date.now();
    throw new ServerError('signed out', 'wrong_login', "Username and password don't match", answer);
  }

  /** Deletes the session on the phone only. */
  logout(): Promise<void> {
    this.changeUser();
    this.logins.drop();
    this.context = { ...this.context, lang: this.localConfig.getServerLang() };
    return this.dropSession();
  }

  private changeUser(): void {
    this.userChanges++;
    // A check of the previous user's session never ends.
    this.checking = undefined;
  }

  searchRead(...[model, domain, fields, limit, asAdmin]: SearchCall): Promise<unknown> {
    const context = this.buildContext(undefined, asAdmin);
    return this.sendRequest('/web/dataset/search_read', { model, domain, fields, limit, context });
  }

  /** Calls a method of a model with the user's context and resolves with its result. */
  call<T = unknown>(...call: ModelCall): Promise<T> {
    return this.callKw<T>('/web/dataset/call_kw', ...call);
  }

  /** Like `call`, but also works for guests where the server allows it. */
  callPublic<T = unknown>(...call: ModelCall): Promise<T> {
    return this.callKw<T>('/website_search/public/call_kw', ...call);
  }

  private callKw<T>(path: string, ...[model, method, args, kwargs, asAdmin, timeout]: ModelCall): Promise<T> {
    const context = this.buildContext(kwargs?.context, asAdmin);
    return this.sendRequest<T>(path, { model, method, args, kwargs: { ...kwargs, context } }, { timeout });
  }

  /** Values of the user's context override those of the caller. */
  private buildContext(context?: Record<string, unknown>, asAdmin = false): Record<string, unknown> {
    return { ...context, ...this.context, ...(asAdmin && { asAdmin }) };
  }

  /** The context of the last user. Guests get the app's language, which may have changed since. */
  private getStoredContext(): UserContext {
    const stored = this.localConfig.getObject<UserContext>('user_context');
    return stored && this.localConfig.isLogin() ? stored : { ...stored, lang: this.localConfig.getServerLang() };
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

  /** Returns the result of a response, false when it is empty. `session` is the one that the request was sent with. */
  private async handleOdooErrors<T>(response: DeviceResponse, session: string, isPage = false): Promise<T> {
    const { status } = response;
    const reply = readReply(response);
    const { error, jsonrpc, result }: Envelope = Object(reply);
    if (!error && status < 400 && (reply !== undefined || isPage)) {
      return ((jsonrpc || result !== undefined ? result : reply) ?? false) as T;
    }
    const statusText = status >= 400 ? httpError(status) : undefined;
    const unclear = statusText ? toStatusError(status, statusText) : unreadable('JSON');
    const failure = error ? toServerError(error, statusText) : unclear;
    // A newer login may have replaced the session since this request was sent. Guests have none to lose: the server
    // refuses some of their requests as if a session had ended, and keeps their currency under the cookie.
    if (failure.title === 'session_expired' && session && session === this.session) await this.dropSession();
    throw failure;
  }

  /** After a reload of the page the session is only in the cookie. For guests, the phone itself sends the cookie. */
  private async getSession(): Promise<string> {
    if (this.session !== undefined) return this.session;
    if (isPhone() && environment.switchWebsiteLanguage) await this.setWebsiteLanguage();
    const kept = this.localConfig.isLogin() ? await this.http.getCookie(this.cookieUrl, 'session_id') : '';
    return (this.session ??= kept);
  }

  /** Phones forget this cookie when the app ends. Without it, the website responds in its own language. */
  private setWebsiteLanguage(): Promise<void> {
    return this.http.setCookie(this.cookieUrl, 'website_lang', this.localConfig.getServerLang()).catch(console.error);
  }

  private dropSession(): Promise<void> {
    this.session = '';
    this.checkedAt = 0;
    return this.writeCookie();
  }

  /** A phone stores the cookie of every response, even of an outdated one. This restores the current session. */
  private async writeCookie(): Promise<void> {
    if (this.session) await this.http.setCookie(this.cookieUrl, 'session_id', this.session);
    else await this.http.deleteCookie(this.cookieUrl, 'session_id');
  }

  private get cookieUrl(): string {
    return `${this.odoo_server}/cookie`;
  }
}

/** `DeviceHttp` reports the status only as a number. */
function httpError(status: number): string {
  return status === 500 ? 'Internal Server Error' : `HTTP ${status}`;
}

/** The value of a JSON response, or a downloaded file; undefined for anything else. */
function readReply({ data }: DeviceResponse): unknown {
  if (typeof data !== 'string') return data ?? false;
  try {
    // Some routes send JSON as plain text.
    return JSON.parse(data);
  } catch {
    return undefined;
  }
}

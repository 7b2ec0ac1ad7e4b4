import { inject, Injectable } from '@angular/core';
import { defer, Observable } from 'rxjs';
import { environment } from '../../../environments/environment';
import { LocalDataCleaner } from '../database/local-data-cleaner';
import { LocalConfigService } from '../settings/local-config-service';
import { fileRequest, OdooRpcClient, RequestOptions } from './odoo-rpc-client';
import { RecordId } from './record-id';
import { toList, toRecords, toSearchResult } from './read-answer';
import {
  AuthenticateAnswer,
  Domain,
  FieldList,
  KeywordArguments,
  ModelCall,
  SearchCall,
  SearchReadResult,
  UserContext,
} from './records';

/** All requests of pages and services to the server go through this service. */
@Injectable({ providedIn: 'root' })
export class OdooService {
  private readonly client = inject(OdooRpcClient);
  private readonly localConfig = inject(LocalConfigService);

  constructor() {
    this.client.init({ odoo_server: this.localConfig.getServer() });
  }

  sendRequest<T = unknown>(path: string, params: unknown, timeout?: number): Promise<T> {
    return this.client.sendRequest<T>(path, params, { timeout });
  }

  /** `sendRequest` for background work; the request is sent on subscription. */
  sendRequestObservable<T = unknown>(path: string, params: unknown, timeout?: number): Observable<T> {
    return defer(() => this.client.sendRequest<T>(path, params, { inBackground: true, timeout }));
  }

  /** Sends a form. Callers encode values that are not texts as JSON. */
  sendRequestNormal<T = unknown>(
    path: string,
    fields: Record<string, string>,
    options?: Pick<RequestOptions, 'inBackground' | 'timeout' | 'page'>,
  ): Promise<T> {
    const headers = { 'Content-Type': 'application/x-www-form-urlencoded', Accept: 'application/json' };
    return this.client.sendRequest<T>(path, fields, { headers, raw: true, ...options });
  }

  /** Sends a GET request like a browser that opens a page; with `page` the response may be HTML. */
  sendRequestGetNormal<T = unknown>(path: string, page = false, timeout?: number): Promise<T> {
    const Accept = 'text/html,application/xhtml+xml,application/xml;q=0.9,image/webp,image/apng,*/*;q=0.8';
    const headers = { 'Content-Type': '*/*', Accept };
    return this.client.sendRequest<T>(path, undefined, { method: 'GET', headers, page, timeout });
  }

  sendRequestGetChangeWebsiteLang(prefix: string, lang: string): Promise<unknown> {
    return this.sendRequestGetNormal(`${prefix}${lang}?r=%2F`, true);
  }

  sendRequestGetChangeWebsiteCurrency(path: string): Promise<unknown> {
    return this.sendRequestGetNormal(path, true);
  }

  /** Downloads a file as a `Blob`. A JSON response is parsed. */
  sendRequestGet<T = unknown>(path: string): Promise<T> {
    return this.client.download<T>(path);
  }

  /** Downloads a picture as a `Blob`, in the background. */
  getPicture(path: string): Promise<unknown> {
    return this.client.sendRequest(path, undefined, { ...fileRequest, inBackground: true });
  }

  sendRequestPostHeadres<T = unknown>(path: string, headers: Record<string, string>): Promise<T> {
    return this.client.sendRequest<T>(path, null, { headers });
  }

  /** Calls a method of a model with the user's context and resolves with its result. */
  call<T = unknown>(...call: ModelCall): Promise<T> {
    return this.client.call<T>(...call);
  }

  /** `call` for a method that returns a list. */
  async callList<T>(...call: ModelCall): Promise<T[]> {
    return toList(await this.call(...call));
  }

  /** Records that no longer exist on the server are missing in the result. */
  async read<T>(
    model: string,
    ids: readonly RecordId[],
    fields: FieldList,
    asAdmin?: boolean,
    context?: Record<string, unknown>,
  ): Promise<T[]> {
    return toRecords(await this.call(model, 'read', [ids, fields], { context }, asAdmin), fields);
  }

  /** Like `call`, but also works for guests where the server allows it. */
  callPublic<T = unknown>(...call: ModelCall): Promise<T> {
    return this.client.callPublic<T>(...call);
  }

  callCreate<T = unknown>(...call: ModelCall): Promise<T> {
    return this.call<T>(...call);
  }

  readGroup4List<T>(model: string, args: unknown[], kwargs?: KeywordArguments): Promise<T[]> {
    return this.callList<T>(model, 'read_group', args, kwargs);
  }

  async searchRead<T = unknown>(...search: SearchCall): Promise<SearchReadResult<T>> {
    return toSearchResult(await this.client.searchRead(...search), search[2]);
  }

  /** Reads a page of a list. `sort` is an order clause such as "create_date desc"; a `limit` of 0 reads all records. */
  async searchRead4List<T = unknown>(
    model: string,
    domain: Domain,
    fields: FieldList,
    context: Record<string, unknown> | undefined,
    sort: string,
    offset: number,
    limit: number,
  ): Promise<SearchReadResult<T>> {
    const answer = await this.sendRequest('/web/dataset/search_read', {
      model,
      domain,
      fields,
      sort,
      offset,
      limit,
      context: { ...context, ...this.getContext() },
    });
    return toSearchResult(answer, fields);
  }

  /** The id of the record with an external id such as "sales_team.team_sales", or false. */
  getXmlId(externalId: string, timeout?: number): Promise<number | false> {
    const call = { model: 'ir.model.data', method: 'xmlid_to_res_id', args: [externalId], kwargs: {} };
    return this.sendRequest('/web/dataset/call_kw', call, timeout);
  }

  /** Creates a record and resolves with its id. */
  objectSave(model: string, values: object, kwargs?: KeywordArguments): Promise<number> {
    return this.call(model, 'create', [values], kwargs);
  }

  objectupdate<T = unknown>(model: string, id: RecordId, values: object): Promise<T> {
    return this.call<T>(model, 'write', [[id], values]);
  }

  /** Resolves with 1, or 0 when a request failed. */
  async setCompany(uid: number, companyId: number): Promise<0 | 1> {
    try {
      await this.call('res.users', 'write', [[uid], { company_id: companyId }]);
      await this.call('res.users', 'preference_save', [[uid]]);
    } catch {
      return 0;
    }
    if (environment.wipeLocalDataOnLogout) LocalDataCleaner.cleanDataNoUser();
    return 1;
  }

  /** Sets what runs when the session has expired: it signs in again and resolves with its success. */
  onSessionEnd(renewSession: () => Promise<boolean>): void {
    this.client.onSessionEnd(renewSession);
  }

  /** Works for everybody, so that it shows whether the server is reachable. */
  getServerInfo(): Promise<unknown> {
    return this.client.getServerInfo();
  }

  /**
   * Renews an expired session, with which some routes would treat the user as a guest. Rejects if the server doesn't
   * respond, also if a public Wi-Fi responds in its place.
   */
  checkSession(): Promise<void> {
    return this.client.checkSession();
  }

  login(login: string, password: string, version?: string): Promise<AuthenticateAnswer> {
    return this.client.login(login, password, version);
  }

  /** Deletes password and session; server, login name and language stay for the next login. */
  logout(): Promise<void> {
    this.localConfig.setPass('');
    if (environment.wipeLocalDataOnLogout) LocalDataCleaner.cleanData();
    return this.client.logout();
  }

  /** When the server has last confirmed the session, or has refused to; 0 while there is none. */
  getCheckTime(): number {
    return this.client.checkedAt;
  }

  getContext(): UserContext {
    return this.client.getContext();
  }

  setContextLang(lang: string): void {
    this.client.setContextLang(lang);
  }

  setOdooServer(address: string): void {
    this.client.setOdooServer(address);
  }

  changeOffline(offline: boolean): void {
    this.localConfig.setFlag('flagoffline', offline);
  }
}

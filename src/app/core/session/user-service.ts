import { inject, Injectable, signal } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { MenuController } from '@ionic/angular/menu-controller';
import { TranslateService } from '@ngx-translate/core';
import { BehaviorSubject, firstValueFrom, map, Observable } from 'rxjs';
import { environment } from '../../../environments/environment';
import { oneAtATime } from '../async/one-at-a-time';
import { LocalUser, UserGroups } from '../database/local-user';
import { setBadge } from '../device/badge';
import { LinkService } from '../device/link-service';
import { LoadingService } from '../dialogs/loading-service';
import { closeDialogs, untilClosed } from '../dialogs/open-dialog';
import { UserText } from '../dialogs/user-text';
import { LangUtils } from '../language/lang-utils';
import { PageNavController } from '../navigation/page-nav-controller';
import { PageRenewal } from '../navigation/page-renewal';
import { OdooService } from '../server/odoo-service';
import { ChannelSlots } from '../server/odoo-utils';
import { AuthenticateAnswer, Many2onePair, ServerFault } from '../server/records';
import { ServerError } from '../server/server-error';
import { LocalConfigService } from '../settings/local-config-service';

export interface ChatInfo {
  needaction_inbox_counter: number;
  channel_slots: ChannelSlots;
}

interface UserRow {
  display_name: string;
  image_medium: string | false;
  company_id: Many2onePair | false;
}

export interface LoginPageOptions {
  /** Log the user out first. */
  logout?: boolean;
  /** The navigation state for the login page, such as a `RecoveryState`. */
  state?: object;
}

/** Storage key of the number of times in a row that `getUser` has returned the stored user. */
const localReads = 'objectnumeruserserverget';

/** Logs users in and out, and loads the data of the current user. */
@Injectable({ providedIn: 'root' })
export class UserService {
  private readonly odoo = inject(OdooService);
  private readonly localConfig = inject(LocalConfigService);
  private readonly links = inject(LinkService);
  private readonly loading = inject(LoadingService);
  private readonly translate = inject(TranslateService);
  private readonly alerts = inject(AlertController);
  private readonly navController = inject(PageNavController);
  private readonly menus = inject(MenuController);
  private readonly pages = inject(PageRenewal);

  /** Counts the logins, also those that renew an expired session. */
  readonly logins = signal(0);

  /** Id of the user who is logged in on the server; 0 if there is none. */
  private readonly signedIn = new BehaviorSubject(0);
  /** The newest login that is still running. */
  private runningLogin?: Promise<AuthenticateAnswer>;
  /** The running login with the stored password. */
  private renewal?: Promise<unknown>;
  /** The error with which the server refused the stored password. */
  private refusal?: ServerError;
  /** The running reload of the user's data. */
  private reading?: Promise<LocalUser>;
  /** Ends when the database has stored the user of the newest login. */
  private storing?: Promise<unknown>;
  private chatInfo?: Promise<ChatInfo>;

  constructor() {
    this.odoo.onSessionEnd(() => this.signIn());
  }

  /** Emits whether the user is logged in on the server: the current state at once, then each change. */
  getUserState(): Observable<boolean> {
    return this.signedIn.pipe(map(Boolean));
  }

  /** Whether a password is stored. The user then counts as logged in, even while the server is unreachable. */
  isLogin(): boolean {
    return this.localConfig.isLogin();
  }

  /** Stores no password: the caller does that after a successful login. */
  async login(server: string, login: string, password: string, version: string): Promise<AuthenticateAnswer> {
    this.odoo.setOdooServer(server);
    const running = this.authenticate(login, password, version);
    this.runningLogin = running;
    let uid = 0;
    try {
      const answer = await running;
      uid = Number(answer.uid);
      return answer;
    } catch (error) {
      // The whole error may contain a session id, which must not be logged.
      console.error('Login failed:', (error as ServerError).title);
      throw error;
    } finally {
      // Otherwise a logout or a newer login has taken over.
      if (this.runningLogin === running) this.setUser(uid);
    }
  }

  /**
   * Logs in with a stored password. If the server refuses it, deletes the password and opens the login page. If a form
   * has unsaved input, rejects instead, because the login page would close the form. After any other failure, such as a
   * lost connection, resolves with undefined.
   */
  async loginPassive(
    server: string,
    login: string,
    password: string,
    version: string,
  ): Promise<AuthenticateAnswer | undefined> {
    try {
      return await this.login(server, login, password, version);
    } catch (error) {
      if ((error as ServerError).title === 'wrong_login') {
        this.refusal = error as ServerError;
        if (this.navController.hasChanges()) throw error;
        await this.goToLogin({ logout: true });
      }
      if (isOldVersion(error as ServerError)) {
        void this.showDialogWronVersion(environment.iosStoreLink, environment.androidStoreLink);
      }
      return undefined;
    }
  }

  /**
   * Logs in with the stored password, unless the user is logged in already. Opens the login page if no password is
   * stored. Resolves with whether the user is logged in on the server.
   */
  async initializeUser(): Promise<boolean> {
    if (this.isLogin()) {
      if (this.signedIn.value > 0) return true;
      const { refusal } = this;
      return this.signIn().catch(async (error) => {
        // An earlier refusal has already been shown.
        if (error !== refusal) await this.loading.showError(error);
        return false;
      });
    }
    await this.goToLogin();
    return false;
  }

  /** Waits for a running login, or else logs in with the stored password. Simultaneous calls share one login. */
  private async signIn(): Promise<boolean> {
    if (!this.isLogin()) return false;
    this.renewal ??= (this.runningLogin?.catch(() => undefined) ?? this.renew()).finally(
      () => (this.renewal = undefined),
    );
    await this.renewal;
    return this.signedIn.value > 0;
  }

  /** Logs in with the stored password. Sending a refused one with each request could lock the account. */
  private async renew(): Promise<void> {
    if (!this.refusal || !this.navController.hasChanges()) {
      await this.loginPassive(...this.getStoredLogin());
      return;
    }
    // The user has seen the error and has left the form, so the login page may ask to close it.
    // A locked overlay, as during a save, would cover that question.
    if (!this.navController.isEditing() && !this.loading.isLocked) await this.goToLogin({ logout: true });
    if (this.refusal) throw this.refusal;
  }

  /** The stored server, login name and password, as arguments for `login`. */
  getStoredLogin(): Parameters<UserService['login']> {
    const { localConfig } = this;
    return [localConfig.getServer(), localConfig.getUser(), localConfig.getPass(), environment.appVersion];
  }

  async logout(odoo: OdooService): Promise<void> {
    await odoo.logout().catch(console.error);
    this.setUser(0);
    setBadge(0).catch(console.error);
  }

  /** Replaces all open pages with the login page, unless the user decides to keep unsaved input. */
  async goToLogin({ logout, state }: LoginPageOptions = {}): Promise<void> {
    if (!(await this.navController.mayClose())) return;
    if (logout) {
      await closeDialogs('handler');
      await this.logout(this.odoo);
    }
    void this.loading.hide(true);
    void this.navController.navigateRoot(environment.loginRoute, { state });
    await this.menus.close('mainmnu');
  }

  /** Returns the stored user five times in a row, then reloads it from the server. `force` reloads it at once. */
  async getUser(force = false): Promise<LocalUser> {
    const user = force ? null : await this.loadLocalUserInfo();
    if (!force && this.reading) return this.reading;
    const reads = this.localConfig.getObject<number>(localReads) ?? 0;
    if (user?.display_name && reads < 5) {
      this.localConfig.setObject(localReads, reads + 1);
      return user;
    }
    const reading = this.reloadUser();
    this.reading = reading;
    return reading.finally(() => this.reading === reading && (this.reading = undefined));
  }

  async loadLocalUserInfo(): Promise<LocalUser | null> {
    await this.storing;
    const { uid } = this.odoo.getContext();
    // The stored login name may be written differently than on the server, for example in upper case.
    return (uid ? await LocalUser.get(uid) : null) ?? LocalUser.getByUsername(this.localConfig.getUser());
  }

  loadServerUserInfo(user: LocalUser | null): Promise<LocalUser> {
    return this.getUserInfo(user);
  }

  /** Updates a user from the server. Fields whose request fails keep their values. */
  async getUserInfo(user: LocalUser | null): Promise<LocalUser> {
    if (!user?.uid) throw new UserText();
    const fields = ['display_name', 'image_medium', 'company_id'];
    const context = { user_preference: true };
    await Promise.all([
      take(this.odoo.read<UserRow>('res.users', [user.uid], fields), ([row]) => {
        user.display_name = row.display_name;
        user.image = row.image_medium;
        if (row.company_id) user.company_id = row.company_id[0];
      }),
      take(this.loadGroups(), (grups) => {
        if (grups) user.grups = grups;
      }),
      take(this.odoo.callList<Many2onePair>('res.company', 'name_search', [], { context }), (companys) => {
        user.companys = companys;
      }),
    ]);
    void user.save();
    return user;
  }

  /**
   * Loads the list of all conversations, for which the server needs seconds if there are hundreds. Simultaneous calls
   * share one request.
   */
  getUserChatInfo(): Promise<ChatInfo> {
    this.chatInfo ??= this.odoo.sendRequest<ChatInfo>('/mail/client_action', {});
    // A later call needs a request of its own, because the response to this one may lack the newest messages.
    queueMicrotask(() => (this.chatInfo = undefined));
    return this.chatInfo;
  }

  /** Resolves with those of the groups that the user belongs to. Sends one request for each group. */
  async hasGroup(model: string, method: string, groups: string[]): Promise<string[]> {
    const held: string[] = [];
    const ask = (group: string) =>
      this.odoo.sendRequest('/web/dataset/call_kw/res.users/has_group', { model, method, args: [group], kwargs: {} });
    await Promise.all(groups.map((group) => take(ask(group), (holds) => holds && held.push(group))));
    return held;
  }

  /** Resolves with an object that says for each group whether the user belongs to it. Sends a single request. */
  async hasGroups(model: string, method: string, groups: string[]): Promise<Record<string, boolean> | undefined> {
    const params = { model, method, args: [groups], kwargs: {} };
    const answer = await this.odoo.sendRequest<Record<string, boolean> | false>(
      '/web/dataset/call_kw/res.users/has_groups',
      params,
    );
    return answer || undefined;
  }

  belongsGroup({ grups }: LocalUser, group: string): boolean {
    return Array.isArray(grups) ? grups.includes(group) : !!grups?.[group];
  }

  /** The name of the user's company. */
  async getCompany(): Promise<string> {
    const { company_id } = await this.getUser();
    const args = [[company_id], ['display_name']];
    const [company] = await this.odoo.callList<{ display_name: string }>('res.company', 'read', args);
    return company.display_name;
  }

  /** Resolves with 1, or with 0 if it fails. */
  async setCompany(uid: number, company_id: number): Promise<1 | 0> {
    try {
      await this.odoo.callCreate('res.users', 'write', [[uid], { company_id }]);
      await this.odoo.callCreate('res.users', 'preference_save', [[uid]]);
      return 1;
    } catch {
      return 0;
    }
  }

  /** Requests a reset mail. Resolves with 1, or with an error text to show. */
  getResetPass(login: string): Promise<1 | string> {
    return this.odoo.sendRequest('/web/app/reset_password', { login });
  }

  /** Sets a new password with the token of a reset mail. Resolves with 1, or with an error text to show. */
  resetPass(password: string, confirm_password: string, token: string): Promise<1 | string> {
    const params = { password, confirm_password, token, accepted_legal_terms: true };
    return this.odoo.sendRequest('/web/app/reset_password', params);
  }

  /** In the background, because a reset must not wait for it long, nor end with a refused stored password. */
  getTokenInfo(token: string): Promise<unknown> {
    return firstValueFrom(this.odoo.sendRequestObservable('/web/app/token_user', { token }, 5000));
  }

  register(login: string, name: string): Promise<1 | false | string> {
    return this.odoo.sendRequest('/web/app/signup', { login, name });
  }

  /** Resolves with 1, or with false or an error text if the server refuses. */
  async registerPassword(login: string, name: string, password: string): Promise<1 | false | string> {
    const params = { login, name, password, confirm_password: password, accepted_legal_terms: 'on' };
    const answer = await this.odoo.sendRequest<1 | false | string>('/web/app/signup', params);
    // A text may mean that the account has existed before, perhaps with another language.
    if (answer && typeof answer !== 'string') LangUtils.keepSignUpLang(this.localConfig, login);
    return answer;
  }

  /** Says that the server no longer supports this version of the app, and links to the stores. */
  readonly showDialogWronVersion = oneAtATime(async (iosLink: string, androidLink: string) => {
    await untilClosed(() =>
      this.alerts.create({
        header: this.translate.instant('COMUN_UPDATE'),
        message: this.translate.instant('COMUN_UPDATE_TEXT'),
        buttons: [
          { text: 'iOS', handler: () => this.links.openLink_Web(iosLink) },
          { text: 'ANDROID', handler: () => this.links.openLink_Web(androidLink) },
        ],
      }),
    );
  });

  private async loadGroups(): Promise<UserGroups | undefined> {
    const { loadUserGroups, singleGroupsCall, userGroupList } = environment;
    if (!loadUserGroups) return undefined;
    return singleGroupsCall
      ? this.hasGroups('res.users', 'has_groups', userGroupList)
      : this.hasGroup('res.users', 'has_group', userGroupList);
  }

  private async reloadUser(): Promise<LocalUser> {
    const user = await this.loadServerUserInfo(await this.loadLocalUserInfo());
    this.localConfig.setObject(localReads, 0);
    return user;
  }

  private async authenticate(login: string, password: string, version: string): Promise<AuthenticateAnswer> {
    const answer = await this.odoo.login(login, password, version);
    const { uid, username, company_id, partner_id } = answer;
    if (username) this.localConfig.setUser(username);
    if (environment.applyServerLanguageAtLogin) {
      await LangUtils.takeGuestChoice(this.odoo, this.localConfig, login, () =>
        LocalUser.get(Number(uid)).then(
          (user) => !user,
          () => false,
        ),
      );
      const lang = this.localConfig.getLang();
      const isSwitched = LangUtils.setLoginLang(this.odoo, this.localConfig, answer);
      // The next page may load before the server has switched.
      if (this.localConfig.getLang() !== lang) void isSwitched.then(() => this.pages.renew());
    }
    this.storing = new LocalUser(Number(uid), username ?? login, company_id, partner_id).save();
    return answer;
  }

  /** Ends the running login and emits the new state, unless the same user was logged in already. */
  private setUser(uid: number): void {
    this.runningLogin = undefined;
    this.refusal = undefined;
    if (uid) this.logins.update((count) => count + 1);
    if (uid && uid === this.signedIn.value) return;
    this.reading = undefined;
    // Requests of the previous user never settle, so their pages can't close the loading overlay themselves.
    if (this.signedIn.value) void this.loading.hide(true);
    this.signedIn.next(uid);
  }
}

/** Whether a login failed because the server no longer supports this version of the app. */
export function isOldVersion({ fullTrace }: ServerError): boolean {
  return !!(fullTrace as ServerFault | undefined)?.data?.message?.startsWith('no_version');
}

/** Passes a response to `handle`. A failure is only logged. */
async function take<T>(answer: Promise<T>, handle: (value: T) => unknown): Promise<void> {
  try {
    handle(await answer);
  } catch (error) {
    console.error(error);
  }
}

import { environment } from '../../../environments/environment';
import type { OdooService } from '../server/odoo-service';
import { AuthenticateAnswer } from '../server/records';
import { isRefusal } from '../server/server-error';
import type { LocalConfigService } from '../settings/local-config-service';

/** Storage key of the user's language choice until the server has saved it. */
const unsentLang = (odoo: OdooService) => `unsentlang${odoo.getContext().uid}`;
/** Storage key of the language that a guest has chosen since the last login. */
const guestLang = 'guestlang';
/** Storage key of the language in which somebody has signed up, until the first login with this name. */
const signUpLang = (login: string) => `signuplang${login}`;

/** Switches the language of app, user and website. Languages have the server's names, such as "es_ES" and "en_US". */
export class LangUtils {
  /** Resolves when the server has switched, or has refused to. */
  static async setLang(odoo: OdooService, localConfig: LocalConfigService, lang: string): Promise<void> {
    const appLang = lang.slice(0, 2);
    // The user's language on the server may be one without texts in the app.
    if (appLang === 'es' || appLang === 'en') localConfig.setLang(appLang);
    await Promise.all([
      // The context has the language that the server has named at the login. Each write makes all processes of the
      // server empty their caches, which slows down the website for everybody.
      lang !== odoo.getContext().lang && LangUtils.setBackEndLang(odoo, localConfig, lang),
      environment.switchWebsiteLanguage && LangUtils.setWebsiteLang(odoo, lang),
    ]);
  }

  /** Stores a choice until the server has saved it, or the next login would restore the old language. */
  static keepChoice(odoo: OdooService, localConfig: LocalConfigService, lang: string): void {
    // After a logout, the context still has the id of the last user.
    localConfig.setObject(localConfig.isLogin() ? unsentLang(odoo) : guestLang, lang);
  }

  /** Call this when an account has been created: its first login, whenever that is, gives it the app's language. */
  static keepSignUpLang(localConfig: LocalConfigService, login: string): void {
    localConfig.setObject(signUpLang(login), localConfig.getServerLang());
    // If the first login fails, an earlier choice must not hold for the next new user.
    localConfig.removeObject(guestLang);
  }

  /** Call at each login before `setLoginLang`: a guest's choice holds only for a user who is new on this phone. */
  static async takeGuestChoice(
    odoo: OdooService,
    localConfig: LocalConfigService,
    login: string,
    isNewUser: () => Promise<boolean>,
  ): Promise<void> {
    const lang = localConfig.getObject<string>(guestLang) ?? localConfig.getObject<string>(signUpLang(login));
    if (lang && (await isNewUser())) localConfig.setObject(unsentLang(odoo), lang);
    localConfig.removeObject(guestLang);
    localConfig.removeObject(signUpLang(login));
  }

  /** Sets the user's language on the server, which translates its responses. */
  static async setBackEndLang(odoo: OdooService, localConfig: LocalConfigService, lang: string): Promise<void> {
    const { uid } = odoo.getContext();
    if (!uid) return;
    const choice = unsentLang(odoo);
    try {
      await odoo.objectupdate('res.users', uid, { lang });
      odoo.setContextLang(lang);
    } catch (error) {
      console.error(error);
      if (!isRefusal(error)) return;
    }
    // The user may have chosen another language meanwhile.
    if (localConfig.getObject(choice) === lang) localConfig.removeObject(choice);
  }

  static async setWebsiteLang(odoo: OdooService, lang: string): Promise<void> {
    await odoo.sendRequestGetChangeWebsiteLang('/website/lang/', lang).catch(console.error);
  }

  /** Applies the user's language on the server, or a newer choice that the server hasn't saved yet. */
  static async setLoginLang(
    odoo: OdooService,
    localConfig: LocalConfigService,
    { user_context }: AuthenticateAnswer,
    resetWebsite = false,
  ): Promise<void> {
    const choice = unsentLang(odoo);
    const lang = localConfig.getObject<string>(choice) ?? user_context?.lang;
    // The server has saved the choice, but its response was lost.
    if (lang === user_context?.lang) localConfig.removeObject(choice);
    const isSwitched = lang && LangUtils.setLang(odoo, localConfig, lang);
    if (resetWebsite) void LangUtils.setWebsiteLang(odoo, 'es_ES');
    await isSwitched;
  }
}

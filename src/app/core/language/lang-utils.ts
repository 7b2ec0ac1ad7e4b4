import { environment } from '../../../environments/environment';
import type { OdooService } from '../server/odoo-service';
import { AuthenticateAnswer } from '../server/records';
import { isRefusal } from '../server/server-error';
import type { LocalConfigService } from '../settings/local-config-service';

/** Where the choice of whoever is signed in stands that the server may not know yet. */
const unsentLang = (odoo: OdooService) => `unsentlang${odoo.getContext().uid}`;

/** Switches between languages named as the server does: "es_ES", "en_US". Requests run in the background. */
export class LangUtils {
  static setLang(odoo: OdooService, localConfig: LocalConfigService, lang: string): void {
    const appLang = lang.slice(0, 2);
    // A user may have a language on the server that the app has no texts for.
    if (appLang === 'es' || appLang === 'en') localConfig.setLang(appLang);
    void LangUtils.setBackEndLang(odoo, localConfig, lang);
    if (environment.switchWebsiteLanguage) void LangUtils.setWebsiteLang(odoo, lang);
  }

  /** Remembers the user's own choice until the server has taken it: the next login would bring the old one back. */
  static keepChoice(odoo: OdooService, localConfig: LocalConfigService, lang: string): void {
    if (odoo.getContext().uid) localConfig.setObject(unsentLang(odoo), lang);
  }

  /** The user's language on the server, in which it answers. */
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
    // Another may have been chosen meanwhile.
    if (localConfig.getObject(choice) === lang) localConfig.removeObject(choice);
  }

  static async setWebsiteLang(odoo: OdooService, lang: string): Promise<void> {
    await odoo.sendRequestGetChangeWebsiteLang('/website/lang/', lang).catch(console.error);
  }

  /** Takes over the language that the user has on the server, or sends a newer choice again. */
  static setLoginLang(
    odoo: OdooService,
    localConfig: LocalConfigService,
    { user_context }: AuthenticateAnswer,
    resetWebsite = false,
  ): void {
    const lang = localConfig.getObject<string>(unsentLang(odoo)) ?? user_context?.lang;
    if (lang) LangUtils.setLang(odoo, localConfig, lang);
    if (resetWebsite) void LangUtils.setWebsiteLang(odoo, 'es_ES');
  }
}

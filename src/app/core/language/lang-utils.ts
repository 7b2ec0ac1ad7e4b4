import { environment } from '../../../environments/environment';
import type { OdooService } from '../server/odoo-service';
import { AuthenticateAnswer } from '../server/records';
import type { LocalConfigService } from '../settings/local-config-service';

/** Switches between languages named as the server does: "es_ES", "en_US". Requests run in the background. */
export class LangUtils {
  static setLang(odoo: OdooService, localConfig: LocalConfigService, lang: string): void {
    const appLang = lang.slice(0, 2);
    // A user may have a language on the server that the app has no texts for.
    if (appLang === 'es' || appLang === 'en') localConfig.setLang(appLang);
    void LangUtils.setBackEndLang(odoo, lang);
    if (environment.switchWebsiteLanguage) void LangUtils.setWebsiteLang(odoo, lang);
  }

  /** The user's language on the server, in which it answers. */
  static async setBackEndLang(odoo: OdooService, lang: string): Promise<void> {
    const { uid } = odoo.getContext();
    if (!uid) return;
    try {
      await odoo.objectupdate('res.users', uid, { lang });
      odoo.setContextLang(lang);
    } catch (error) {
      console.error(error);
    }
  }

  static async setWebsiteLang(odoo: OdooService, lang: string): Promise<void> {
    await odoo.sendRequestGetChangeWebsiteLang('/website/lang/', lang).catch(console.error);
  }

  /** Takes over the language that the user has on the server. */
  static setLoginLang(
    odoo: OdooService,
    localConfig: LocalConfigService,
    { user_context }: AuthenticateAnswer,
    resetWebsite = false,
  ): void {
    if (user_context?.lang) LangUtils.setLang(odoo, localConfig, user_context.lang);
    if (resetWebsite) void LangUtils.setWebsiteLang(odoo, 'es_ES');
  }
}

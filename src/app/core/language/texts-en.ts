import main from '../../../assets/i18n/en.json';
import crm from '../../../assets/i18n/marv_mobile_app_crm_lang/en.json';
import helpdesk from '../../../assets/i18n/marv_mobile_app_helpdesk_lang/en.json';
import project from '../../../assets/i18n/marv_mobile_app_project_lang/en.json';
import socialNetwork from '../../../assets/i18n/marv_mobile_app_social_network_lang/en.json';
import todo from '../../../assets/i18n/marv_mobile_app_todo_lang/en.json';

/** The main table overrides the others. */
export const texts: Record<string, string> = { ...crm, ...helpdesk, ...project, ...socialNetwork, ...todo, ...main };

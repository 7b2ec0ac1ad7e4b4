import main from '../../../assets/i18n/es.json';
import crm from '../../../assets/i18n/marv_mobile_app_crm_lang/es.json';
import helpdesk from '../../../assets/i18n/marv_mobile_app_helpdesk_lang/es.json';
import project from '../../../assets/i18n/marv_mobile_app_project_lang/es.json';
import socialNetwork from '../../../assets/i18n/marv_mobile_app_social_network_lang/es.json';
import todo from '../../../assets/i18n/marv_mobile_app_todo_lang/es.json';

/** The main table overrides the others. */
export const texts: Record<string, string> = { ...crm, ...helpdesk, ...project, ...socialNetwork, ...todo, ...main };

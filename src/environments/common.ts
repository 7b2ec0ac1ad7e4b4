import { AppEnvironment } from '../app/core/settings/app-environment';

const managementGroup = 'sales_team.group_sale_manager';
const accountingGroup = 'account.group_account_user';

/** Settings shared by all editions. The file of each edition adds name, server and links. */
export const common = {
  serverFixed: false,
  appVersion: '1.0.0',
  homeRoute: '/app/home',
  loginRoute: '/login',
  passwordPassphrase: 'travel-app-stored-password',
  wipeLocalDataOnLogout: false,
  applyServerLanguageAtLogin: true,
  switchWebsiteLanguage: true,
  loadUserGroups: true,
  singleGroupsCall: true,
  userGroupList: [managementGroup, accountingGroup],
  managementGroup,
  accountingGroup,
  activityTeam: 3,
  newSale: { company_id: 1, currency_id: 3, pricelist_id: 4, template_id: 1, warehouse_id: 1 },
  paymentJournals: { 12: 'cash', 13: 'bank', 14: 'bank', 15: 'bank', 16: 'bank' },
  paymentMethod: 2,
  statements: { balanceSheet: 4, profitAndLoss: 1 },
  purchaseUnit: 1,
  defaultNeedLogin: false,
  darkThemeColor: '#10201f',
  lightThemeColor: '#0b5c5a',
  whatsappLink: 'https://api.whatsapp.com',
} satisfies Partial<AppEnvironment>;

/** Addresses of a brand's server, store pages and social networks; placeholders until the business provides its own. */
export function brandLinks(host: string) {
  return {
    defaultServer: `https://${host}`,
    iosStoreLink: `https://${host}/app/ios`,
    androidStoreLink: `https://${host}/app/android`,
    facebookLink: `https://${host}/facebook`,
    twitterLink: `https://${host}/twitter`,
    instagramLink: `https://${host}/instagram`,
  };
}

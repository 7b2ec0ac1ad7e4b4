/** The editions that one code base serves. */
export type EditionName = 'Vostrel' | 'Tirelda' | 'Quenara' | 'Vilm' | 'Tornavi' | 'pelarin';

/** What one build of the app carries with it. Nothing changes it while the app runs. */
export interface AppEnvironment {
  editionName: EditionName;
  /** Names the app to phones and stores. Must never change once the app is in a store. */
  appId: string;

  /** Scheme and host without a final "/". Used while no server is stored, and always when `serverFixed` is on. */
  defaultServer: string;
  serverFixed: boolean;
  /** Sent with every password login: the server refuses versions that it no longer serves. */
  appVersion: string;

  homeRoute: string;
  loginRoute: string;

  /** Must stay the same from one version to the next, or stored passwords can no longer be read. */
  passwordPassphrase: string;
  localDatabaseName: string;
  wipeLocalDataOnLogout: boolean;

  applyServerLanguageAtLogin: boolean;
  switchWebsiteLanguage: boolean;

  loadUserGroups: boolean;
  /** Ask for all groups in one call, which answers the map that menu and pages look groups up in. */
  singleGroupsCall: boolean;
  userGroupList: string[];
  managementGroup: string;
  accountingGroup: string;
  /** The id of the sales team whose activities opportunities can have, beside those of no team. */
  activityTeam: number;
  /** The ids that the server gives the records on which a new quotation is based. */
  newSale: Record<'company_id' | 'currency_id' | 'pricelist_id' | 'template_id' | 'warehouse_id', number>;
  /** The journals through which payments go, by the ids that the server gives them, and its id of the way they are made. */
  paymentJournals: Readonly<Record<number, 'bank' | 'cash'>>;
  paymentMethod: number;
  /** The ids of the financial reports that have a page of their own. */
  statements: Record<'balanceSheet' | 'profitAndLoss', number>;
  /** The id of the unit in which a new line of a purchase is counted. */
  purchaseUnit: number;

  /** Whether pages that need a login show its notice before they know who is there. */
  defaultNeedLogin: boolean;

  /** Status bar behind the two themes. */
  darkThemeColor: string;
  lightThemeColor: string;

  iosStoreLink: string;
  androidStoreLink: string;
  /** Address of WhatsApp's chat link, without a final "/". */
  whatsappLink: string;
  facebookLink: string;
  twitterLink: string;
  instagramLink: string;
}

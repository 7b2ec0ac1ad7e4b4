/** The branded editions that are built from this code. */
export type EditionName = 'Vostrel' | 'Tirelda' | 'Quenara' | 'Vilm' | 'Tornavi' | 'pelarin';

/** The settings of one build. They don't change while the app runs. */
export interface AppEnvironment {
  editionName: EditionName;
  /** Identifies the app on phones and in stores. Must not change once the app is published. */
  appId: string;

  /** Scheme and host without a final "/". Used when no server is stored, and always when `serverFixed` is true. */
  defaultServer: string;
  serverFixed: boolean;
  /** Sent with every password login: the server refuses versions that it no longer supports. */
  appVersion: string;

  homeRoute: string;
  loginRoute: string;

  /** Must stay the same in all versions, or stored passwords can no longer be decrypted. */
  passwordPassphrase: string;
  localDatabaseName: string;
  wipeLocalDataOnLogout: boolean;

  applyServerLanguageAtLogin: boolean;
  switchWebsiteLanguage: boolean;

  loadUserGroups: boolean;
  /** Check all groups in one call, which returns a map from group to membership. */
  singleGroupsCall: boolean;
  userGroupList: string[];
  managementGroup: string;
  accountingGroup: string;
  /** Id of a sales team. Opportunities offer its activities and those without a team. */
  activityTeam: number;
  /** Ids of the server's records that a new quotation uses by default. */
  newSale: Record<'company_id' | 'currency_id' | 'pricelist_id' | 'template_id' | 'warehouse_id', number>;
  /** Payment journals by their id on the server. */
  paymentJournals: Readonly<Record<number, 'bank' | 'cash'>>;
  /** Id of the payment method on the server. */
  paymentMethod: number;
  /** Ids of the financial reports that have their own pages. */
  statements: Record<'balanceSheet' | 'profitAndLoss', number>;
  /** Id of the unit of measure of a new purchase line. */
  purchaseUnit: number;

  /** Without effect: it was meant for pages that don't know yet whether a user is signed in, but all know it at once. */
  defaultNeedLogin: boolean;

  /** Colours of the status bar. */
  darkThemeColor: string;
  lightThemeColor: string;

  iosStoreLink: string;
  androidStoreLink: string;
  /** Base address of WhatsApp chat links, without a final "/". */
  whatsappLink: string;
  facebookLink: string;
  twitterLink: string;
  instagramLink: string;
}

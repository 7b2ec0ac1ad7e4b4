/*
 * Describes the side menu as data: single links, and groups whose pages unfold below them.
 * `SideMenu` filters the list by `only`, opens the group that contains the current address and
 * navigates to the `url` of a chosen entry.
 */
import { managementEntries } from '../backoffice/common/dashboard/management-entries';
import { ServiceType } from '../catalogue/services/catalogue-records';

interface MenuPage {
  /** Translation key. */
  title: string;
  /**
   * Compared as a whole with the current address, cut at its first ";", to find the group to open:
   * "/app/transport/flight;of=5" opens the transport group.
   */
  url: string;
  icon: string;
}

interface MenuEntry extends Omit<MenuPage, 'url'> {
  /** Undefined for groups, which have `pages` instead. */
  url?: string;
  pages?: MenuPage[];
  highlight?: boolean;
  /** Restricts the entry to signed-in users or to agency staff. */
  only?: 'members' | 'staff';
}

/**
 * `SideMenu` compares with this constant and opens "/app/myaccount/myaccount" instead. The shorter
 * form marks the entry as selected on every page whose address contains it.
 */
export const accountUrl = '/app/myaccount';

/** Packages and excursions are in the tab bar instead; houses to rent are part of the lodgings. */
const offers: Record<Exclude<ServiceType, 'package' | 'tour' | 'rent_house'>, MenuEntry> = {
  assistance: { title: 'PELARIN_HOME_ASSISTS_LABEL', url: '/app/assist', icon: 'assistance-custom' },
  activity: { title: 'PELARIN_MENU13', url: '/app/activity', icon: 'activity-custom' },
  lodging: {
    title: 'PELARIN_MENU14',
    icon: 'lodging-custom',
    pages: [
      { title: 'PELARIN_HOME_HOTELS_LABEL', url: '/app/lodging/lodging', icon: 'hotel-custom' },
      { title: 'PELARIN_MENU15', url: '/app/renthouse/renthouse', icon: 'renthouse-custom' },
    ],
  },
  transport: {
    title: 'PELARIN_MENU17',
    icon: 'transport-custom',
    pages: [
      { title: 'PELARIN_MENU12', url: '/app/transport/flight', icon: 'flight-custom' },
      { title: 'PELARIN_MENU11', url: '/app/transport/transfer', icon: 'transfer-custom' },
      { title: 'PELARIN_MENU16', url: '/app/transport/rentcar', icon: 'rentcar-custom' },
    ],
  },
};

/**
 * The menu keeps this order, with the offers in the order of their keys. Open groups are
 * remembered by `title`, so two groups must not share one.
 */
export const menuEntries: MenuEntry[] = [
  { title: 'PELARIN_MENU1', url: '/app/home', icon: 'home-custom' },
  { title: 'PELARIN_MENU4', url: '/app/destiny', icon: 'destinies-custom' },
  { title: 'PELARIN_MENU5', url: '/app/place', icon: 'places-custom' },
  ...Object.values(offers),
  { title: 'PELARIN_MENU8', url: accountUrl, icon: 'myaccount-custom', highlight: true, only: 'members' },
  { title: 'MENU_INICIAL_LABEL', icon: 'card-outline', pages: managementEntries, highlight: true, only: 'staff' },
  { title: 'PELARIN_MENU10', url: '/app/contact-us', icon: 'info-custom' },
];

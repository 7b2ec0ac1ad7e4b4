/*
 * Builds the criteria of the advanced filter dialog, together with the sources that fill their
 * lists. A source is only handed over here; the list of its criterion calls it later with the
 * server and translation services. A choice with a `field` becomes a condition on the listed
 * records, one with a `key` puts the chosen entry itself into the dialog's result, and some do
 * both. The dialog takes conditions and chips from the object that `createAdvancedCriteria`
 * returns, but its fields from `criteriaOnScreen`.
 */
import { dayAfter, today } from '../../core/language/dates';
import { fields } from '../../core/server/field-list';
import { toList } from '../../core/server/read-answer';
import { Domain, Many2onePair } from '../../core/server/records';
import * as codes from '../filter/option-codes';
import { getGroupedChildrenItems, OriginGroup } from '../filter/origin-option';
import {
  AdvancedChoice,
  AdvancedCount,
  AdvancedDay,
  AdvancedMarks,
  AdvancedPrice,
  AdvancedRooms,
  AdvancedServices,
  OptionSource,
} from './advanced-criterion';

/** The records of a model, by their names. */
const named = (model: string) => async (odoo: Parameters<OptionSource>[0]) =>
  toList<Many2onePair>(await odoo.callPublic(model, 'name_search', []));

/**
 * Both conditions must hold: the place belongs to no resource, and it is published.
 */
const publishedPlaces: Domain = [
  ['resource_id', '=', false],
  ['website_published', '=', true],
];

/**
 * Unlike `named`, this gives records instead of pairs, so a chip takes its text from `name` and
 * not from the second element.
 */
const places: OptionSource = async (odoo) => {
  const answer = await odoo.searchRead4List<object>('travel.place', publishedPlaces, ['name'], {}, 'name ASC', 0, 0);
  return answer.records;
};

/**
 * Makes pairs without asking the server. The code is the value that goes into a condition, and the
 * translation is only shown: 'agent' with the prefix 'PELARIN_AGENCIES_TYPE_' has the text of
 * 'PELARIN_AGENCIES_TYPE_agent'.
 */
const coded =
  (codes: readonly string[], names = 'PELARIN_PRODUCT_TXN_'): OptionSource =>
  (_, translate) =>
    codes.map((code) => [code, translate.instant(`${names}${code}`)]);

/**
 * The path comes without its leading slash, which is added here.
 */
const origins =
  (path: string): OptionSource =>
  async (odoo) =>
    getGroupedChildrenItems(toList<OriginGroup>(await odoo.sendRequestGetNormal(`/${path}`)));

/**
 * Three criteria share this label because the listed records reach their zone through different
 * fields. A page names the one that fits its records.
 */
const zone = 'PROFILE_VIEW_LABEL_ZONE';
const destiny = 'PELARIN_HOME_DESTINY_LABEL';
const category = 'PELARIN_PLACES_LABEL_CATEGORY';
/**
 * Also the start of the keys for the option texts, once an underscore is added.
 */
const type = 'PELARIN_AGENCIES_TYPE';

/** All criteria of the advanced filter, in the order of their conditions and chips. */
export function createAdvancedCriteria() {
  // Has no result key, so the choice acts through its condition alone: countries 3 and 5 give
  // ['country_ids.id', 'in', [3, 5]], and an empty choice gives no condition.
  const many = (label: string, source: OptionSource, field: string) =>
    new AdvancedChoice(label, source, { field, multiple: true });
  // Has no field, so it adds no condition. A chosen tour origin is returned whole under
  // 'tour_origin', and clearing the filter returns 0 under that key.
  const origin = (label: string, path: string, key: string, cleanKey = key) =>
    new AdvancedChoice(label, origins(path), { key, cleanKey, isOrigin: true });
  // The day is fixed when the criteria are created. The initial days of `checkin` and `checkout`
  // are functions instead, and are worked out anew when the filter is cleared.
  const stay = `name=&req_date=${today()}`;

  // The property names are more than labels: pages list them in `listFilters`, and most criteria
  // store their choice under them in the saved configuration. After a renaming, an older
  // configuration no longer restores that choice.
  return {
    country: many('PELARIN_AGENCIES_LABEL_COUNTRYS', named('res.country'), 'country_ids.id'),
    zone: many(zone, named('travel.zone'), 'zone_id.id'),
    zoneAgencie: many(zone, named('travel.zone'), 'zone_ids.id'),
    zonePackage: many(zone, named('travel.zone'), 'stage_ids.zone_id.id'),
    destiny: many(destiny, named('travel.destiny'), 'destiny_id.id'),
    destinyAgencie: many(destiny, named('travel.destiny'), 'destiny_ids.id'),
    place: many('PELARIN_HOME_PLACES_LABEL', places, 'place_ids.id'),
    motivation: new AdvancedChoice('PELARIN_PRODUCT_TXN_txn_motivation', coded(codes.motivations), {
      key: 'selectmotivation',
    }),
    adults: new AdvancedCount('CONTACT_OFFER_LABEL_ADULTS', 'valueadults', 'PELARIN_ADULTS', 1),
    children: new AdvancedCount('CONTACT_OFFER_LABEL_CHILD_TOP', 'valuechildren', 'PELARIN_CHILDRENS', 0),
    babies: new AdvancedCount('CONTACT_OFFER_LABEL_BABIES_TOP', 'valuebabies', 'PELARIN_BABIES', 0),
    travelers: new AdvancedCount('PELARIN_TRAVELERS', 'valuetravelers', 'PELARIN_TRAVELERS', 1),
    rooms_number: new AdvancedRooms('PELARIN_RENTHOUSE_ROOMS', { key: 'select_rooms_number' }),
    rooms_services: new AdvancedServices('SERVICES_TITLE', named('rent.house.service'), {
      key: 'select_rooms_services',
    }),
    tour_origin: origin('PELARIN_TOUR_ORIGIN', `tour/select2_tours?${stay}`, 'tour_origin'),
    package_origin: origin('PELARIN_PACKAGE_ORIGIN', `package/select2_origin_package?${stay}`, 'package_origin'),
    lodging_origin: origin('PELARIN_LODGING_ORIGIN', `lodging/select2_places_hotels?${stay}`, 'lodging_origin'),
    experience_origin: origin('PELARIN_ACTIVITY_ORIGIN', 'search/experience/origin?name=', 'experience_origin'),
    renthouse_origin: origin(
      'PELARIN_RENTHOUSE_ORIGIN',
      `rent_house/select2_rent_house?${stay}&end_date=${dayAfter(today())}`,
      'renthouse_origin',
    ),
    transfer_origin: origin(
      'PELARIN_PRODUCT_LABEL_ORIGIN',
      'transfer/select2_origin_transfer?name=',
      'select_transfer_origin',
      'transfer_origin',
    ),
    transfer_destination: origin(
      'PELARIN_PRODUCT_LABEL_DESTINY',
      'transfer/select2_destination_transfer?name=',
      'select_transfer_destination',
    ),
    checkin: new AdvancedDay('checkin', 'COMUN_DATE', today),
    checkout: new AdvancedDay('checkout', 'CONTACT_OFFER_LABEL_CHECKOUT', () => dayAfter(today())),
    style: new AdvancedChoice('PELARIN_PRODUCT_TXN_txn_style', coded(codes.styles), { key: 'selectstyle' }),
    categoryservice: new AdvancedChoice(category, coded(codes.serviceCategories), {
      field: 'txn_service_category',
      key: 'service_category',
      cleanKey: 'selectcategoryservice',
    }),
    categoryassist: new AdvancedMarks(category, coded(codes.assistCategories), { multiple: true }),
    price: new AdvancedPrice('PELARIN_PRODUCT_LABEL_PRICERANGE'),
    serviceregime: new AdvancedChoice('PELARIN_PRODUCT_LABEL_SERVICEREG', coded(codes.mealRegimes), {
      field: 'txn_service_regime',
      key: 'service_regime',
      cleanKey: 'selectserviceregime',
    }),
    roomtype: new AdvancedChoice('PELARIN_PRODUCT_TXN_txn_room', coded(codes.roomTypes), {
      key: 'room_type',
      cleanKey: '',
    }),
    theme: many('PELARIN_PRODUCT_TXN_txn_theme', coded(codes.themes), 'txn_activity_theme'),
    mode: many('PELARIN_PRODUCT_TXN_txn_mode', coded(codes.modes), 'txn_activity_mode'),
    typeagency: many(type, coded(['agent', 'agency'], `${type}_`), 'agency_type'),
    specialization: many('PELARIN_AGENCIES_LABEL_ESP', named('tourism.specialization'), 'specialization_ids.id'),
  };
}

/**
 * Follows the returned object, so a new criterion needs no entry here. The cast below is not
 * checked against it: a criterion left out of that list still applies when a page names it, but
 * gets no field in the dialog.
 */
export type AdvancedCriteria = ReturnType<typeof createAdvancedCriteria>;

/** The criteria in the order of their fields in the dialog. */
export const criteriaOnScreen = fields(`
  country zone zonePackage zoneAgencie destiny destinyAgencie place tour_origin package_origin lodging_origin
  experience_origin renthouse_origin transfer_origin transfer_destination checkin checkout motivation style
  categoryservice categoryassist serviceregime roomtype theme mode typeagency rooms_number rooms_services adults
  children babies travelers specialization price
`) as (keyof AdvancedCriteria)[];

/*
 * Supplies the codes that choice filters offer, each list written as one string of names with
 * whitespace between them and handed to `fields` when the module loads. `TourQuickFilter` passes
 * `styles` and `motivations` to a `CodeCriterion`, each with its own query parameter. A code does
 * two jobs, as data and as the tail of a translation key, so a new or renamed code needs a text
 * under the matching key.
 */
import { fields } from '../../core/server/field-list';

// Codes of an offer's features, in the order of the filters. Their translation keys are "PELARIN_PRODUCT_TXN_<code>".

// Values of a single field, such as `txn_room_type`.

export const roomTypes = fields(`
  txn_room_type_standard txn_room_type_superior txn_room_type_bungalow txn_room_type_familiar
  txn_room_type_junior_suite txn_room_type_junior_suite_royal txn_room_type_suite txn_room_type_suite_royal
  txn_room_type_presidential_suite txn_room_type_apartment txn_room_type_house
`);

export const serviceCategories = fields(`
  txn_service_category_basic txn_service_category_2_stars txn_service_category_3_stars txn_service_category_4_stars
  txn_service_category_5_stars txn_service_category_5_stars_plus
`);

export const mealRegimes = fields(`
  txn_service_regime_ep txn_service_regime_cp txn_service_regime_ap txn_service_regime_map txn_service_regime_ai
  txn_service_regime_uai
`);

export const themes = fields(`
  txn_activity_theme_nature txn_activity_theme_cultural txn_activity_theme_social txn_activity_theme_sport
  txn_activity_theme_religious txn_activity_theme_academic txn_activity_theme_science txn_activity_theme_politic
  txn_activity_theme_business
`);

export const modes = fields('txn_activity_mode_individual txn_activity_mode_group txn_activity_mode_incentive');

// Names of yes/no fields, of which an offer can have several set.

export const assistCategories = fields(
  'txn_assistance_category_standard txn_assistance_category_plus txn_assistance_category_vip',
);

/**
 * Each code is a field of its own, so one offer can count under several: with
 * `txn_motivation_relax` and `txn_motivation_nature` both set, it belongs to both.
 */
export const motivations = fields(`
  txn_motivation_relax txn_motivation_sports txn_motivation_culture txn_motivation_patrimony txn_motivation_nature
  txn_motivation_education txn_motivation_health txn_motivation_gastronomy txn_motivation_night_live
  txn_motivation_sun_beach txn_motivation_city_tourism txn_motivation_lgtb txn_motivation_meeting
  txn_motivation_religion
`);

/**
 * The prefix is part of the code: `txn_style_couple` has its text under
 * `PELARIN_PRODUCT_TXN_txn_style_couple`.
 */
export const styles = fields(`
  txn_style_alone txn_style_couple txn_style_family txn_style_friends txn_style_open_groups txn_style_honey_moon
  txn_style_dating txn_style_meeting_people txn_style_luxury txn_style_business
`);

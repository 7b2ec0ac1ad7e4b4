/*
 * Defines which fields the app requests from the server for lists and single records. A string
 * names a field, and an object pairs a relation with the fields to read from its records, to any
 * depth. The catalogue services send such a list as JSON and pass the same list to `toRecords`
 * with the answer, so request and conversion stay in step. Larger tables reuse smaller ones, so a
 * change to a shared table also alters the requests that nest it. Tables are built while the
 * module loads, so each must stand below those it uses.
 */
import { fields } from '../../core/server/field-list';
import { FieldList } from '../../core/server/records';
import {
  TxnAssistanceLanguageKeys,
  TxnLodgingAmenityKeys,
  TxnLodgingFacilityKeys,
  TxnMotivationKeys,
  TxnStyleKeys,
} from './txn-flag-groups';

// The fields that are requested for each kind of record; the server always adds the `id`. `…ListFields` are for cards,
// `…ViewFields` and `…ItemFields` for a single record.

export const DestinyListFields: FieldList = fields(`
  transport_count activity_count assistance_count name description likes dislikes views iam_like iam_dislike
  package_count_front excursion_count_front lodging_count_front place_count_front website_url zone_id
`);

/**
 * Contains all of `DestinyListFields`, plus the state, country, temperatures and images.
 * `DestinyDataService` requests it for a single record, so a field that `DestinyRecord` declares
 * must be listed here, or the view finds it undefined although the type promises it.
 */
export const DestinyViewFields: FieldList = fields(`
  transport_count activity_count assistance_count name description likes dislikes views iam_like iam_dislike
  package_count_front excursion_count_front lodging_count_front place_count_front state_id country_id zone_id
  fahrenheit celsius website_url images
`);

/**
 * `StageDetailFields` nests this table under `place_ids`, so a field added for the cards of places
 * is also requested for the places of every stage when a package is read. The six offer counts of
 * `OfferPlaceRecord` must stay, since stages type their places that way.
 */
export const PlaceListFields: FieldList = fields(`
  transport_count activity_count assistance_count name description likes dislikes views iam_like iam_dislike
  package_count_front excursion_count_front lodging_count_front zone_id website_url destiny_id country_id
`);

/**
 * Repeats all of `PlaceListFields` instead of spreading it, so a field that both cards and view
 * need has to be added in both tables.
 */
export const PlaceViewFields: FieldList = fields(`
  transport_count activity_count assistance_count name description likes dislikes views iam_like iam_dislike
  package_count_front lodging_count_front excursion_count_front place_count_front state_id country_id zone_id
  fahrenheit celsius website_url zoning social_value architectural_structure_id destiny_id resource_category_id
  street street2 images
`);

/** For offers without a table of their own. */
export const ProductListFields: FieldList = fields(`
  name likes dislikes views iam_like iam_dislike website_price duration description agency_id website_url
  service_type destiny_id zone_id sequence
`);

/**
 * Matches `ProductListFields` except for `sequence`. It is also the nested list for `lodging_ids`
 * in `StageDetailFields`, where the records are typed as `OfferRecord`.
 */
export const LodgingListFields: FieldList = fields(`
  name likes dislikes views iam_like iam_dislike website_price duration description agency_id website_url
  service_type destiny_id zone_id
`);

/** A stage of a package, read alone. */
export const StageFields: FieldList = fields('name description sequence lodging_id website_url');

/** The stages of a package, read together with the package. */
export const StageDetailFields: FieldList = [
  'name',
  { lodging_ids: LodgingListFields },
  'meeting_point',
  { tag_ids: ['display_name', 'name'] },
  ...fields('description country_id zone_id destiny_id place_count'),
  { place_ids: PlaceListFields },
  'sequence',
  'lodging_id',
  'website_url',
  { tour_excluded: ['display_name', 'name'] },
  { tour_included: ['display_name', 'name'] },
];

/** A variant of an offer, read alone. */
export const VariantFields: FieldList = fields('sequence name lodging_ids variant_name website_price');

/** The variants of an offer, such as the rooms of a lodging, read together with the offer. */
export const VariantDetailFields: FieldList = [
  { agency_id: [{ admin_user_agency_id: ['partner_id'] }] },
  ...fields(`
    sequence name lodging_ids variant_name website_price variant_description txn_room_type txn_bed_type_single
    txn_bed_type_double txn_bed_type_twin txn_bed_type_king txn_room_amenity_air_conditioned txn_room_amenity_wifi
    txn_room_amenity_tv txn_room_amenity_phone txn_room_amenity_hair_dryer txn_room_amenity_iron
    txn_room_amenity_minibar txn_room_amenity_cradle txn_room_amenity_safe_box txn_room_amenity_cold_water
    txn_room_amenity_hot_water txn_room_amenity_shower txn_room_amenity_bath_top txn_room_amenity_jacuzzi
    txn_room_amenity_110 txn_room_amenity_220 txn_room_amenity_balcony txn_room_amenity_terrace
    txn_room_amenity_adjacent txn_room_amenity_windowless
  `),
];

/** Fields for features of an offer, in alphabetical order. */
const offerFlags = [
  ...fields('txn_activity_mode txn_activity_theme txn_architectural_style txn_assistance_category'),
  ...TxnAssistanceLanguageKeys,
  'txn_assistance_mode',
  ...TxnLodgingAmenityKeys,
  ...TxnLodgingFacilityKeys,
  'txn_lodging_zone',
  ...TxnMotivationKeys,
  'txn_service_category',
  'txn_service_regime',
  ...TxnStyleKeys,
];

/** For all offers except regular transport and rental cars. */
export const ProductItemFields: FieldList = [
  ...fields(`
    name website_price likes dislikes views iam_like iam_dislike duration description service_type destiny_id
  `),
  { agency_id: [{ admin_user_agency_id: ['partner_id'] }] },
  ...fields(`
    categ_id transport_ids activity_ids assistance_ids transport_count activity_count assistance_count city zone_id
    min_pax max_pax meeting_point start_hour
  `),
  {
    rent_room_ids: [
      'display_name',
      'price',
      'room_pax_id',
      { room_view_ids: ['display_name'] },
      { room_bed_type_ids: ['display_name'] },
      { room_bath_ids: ['display_name'] },
      { room_service_ids: ['display_name'] },
      { room_other_details_ids: ['display_name'] },
    ],
  },
  { stage_ids: StageDetailFields },
  { product_variant_ids: VariantDetailFields },
  { related_product_ids: ProductListFields },
  { tag_ids: ['display_name', 'name'] },
  { tip_ids: ['sequence', 'name', 'description'] },
  { tour_excluded: ['display_name', 'name'] },
  { tour_included: ['display_name', 'name'] },
  ...offerFlags,
  ...fields('website_url travel_destination_id committee product_type travel_origin_id'),
];

/**
 * Requests pickup and delivery places, which `ProductListFields` lacks, but neither `service_type`
 * nor `website_url`. Both are optional in `OfferRecord`, so code that handles these cards can't
 * rely on them.
 */
export const TransferListFields: FieldList = fields(`
  deliver_place_id pickup_place_id zone_id destiny_id name description iam_like iam_dislike views website_price
  likes dislikes agency_id
`);

/**
 * This is the same list under a second name, so a change to the transfer table applies here too.
 * Fields for only one of the two need a separate list.
 */
export const RegularListFields: FieldList = TransferListFields;

/**
 * Compared with `ProductItemFields`, it leaves out stages, rooms of houses, included services and
 * the feature flags, and adds the stops, duration and distance of the trip. Variants are still
 * nested in full, so they arrive as records and not just as ids.
 */
export const RegularItemFields: FieldList = [
  ...fields(`
    deliver_place_id pickup_place_id name website_price likes dislikes views iam_like iam_dislike duration
    description destiny_id
  `),
  { agency_id: [{ admin_user_agency_id: ['partner_id'] }] },
  'categ_id',
  'city',
  'zone_id',
  { product_variant_ids: VariantDetailFields },
  { related_product_ids: ProductListFields },
  { tag_ids: ['display_name', 'name'] },
  { tip_ids: ['sequence', 'name', 'description'] },
  { stop_place_duration_ids: [] },
  ...fields(`
    website_url travel_destination_id travel_origin_id travel_duration travel_distance product_type
  `),
];

/**
 * `agency_id` is a plain name here, which gives a card the id and name pair of `OfferRecord`. The
 * pickup and delivery places are left to `RentcarItemFields`.
 */
export const RentcarListFields: FieldList = fields(`
  zone_id destiny_id name description iam_like iam_dislike views website_price likes dislikes gearbox
  vehicle_max_seats car_trunk conditioned_air fuel_policy ensurer_type_id agency_id travel_origin_id
  travel_destination_id act_date_start act_date_stop
`);

/**
 * Nesting changes the shape of a relation. `agency_id` is a pair in the list table, but here it
 * asks for `admin_user_agency_id` and so matches the `SellerRecord` list of `ProductRecord`, which
 * holds the agency's contacts. `product_variant_ids` stays a plain name, so no names or prices of
 * variants are requested.
 */
export const RentcarItemFields: FieldList = [
  ...fields(`
    zone_id destiny_id name description iam_like iam_dislike views website_price likes dislikes gearbox
    vehicle_max_seats car_trunk conditioned_air fuel_policy ensurer_type_id
  `),
  { agency_id: [{ admin_user_agency_id: ['partner_id'] }] },
  ...fields('travel_origin_id travel_destination_id act_date_start act_date_stop'),
  { related_product_ids: ProductListFields },
  ...fields('deliver_place_id pickup_place_id vehicle_type_id product_variant_ids'),
  { tag_ids: ['display_name', 'name'] },
];

/**
 * The display name and both airports belong to the product template, not to the flight itself. The
 * name of the departure airport, for instance, is reached through `product_tmpl_id`, then
 * `airport_origin_id`, then `name`.
 */
export const FlightListFields: FieldList = [
  { product_tmpl_id: ['display_name', { airport_origin_id: ['name'] }, { airport_destination_id: ['name'] }] },
  ...fields('travel_scale_ids arrival_date travel_duration available_qty date_planned airline_id'),
];

/**
 * Covers all of `FlightListFields` and adds the class, sold state and seat of each line. Unlike in
 * the tables for other single offers, `agency_id` is a plain name, so the agency's contacts aren't
 * requested with the flight.
 */
export const FlightItemFields: FieldList = [
  { travel_excluded_ids: ['display_name', 'sequence'] },
  { travel_included_ids: ['display_name', 'sequence'] },
  { product_tmpl_id: ['display_name', { airport_origin_id: ['name'] }, { airport_destination_id: ['name'] }] },
  ...fields(`
    display_name vote_ids online_sale_ok line_names travel_scale_ids agency_id description need_airline arrival_date
    travel_duration available_qty date_planned airline_id
  `),
  { line_ids: ['transport_class_id', 'sold', 'seat_id'] },
];

/**
 * Includes the six offer counts that `OfferPlaceRecord` requires, which `AgencyViewFields` doesn't
 * request.
 */
export const AgencyListFields: FieldList = fields(`
  name agency_type likes dislikes views iam_like iam_dislike package_count_front excursion_count_front
  lodging_count_front transport_count activity_count assistance_count
`);

/**
 * The record is the agency itself, so `admin_user_agency_id` stands at the top level instead of
 * inside `agency_id` as in the offers' tables. Specializations, countries, zones and destinations
 * are nested with `name` alone, which gives their texts without a further request.
 */
export const AgencyViewFields: FieldList = [
  ...fields(`
    display_name name description phone fax email website street street2 state_id country_id agency_type size likes
    dislikes views iam_like iam_dislike facebook twitter instagram linked_in youtube website_url
  `),
  { admin_user_agency_id: ['partner_id'] },
  { specialization_ids: ['name'] },
  { country_ids: ['name'] },
  { zone_ids: ['name'] },
  { destiny_ids: ['name'] },
];

import { Many2onePair } from '../../core/server/records';
import { VotableRecord } from '../../shared/vote-buttons';

/**
 * The kinds of offers, as the server calls them. What the app has for each kind stands in a `Record` over them: the
 * compiler names all that a new kind still lacks.
 */
export type ServiceType = 'package' | 'tour' | 'lodging' | 'rent_house' | 'activity' | 'assistance' | 'transport';

/** What every record of the catalogue tells on its card. */
export interface CatalogueRecord extends VotableRecord {
  name: string;
  description: string | false;
  website_url?: string | false;
}

/** What an agency sells. */
export interface OfferRecord extends CatalogueRecord {
  /** In US dollars. */
  website_price: number | false;
  agency_id: Many2onePair | false;
  service_type?: string | false;
  /** The kind of a transport. */
  product_type?: string | false;
  /** In hours. */
  duration?: number;
}

/** Where offers are: a destination, a place or an agency, with their numbers by kind. */
export interface OfferPlaceRecord extends CatalogueRecord {
  package_count_front: number;
  excursion_count_front: number;
  lodging_count_front: number;
  transport_count: number;
  activity_count: number;
  assistance_count: number;
}

/** What a view shows. Records that come inside of another one have no votes and no page on the website. */
export interface ViewRecord extends Partial<VotableRecord> {
  id: number;
  name: string;
  description: string | false;
  website_url?: string | false;
}

/** Who sells an offer, with the users who answer for it. */
export interface SellerRecord {
  id: number;
  admin_user_agency_id: { id: number; partner_id: Many2onePair }[];
}

export interface NamedRecord {
  id: number;
  name: string;
  display_name: string;
}

/** An offer, as the views of all kinds read it and as one books it. What only one kind has stands with its service. */
export interface ProductRecord extends ViewRecord {
  /** In US dollars. */
  website_price?: number | false;
  agency_id?: SellerRecord[];
  service_type?: string | false;
  /** The kind of a transport. */
  product_type?: string | false;
  categ_id?: Many2onePair | false;
  city?: string | false;
  zone_id?: Many2onePair | false;
  destiny_id?: Many2onePair | false;
  tag_ids?: NamedRecord[];
  tip_ids?: { id: number; description: string | false }[];
  related_product_ids?: OfferRecord[];
  /** What exactly is booked: the rooms of a lodging. Of a rent car only the ids come. */
  product_variant_ids?: VariantRecord[];
  /** The rooms of a house. */
  rent_room_ids?: { id: number; display_name: string }[];
  /** Where a transfer begins and ends. */
  travel_origin_id?: Many2onePair | false;
  travel_destination_id?: Many2onePair | false;
  /** Where one gets a rent car and leaves it. */
  pickup_place_id?: Many2onePair | false;
  deliver_place_id?: Many2onePair | false;
  /** The room that was last reserved, by its id; only the app knows it. */
  hab_selected?: number;
}

/** What one books of an offer: a room of a lodging. */
export interface VariantRecord {
  id: number;
  /** The offer's. */
  name: string;
  variant_name: string | false;
  variant_description: string | false;
  /** In US dollars. */
  website_price: number | false;
  agency_id: SellerRecord[];
  txn_room_type: string | false;
}

/** What the price includes, and what it does not. */
export interface ServicesRecord {
  tour_included: NamedRecord[];
  tour_excluded: NamedRecord[];
}

/** What excursions and packages tell besides. */
export interface TourRecord extends ProductRecord, ServicesRecord {
  min_pax: number | false;
  max_pax: number | false;
  start_hour: string | false;
  /** In hours. */
  duration: number | false;
  meeting_point: string | false;
}

/** A stage of a package or a lodging. */
export interface StageRecord extends ViewRecord, ServicesRecord {
  country_id: Many2onePair | false;
  zone_id: Many2onePair | false;
  destiny_id: Many2onePair | false;
  meeting_point: string | false;
  tag_ids: NamedRecord[];
  lodging_ids: OfferRecord[];
  place_ids: OfferPlaceRecord[];
}

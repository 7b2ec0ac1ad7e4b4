import { Many2onePair } from '../../core/server/records';
import { VotableRecord } from '../../shared/changes/vote-buttons';

/**
 * The server's names for the kinds of offers. Tables with an entry for each kind are a `Record` with these keys, so the
 * compiler reports where a new kind is missing.
 */
export type ServiceType = 'package' | 'tour' | 'lodging' | 'rent_house' | 'activity' | 'assistance' | 'transport';

/** The fields on the cards of all catalogue records. */
export interface CatalogueRecord extends VotableRecord {
  name: string;
  description: string | false;
  website_url?: string | false;
}

/** An offer of an agency, as lists read it. */
export interface OfferRecord extends CatalogueRecord {
  /** In US dollars. */
  website_price: number | false;
  agency_id: Many2onePair | false;
  service_type?: string | false;
  /** Subtype of a transport, such as "transport_rental". */
  product_type?: string | false;
  /** In hours. */
  duration?: number;
}

/** A destination, place or agency with its number of offers of each kind. */
export interface OfferPlaceRecord extends CatalogueRecord {
  package_count_front: number;
  excursion_count_front: number;
  lodging_count_front: number;
  transport_count: number;
  activity_count: number;
  assistance_count: number;
}

/** A record in a view. Records nested in another one have no votes and no page on the website. */
export interface ViewRecord extends Partial<VotableRecord> {
  id: number;
  name: string;
  description: string | false;
  website_url?: string | false;
}

/** The agency of an offer, with the users who are its contacts. */
export interface SellerRecord {
  id: number;
  admin_user_agency_id: { id: number; partner_id: Many2onePair }[];
}

export interface NamedRecord {
  id: number;
  name: string;
  display_name: string;
}

/** An offer with the fields that views of all kinds and bookings use. Services add the fields of single kinds. */
export interface ProductRecord extends ViewRecord {
  /** In US dollars. */
  website_price?: number | false;
  agency_id?: SellerRecord[];
  service_type?: string | false;
  /** Subtype of a transport, such as "transport_rental". */
  product_type?: string | false;
  categ_id?: Many2onePair | false;
  city?: string | false;
  zone_id?: Many2onePair | false;
  destiny_id?: Many2onePair | false;
  tag_ids?: NamedRecord[];
  tip_ids?: { id: number; description: string | false }[];
  related_product_ids?: OfferRecord[];
  /** The variants to book, such as the rooms of a lodging. For rental cars the server sends only ids. */
  product_variant_ids?: VariantRecord[];
  /** The rooms of a house to rent. */
  rent_room_ids?: { id: number; display_name: string }[];
  /** Start and end of a transfer. */
  travel_origin_id?: Many2onePair | false;
  travel_destination_id?: Many2onePair | false;
  /** Where a rental car is picked up and returned. */
  pickup_place_id?: Many2onePair | false;
  deliver_place_id?: Many2onePair | false;
  /** Id of the room that the user reserved last. Set by the app, not by the server. */
  hab_selected?: number;
}

/** A bookable variant of an offer, such as a room of a lodging. */
export interface VariantRecord {
  id: number;
  /** Name of the offer. */
  name: string;
  variant_name: string | false;
  variant_description: string | false;
  /** In US dollars. */
  website_price: number | false;
  agency_id: SellerRecord[];
  txn_room_type: string | false;
}

/** Services that the price includes or excludes. */
export interface ServicesRecord {
  tour_included: NamedRecord[];
  tour_excluded: NamedRecord[];
}

/** An excursion or a package. */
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

import { Many2onePair } from '../../core/server/records';
import { VotableRecord } from '../../shared/vote-buttons';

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

export interface AgencyRecord extends OfferPlaceRecord {
  agency_type: string | false;
}

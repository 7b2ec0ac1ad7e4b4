import { OfferPlaceRecord } from '../services/catalogue-records';
import { OfferCount } from './offer-item-list';

/** How many offers of each kind there are. */
export const offerCounts = (record: OfferPlaceRecord): OfferCount[] => [
  ['PELARIN_HOME_PACK_LABEL', record.package_count_front],
  ['PELARIN_HOME_EXCURSIONS_LABEL', record.excursion_count_front],
  ['PELARIN_HOME_HOMES_LABEL', record.lodging_count_front],
  ['PELARIN_HOME_TRANSPORT_LABEL', record.transport_count],
  ['PELARIN_HOME_ACTIVITYS_LABEL', record.activity_count],
  ['PELARIN_HOME_ASSISTS_LABEL', record.assistance_count],
];

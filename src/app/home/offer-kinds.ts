/*
 * Gives each kind of offer the label, icon and route to show for it. `satisfies` makes the
 * compiler demand an entry for each `ServiceType` except assistance and transport. Transport is
 * split into flight, transfer and rentcar, whose routes lie below /app/transport.
 */
import { ServiceType } from '../catalogue/services/catalogue-records';

export interface OfferKind {
  /**
   * A translation key, not the text to show.
   */
  label: string;
  icon: string;
  path: string;
}

/** The kinds of offers with the routes of their lists. Assistance has no tile. */
export const offerKinds = {
  package: { label: 'PELARIN_HOME_PACK_LABEL', icon: 'package-custom', path: '/app/package' },
  tour: { label: 'PELARIN_HOME_EXCURSIONS_LABEL', icon: 'excursion-custom', path: '/app/excursion' },
  lodging: { label: 'PELARIN_HOME_HOTELS_LABEL', icon: 'hotel-custom', path: '/app/lodging' },
  rent_house: { label: 'PELARIN_RENTHOUSES', icon: 'renthouse-custom', path: '/app/renthouse' },
  activity: { label: 'PELARIN_HOME_ACTIVITYS_LABEL', icon: 'activity-custom', path: '/app/activity' },
  flight: { label: 'PELARIN_FLIGHTS', icon: 'flight-custom', path: '/app/transport/flight' },
  transfer: { label: 'PELARIN_TRANSFERS', icon: 'transfer-custom', path: '/app/transport/transfer' },
  rentcar: { label: 'PELARIN_MENU16', icon: 'rentcar-custom', path: '/app/transport/rentcar' },
} satisfies Record<Exclude<ServiceType, 'assistance' | 'transport'> | 'flight' | 'transfer' | 'rentcar', OfferKind>;

export interface OfferKind {
  label: string;
  icon: string;
  path: string;
}

/** What the business sells, with the way to each list. */
export const offerKinds = {
  package: { label: 'PELARIN_HOME_PACK_LABEL', icon: 'package-custom', path: '/app/package' },
  excursion: { label: 'PELARIN_HOME_EXCURSIONS_LABEL', icon: 'excursion-custom', path: '/app/excursion' },
  hotel: { label: 'PELARIN_HOME_HOTELS_LABEL', icon: 'hotel-custom', path: '/app/lodging' },
  renthouse: { label: 'PELARIN_RENTHOUSES', icon: 'renthouse-custom', path: '/app/renthouse' },
  activity: { label: 'PELARIN_HOME_ACTIVITYS_LABEL', icon: 'activity-custom', path: '/app/activity' },
  flight: { label: 'PELARIN_FLIGHTS', icon: 'flight-custom', path: '/app/transport/flight' },
  transfer: { label: 'PELARIN_TRANSFERS', icon: 'transfer-custom', path: '/app/transport/transfer' },
  rentcar: { label: 'PELARIN_MENU16', icon: 'rentcar-custom', path: '/app/transport/rentcar' },
} satisfies Record<string, OfferKind>;

import { ServiceType } from './catalogue-records';

/** Tells the page where one books which kind of offer it was opened for. The price of assistance is negotiated. */
export const ViewKindCodes = {
  package: 1,
  tour: 2,
  activity: 3,
  lodging: 4,
  transfer: 5,
  rent_house: 6,
  rentcar: 7,
} as const satisfies Record<Exclude<ServiceType, 'assistance' | 'transport'> | 'transfer' | 'rentcar', number>;

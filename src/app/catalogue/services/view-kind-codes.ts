import { ServiceType } from './catalogue-records';

/** The kinds of offers that the booking page distinguishes. Assistance has no code: its price is negotiated. */
export const ViewKindCodes = {
  package: 1,
  tour: 2,
  activity: 3,
  lodging: 4,
  transfer: 5,
  rent_house: 6,
  rentcar: 7,
} as const satisfies Record<Exclude<ServiceType, 'assistance' | 'transport'> | 'transfer' | 'rentcar', number>;

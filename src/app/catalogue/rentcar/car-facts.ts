/*
 * Turns the features of a rental car into a fixed list of icon, label key and finished text.
 * `carFacts` prepares the pipes and returns the function that does the work for each car.
 */
import { NoFalsePipe } from '../../shared/texts/no-false-pipe';
import { TrueFalsePipe } from '../../shared/texts/true-false-pipe';
import { GetGenericPipe } from './get-generic-pipe';
import { CarFeatures } from './rentcar-data-service';

export interface CarFact {
  icon: string;
  /** A translation key. */
  label: string;
  value: string;
}

/**
 * Only false counts as unknown: 0 is shown as '0', false as '--'.
 */
const showCount = (count: number | false) => (count === false ? '--' : String(count));

/** Returns a function that lists the features of a car. Call `carFacts` where `inject` works. */
export function carFacts(): (car: CarFeatures) => CarFact[] {
  // Created once and shared by later calls, so the returned function creates no pipes and can run
  // outside an injection context, such as during rendering.
  const generic = new GetGenericPipe();
  const yesOrNo = new TrueFalsePipe();
  const noFalse = new NoFalsePipe();

  return (car) => [
    { icon: 'sitemap-custom', label: 'RENTALCAR_GEARBOX', value: generic.transform(car.gearbox, 'gearbox') },
    { icon: 'street-view-custom', label: 'RENTALCAR_MAX_SEATS', value: showCount(car.vehicle_max_seats) },
    { icon: 'shopping-bag-custom', label: 'RENTALCAR_CAR_TRUNK', value: showCount(car.car_trunk) },
    { icon: 'certificate-custom', label: 'RENTALCAR_CONDITIONED_AIR', value: yesOrNo.transform(car.conditioned_air) },
    { icon: 'tint-custom', label: 'RENTALCAR_FUEL_POLICY', value: generic.transform(car.fuel_policy, 'fuel_policy') },
    {
      icon: 'list-alt-custom',
      label: 'RENTALCAR_ENSURER_TYPE',
      value: noFalse.transform(car.ensurer_type_id && car.ensurer_type_id[1]),
    },
  ];
}

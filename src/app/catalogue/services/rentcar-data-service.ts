/*
 * Lists cars from `/app/rental_car` and names the view and the fields for a single one.
 */
import { Injectable } from '@angular/core';
import { fields } from '../../core/server/field-list';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { OfferRecord } from './catalogue-records';
import { RentcarItemFields } from './field-tables';

/** Cars to rent. */
@Injectable({ providedIn: 'root' })
export class RentcarDataService extends CatalogueDataService<OfferRecord> {
  /**
   * ProductDataService leads to this same view for `transport_rental`, but without a record,
   * because the view needs fields that only a new read brings.
   */
  protected readonly kind = productKind('/app/transport/rentcar-view', RentcarItemFields);

  readonly getListRentCar = this.list('/app/rental_car', {
    brand: 'always',
    keys: fields(
      'pickup_place deliver_place use_different_pickup_location with_conditioned_air pickup_date pickup_hour pickup_minutes deliver_date deliver_hour deliver_minutes gearbox',
    ),
  });
}

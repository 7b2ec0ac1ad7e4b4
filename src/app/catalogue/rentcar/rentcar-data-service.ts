/*
 * Describes the records of rental cars and loads them through the inherited catalogue methods.
 * Cards and full records share one set of features, so the same fact rows can be built from
 * either.
 */
import { Injectable } from '@angular/core';
import { Many2onePair } from '../../core/server/records';
import { CatalogueDataService, productKind } from '../services/catalogue-data-service';
import { OfferRecord, ProductRecord } from '../services/catalogue-records';
import { RentcarItemFields } from '../services/field-tables';

export interface CarFeatures {
  gearbox: string | false;
  vehicle_max_seats: number | false;
  car_trunk: number | false;
  conditioned_air: boolean;
  fuel_policy: string | false;
  ensurer_type_id: Many2onePair | false;
}

export interface RentcarCard extends OfferRecord, CarFeatures {}

export interface RentcarRecord extends ProductRecord, CarFeatures {
  vehicle_type_id: Many2onePair | false;
}

@Injectable({ providedIn: 'root' })
export class RentcarDataService extends CatalogueDataService<RentcarCard, RentcarRecord> {
  protected readonly kind = productKind('/app/transport/rentcar-view', RentcarItemFields);

  /**
   * With the rule "always", a brand edition that knows no agencies of its brand shows no cars at
   * all.
   */
  readonly getListRentCar = this.list('/app/rental_car', { brand: 'always' });
}

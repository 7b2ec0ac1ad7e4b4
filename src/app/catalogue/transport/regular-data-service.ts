import { Injectable } from '@angular/core';
import { CatalogueDataService, productKind } from '../services/catalogue-data-service';
import { OfferRecord, ProductRecord } from '../services/catalogue-records';
import { RegularItemFields } from '../services/field-tables';

export interface RegularRecord extends ProductRecord {
  travel_distance: number | string | false;
  travel_duration: number | string | false;
  /** The stops in order, each with the travel time to it and the duration of the stop. */
  stop_place_duration_ids: {
    id: number;
    display_name: string;
    stretch_duration: number | string | false;
    stop_duration: number | string | false;
  }[];
}

/** Transport that runs regularly between fixed stops. */
@Injectable({ providedIn: 'root' })
export class RegularDataService extends CatalogueDataService<OfferRecord, RegularRecord> {
  protected readonly kind = productKind('/app/transport/regular-view', RegularItemFields);

  readonly getListRegulars = this.list('/app/regular_transportation', { brand: 'always' });
}

import { Injectable } from '@angular/core';
import { CatalogueDataService } from './catalogue-data-service';
import { OfferPlaceRecord } from './catalogue-records';
import { PlaceViewFields } from './field-tables';

/** Places worth a visit. */
@Injectable({ providedIn: 'root' })
export class PlaceDataService extends CatalogueDataService<OfferPlaceRecord> {
  protected readonly kind = {
    model: 'travel.place',
    route: '/app/place',
    fields: { pager: [], items: ['display_name'], item: PlaceViewFields },
    part: 'item',
    view: '/app/place/place-view',
  };

  readonly getListPlaces = this.list('/app/place', { needsCondition: true });
}

/*
 * Lists sights from `/app/place` and describes to the inherited CatalogueDataService how one is
 * read and shown.
 */
import { Injectable } from '@angular/core';
import { Address } from '../../core/language/address-line';
import { Many2onePair } from '../../core/server/records';
import { CatalogueDataService } from './catalogue-data-service';
import { OfferPlaceRecord } from './catalogue-records';
import { PlaceViewFields } from './field-tables';

/**
 * The type doesn't request anything: a field added here has to be in PlaceViewFields too.
 */
export interface PlaceRecord extends OfferPlaceRecord, Address {
  zone_id: Many2onePair | false;
  destiny_id: Many2onePair | false;
  resource_category_id: Many2onePair | false;
  zoning: string | false;
  social_value: string | false;
  architectural_structure_id: Many2onePair | false;
}

/** Sights. */
@Injectable({ providedIn: 'root' })
export class PlaceDataService extends CatalogueDataService<OfferPlaceRecord, PlaceRecord> {
  /**
   * Written out rather than made by `productKind`, because a sight is a record of `travel.place`
   * with a route and fields of its own.
   */
  protected readonly kind = {
    model: 'travel.place',
    route: '/app/place',
    fields: { pager: [], items: ['display_name'], item: PlaceViewFields },
    part: 'item',
    view: '/app/place/place-view',
  };

  readonly getListPlaces = this.list('/app/place', { needsCondition: true });
}

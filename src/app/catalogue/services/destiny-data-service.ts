/*
 * Lists destinations and reads single ones through the inherited methods. The two list readers
 * send the `fields` of the caller's query, whereas `getItemData` requests those in `kind`.
 */
import { Injectable } from '@angular/core';
import { Many2onePair } from '../../core/server/records';
import { CatalogueDataService } from './catalogue-data-service';
import { OfferPlaceRecord } from './catalogue-records';
import { DestinyViewFields } from './field-tables';

export interface DestinyCard extends OfferPlaceRecord {
  place_count_front: number;
  zone_id: Many2onePair | false;
}

export interface DestinyRecord extends DestinyCard {
  state_id: Many2onePair | false;
  country_id: Many2onePair | false;
  /** The temperature; 0 means unknown. */
  celsius: number;
  fahrenheit: number;
}

@Injectable({ providedIn: 'root' })
export class DestinyDataService extends CatalogueDataService<DestinyCard, DestinyRecord> {
  /**
   * `part` must name a key of `fields`, because `getItemData` uses it for both the reply and the
   * field list that converts it.
   */
  protected readonly kind = {
    model: 'travel.destiny',
    route: '/app/destiny',
    fields: { pager: [], item: DestinyViewFields },
    part: 'item',
    view: '/app/destiny/destiny-view',
  };

  readonly getListDestinys = this.list('/app/destinies');
  readonly geListFavtDestinys = this.list('/app/fav/destinies');
}

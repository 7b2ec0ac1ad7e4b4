import { Injectable } from '@angular/core';
import { CatalogueDataService } from './catalogue-data-service';
import { OfferPlaceRecord } from './catalogue-records';
import { DestinyViewFields } from './field-tables';

/** Destinations. */
@Injectable({ providedIn: 'root' })
export class DestinyDataService extends CatalogueDataService<OfferPlaceRecord> {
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

import { Injectable } from '@angular/core';
import { fields } from '../../core/server/field-list';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { OfferRecord, TourRecord } from './catalogue-records';

/** Tours. */
@Injectable({ providedIn: 'root' })
export class ExcursionDataService extends CatalogueDataService<OfferRecord, TourRecord> {
  protected readonly kind = productKind('/app/excursion/excursion-view');

  readonly getListExcursion = this.list('/app/tour', {
    brand: 'always',
    keys: fields('adults children babies search_origin_tour checkin motivation_tour travel_style_tour'),
  });
}

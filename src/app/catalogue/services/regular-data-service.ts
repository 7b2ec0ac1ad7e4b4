/*
 * Lists regular transport from `/app/regular_transportation`, with RegularItemFields as the fields
 * of its kind.
 */
import { Injectable } from '@angular/core';
import { fields } from '../../core/server/field-list';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { OfferRecord } from './catalogue-records';
import { RegularItemFields } from './field-tables';

/** Regular transport. */
@Injectable({ providedIn: 'root' })
export class RegularDataService extends CatalogueDataService<OfferRecord> {
  /**
   * No second record type is given to the base class, so its default applies to a single item,
   * whatever RegularItemFields contains.
   */
  protected readonly kind = productKind('/app/transport/regular-view', RegularItemFields);

  readonly getListRegulars = this.list('/app/regular_transportation', {
    brand: 'always',
    keys: fields('regular_travelers regular_origin regular_destination checkin price_range'),
  });
}

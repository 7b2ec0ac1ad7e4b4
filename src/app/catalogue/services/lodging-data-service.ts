/*
 * Lists lodgings from `/app/lodging` and names the view that shows one; the requests and the
 * navigation are inherited from CatalogueDataService, which is given the record types, the kind
 * and the route here.
 */
import { Injectable } from '@angular/core';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { OfferRecord, ProductRecord, ServicesRecord, StageRecord } from './catalogue-records';

export interface LodgingRecord extends ProductRecord, ServicesRecord {
  stage_ids: StageRecord[];
  txn_service_category: string | false;
  txn_service_regime: string | false;
  txn_architectural_style: string | false;
  txn_lodging_zone: string | false;
}

@Injectable({ providedIn: 'root' })
export class LodgingDataService extends CatalogueDataService<OfferRecord, LodgingRecord> {
  /**
   * ProductDataService holds the same route under `lodging` in its `views`, so the two change
   * together.
   */
  protected readonly kind = productKind('/app/lodging/lodging-view');

  readonly getListLodgings = this.list('/app/lodging', { brand: 'always' });
}

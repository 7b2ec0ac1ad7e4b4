import { Injectable } from '@angular/core';
import { fields } from '../../core/server/field-list';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { OfferRecord, ProductRecord, ServicesRecord, StageRecord } from './catalogue-records';

export interface LodgingRecord extends ProductRecord, ServicesRecord {
  stage_ids: StageRecord[];
  txn_service_category: string | false;
  txn_service_regime: string | false;
  txn_architectural_style: string | false;
  txn_lodging_zone: string | false;
}

/** Hotels and other lodgings. */
@Injectable({ providedIn: 'root' })
export class LodgingDataService extends CatalogueDataService<OfferRecord, LodgingRecord> {
  protected readonly kind = productKind('/app/lodging/lodging-view');

  readonly getListLodgings = this.list('/app/lodging', {
    brand: 'always',
    keys: fields(
      'origin_lodging checkin checkout service_regime service_category rooms_number txn_room_type_data txn_room_type rooms_data',
    ),
  });
}

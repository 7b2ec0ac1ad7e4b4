/*
 * Loads assistance offers and their list. Here the rule is "when known": a brand edition without
 * known agencies shows the offers of all agencies instead of none.
 */
import { Injectable } from '@angular/core';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { OfferRecord, ProductRecord } from './catalogue-records';

export interface AssistRecord extends ProductRecord {
  txn_assistance_category: string | false;
  txn_assistance_mode: string | false;
}

@Injectable({ providedIn: 'root' })
export class AssistDataService extends CatalogueDataService<OfferRecord, AssistRecord> {
  protected readonly kind = productKind('/app/assist/assist-view');

  readonly getListAssists = this.list('/app/assistance', { brand: 'when known', needsCondition: true });
}

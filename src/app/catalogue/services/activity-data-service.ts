/*
 * Loads activities and their list through the inherited catalogue methods. In a brand edition that
 * knows no agencies of its brand, the rule "always" leaves the list empty.
 */
import { Injectable } from '@angular/core';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { OfferRecord, ProductRecord } from './catalogue-records';

export interface ActivityRecord extends ProductRecord {
  txn_activity_theme: string | false;
  txn_activity_mode: string | false;
}

@Injectable({ providedIn: 'root' })
export class ActivityDataService extends CatalogueDataService<OfferRecord, ActivityRecord> {
  protected readonly kind = productKind('/app/activity/activity-view');

  readonly getListActivitys = this.list('/app/activities', { brand: 'always' });
}

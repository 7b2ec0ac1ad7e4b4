/*
 * Configures the shared catalogue list for lodgings. The template passes the page itself to the
 * list component, which finds the title, filter and cards there, while the fields and the loading
 * function are kept for the base class.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { LodgingItemList } from '../cards/lodging-item-list';
import { CatalogueList } from '../common/catalogue-list';
import { CatalogueListPage } from '../common/catalogue-list-page';
import { OfferRecord } from '../services/catalogue-records';
import { LodgingListFields } from '../services/field-tables';
import { LodgingDataService } from '../services/lodging-data-service';
import { LodgingListFilter } from './lodging-list-filter';

/** Hotels and other lodgings. */
@Component({
  selector: 'app-lodging-list',
  imports: [CatalogueList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-catalogue-list [page]="this" />',
})
export class LodgingListPage extends CatalogueListPage<OfferRecord> {
  readonly title = 'PELARIN_HOME_HOTELS_LABEL';
  readonly filter = LodgingListFilter;
  readonly cards = LodgingItemList;
  protected readonly itemFields = LodgingListFields;
  /**
   * Taken from the service as a plain value, so a call through `getList` doesn't pass the service
   * as `this`.
   */
  protected readonly getList = inject(LodgingDataService).getListLodgings;
}

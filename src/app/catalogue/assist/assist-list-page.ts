/*
 * Fills the common catalogue page for offers of assistance. `CatalogueList` receives the page
 * itself and takes the title, the filter and the cards from it, and the list is loaded through
 * `getList`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AssistItemList } from '../cards/assist-item-list';
import { CatalogueList } from '../common/catalogue-list';
import { CatalogueListPage } from '../common/catalogue-list-page';
import { AssistDataService } from '../services/assist-data-service';
import { OfferRecord } from '../services/catalogue-records';
import { ProductListFields } from '../services/field-tables';
import { AssistListFilter } from './assist-list-filter';

/** Offers of assistance during a trip. */
@Component({
  selector: 'app-assist-list',
  imports: [CatalogueList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-catalogue-list [page]="this" />',
})
export class AssistListPage extends CatalogueListPage<OfferRecord> {
  readonly title = 'PELARIN_HOME_ASSISTS_LABEL';
  readonly filter = AssistListFilter;
  readonly cards = AssistItemList;
  protected readonly itemFields = ProductListFields;
  /**
   * Only a reference to the method: calls through `getList` don't have the service as `this`, so
   * the method must be bound if it uses `this`.
   */
  protected readonly getList = inject(AssistDataService).getListAssists;
}

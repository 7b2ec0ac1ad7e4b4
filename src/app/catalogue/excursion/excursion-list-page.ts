/*
 * Connects excursions to the shared list page by naming their filter, cards, fields and loader.
 * The page passes itself to `CatalogueList`, so the template needs no other input.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ExcursionItemList } from '../cards/excursion-item-list';
import { CatalogueList } from '../common/catalogue-list';
import { CatalogueListPage } from '../common/catalogue-list-page';
import { OfferRecord } from '../services/catalogue-records';
import { ProductListFields } from '../services/field-tables';
import { ExcursionDataService } from '../services/excursion-data-service';
import { ExcursionListFilter } from './excursion-list-filter';

@Component({
  selector: 'app-excursion-list',
  imports: [CatalogueList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-catalogue-list [page]="this" />',
})
export class ExcursionListPage extends CatalogueListPage<OfferRecord> {
  readonly title = 'PELARIN_HOME_EXCURSIONS_LABEL';
  readonly filter = ExcursionListFilter;
  readonly cards = ExcursionItemList;
  protected readonly itemFields = ProductListFields;
  /**
   * Stored as a bare function, so it must work without the service as its `this`, unless its
   * definition binds it.
   */
  protected readonly getList = inject(ExcursionDataService).getListExcursion;
}

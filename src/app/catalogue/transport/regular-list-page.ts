/*
 * Shows the list page for regular lines. The component passes itself to `CatalogueList`, and its
 * fields supply the title, filter, cards, record fields and list function.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CatalogueList } from '../common/catalogue-list';
import { CatalogueListPage } from '../common/catalogue-list-page';
import { OfferRecord } from '../services/catalogue-records';
import { RegularListFields } from '../services/field-tables';
import { RegularDataService } from './regular-data-service';
import { RegularItemList } from './regular-item-list';
import { RegularListFilter } from './regular-list-filter';

@Component({
  selector: 'app-regular-list',
  imports: [CatalogueList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-catalogue-list [page]="this" />',
})
export class RegularListPage extends CatalogueListPage<OfferRecord> {
  readonly title = 'PELARIN_MENU20';
  readonly filter = RegularListFilter;
  readonly cards = RegularItemList;
  protected override readonly keepsOverlayHidden = true;
  protected readonly itemFields = RegularListFields;
  /**
   * Takes the function itself out of the service, so a call gets the page as its `this`. That
   * works only while `list` returns a function that doesn't depend on its receiver.
   */
  protected readonly getList = inject(RegularDataService).getListRegulars;
}

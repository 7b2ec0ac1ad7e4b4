/*
 * Joins the filter, the cards and the request of the house list into one page, which the shared
 * list component receives as input. The fields requested are those for lodgings, and the records
 * are plain offers without additions for houses.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CatalogueList } from '../common/catalogue-list';
import { CatalogueListPage } from '../common/catalogue-list-page';
import { OfferRecord } from '../services/catalogue-records';
import { LodgingListFields } from '../services/field-tables';
import { RenthouseDataService } from '../services/renthouse-data-service';
import { RenthouseItemList } from './renthouse-item-list';
import { RenthouseListFilter } from './renthouse-list-filter';

@Component({
  selector: 'app-renthouse-list',
  imports: [CatalogueList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-catalogue-list [page]="this" />',
})
export class RenthouseListPage extends CatalogueListPage<OfferRecord> {
  readonly title = 'PELARIN_RENTHOUSES';
  readonly filter = RenthouseListFilter;
  readonly cards = RenthouseItemList;
  protected override readonly keepsOverlayHidden = true;
  protected readonly itemFields = LodgingListFields;
  /**
   * Kept as a function apart from its service, so it must not rely on being called as a method of
   * it.
   */
  protected readonly getList = inject(RenthouseDataService).getListRenthouses;
}

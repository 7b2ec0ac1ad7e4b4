/*
 * Joins the filter, the cards and the request of the car list into one page. The shared list
 * component gets the page itself as input and takes these parts from it, so the class holds
 * settings and no logic of its own.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CatalogueList } from '../common/catalogue-list';
import { CatalogueListPage } from '../common/catalogue-list-page';
import { RentcarListFields } from '../services/field-tables';
import { RentcarCard, RentcarDataService } from './rentcar-data-service';
import { RentcarItemList } from './rentcar-item-list';
import { RentcarListFilter } from './rentcar-list-filter';

@Component({
  selector: 'app-rentcar-list',
  imports: [CatalogueList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-catalogue-list [page]="this" />',
})
export class RentcarListPage extends CatalogueListPage<RentcarCard> {
  readonly title = 'PELARIN_MENU16';
  readonly filter = RentcarListFilter;
  readonly cards = RentcarItemList;
  protected override readonly keepsOverlayHidden = true;
  protected readonly itemFields = RentcarListFields;
  /**
   * The list function is taken off the service and kept as a value, so it has to work without
   * being called on the service.
   */
  protected readonly getList = inject(RentcarDataService).getListRentCar;
}

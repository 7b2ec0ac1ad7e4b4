/*
 * Configures the shared catalogue list for places. The page passes itself to the list component,
 * which takes the title, filter and cards from it, and the base class uses the fields and the
 * loading function.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PlaceItemList } from '../cards/place-item-list';
import { CatalogueList } from '../common/catalogue-list';
import { CatalogueListPage } from '../common/catalogue-list-page';
import { OfferPlaceRecord } from '../services/catalogue-records';
import { PlaceListFields } from '../services/field-tables';
import { PlaceDataService } from '../services/place-data-service';
import { PlaceListFilter } from './place-list-filter';

/** Places worth a visit. */
@Component({
  selector: 'app-place-list',
  imports: [CatalogueList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-catalogue-list [page]="this" />',
})
export class PlaceListPage extends CatalogueListPage<OfferPlaceRecord> {
  readonly title = 'PELARIN_HOME_PLACES_LABEL';
  readonly filter = PlaceListFilter;
  readonly cards = PlaceItemList;
  protected readonly itemFields = PlaceListFields;
  /**
   * Holds the bare function, so it can't count on the service being `this` when it is called
   * through `getList`.
   */
  protected readonly getList = inject(PlaceDataService).getListPlaces;
}

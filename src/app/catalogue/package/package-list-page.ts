/*
 * Configures the shared catalogue list for packages. The list component receives the page itself
 * and reads the title, filter and cards from it; the base class gets the fields and the loading
 * function.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PackageItemList } from '../cards/package-item-list';
import { CatalogueList } from '../common/catalogue-list';
import { CatalogueListPage } from '../common/catalogue-list-page';
import { OfferRecord } from '../services/catalogue-records';
import { ProductListFields } from '../services/field-tables';
import { PackageDataService } from '../services/package-data-service';
import { PackageListFilter } from './package-list-filter';

@Component({
  selector: 'app-package-list',
  imports: [CatalogueList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-catalogue-list [page]="this" />',
})
export class PackageListPage extends CatalogueListPage<OfferRecord> {
  readonly title = 'PELARIN_HOME_PACK_LABEL';
  readonly filter = PackageListFilter;
  readonly cards = PackageItemList;
  protected readonly itemFields = ProductListFields;
  /**
   * Only the function is kept, not the service, so a call through `getList` has another `this`
   * than a call on the service.
   */
  protected readonly getList = inject(PackageDataService).getListPackages;
}

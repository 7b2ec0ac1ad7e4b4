/*
 * Supplies the settings with which the shared list page shows destinations: title, filter, cards,
 * fields and loader. The template hands the page itself to `CatalogueList`, which draws it.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { DestinyItemList } from '../cards/destiny-item-list';
import { CatalogueList } from '../common/catalogue-list';
import { CatalogueListPage } from '../common/catalogue-list-page';
import { DestinyCard, DestinyDataService } from '../services/destiny-data-service';
import { DestinyListFields } from '../services/field-tables';
import { DestinyListFilter } from './destiny-list-filter';

/** Destinations, grouped by zone. */
@Component({
  selector: 'app-destiny-list',
  imports: [CatalogueList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-catalogue-list [page]="this" />',
})
export class DestinyListPage extends CatalogueListPage<DestinyCard> {
  readonly title = 'PELARIN_HOME_DESTINY_LABEL';
  readonly filter = DestinyListFilter;
  override readonly foldsFilter = false;
  readonly cards = DestinyItemList;
  protected readonly itemFields = DestinyListFields;
  protected override readonly groupField = signal('zone_id');
  /**
   * Taken from the service without a call or a binding, so the function must not expect the
   * service as `this` unless it is bound where it is defined.
   */
  protected readonly getList = inject(DestinyDataService).getListDestinys;
}

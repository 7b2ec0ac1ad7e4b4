/*
 * A list page that only supplies title, filter, cards, fields and loader to `CatalogueListPage`;
 * the template passes the page itself to the shared list.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivityItemList } from '../cards/activity-item-list';
import { CatalogueList } from '../common/catalogue-list';
import { CatalogueListPage } from '../common/catalogue-list-page';
import { ActivityDataService } from '../services/activity-data-service';
import { OfferRecord } from '../services/catalogue-records';
import { ProductListFields } from '../services/field-tables';
import { ActivityListFilter } from './activity-list-filter';

/** Activities, which the user sees as "experiences". */
@Component({
  selector: 'app-activity-list',
  imports: [CatalogueList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-catalogue-list [page]="this" />',
})
export class ActivityListPage extends CatalogueListPage<OfferRecord> {
  readonly title = 'PELARIN_HOME_ACTIVITYS_LABEL';
  readonly filter = ActivityListFilter;
  readonly cards = ActivityItemList;
  protected readonly itemFields = ProductListFields;
  /**
   * The function is taken off its service. Called as `this.getList()`, it gets the page as `this`,
   * so it must not rely on `this` being the service.
   */
  protected readonly getList = inject(ActivityDataService).getListActivitys;
}

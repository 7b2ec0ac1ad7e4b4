/*
 * Fills the common catalogue page with what is specific to agencies: the title, the filter, the
 * card component, the fields and the method that loads the list. `CatalogueList` receives the page
 * itself and works from these members.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AgencyTypePipe } from '../../shared/texts/agency-type-pipe';
import { CatalogueList } from '../common/catalogue-list';
import { CatalogueListPage } from '../common/catalogue-list-page';
import { ListDataGroup } from '../common/group-records';
import { AgencyCard, AgencyDataService } from '../services/agency-data-service';
import { AgencyListFields } from '../services/field-tables';
import { AgencyItemList } from './agency-item-list';
import { AgencyListFilter } from './agency-list-filter';

@Component({
  selector: 'app-agency-list',
  imports: [CatalogueList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-catalogue-list [page]="this" />',
})
export class AgencyListPage extends CatalogueListPage<AgencyCard> {
  private readonly agencyType = new AgencyTypePipe();
  readonly title = 'PELARIN_HOME_AGENCIE_LABEL';
  readonly filter = AgencyListFilter;
  readonly cards = AgencyItemList;
  protected readonly itemFields = AgencyListFields;
  /**
   * Takes the method off the service without calling it. A call through `getList` no longer has
   * the service as `this`, so `getListAgency` must be bound if it uses `this`.
   */
  protected readonly getList = inject(AgencyDataService).getListAgency;

  /** Agencies can only be grouped by type, so the name of a group is a type's code. */
  override nameOf({ name }: ListDataGroup<AgencyCard>): string | undefined {
    // The cast only narrows the type for the compiler; it doesn't check the value.
    return this.agencyType.transform(name) as string | undefined;
  }
}

/*
 * Combines a search text and a zone into one filter value for the list of destinations. Both
 * inputs end in `emitFilter`, so each event carries the current text together with the current
 * zone. The zones come from the server after creation; until then the toolbar offers only the
 * entry for all.
 */
import { ChangeDetectionStrategy, Component, inject, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { OdooService } from '../../core/server/odoo-service';
import { toList } from '../../core/server/read-answer';
import { Many2onePair } from '../../core/server/records';
import { SearchBar } from '../../shared/fields/search-bar';
import { ListFilterOption, ListToolbarComponent } from '../../shared/toolbars/list-toolbar-component';
import { GroupByOption } from '../filter/group-criterion';
import { ListFilter, ListFilterValue } from '../filter/list-quick-filter';
import { OrderByOption } from '../filter/order-criterion';

/** Searches destinations by name and zone. */
@Component({
  selector: 'filter-destiny-list',
  imports: [ListToolbarComponent, SearchBar, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-searchbar
      #box
      [debounce]="1000"
      [placeholder]="'COMUN_SEARCH' | translate"
      (ionInput)="doSearch(box.value ?? '')"
      (ionClear)="doSearch('')"
    />
    <list-toolbar
      [filterbyList]="filterbyList()"
      [filterbyValue]="filterbyValue()"
      (ChangeListFilter)="onChangeListFilter($event)"
    />
  `,
  styles: `
    ion-searchbar {
      padding: 0 16px;
    }
  `,
})
export class DestinyListFilter implements ListFilter {
  private readonly odoo = inject(OdooService);

  readonly ChangeListGroup = output<GroupByOption>();
  readonly ChangeListOrder = output<readonly OrderByOption[]>();
  readonly ChangeListFilter = output<ListFilterValue>();

  /**
   * The entry for all has an empty domain, so it adds no condition. It must stay first, because
   * `getIds` keeps only the first entry.
   */
  protected readonly filterbyList = signal<readonly ListFilterOption[]>([{ name: 'COMUN_ALL', domain: [] }]);
  protected readonly filterbyValue = signal(this.filterbyList()[0]);
  /**
   * The trimmed text of the last search. It starts empty, so clearing an untouched search bar
   * emits nothing.
   */
  private search = '';

  constructor() {
    // Without the zones, the search by name still works.
    this.getIds().catch(() => undefined);
  }

  protected doSearch(text: string): void {
    // Ignore a text that was changed back during the delay of the search bar. Phones append a space to a word.
    const search = text.trim();
    if (search === this.search) return;
    this.search = search;
    this.emitFilter();
  }

  /**
   * The zone must be set before the event, since a listener may call `getConditions` at once.
   */
  protected onChangeListFilter(zone: ListFilterOption): void {
    this.filterbyValue.set(zone);
    this.emitFilter();
  }

  private emitFilter(): void {
    this.ChangeListFilter.emit({
      search: this.search,
      // Reads the zone when it is called, whereas `search` is fixed when the event is emitted.
      getConditions: () => ({ query: {}, domain: this.filterbyValue().domain }),
    });
  }

  private async getIds(): Promise<void> {
    // Each pair holds an id and a name. A pair of 7 and "North" becomes an option named "North"
    // with the domain `[['zone_id', '=', 7]]`.
    const zones = toList<Many2onePair>(await this.odoo.callPublic('travel.zone', 'name_search', [], { limit: 0 }));
    // Keeps the same object for the entry for all, which `filterbyValue` may hold, and replaces
    // whatever follows it.
    this.filterbyList.update(([all]) => [
      all,
      ...zones.map(([id, name]): ListFilterOption => ({ name, domain: [['zone_id', '=', id]] })),
    ]);
  }
}

import { ChangeDetectionStrategy, Component, inject, input, model, output } from '@angular/core';
import { OdooService } from '../../core/server/odoo-service';
import { toList, toRecords } from '../../core/server/read-answer';
import { Many2onePair } from '../../core/server/records';
import { PersonsCriterion } from '../filter/persons-criterion';
import { QuickFilter } from '../filter/quick-filter';
import { QuickFilterPanel } from '../filter/quick-filter-panel';
import { StayCriterion } from '../filter/stay-criterion';
import { AppListQuery } from '../services/catalogue-query';
import { FlightCriterion } from './flight-criterion';

export type Journey = 'one_way' | 'roundtrip';

@Component({
  selector: 'filter-flight-list',
  imports: [QuickFilterPanel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-quick-filter [filter]="this" />',
})
export class FlightListFilter extends QuickFilter {
  private readonly odoo = inject(OdooService);

  readonly journeyselector = model<Journey>('roundtrip');
  /** Ids of the airports that are selected at first. */
  readonly origin_value = input<number | string>();
  readonly destination_value = input<number | string>();
  /** Emits a function that returns the current query. The page calls it for each search. */
  readonly ChangeListFilter = output<() => AppListQuery>();

  readonly main = [
    new FlightCriterion('PELARIN_FLIGHT_FROM', 'airplane-outline', {
      key: 'origin_airport',
      read: () => this.readAirports('origin'),
      tilt: -25,
      first: this.origin_value,
    }),
    new FlightCriterion('PELARIN_FLIGHT_TO', 'airplane-outline', {
      key: 'destination_airport',
      read: () => this.readAirports('destination'),
      tilt: 25,
      first: this.destination_value,
    }),
    new StayCriterion(true),
    new PersonsCriterion(),
  ];
  readonly advanced = [
    new FlightCriterion('PELARIN_FLIGHT_AIRLINES', 'business-outline', {
      key: 'airlines_names',
      read: () => this.readOptions('/app/airlines'),
      all: 'PELARIN_FLIGHT_AIRLINES_ALL',
    }),
    new FlightCriterion('PELARIN_FLIGHT_CLASS', 'star-outline', {
      key: 'flight_class',
      read: () => this.readOptions('/app/type_class'),
      all: 'PELARIN_FLIGHT_CLASS_SELECT',
    }),
  ];

  /** The query of the last search. The first search is made without the filter. */
  private searched = '';
  private readonly initial = this.getQuery();

  /** Removing a chip selects the "all" entry. Only the "Clean" button leaves the field empty. */
  override deleteChip(criterion: FlightCriterion): void {
    criterion.value.set(criterion.all);
    this.onChangeFilters();
  }

  override onClickClean(): void {
    this.journeyselector.set('roundtrip');
    this.searched = '';
    super.onClickClean();
  }

  /** Emits nothing if the query is still the same, because a new search clears the selected flights. */
  onChangeFilters(): void {
    const query = this.getQuery();
    if (query === this.searched) return;
    this.searched = query;
    this.ChangeListFilter.emit(() => this.getConditions().query);
  }

  override onCloseList(): void {
    if (this.searched || this.getQuery() !== this.initial) this.onChangeFilters();
  }

  private getQuery(): string {
    return JSON.stringify(this.getConditions().query);
  }

  private async readAirports(end: 'origin' | 'destination') {
    const airports = await this.odoo.sendRequestGetNormal(`/flight/select2_${end}?name=`);
    return toList<Many2onePair>(airports).map(([id, name]) => ({ id, name }));
  }

  private async readOptions(route: string) {
    const { items } = await this.odoo.sendRequestNormal<{ items: { items: unknown } }>(route, {});
    return toRecords<{ id: number; display_name: string }>(items.items).map(({ id, display_name }) => {
      return { id, name: display_name };
    });
  }
}

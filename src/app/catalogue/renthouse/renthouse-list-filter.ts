/*
 * Builds the quick filter of the house list. Origin, stay and number of rooms are the main
 * criteria; travelers and services are the advanced ones. The shared panel gets the filter itself
 * and works with its criteria.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { dayAfter, today } from '../../core/language/dates';
import { ListQuickFilter } from '../filter/list-quick-filter';
import { OriginCriterion } from '../filter/origin-criterion';
import { QuickFilterPanel } from '../filter/quick-filter-panel';
import { RecordCriterion } from '../filter/record-criterion';
import { StayCriterion } from '../filter/stay-criterion';
import { TravelersCriterion } from '../filter/travelers-criterion';
import { RoomCountCriterion } from './room-count-criterion';

@Component({
  selector: 'filter-renthouse-list',
  imports: [QuickFilterPanel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-quick-filter [filter]="this" />',
})
export class RenthouseListFilter extends ListQuickFilter {
  /**
   * The dates in the address of the origins are computed once, when the filter is created. They
   * span one night from that day and don't follow the stay the user picks later.
   */
  readonly main = [
    new OriginCriterion(
      'PELARIN_RENTHOUSE_ORIGIN',
      'origin_rent_house',
      `/rent_house/select2_rent_house?name=&req_date=${today()}&end_date=${dayAfter(today())}`,
    ),
    new StayCriterion(),
    new RoomCountCriterion(),
  ];
  readonly advanced = [
    new TravelersCriterion('rent_house_people'),
    new RecordCriterion('SERVICES_TITLE', 'star-half-outline', 'rent.house.service', { key: 'rooms_services' }),
  ];
}

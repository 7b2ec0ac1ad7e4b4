/*
 * Builds the quick filter of the car list from criteria for places, times and features. The
 * criteria for the return read those for the pickup, so both sides must share the same instances.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FilterCriterion } from '../filter/filter-criterion';
import { ListQuickFilter } from '../filter/list-quick-filter';
import { QuickFilterPanel } from '../filter/quick-filter-panel';
import { AirCriterion, GearboxCriterion } from './car-feature-criteria';
import { DeliverCriterion, PickupCriterion } from './car-place-criteria';
import { DeliverTimeCriterion, PickupTimeCriterion } from './car-time-criteria';

@Component({
  selector: 'filter-rentcar-list',
  imports: [QuickFilterPanel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-quick-filter [filter]="this" />',
})
export class RentcarListFilter extends ListQuickFilter {
  /**
   * Must stay above main, since fields are initialised in order and main uses both pickup
   * criteria.
   */
  private readonly pickup = new PickupCriterion();
  private readonly pickupTime = new PickupTimeCriterion();

  /**
   * If the pickup moves to the 10th, a return picked for the 10th or earlier becomes the 11th at
   * the pickup's time.
   */
  readonly main = [
    this.pickup,
    new DeliverCriterion(this.pickup),
    this.pickupTime,
    new DeliverTimeCriterion(this.pickupTime),
  ];
  readonly advanced = [new GearboxCriterion(), new AirCriterion()];

  protected override inChipOrder(): readonly FilterCriterion[] {
    return [];
  }
}

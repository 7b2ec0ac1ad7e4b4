/*
 * Keeps a single count that `TravelersPopover` changes through its `page` input, within 1 to 50.
 * The count is sent with the query even while it has its starting value.
 */
import { inject, signal } from '@angular/core';
import { DialogService } from '../../core/dialogs/dialog-service';
import { AppListQuery } from '../services/catalogue-query';
import { FieldPart, FilterCriterion } from './filter-criterion';
import { TravelersPage, TravelersPopover } from './travelers-popover';

/** The number of travellers, without their ages. */
export class TravelersCriterion extends FilterCriterion implements TravelersPage {
  private readonly dialogs = inject(DialogService);
  readonly caption = 'PELARIN_TRAVELERS';
  readonly travelers_value = signal(1);

  /** `key` is the query parameter for the number. */
  constructor(private readonly key: string) {
    super();
  }

  override parts(): readonly FieldPart[] {
    return [{ icon: 'people-outline', label: this.caption, figure: this.travelers_value() }];
  }

  /**
   * A count of 1 is the starting value and gets no chip, because `chips_value` leaves out criteria
   * without names. A count of 3 gives the chip text "3".
   */
  override names(): readonly string[] {
    return this.travelers_value() > 1 ? [String(this.travelers_value())] : [];
  }

  override choose(tap: Event): Promise<boolean> {
    const options = { label: this.caption, cssClass: 'personCounterPopover' };
    return this.isChangedBy(this.dialogs.ask(TravelersPopover, { page: this }, options, tap));
  }

  override query(): AppListQuery {
    return { [this.key]: this.travelers_value() };
  }

  /**
   * Deleting the chip also ends up here, and the count of 1 then makes the chip disappear.
   */
  override clear(): void {
    this.travelers_value.set(1);
  }
}

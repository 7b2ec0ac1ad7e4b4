import { inject, signal } from '@angular/core';
import { dayjs, placeTimeNow, today } from '../../core/language/dates';
import { DateTimePicker } from '../../shared/dates/date-time-picker';
import { FieldPart, FilterCriterion } from '../filter/filter-criterion';
import { AppListQuery } from '../services/catalogue-query';

/** When the car is picked up. The initial value is the start of the search. */
export class PickupTimeCriterion extends FilterCriterion {
  private readonly picker = inject(DateTimePicker);
  readonly caption: string = 'RENTALCAR_PICKUP';
  protected readonly key: string = 'pickup';
  protected readonly picked = signal<string | undefined>(undefined);
  private beginning = placeTimeNow().format();

  override parts(): readonly FieldPart[] {
    const time = this.getTime();
    const lines = [time.format('MMM, ddd'), time.format('HH:mm')];
    return [{ icon: 'calendar-outline', label: this.caption, figure: time.format('DD'), lines }];
  }

  override async choose(): Promise<boolean> {
    const min = this.getEarliest().format();
    const request = { value: this.getTime().format(), withTime: true, min, minutes: [0, 15, 30, 45] };
    const time = await this.picker.pick(request);
    if (time) this.picked.set(time);
    return !!time;
  }

  override query(): AppListQuery {
    const time = this.getTime();
    return {
      [`${this.key}_date`]: time.format('DD/MM/YYYY'),
      [`${this.key}_hour`]: time.format('HH'),
      [`${this.key}_minutes`]: time.format('mm'),
    };
  }

  override clear(): void {
    this.picked.set(undefined);
  }

  getTime(): dayjs.Dayjs {
    const picked = this.picked();
    return picked && picked >= today() ? dayjs.utc(picked) : this.getFirst();
  }

  /** The start of the search. It is set again when the day has changed since then. */
  getFirst(): dayjs.Dayjs {
    if (!this.beginning.startsWith(today())) this.beginning = placeTimeNow().format();
    return dayjs.utc(this.beginning);
  }

  protected getEarliest(): dayjs.Dayjs {
    return this.getFirst();
  }
}

/** When the car is returned, at least one day after the pickup. */
export class DeliverTimeCriterion extends PickupTimeCriterion {
  override readonly caption = 'RENTALCAR_DELIVER';
  protected override readonly key = 'deliver';

  constructor(private readonly pickup: PickupTimeCriterion) {
    super();
  }

  /** Stays after the day of pickup, even if the user changes that later. */
  override getTime(): dayjs.Dayjs {
    const time = super.getTime();
    return time.isAfter(this.pickup.getTime(), 'day') ? time : this.getEarliest();
  }

  override getFirst(): dayjs.Dayjs {
    return this.pickup.getFirst().add(1, 'day');
  }

  protected override getEarliest(): dayjs.Dayjs {
    return this.pickup.getTime().add(1, 'day');
  }
}

/*
 * Stores just the range that the user picked and corrects it at each read. The label, the calendar
 * and the query all go through `getStay`, so they agree even when a picked day has passed in the
 * meantime.
 */
import { inject, signal } from '@angular/core';
import { dayAfter, dayjs, today, todayOrLater } from '../../core/language/dates';
import { CalendarPicker } from '../../shared/dates/calendar-picker';
import { DayRange } from '../../shared/dates/calendar-picker-dialog';
import { AppListQuery } from '../services/catalogue-query';
import { FieldPart, FilterCriterion } from './filter-criterion';

/** The first and the last day: today and tomorrow until the user picks others. */
export class StayCriterion extends FilterCriterion {
  private readonly calendar = inject(CalendarPicker);
  readonly caption = 'COMUN_DATE';
  private readonly picked = signal<DayRange | undefined>(undefined);

  /** Stays last at least one night. With `mayBeOneDay`, both days may be the same. */
  constructor(private readonly mayBeOneDay = false) {
    super();
  }

  override parts(): readonly FieldPart[] {
    const { start, end } = this.getStay();
    // Parsing and formatting in UTC keeps the local time zone from shifting the day.
    const lines = [start, end].map((day) => dayjs.utc(day).format('DD MMM'));
    return [{ icon: 'calendar-outline', label: this.caption, lines }];
  }

  override async choose(): Promise<boolean> {
    const range = await this.calendar.pickRange(this.getStay(), today());
    // Closing the calendar without a range keeps the earlier pick and reports no change.
    if (range) this.picked.set(range);
    return !!range;
  }

  override query(): AppListQuery {
    const { start, end } = this.getStay();
    return { checkin: start, checkout: end };
  }

  override clear(): void {
    this.picked.set(undefined);
  }

  private getStay(): DayRange {
    const { start: first = '', end = '' } = this.picked() ?? {};
    const start = todayOrLater(first);
    // If 10 to 12 May was picked and today is 12 May, the start moves to 12 May and the end is no
    // longer later. The end then becomes 13 May, or stays 12 May with `mayBeOneDay`.
    const mayEnd = end > start || (this.mayBeOneDay && end === start);
    return { start, end: mayEnd ? end : dayAfter(start) };
  }
}

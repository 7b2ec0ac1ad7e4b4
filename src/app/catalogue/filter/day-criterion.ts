/*
 * Keeps the day that the user picked and derives the effective day at each reading. The button,
 * the calendar and the query share `getDay`, so they agree even after midnight.
 */
import { inject, signal } from '@angular/core';
import { dayjs, today, todayOrLater } from '../../core/language/dates';
import { CalendarPicker } from '../../shared/dates/calendar-picker';
import { AppListQuery } from '../services/catalogue-query';
import { FieldPart, FilterCriterion } from './filter-criterion';

/** The first day of a trip or a stay: today until the user picks another day. */
export class DayCriterion extends FilterCriterion {
  private readonly calendar = inject(CalendarPicker);
  readonly caption = 'COMUN_DATE';
  private readonly picked = signal<string | undefined>(undefined);

  override parts(): readonly FieldPart[] {
    // Parsing and formatting in UTC keeps the calendar day the same in every time zone.
    const day = dayjs.utc(this.getDay());
    const lines = [day.format('ddd'), day.format('MMM')];
    return [{ icon: 'calendar-outline', label: this.caption, figure: day.format('DD'), lines }];
  }

  override async choose(): Promise<boolean> {
    // A closed calendar without a day keeps the old choice and causes no reload.
    const day = await this.calendar.pickDay(this.getDay(), { from: today() });
    if (day) this.picked.set(day);
    return !!day;
  }

  override query(): AppListQuery {
    return { checkin: this.getDay() };
  }

  override clear(): void {
    this.picked.set(undefined);
  }

  /**
   * A day that has passed gives way to today: 20 May, read on 21 May, gives 21 May.
   */
  private getDay(): string {
    return todayOrLater(this.picked());
  }
}

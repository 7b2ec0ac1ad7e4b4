import { computed, Signal, signal } from '@angular/core';
import { LatestLoad, overtaken } from '../../core/async/latest-load';
import { dayAfter, dayjs, today } from '../../core/language/dates';
import { Domain } from '../../core/server/records';

/** The fields that are needed to count reservations by day. */
export interface DatedReservation {
  id: number;
  req_date: string | false;
}

/**
 * The calendar above the list of reservations. It limits the list to a month or a day, and counts the reservations of
 * each day. Like the cards, it uses the days as stored, without conversion to local time.
 */
export class ReservationCalendar {
  readonly showCalendar = signal(false);
  /** The selected day, "YYYY-MM-DD". */
  readonly filterbyCalendarDay = signal<string | undefined>(undefined);
  /** The first day of the visible month. */
  readonly CALENDAR_START_MONTH = signal('');
  readonly firstDay = dayjs().subtract(1, 'year').format('YYYY-MM-DD');

  private readonly counted = signal<{ domain: string; badges: ReadonlyMap<string, number> } | undefined>(undefined);
  private readonly counts = new LatestLoad();
  /** Number of reservations by day. Undefined if they were counted for other criteria than the current ones. */
  readonly badges = computed(() => {
    const counted = this.counted();
    return counted?.domain === JSON.stringify(this.getMonthDomain(this.asked() ?? [])) ? counted.badges : undefined;
  });

  constructor(
    /** The current domain of the list. */
    private readonly asked: Signal<Domain | undefined>,
    private readonly read: (domain: Domain) => Promise<readonly DatedReservation[]>,
  ) {}

  /** Shows or hides the calendar, which always starts with the current month. */
  calendarOrList(): void {
    this.showCalendar.update((show) => !show);
    this.showMonth(`${today().slice(0, 7)}-01`);
  }

  showMonth(firstDay: string): void {
    this.filterbyCalendarDay.set(undefined);
    this.CALENDAR_START_MONTH.set(firstDay);
  }

  /** The conditions that the calendar adds to the list's domain. */
  getDomain(): Domain {
    const day = this.filterbyCalendarDay();
    if (!this.showCalendar()) return [];
    return day ? dayDomain(day) : this.getMonth();
  }

  /** Counts the reservations of the whole month that match the list's domain, even if only one day is selected. */
  async updateCalendar(domain: Domain): Promise<void> {
    const month = this.getMonthDomain(domain);
    try {
      const reservations = await this.counts.run(() => this.read(month));
      if (reservations === overtaken) return;
      const badges = new Map<string, number>();
      for (const { req_date } of reservations) {
        const day = req_date && req_date.slice(0, 10);
        if (day) badges.set(day, (badges.get(day) ?? 0) + 1);
      }
      this.counted.set({ domain: JSON.stringify(month), badges });
    } catch {
      this.counted.set(undefined);
    }
  }

  private getMonth(): Domain {
    const start = this.CALENDAR_START_MONTH();
    return [
      ['req_date', '>=', start],
      ['req_date', '<=', dayjs.utc(start).endOf('month').format('YYYY-MM-DD')],
    ];
  }

  private getMonthDomain(domain: Domain): Domain {
    return [...domain.filter(([field]) => field !== 'req_date'), ...this.getMonth()];
  }
}

const dayDomain = (day: string): Domain => [
  ['req_date', '>=', day],
  ['req_date', '<', dayAfter(day)],
];

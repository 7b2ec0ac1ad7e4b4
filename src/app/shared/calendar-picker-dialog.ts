/*
 * Computes where each month lies in one long scrollable list, so that only a window of months
 * around `scrollTop` has to be drawn. The request sets the first month, the chosen days and the
 * opening position; a new request resets all three. Taps and arrow keys then change `chosen` and
 * `tabStop`, and `close` hands a range to whoever opened the modal. Days are "YYYY-MM-DD" texts
 * throughout, so comparing them as strings compares them by date.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { dayjs, firstYear, lastYear } from '../core/language/dates';
import { CalendarPickerMonth } from './calendar-picker-month';
import { CalendarPickerWeekdays } from './calendar-picker-weekdays';
import { DialogFooter } from './dialog-footer';

export interface DayRange {
  start: string;
  end: string;
}

export interface CalendarRequest {
  range: DayRange;
  /**
   * Without it, one tap sets both start and end.
   */
  isRange?: boolean;
  /** The first day that can be picked. */
  from?: string;
  /** Offers a way to a far year. */
  showYears?: boolean;
}

/**
 * Positions are calculated from these heights, not measured, so the drawn headings and weeks must
 * have the same ones.
 */
const headingHeight = 52;
const weekHeight = 44;

/** Days to pick, with all months below each other. */
@Component({
  selector: 'app-calendar-picker-dialog',
  imports: [
    CalendarPickerMonth,
    CalendarPickerWeekdays,
    DialogFooter,
    IonButton,
    IonButtons,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './calendar-picker-dialog.html',
  styleUrl: './calendar-picker-dialog.css',
})
export class CalendarPickerDialog {
  private readonly modals = inject(ModalController);
  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');

  readonly request = input.required<CalendarRequest>();

  /** A range that begins before the first day to pick has to be picked anew. */
  protected readonly chosen = linkedSignal<Partial<DayRange>>(() =>
    this.request().range.start < (this.request().from ?? '') ? {} : this.request().range,
  );

  /** Of so many days the keyboard stops at one; the arrow keys lead to the others. */
  protected readonly tabStop = linkedSignal(() => this.chosen().start ?? this.request().from);

  /** Where each month lies. There are many, so only those near the ones in sight are drawn. */
  private readonly allMonths = computed(() => {
    const months: { firstDay: string; title: string; top: number }[] = [];
    let month = dayjs.utc(this.request().from ?? `${firstYear}-01-01`).startOf('month');
    for (let top = 0; month.year() <= lastYear; month = month.add(1, 'month')) {
      months.push({ firstDay: month.format('YYYY-MM-DD'), title: month.format('MMMM YYYY'), top });
      // Weeks begin on Monday, so `(day + 6) % 7` counts the blanks before the first. A month of
      // 31 days that begins on a Sunday has 6 blanks: 37 cells, 6 weeks, 52 + 6 * 44 = 316 pixels.
      top += headingHeight + weekHeight * Math.ceil((((month.day() + 6) % 7) + month.daysInMonth()) / 7);
    }
    return months;
  });
  /**
   * Six weeks are the most a month can span, so the last one always fits.
   */
  protected readonly height = computed(() => this.allMonths().at(-1)!.top + headingHeight + weekHeight * 6);
  protected readonly scrollTop = linkedSignal(() => this.topOf(this.request().range.start));
  protected readonly months = computed(() =>
    this.allMonths().filter(({ top }) => Math.abs(top - this.scrollTop()) < 1200),
  );

  protected readonly yearName = new Intl.DisplayNames(dayjs.locale(), { type: 'dateTimeField' }).of('year');
  protected readonly years = Array.from({ length: lastYear - firstYear + 1 }, (_, index) => firstYear + index);
  /**
   * Tops ascend, so the last month that starts at or above the scroll position is the one in
   * sight.
   */
  protected readonly yearInSight = computed(() => {
    const month = this.allMonths()
      .filter(({ top }) => top <= this.scrollTop())
      .at(-1);
    return Number(month?.firstDay.slice(0, 4));
  });

  constructor() {
    afterNextRender(() => {
      // It is drawn before it shows, and cannot scroll until then.
      const scroller = this.scroller().nativeElement;
      // The observer also runs at later changes of size and then restores the position that the
      // signal holds.
      new ResizeObserver(() => (scroller.scrollTop = this.scrollTop())).observe(scroller);
    });
  }

  protected showYear(year: string): void {
    this.tabStop.set(`${year}-01-01`);
    this.scroller().nativeElement.scrollTop = this.topOf(`${year}-01-01`);
  }

  protected moveFocus(event: KeyboardEvent): void {
    // Other keys give undefined and keep their normal effect.
    const days = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -7, ArrowDown: 7 }[event.key];
    if (!days) return;
    event.preventDefault();
    const day = dayjs.utc(this.tabStop()).add(days, 'day').format('YYYY-MM-DD');
    if (day < (this.request().from ?? '')) return;
    this.tabStop.set(day);
    // Finds only a day that is currently drawn; otherwise the focus stays where it is.
    this.scroller().nativeElement.querySelector<HTMLElement>(`[data-day="${day}"]`)?.focus();
  }

  protected pick(day: string): void {
    const { start, end } = this.chosen();
    // With the 10th as start, a tap on the 14th ends the range, and one on the 10th makes it a
    // single day. An earlier day, or a tap once the range is complete, starts anew.
    const isEnd = this.request().isRange && start && !end && day >= start;
    if (isEnd) this.chosen.set({ start, end: day });
    else this.chosen.set({ start: day, end: this.request().isRange ? undefined : day });
    this.tabStop.set(day);
  }

  protected close(range?: Partial<DayRange>): void {
    void this.modals.dismiss(range);
  }

  private topOf(day: string): number {
    // Compares year and month only. A month outside the list gives 0, the top.
    return this.allMonths().find(({ firstDay }) => firstDay.slice(0, 7) === day.slice(0, 7))?.top ?? 0;
  }
}

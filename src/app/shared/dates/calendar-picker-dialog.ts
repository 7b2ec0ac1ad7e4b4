import {
  afterNextRender,
  ChangeDetectionStrategy,
  ChangeDetectorRef,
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
import { dayjs, firstYear, lastYear } from '../../core/language/dates';
import { DialogFooter } from '../dialogs/dialog-footer';
import { CalendarPickerMonth } from './calendar-picker-month';
import { CalendarPickerWeekdays } from './calendar-picker-weekdays';

export interface DayRange {
  start: string;
  end: string;
}

export interface CalendarRequest {
  range: DayRange;
  isRange?: boolean;
  /** Translation key of a field for the end of the range. A tap on a later day then keeps the start. */
  endLabel?: string;
  /** The first selectable day. */
  from?: string;
  /** Shows a list of years, to reach distant dates. */
  showYears?: boolean;
}

const headingHeight = 52;
const weekHeight = 44;

/** Lets the user pick a day or a range. All months are in one scrollable list. */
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
  private readonly changes = inject(ChangeDetectorRef);
  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');

  readonly request = input.required<CalendarRequest>();

  /** Empty if the range starts before the first selectable day: the user must pick a new one. */
  protected readonly chosen = linkedSignal<Partial<DayRange>>(() =>
    this.request().range.start < (this.request().from ?? '') ? {} : this.request().range,
  );

  /** The only day that the Tab key reaches. The arrow keys move to the other days. */
  protected readonly tabStop = linkedSignal(() => this.chosen().start ?? this.request().from);

  /** The positions of all months. There are hundreds, so only those near the visible ones are drawn. */
  private readonly allMonths = computed(() => {
    const months: { firstDay: string; top: number }[] = [];
    const [startYear, startMonth] = (this.request().from ?? `${firstYear}-01`).split('-').map(Number);
    let top = 0;
    for (let index = startMonth - 1; startYear + Math.floor(index / 12) <= lastYear; index++) {
      // Uses `Date`, which is faster than dayjs.
      const first = new Date(Date.UTC(startYear, index));
      const dayCount = new Date(Date.UTC(startYear, index + 1, 0)).getUTCDate();
      months.push({ firstDay: first.toISOString().slice(0, 10), top });
      top += headingHeight + weekHeight * Math.ceil((((first.getUTCDay() + 6) % 7) + dayCount) / 7);
    }
    return months;
  });
  protected readonly height = computed(() => this.allMonths().at(-1)!.top + headingHeight + weekHeight * 6);
  protected readonly scrollTop = linkedSignal(() => this.topOf(this.request().range.start));
  protected readonly months = computed(() =>
    this.allMonths()
      .filter(({ top }) => Math.abs(top - this.scrollTop()) < 1200)
      .map((month) => ({ ...month, title: dayjs.utc(month.firstDay).format('MMMM YYYY') })),
  );

  protected readonly years = computed(() => [
    ...new Set(this.allMonths().map(({ firstDay }) => Number(firstDay.slice(0, 4)))),
  ]);
  protected readonly visibleYear = computed(() => {
    const month = this.allMonths()
      .filter(({ top }) => top <= this.scrollTop())
      .at(-1);
    return Number(month?.firstDay.slice(0, 4));
  });

  constructor() {
    afterNextRender(() => {
      // The dialog can't scroll until it is visible, which is after the first rendering.
      const scroller = this.scroller().nativeElement;
      new ResizeObserver(() => (scroller.scrollTop = this.scrollTop())).observe(scroller);
    });
  }

  protected showYear(year: string): void {
    const { from = '' } = this.request();
    const day = from.startsWith(year) ? from : `${year}-01-01`;
    this.tabStop.set(day);
    this.scroller().nativeElement.scrollTop = this.topOf(day);
  }

  protected moveFocus(event: KeyboardEvent): void {
    const days = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -7, ArrowDown: 7, PageUp: -28, PageDown: 28 }[event.key];
    if (!days) return;
    event.preventDefault();
    const day = dayjs.utc(this.tabStop()).add(days, 'day').format('YYYY-MM-DD');
    const { from = `${firstYear}` } = this.request();
    if (day < from || day > `${lastYear}-12-31`) return;
    this.tabStop.set(day);
    const scroller = this.scroller().nativeElement;
    // While a key is held down, the browser reports the scroll too late to draw the next months.
    this.scrollTop.set(scroller.scrollTop);
    this.changes.detectChanges();
    scroller.querySelector<HTMLElement>(`[data-day="${day}"]`)?.focus();
  }

  protected pick(day: string): void {
    const { isRange, endLabel } = this.request();
    const { start, end } = this.chosen();
    const isEnd = isRange && start && (!end || endLabel) && day >= start;
    if (isEnd) this.chosen.set({ start, end: day });
    else this.chosen.set({ start: day, end: isRange ? undefined : day });
    this.tabStop.set(day);
  }

  protected close(range?: Partial<DayRange>): void {
    void this.modals.dismiss(range);
  }

  private topOf(day: string): number {
    return this.allMonths().find(({ firstDay }) => firstDay.slice(0, 7) === day.slice(0, 7))?.top ?? 0;
  }
}

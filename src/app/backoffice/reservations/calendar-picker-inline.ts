/*
 * Combines a month header, the weekday names and the day grid into a picker whose selected day and
 * visible month are two-way models. Taps in the grid change `day`, and the arrows change `month`,
 * from which the title follows. Both are plain ISO date strings, so they can be compared as text:
 * with `from` at 2024-03-15, the back button works in 2024-04-01 but is disabled in 2024-03-01.
 */
import { ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { dayjs } from '../../core/language/dates';
import { CalendarPickerMonth } from '../../shared/dates/calendar-picker-month';
import { CalendarPickerWeekdays } from '../../shared/dates/calendar-picker-weekdays';

/** A calendar inside the page that shows one month. A tap selects a day; a second tap clears the selection. */
@Component({
  selector: 'app-calendar-picker',
  imports: [CalendarPickerMonth, CalendarPickerWeekdays, IonButton, IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <header>
      <ion-button
        fill="clear"
        [disabled]="month() <= from()"
        [attr.aria-label]="'COMUN_LABEL_PREVIOUS' | translate"
        (click)="turn(-1)"
      >
        <ion-icon slot="icon-only" name="chevron-back" aria-hidden="true" />
      </ion-button>
      <h2 aria-live="polite">{{ title() }}</h2>
      <ion-button fill="clear" [attr.aria-label]="'COMUN_LABEL_NEXT' | translate" (click)="turn(1)">
        <ion-icon slot="icon-only" name="chevron-forward" aria-hidden="true" />
      </ion-button>
    </header>
    <app-calendar-picker-weekdays />
    <app-calendar-picker-month
      [month]="month()"
      [from]="from()"
      [start]="day()"
      [badges]="badges()"
      (picked)="day.set($event === day() ? undefined : $event)"
    />
  `,
  styles: `
    :host {
      display: block;
      padding-bottom: 0.75rem;
    }

    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
    }

    h2 {
      margin: 0;
      font-size: 1.0625rem;
      font-weight: 650;
    }

    h2::first-letter {
      text-transform: uppercase;
    }

    /* Leaves room for enlarged numbers below the days. */
    app-calendar-picker-month {
      row-gap: calc(1.5rem - 18px);
    }
  `,
})
export class CalendarPickerInline {
  /** The selected day, "YYYY-MM-DD". */
  readonly day = model<string>();
  /** The first day of the visible month. */
  readonly month = model(dayjs().format('YYYY-MM-01'));
  /** The first day that can be selected. */
  readonly from = input('');
  /** Numbers to show below the days. */
  readonly badges = input<ReadonlyMap<string, number>>();

  /**
   * Read as UTC, so that the device's time zone can't move the first of a month into the month
   * before.
   */
  protected readonly title = computed(() => dayjs.utc(this.month()).format('MMMM YYYY'));

  /**
   * Moves by whole months, back with -1, and across years: 2024-12-01 plus 1 gives 2025-01-01. The
   * result is a first day only if `month` held one before. The selected day isn't touched here, so
   * it can lie outside the visible month.
   */
  protected turn(months: number): void {
    this.month.update((month) => dayjs.utc(month).add(months, 'month').format('YYYY-MM-DD'));
  }
}

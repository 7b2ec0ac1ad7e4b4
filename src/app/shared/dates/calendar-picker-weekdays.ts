/*
 * Draws a row of seven weekday letters, hidden from screen readers, in the same seven columns and
 * with the same side padding as the days of a month.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { dayjs } from '../../core/language/dates';

/** The letters of the weekdays above a calendar. */
@Component({
  selector: 'app-calendar-picker-weekdays',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { 'aria-hidden': 'true' },
  template: `
    @for (letter of letters; track $index) {
      <span>{{ letter }}</span>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(7, 1fr);
      padding: 8px 12px;
      color: var(--app-muted);
      font-size: 0.8125rem;
      font-weight: 600;
      text-align: center;
    }
  `,
})
export class CalendarPickerWeekdays {
  /**
   * Begins with Monday, as the month's grid does. Chosen once at creation.
   */
  protected readonly letters =
    dayjs.locale() === 'es' ? ['L', 'M', 'Mi', 'J', 'V', 'S', 'D'] : ['M', 'T', 'W', 'T', 'F', 'S', 'S'];
}

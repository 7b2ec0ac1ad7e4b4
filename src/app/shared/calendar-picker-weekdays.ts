import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OdooService } from '../core/server/odoo-service';

/** The letters above the days of a calendar, in the language that the user has on the server. */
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
      font-size: 13px;
      font-weight: 600;
      text-align: center;
    }
  `,
})
export class CalendarPickerWeekdays {
  protected readonly letters =
    inject(OdooService).getContext().lang === 'es_ES'
      ? ['L', 'M', 'Mi', 'J', 'V', 'S', 'D']
      : ['M', 'T', 'W', 'T', 'F', 'S', 'S'];
}

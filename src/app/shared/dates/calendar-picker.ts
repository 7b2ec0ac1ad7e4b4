import { inject, Injectable } from '@angular/core';
import { DialogService } from '../../core/dialogs/dialog-service';
import { CalendarPickerDialog, CalendarRequest, DayRange } from './calendar-picker-dialog';

/** Opens a calendar dialog. Days are strings "YYYY-MM-DD"; the result is undefined if the user cancels. */
@Injectable({ providedIn: 'root' })
export class CalendarPicker {
  private readonly dialogs = inject(DialogService);

  async pickDay(day: string, options: Pick<CalendarRequest, 'from' | 'showYears'> = {}): Promise<string | undefined> {
    const range = await this.open({ range: { start: day, end: day }, ...options });
    return range?.start;
  }

  /** A range may start and end on the same day. Days before `from` are disabled. */
  pickRange(range: DayRange, from: string): Promise<DayRange | undefined> {
    return this.open({ range, isRange: true, from });
  }

  /** Moves the end of a range. A day before the start begins a new range. `endLabel` is its translation key. */
  pickEnd(endLabel: string, range: DayRange, from: string): Promise<DayRange | undefined> {
    return this.open({ range, isRange: true, endLabel, from });
  }

  private open(request: CalendarRequest): Promise<DayRange | undefined> {
    const options = { label: request.endLabel ?? 'COMUN_DATE', cssClass: 'customAlertBig' };
    return this.dialogs.ask(CalendarPickerDialog, { request }, options);
  }
}

import { inject, Injectable } from '@angular/core';
import { CalendarPickerDialog, CalendarRequest, DayRange } from './calendar-picker-dialog';
import { DateTimePickerModal } from './date-time-picker-modal';

/** Asks for days in a calendar. They are texts "YYYY-MM-DD"; a dialog that is left without a choice answers undefined. */
@Injectable({ providedIn: 'root' })
export class CalendarPicker {
  private readonly modal = inject(DateTimePickerModal);

  async pickDay(day: string, options: { showYears?: boolean } = {}): Promise<string | undefined> {
    const range = await this.open({ range: { start: day, end: day }, ...options });
    return range?.start;
  }

  /** A range may begin and end on the same day. No day before `from` can be picked. */
  pickRange(range: DayRange, from: string): Promise<DayRange | undefined> {
    return this.open({ range, isRange: true, from });
  }

  private open(request: CalendarRequest): Promise<DayRange | undefined> {
    return this.modal.ask(CalendarPickerDialog, request, 'customAlertBig');
  }
}

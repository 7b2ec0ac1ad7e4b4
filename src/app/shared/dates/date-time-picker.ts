import { inject, Injectable } from '@angular/core';
import { DialogService } from '../../core/dialogs/dialog-service';
import { DateTimePickerDialog, DateTimeRequest } from './date-time-picker-dialog';

/**
 * Opens a dialog with wheels for a date, with or without a time. It doesn't convert time zones. The result is a string
 * "YYYY-MM-DD" or "YYYY-MM-DD HH:mm:ss", or undefined if the user cancels.
 */
@Injectable({ providedIn: 'root' })
export class DateTimePicker {
  private readonly dialogs = inject(DialogService);

  pick(request: DateTimeRequest): Promise<string | undefined> {
    return this.dialogs.ask(DateTimePickerDialog, { request }, { label: 'COMUN_DATE', cssClass: 'date-time-picker' });
  }
}

import { inject, Injectable } from '@angular/core';
import { DialogService } from '../core/dialogs/dialog-service';
import { DateTimePickerDialog, DateTimeRequest } from './date-time-picker-dialog';

/**
 * Asks for a day, or for a day with its time, on wheels. It knows no time zones: it shows what the given text says and
 * answers in the server's form, "YYYY-MM-DD" or "YYYY-MM-DD HH:mm:ss". A cancelled dialog answers undefined.
 */
@Injectable({ providedIn: 'root' })
export class DateTimePicker {
  private readonly dialogs = inject(DialogService);

  pick(request: DateTimeRequest): Promise<string | undefined> {
    return this.dialogs.ask(DateTimePickerDialog, { request }, { label: 'COMUN_DATE', cssClass: 'date-time-picker' });
  }
}

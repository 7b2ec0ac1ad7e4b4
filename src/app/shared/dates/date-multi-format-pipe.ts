import { Pipe, PipeTransform } from '@angular/core';
import { showDate } from '../../core/language/show-date';

/** `showDate` for templates. Impure, as the text depends on the current time and the language of the app. */
@Pipe({ name: 'dateMultiFormat', pure: false })
export class DateMultiFormatPipe implements PipeTransform {
  readonly transform = showDate;
}

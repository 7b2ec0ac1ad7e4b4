import { Pipe, PipeTransform } from '@angular/core';
import { dayjs } from '../core/language/dates';

/**
 * Shows a date of the server: by a pattern, "fromNow" as "2 hours ago", "minidate" as the time or the day. Its words
 * follow the language of the app, and the time.
 */
@Pipe({ name: 'dateMultiFormat', pure: false })
export class DateMultiFormatPipe implements PipeTransform {
  /** The time is the phone's, unless `utc` asks for it as stored. */
  transform(value: string | false | null | undefined, format?: string, utc = false): string {
    if (!value) return '--';
    const stored = dayjs.utc(value);
    if (!format) return stored.format();
    // A date without a time is the same day everywhere.
    const local = value.length > 'YYYY-MM-DD'.length ? stored.local() : dayjs(value);
    if (format === 'fromNow') return local.fromNow();
    if (format === 'minidate') return local.format(local.isSame(dayjs(), 'day') ? 'h:mm A' : 'DD MMM');
    const time = utc ? stored : local;
    // The one sign of our patterns that dayjs lacks: hundredths of a second.
    return time.format(format.replace('SS', time.format('SSS').slice(0, 2)));
  }
}

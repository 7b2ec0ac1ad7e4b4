import { Pipe, PipeTransform } from '@angular/core';
import { dayjs } from '../core/language/dates';

/**
 * Formats a date of the server by a pattern, "fromNow" (such as "2 hours ago") or "minidate" (the time if it is today,
 * otherwise the day). The pipe is impure, as its text depends on the current time and the language of the app.
 */
@Pipe({ name: 'dateMultiFormat', pure: false })
export class DateMultiFormatPipe implements PipeTransform {
  /** Converts to local time, unless `utc` is set. For a date without a time, leaves out the pattern's time. */
  transform(value: string | false | null | undefined, format?: string, utc = false): string {
    if (!value) return '--';
    const stored = dayjs.utc(value);
    if (!format) return stored.format();
    const hasTime = value.length > 'YYYY-MM-DD'.length;
    // A date without a time is the same day everywhere.
    const local = hasTime ? stored.local() : dayjs(value);
    if (format === 'fromNow') return local.fromNow();
    if (format === 'minidate') return local.format(local.isSame(dayjs(), 'day') ? 'h:mm A' : 'DD MMM');
    const time = utc ? stored : local;
    if (!hasTime) return time.format(format.replace(/[ -]*H+:mm.*$/, ''));
    // dayjs has no token for hundredths of a second.
    return time.format(format.replace('SS', time.format('SSS').slice(0, 2)));
  }
}

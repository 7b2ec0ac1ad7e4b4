import { DateText, dayjs, timeAgo } from './dates';

/**
 * Formats a date of the server by a pattern, "fromNow" (such as "2 hours ago") or "minidate" (the time if it is today,
 * otherwise the day). Converts to local time, unless `utc` is set. A date without a time shows none.
 */
export function showDate(value: DateText, format?: string, utc = false): string {
  if (!value) return '--';
  const stored = dayjs.utc(value);
  if (!format) return stored.format();
  const hasTime = value.length > 'YYYY-MM-DD'.length;
  // A date without a time is the same day everywhere.
  const local = hasTime ? stored.local() : dayjs(value);
  if (format === 'fromNow') return timeAgo(local);
  if (format === 'minidate') return local.format(local.isSame(dayjs(), 'day') ? 'h:mm A' : 'DD MMM');
  const time = utc ? stored : local;
  if (!hasTime) return time.format(format.replace(/[ -]*H+:mm.*$/, ''));
  // dayjs has no token for hundredths of a second.
  return time.format(format.replace('SS', time.format('SSS').slice(0, 2)));
}
